import type { Page } from 'playwright-core';
import { WORLD_SCREENS } from '@/features/garden/stage2d/lawn';
import type { GardenPoint } from '@/features/garden/vocabulary';

/** Starts a browser that cannot draw in 3D, and so shows the flat garden at once. */
export const WITHOUT_3D = ['--disable-3d-apis'];

/** From home. Waits until the screen has slid in. */
export const enterFlatGarden = async (page: Page) => {
  await page.getByTestId('home-garden').tap();
  await page.getByTestId('garden-2d').waitFor();
  await page.getByTestId('garden-back').tap({ trial: true });
};

/** Where a point of the flat garden is on the screen now, or the nearest point that is in sight. */
export const onScreen = async (page: Page, { x, y }: GardenPoint): Promise<GardenPoint> => {
  const stage = (await page.getByTestId('garden-2d').boundingBox())!;
  const world = (await page.getByTestId('garden-lawn').boundingBox())!;
  const across = world.x + x * stage.width * WORLD_SCREENS;
  return {
    x: Math.min(stage.x + stage.width - 2, Math.max(stage.x + 2, across)),
    y: world.y + y * world.height,
  };
};

export const tapGarden = async (page: Page, point: GardenPoint) => {
  const { x, y } = await onScreen(page, point);
  await page.touchscreen.tap(x, y);
};

/** Each step names where all fingers are. Their own times keep a tap short on a busy machine. */
export const touch = async (page: Page, ...steps: GardenPoint[][]) => {
  const session = await page.context().newCDPSession(page);
  const start = Date.now() / 1000;
  for (const [step, points] of [...steps, []].entries()) {
    await session.send('Input.dispatchTouchEvent', {
      type: step === 0 ? 'touchStart' : step === steps.length ? 'touchEnd' : 'touchMove',
      touchPoints: points.map((point, id) => ({ ...point, id })),
      timestamp: start + step * 0.02,
    });
  }
};
