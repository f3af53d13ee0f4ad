/*
 * Follows the choice of an injection site from the dose form to the chosen place and back, with
 * the 3D figure, with the list and with the flat picture. openSites seeds a treatment and walks
 * from home to the question, and each test then chooses by its own way. Positions on the figure
 * are fractions of the stage, turned into page pixels after it has been measured, so the stage
 * must be loaded first. Left and right are those of the figure, which faces the viewer.
 */
import type { Browser, BrowserContext, BrowserContextOptions, Page } from 'playwright-core';
import sharp from 'sharp';
import { afterAll, beforeAll, expect, inject, it, onTestFinished } from 'vitest';
import { launchBrowser, openContext, SMALL_PHONE } from './support/browser';
import { fillTreatment } from './support/diary/doses';
import { hearScenes } from './support/garden-3d';
import { keepRealClock } from './support/moment';
import { seedOnboarded } from './support/seed';

keepRealClock();

const appUrl = inject('appUrl');

let browser: Browser;
beforeAll(async () => {
  browser = await launchBrowser();
});
// Tests close their own contexts at their end, and whatever a failed one leaves open goes with the
// browser.
afterAll(() => browser.close());

/**
 * Takes the last match in the document, as several screens can hold the same id at once.
 */
const press = (page: Page, testId: string) => page.getByTestId(testId).last().tap();

/** From home to the question where the injection went. */
const openSites = async (context: BrowserContext): Promise<Page> => {
  const page = await context.newPage();
  await hearScenes(page);
  await seedOnboarded(page, appUrl, (db) => {
    fillTreatment(db, { days: 1 });
  });
  await page.goto(appUrl);
  await press(page, 'next-dose-log');
  await press(page, 'dose-site-open');
  return page;
};

type Point = readonly [x: number, y: number];

/**
 * The way is split into eight moves, so the figure gets a path to follow and not one jump.
 */
const drag = async (page: Page, from: Point, to: Point) => {
  await page.mouse.move(...from);
  await page.mouse.down();
  await page.mouse.move(...to, { steps: 8 });
  await page.mouse.up();
};

/**
 * The browser can be given, because the test without 3D needs one that was started differently.
 */
const newPhone = (options: BrowserContextOptions = {}, on = browser) =>
  openContext(on, { serviceWorkers: 'block', reducedMotion: 'reduce', ...options });

it('takes the half of the belly that was touched on Zizu for the dose', async () => {
  const context = await newPhone();
  const page = await openSites(context);
  // Until the screen is there, its sign of loading is absent too.
  await page.getByTestId('site-stage').waitFor();
  await page.getByTestId('site-loading').waitFor({ state: 'detached' });
  // A hidden element has no box, so the waits above are what allows the exclamation mark. With a
  // stage 400 wide, 0.34 lies 136 pixels from its left edge, left of the middle.
  const { x, y, width, height } = (await page.getByTestId('site-stage').boundingBox())!;
  const belly = [x + 0.34 * width, y + 0.56 * height] as const;

  // Turned round by a finger, he shows his back, on which there is nothing to choose.
  const beside = [belly[0] + 200, belly[1]] as const;
  await drag(page, belly, beside);
  await page.touchscreen.tap(...belly);
  // The same 200 pixels backwards undo the turn, so that the belly lies under the same point again
  // for the next tap.
  await drag(page, beside, belly);

  await page.touchscreen.tap(...belly);
  const chosen = page.getByTestId('site-chosen');
  await chosen.waitFor();
  // He faces the viewer: his right is on the viewer's left.
  expect(await chosen.textContent()).toContain('Abdomen, right');
  await press(page, 'site-confirm');
  await page.getByTestId('injection-site').waitFor({ state: 'detached' });
  // The confirmed place has to arrive in the dose form, not just on the screen that asked for it.
  expect(await page.getByTestId('dose-site').textContent()).toContain('Abdomen, right');
  await context.close();
});

it('takes the right half of the belly from the list, and colours that half alone', async () => {
  const context = await newPhone();
  const page = await openSites(context);
  await page.getByTestId('site-stage').waitFor();
  await page.getByTestId('site-loading').waitFor({ state: 'detached' });
  // Chosen from the list this time, so that the colour on the figure has to follow a choice not
  // made on it.
  await press(page, 'site-area-abdomen_right');
  await page.getByTestId('site-chosen').getByText('Abdomen, right').waitFor();

  const picture = page.getByTestId('site-stage');
  /** How much green there is to the red: of a chosen place less than of an open one. */
  const hue = async (across: number) => {
    // Without alpha the raw picture has three bytes for each pixel, row after row, which the
    // offset below relies on.
    const { data, info } = await sharp(await picture.screenshot())
      .removeAlpha()
      .raw()
      .toBuffer({ resolveWithObject: true });
    const [x, y] = [Math.round(across * info.width), Math.round(0.4 * info.height)];
    // In a picture 300 wide, column 114 of row 160 starts at byte (160 * 300 + 114) * 3 = 144342.
    // Red and green are the first two bytes there.
    const [red = 0, green = 0] = data.subarray((y * info.width + x) * 3);
    return green / red;
  };
  // 0.38 lies on his right half, the chosen one, and 0.62 on the other. Ratios of 0.70 and 0.80
  // would differ by 0.10 and pass; if both halves took the colour, the difference would be near 0.
  // Polled because the figure is coloured some frames after the tap.
  await expect.poll(async () => (await hue(0.62)) - (await hue(0.38))).toBeGreaterThan(0.05);
  await context.close();
});

it('shows the flat picture where 3D does not run, in sight also on a small phone', async () => {
  // A script that takes it away would come too late for some frames.
  const flatBrowser = await launchBrowser(['--disable-3d-apis']);
  // Registered right after the launch, so this second browser is closed even when the test fails.
  onTestFinished(() => flatBrowser.close());
  const page = await openSites(await newPhone({ viewport: SMALL_PHONE }, flatBrowser));
  const thigh = (await page.getByTestId('site-thigh_left').boundingBox())!;
  const list = (await page.getByTestId('site-area-thigh_left').boundingBox())!;
  // The lower edge of the thigh must lie above the row of the list, so that picture and entry do
  // not overlap on a small screen.
  expect(thigh.y + thigh.height).toBeLessThan(list.y);
  await press(page, 'site-area-thigh_left');
  expect(await page.getByTestId('site-caption').textContent()).toBe('Thigh, left');
  expect(await page.getByText('The 3D view is not available').count()).toBe(1);
});
