import type { Locator, Page } from 'playwright-core';

export type Finger = {
  down: (target: Locator) => Promise<void>;
  /** From where the finger is, in steps as small as those of a real one. */
  move: (dx: number, dy: number) => Promise<void>;
  up: () => Promise<void>;
};

/** Touches as the browser gets them from a screen, so that it scrolls and cancels as on a phone. */
export const putFinger = async (page: Page): Promise<Finger> => {
  const session = await page.context().newCDPSession(page);
  let x = 0;
  let y = 0;
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd') =>
    session.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: type === 'touchEnd' ? [] : [{ x, y }],
    });
  return {
    down: async (target) => {
      await target.scrollIntoViewIfNeeded();
      const box = await target.boundingBox();
      if (!box) throw new Error('Nothing there to touch');
      x = box.x + box.width / 2;
      y = box.y + box.height / 2;
      await send('touchStart');
    },
    move: async (dx, dy) => {
      const steps = Math.max(1, Math.ceil(Math.hypot(dx, dy) / 10));
      for (let step = 0; step < steps; step += 1) {
        x += dx / steps;
        y += dy / steps;
        await send('touchMove');
      }
    },
    up: async () => {
      await send('touchEnd');
    },
  };
};
