// What can go wrong around the scan, and its voice: through a scripted device.
import type { Browser, Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, expect, inject, it } from 'vitest';
import type { Database } from '@/data/database';
import { DRAWN_HEIGHT_CM, drawnFront, drawnSide } from '@/features/body-scan/geometry/test-masks';
import type { CameraPermission } from '@/platform/camera';
import { scriptPorts } from './scripted';
import { fillScanner, offerScan, SCAN_LINK, startScan } from './support/body-scan';
import { launchBrowser, openContext } from './support/browser';
import { openRoute } from './support/navigator';
import { seedOnboarded } from './support/seed';

const PATIENCE = { timeout: 30_000 };

let browser: Browser;
beforeAll(async () => {
  browser = await launchBrowser();
});
afterAll(() => browser.close());
afterEach(() => Promise.all(browser.contexts().map((context) => context.close())));

type Steering = {
  permission: CameraPermission;
  isModelThere: boolean;
  isModelOpen: boolean;
  isCameraOn: boolean;
  isAwake: boolean;
  spoken: string[];
};
declare const scan: Steering;

const openScan = async (first: Partial<Steering>, fill = fillScanner(DRAWN_HEIGHT_CM)) => {
  const page = await (
    await openContext(browser, { serviceWorkers: 'block', deviceScaleFactor: 1 })
  ).newPage();
  await scriptPorts(
    page,
    ({ first, views }) => {
      Object.assign(globalThis, {
        scan: { permission: 'granted', isModelThere: true, spoken: [], ...first },
      });
      return {
        keepAwake: { createHold: () => (isAwake) => Object.assign(scan, { isAwake }) },
        bodyScanDevice: {
          isSupported: async () => true,
          cameraPermission: () => scan.permission,
          watchCameraPermission: () => () => {},
          requestCameraPermission: async () => true,
          CameraView: ({ captureRef, probeRef }) => {
            probeRef.current = async () => views[0]!;
            captureRef.current = async ({ onPhotoTaken }) => {
              onPhotoTaken();
              return views.shift()!;
            };
            return null;
          },
          fieldOfView: async () => null,
          model: {
            keep: async () => {},
            open: async () => {
              if (!scan.isModelThere) throw new Error('offline');
              scan.isModelOpen = true;
            },
            close: () => Object.assign(scan, { isModelOpen: false }),
          },
          motion: {
            start: () => Object.assign(scan, { isCameraOn: true }),
            stop: () => Object.assign(scan, { isCameraOn: false }),
            read: async () => ({ x: 0, y: -9.8, z: 0 }),
          },
          voice: {
            isAvailable: async () => true,
            speak: (text) => scan.spoken.push(text),
            stop: () => scan.spoken.push('(stopped)'),
          },
        },
      };
    },
    { first, views: [drawnFront(), drawnSide()] },
  );
  await seedOnboarded(page, inject('scriptedUrl'), fill);
  await page.goto(inject('scriptedUrl') + SCAN_LINK);
  return page;
};

const steer = (page: Page, change: Partial<Steering>) =>
  page.evaluate((next) => void Object.assign(scan, next), change);

const alertOf = (page: Page, text: string) => page.getByRole('alert').getByText(text).waitFor();

it.each([true, false])(
  'is not explained without a camera or a sensor, nor fetched, to a newcomer: %s',
  async (isNew) => {
    const page = await (await openContext(browser, { serviceWorkers: 'block' })).newPage();
    const asked: string[] = [];
    page.on('request', (request) => asked.push(request.url()));
    await seedOnboarded(page, inject('appUrl'), fillScanner(170, isNew));
    await page.goto(inject('appUrl'));
    await page.getByTestId('home-screen').waitFor();
    await openRoute(page, 'BodyScan');
    await alertOf(page, "The body scan isn't available on this device.");
    expect(asked.filter((url) => url.includes('/models/'))).toEqual([]);
  },
);

