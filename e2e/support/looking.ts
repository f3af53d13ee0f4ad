import type { Locator, Page } from 'playwright-core';

/** Somewhat longer than the application takes a second tap on the same place for a slip. */
const LOOK_MS = 600;
const SAME_PLACE = 40;
/** Longer than a busy machine takes to answer a tap. */
const FORGOTTEN_MS = 3000;

type Tap = { at: number; x: number; y: number };

const lastTaps = new WeakMap<Page, Tap>();
let isPatched = false;

/** `tap` looks at what has come up under the finger before it presses that, as a person does. */
export const lookBeforeTaps = (page: Page): void => {
  if (isPatched) return;
  isPatched = true;
  const locators: Pick<Locator, 'tap'> = Object.getPrototypeOf(page.locator('html'));
  const { tap } = locators;
  locators.tap = async function (this: Locator, options) {
    const last = lastTaps.get(this.page());
    const isSoon = last !== undefined && Date.now() - last.at < FORGOTTEN_MS;
    // Until then the target may still be sliding in, or lie below the window.
    await tap.call(this, { ...options, trial: true });
    const { x, y, width, height } = (await this.boundingBox()) ?? NOWHERE;
    const place = { x: x + width / 2, y: y + height / 2 };
    if (isSoon && Math.hypot(place.x - last.x, place.y - last.y) < SAME_PLACE) {
      await this.page().waitForTimeout(LOOK_MS);
    }
    await tap.call(this, options);
    lastTaps.set(this.page(), { ...place, at: Date.now() });
  };
};

const NOWHERE = { x: -999, y: -999, width: 0, height: 0 };