it('gives up a download that stands still, and the next try begins anew', async () => {
  const page = await (await openContext(browser, { serviceWorkers: 'block' })).newPage();
  await seedOnboarded(page, inject('appUrl'), fillScanner(170));
  await offerScan(page);
  const stalled = '**/models/*.tflite';
  await page.route(stalled, () => {});
  const asked = page.waitForRequest(stalled);
  await page.goto(inject('appUrl') + SCAN_LINK);
  await asked;
  await page.getByTestId('bodyscan-height-confirm').tap();
  const start = page.getByTestId('bodyscan-start');
  expect(await start.getAttribute('aria-busy')).toBe('true');
  const retry = page.getByTestId('bodyscan-retry-model');
  const hasGivenUp = async () => {
    // Counted from the last piece of the other files.
    await page.clock.fastForward(30_000);
    return retry.isVisible();
  };
  await expect.poll(hasGivenUp, PATIENCE).toBe(true);
  await page.unroute(stalled);
  await retry.tap();
  await expect.poll(() => start.isEnabled(), PATIENCE).toBe(true);
});

it('gets past a refused camera and a missing model, and lets go of everything when left', async () => {
  const page = await openScan({ permission: 'denied', isModelThere: false });
  await alertOf(page, 'site settings');
  // The question may only have been closed.
  await page.getByTestId('bodyscan-allow-camera').waitFor();

  // The permission is read again on the way back from another screen.
  await page.getByTestId('bodyscan-how-it-works').tap();
  await steer(page, { permission: 'undetermined' });
  await page.getByTestId('bodyscan-tutorial-skip').tap();
  await page.getByRole('button', { name: 'Start the scan' }).tap();
  await alertOf(page, 'The scan couldn’t be loaded');
  await steer(page, { isModelThere: true });
  await page.getByTestId('bodyscan-retry-model').tap();

  const allow = page.getByTestId('bodyscan-allow-camera');
  await expect.poll(() => page.evaluate(() => scan.isModelOpen), PATIENCE).toBe(true);
  expect(await allow.isDisabled()).toBe(true);
  await page.getByTestId('bodyscan-height-confirm').tap();
  await allow.tap();
  const held = () => page.evaluate(() => [scan.isAwake, scan.isCameraOn, scan.isModelOpen]);
  await expect.poll(held, PATIENCE).toEqual([true, true, true]);
  await page.getByTestId('bodyscan-camera-stage').getByTestId('bodyscan-cancel').tap();
  await expect.poll(held, PATIENCE).toEqual([false, false, false]);
  expect(await page.evaluate(() => scan.spoken.at(-1))).toBe('(stopped)');
});

it('talks through both photos, and does not call a scan finished that was not stored', async () => {
  const refuseScans = (db: Database) => {
    fillScanner(DRAWN_HEIGHT_CM)(db);
    db.run(
      `CREATE TRIGGER refuse BEFORE INSERT ON body_scan_sessions BEGIN SELECT RAISE(ABORT, 'full'); END`,
    );
  };
  const page = await openScan({}, refuseScans);
  await page.getByTestId('bodyscan-voice').waitFor();
  await page.clock.install();
  await startScan(page);
  const done = page.getByTestId('bodyscan-done');
  while (!(await done.isVisible())) await page.clock.runFor(500);

  const counting = ['Good position. Hold still.', '4', '3', '2', '1'];
  expect(await page.evaluate(() => scan.spoken)).toEqual([
    expect.stringContaining('Face the phone'),
    ...counting,
    expect.stringContaining('Turn so your left side'),
    ...counting,
    "The scan couldn't be saved. Try again.",
  ]);
  await alertOf(page, "The scan couldn't be saved");
  expect(await done.textContent()).not.toMatch(/finished|Neck/);
});

it('is opened from the weight log, also above a scan that sent the person there', async () => {
  const page = await openScan({});
  await page.getByTestId('bodyscan-weight').tap();
  await page.getByTestId('weight-open-scan').tap();
  const intros = page.getByTestId('bodyscan-intro');
  await expect.poll(() => intros.count(), PATIENCE).toBe(2);
  await intros.last().getByTestId('bodyscan-cancel').tap();
  await expect.poll(() => intros.count(), PATIENCE).toBe(1);
});
