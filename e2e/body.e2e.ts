import fs from 'node:fs';
import type { Browser, BrowserContextOptions, Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, expect, inject, it } from 'vitest';
import type { Database } from '@/data/database';
import { pendingOps } from '@/data/sync';
import {
  listMeasurements,
  listScaleReadings,
  listWeightEntries,
  setBodySettings,
} from '@/features/body/store';
import { ACTIVITY_DAY_ENTITY } from '@/features/gamification/records';
import { BODY_PARAMS } from '../server/body/params';
import { scriptPorts } from './scripted';
import { faultsOf } from './support/accessibility';
import { launchBrowser, openContext, startDevice, temporaryFolder } from './support/browser';
import { readDatabaseOf } from './support/database';
import { fillBody, fillWeights } from './support/diary/body';
import { seedContext } from './support/diary/context';
import { fillTreatment } from './support/diary/doses';
import { seedOnboarded } from './support/seed';
import { putFinger } from './ui/fingers';
import { openGallery } from './ui/gallery';

const appUrl = inject('appUrl');

let browser: Browser;
beforeAll(async () => {
  browser = await launchBrowser();
});
afterAll(() => browser.close());
afterEach(() => Promise.all(browser.contexts().map((context) => context.close())));

const openPhone = async (fill?: (db: Database) => void, options: BrowserContextOptions = {}) => {
  const context = await openContext(browser, { serviceWorkers: 'block', ...options });
  const page = await context.newPage();
  await seedOnboarded(page, appUrl, fill);
  return page;
};

const press = async (page: Page, ...testIds: (string | RegExp)[]) => {
  for (const testId of testIds) await page.getByTestId(testId).last().click();
};

/** Both presses arrive before the application can answer the first. */
const pressTwice = (page: Page, testId: string) =>
  page.getByTestId(testId).evaluate((button: HTMLElement) => {
    button.click();
    button.click();
  });

const expectText = (page: Page, testId: string, text: string) =>
  expect
    .poll(() => page.getByTestId(testId).last().textContent(), { timeout: 15_000 })
    .toContain(text);

const isGone = (page: Page, testId: string) =>
  page.getByTestId(testId).waitFor({ state: 'detached' });

const expectSpeakable = async (page: Page, testId: string) => {
  await page.getByTestId(testId).waitFor();
  expect(await faultsOf(page, { part: `[data-testid=${testId}-ground]` })).toEqual([]);
};

it('stores each form once, and of an edit only what was moved', async () => {
  const folder = temporaryFolder();
  const { page, kill } = await startDevice(folder);
  await seedOnboarded(page, appUrl, (db) => {
    fillWeights(db, [82.3]);
    setBodySettings(seedContext(db), { weightUnit: 'lb' });
    db.run('DELETE FROM oplog');
  });
  await page.goto(appUrl);
  await press(page, 'home-weight', 'body-weight-history');
  for (const steps of [[], ['weight-increase']]) {
    await press(page, /^weight-row-/);
    await expectText(page, 'weight-value', '181.4');
    await press(page, ...steps);
    await pressTwice(page, 'weight-save');
    await isGone(page, 'weight-log-screen');
  }
  await press(page, 'header-back');
  await isGone(page, 'weight-list-screen');

  await press(page, 'body-open-measurements', 'measurement-waist-add', 'measurement-neck-add');
  expect(await page.getByTestId('measurements-save').isDisabled()).toBe(true);
  await page.getByRole('slider', { name: 'Neck (cm)' }).press('PageUp');
  await pressTwice(page, 'measurements-save');
  await page.getByTestId('measurements-saved').waitFor();
  await expectSpeakable(page, 'measurements-screen');
  await press(page, 'header-back');
  await isGone(page, 'measurements-screen');

  await press(page, 'body-add-reading', 'scale-save');
  await page.getByText('Pick at least one number.').waitFor();
  await press(page, 'scale-add-muscle_kg', 'scale-remove-muscle_kg');
  await page.locator('[data-testid=scale-add-muscle_kg]:focus').waitFor();
  await press(page, 'scale-add-body_fat_pct');
  await page.locator('[data-testid=scale-body_fat_pct] :focus').waitFor();
  await pressTwice(page, 'scale-save');
  await isGone(page, 'scale-reading-screen');
  await press(page, 'body-open-trends');
  await page.getByRole('radio', { name: 'Body fat' }).click();
  await page.getByRole('button', { name: /^Edit your entry/ }).click();
  await press(page, 'scale-body_fat_pct-increase', 'scale-save');
  await expectText(page, 'body-trends-latest', '25.1%');
  await isGone(page, 'scale-reading-screen');

  await kill();
  readDatabaseOf(folder, (db) => {
    const ofBody = pendingOps(db, 9).filter(({ entity }) => entity !== ACTIVITY_DAY_ENTITY);
    expect(ofBody.map(({ fields }) => fields)).toEqual([
      { weight_kg: expect.closeTo(82.372374392, 9) },
      expect.objectContaining({ neck_cm: 15, waist_cm: null }),
    ]);
    expect(
      [listWeightEntries, listMeasurements, listScaleReadings].map((list) => list(db).length),
    ).toEqual([1, 1, 1]);
  });
  fs.rmSync(folder, { recursive: true, force: true });
});

it('logs a weight from home by keys alone, in Persian and without the server', async () => {
  const page = await openPhone((db) => fillWeights(db, [70.9, 70.4]), {
    locale: 'fa',
    timezoneId: 'Asia/Tehran',
  });
  await page.route('**/v1/**', (route) => route.abort());
  // A phone takes on the direction of its language with the second start.
  for (const _ of [1, 2]) {
    await page.goto(appUrl);
    await page.getByTestId('home-log-weight').waitFor();
  }
  await page.getByTestId('home-log-weight').press('Enter');
  await expectSpeakable(page, 'weight-log-screen');
  await page.getByTestId('weight-value').press('ArrowUp');
  await page.getByTestId('weight-save').press('Enter');
  await page.locator('[data-testid=weight-saved]:focus').waitFor();
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  await expectText(page, 'body-trends-latest', '۷۰٫۵');
  // In the chart at once, and not only with the next minute.
  await expectText(page, 'body-trends-summary', '۳ اندازه');
  await isGone(page, 'weight-saved-screen');
  await press(page, 'header-back');
  await expectText(page, 'home-weight-value', '۷۰٫۵');
  await press(page, 'tab-progress');
  await expectText(page, 'weight-chart-summary', '۳ وزن');
  // The weights of these days lie at the end of the thirty: mirrored, that is the left.
  const inkAt = (side: number) =>
    page
      .locator('[data-testid=weight-chart-canvas] canvas')
      .evaluate((canvas: HTMLCanvasElement, from) => {
        const { data } = canvas
          .getContext('2d')!
          .getImageData(canvas.width * from, 0, canvas.width / 2, canvas.height);
        return data.some((_, at) => at % 4 === 0 && data[at + 3]! > 200 && data[at + 1]! < 120);
      }, side);
  await expect.poll(() => inkAt(0)).toBe(true);
  expect(await inkAt(0.5)).toBe(false);
});

it('says so when the entry that is being edited has gone', async () => {
  const page = await openPhone((db) => fillWeights(db, [82.3]));
  await page.goto(appUrl);
  await press(page, 'home-weight', 'body-weight-history', /^weight-row-/, 'weight-add-height');
  // From the open form round to the trends, where its entry is the lower of two.
  await press(page, 'body-settings-current');
  await page.getByTestId('weight-latest').waitFor();
  await press(page, 'weight-save', 'weight-saved-trend');
  await page
    .getByRole('button', { name: /^Remove the reading/ })
    .nth(1)
    .click();
  await expectText(page, 'body-trends-summary', '1 reading');
  await page.locator('[role=heading]:focus', { hasText: 'Readings' }).waitFor();
  for (const screen of ['body-trends-screen', 'body-settings-screen']) {
    await press(page, 'header-back');
    await isGone(page, screen);
  }
  await press(page, 'weight-save');
  await page.getByRole('alert').getByText('This entry no longer exists.').waitFor();
});

it('reads the health store when switched on, and again when the trends are pulled down', async () => {
  const scriptedUrl = inject('scriptedUrl');
  const page = await (await openContext(browser, { serviceWorkers: 'block' })).newPage();
  await seedOnboarded(page, scriptedUrl);
  await scriptPorts(page, () => {
    const granted = async () => [{ accessType: 'read', recordType: 'Weight' }];
    let reads = 0;
    return {
      healthClient: {
        initialize: async () => true,
        status: async () => 'available' as const,
        requestPermission: granted,
        grantedPermissions: granted,
        openSettings: () => {},
        // Each reading finds a newer and lower weight.
        readRecords: async () => {
          reads += 1;
          const time = new Date(Date.now() - (9 - reads) * 3_600_000).toISOString();
          const weight = { inKilograms: 90 - reads };
          return { records: [{ metadata: { id: `w${reads}` }, time, weight }] };
        },
      },
    };
  });
  await page.goto(scriptedUrl);
  await press(page, 'home-weight', 'body-open-settings', 'body-health-toggle');
  await page.getByTestId('body-health-last').waitFor();
  await press(page, 'header-back');
  await isGone(page, 'body-settings-screen');
  await press(page, 'body-open-trends');
  await expectText(page, 'body-trends-latest', '89 kg');

  const finger = await putFinger(page);
  // The screen has come to rest once the one below is hidden. A trial click could scroll it.
  await page.getByTestId('body-open-trends').waitFor({ state: 'hidden' });
  await finger.down(page.getByTestId('body-trends-latest'));
  await finger.move(0, 180);
  await finger.up();
  await expectText(page, 'body-trends-latest', '88 kg');
  await expectText(page, 'body-trends-summary', '2 readings');
});

it('draws the way to a goal, and none from beyond it', async () => {
  const page = await openPhone((db) => {
    fillWeights(db, [90.4, 89.2, 89, 87.8, 87.6], 7);
    setBodySettings(seedContext(db), { goalWeightKg: 85 });
  });
  await page.goto(appUrl);
  await press(page, 'home-weight', 'body-open-trajectory');
  await expectText(
    page,
    'trajectory-path-ahead',
    '37 days ahead. Where it ends, the band spans 83.3 kg to 86.7 kg',
  );
  await expectSpeakable(page, 'trajectory-screen');
  await press(page, 'header-back');
  await isGone(page, 'trajectory-screen');

  await press(page, 'body-open-settings');
  for (const _ of [1, 2, 3, 4, 5]) await page.getByTestId('body-goal-picker-value').press('PageUp');
  await press(page, 'body-settings-save', 'body-health-toggle');
  await expectText(page, 'body-health-problem', "isn't available");
  await expectSpeakable(page, 'body-settings-screen');
  await press(page, 'header-back');
  await isGone(page, 'body-settings-screen');
  await press(page, 'body-open-trajectory');
  await expectText(page, 'trajectory-path-goal', '90 kg');
  await expectText(page, 'trajectory-path-none', 'has passed the goal you chose');
});

it('tells the weights of each dose period, and the doses beside the last days', async () => {
  const page = await openPhone((db) => {
    fillTreatment(db, { days: 23 });
    fillTreatment(db, {
      days: 2,
      medication: { catalogId: null, customName: 'محلول 0.9%', doseAmount: 0.25, active: false },
      regimen: null,
    });
    fillWeights(db, [95, 90, 89, 87.66], 10);
    setBodySettings(seedContext(db), { weightUnit: 'lb' });
  });
  await page.goto(appUrl);
  await press(page, 'home-weight', 'body-report-top');
  await expectText(page, 'report-period', 'محلول 0.9%\u2069: \u20680.25\u00A0mg\u2069');
  const [taken, stopped] = await page.getByTestId('report-period').allTextContents();
  expect(taken).toMatch(/1\.7\smg.*3 weeks · 3 weigh-ins.*198\.4 lb.*193\.3 lb.*−5\.2 lb/);
  expect(stopped).toContain('1 weigh-inNot enough weigh-ins');
  await expectSpeakable(page, 'dose-periods-screen');
  await press(page, 'header-back');
  await isGone(page, 'dose-periods-screen');
  await press(page, 'body-open-trajectory');
  await expectText(page, 'trajectory-overlay-dose', 'Taken on 2 days');
});

it('estimates with the parameters of the server, and does without wrong ones', async () => {
  const page = await openPhone((db) => fillBody(db, 4));
  const [low, high] = BODY_PARAMS.bmi_categories.slice(1);
  const params = { ...BODY_PARAMS, bmi_categories: [low, { ...high, min: 25.1 }] };
  await page.route('**/body-params', (route) => route.fulfill({ json: { params } }));
  await page.goto(appUrl);
  await Promise.all([page.waitForResponse('**/body-params'), press(page, 'tab-progress')]);
  await page.getByTestId('body-bmi-value').waitFor();
  await press(page, 'body-open-composition');
  await expectText(page, 'composition-fat-unavailable', "couldn't be loaded");
  expect(await page.getByTestId(/^body-(bmi-category|fat)$/).count()).toBe(0);

  await page.unrouteAll();
  await page.goto(appUrl);
  await press(page, 'tab-progress');
  await expectText(page, 'body-bmi-category', 'Overweight');
  await page.getByTestId('body-fat-range').waitFor();
  await expectSpeakable(page, 'body-screen');
  await press(page, 'body-open-trends');
  await page.getByTestId('body-trends-add').waitFor();
  await expectSpeakable(page, 'body-trends-screen');
});

it('says how far two scans of one body can differ, and says it of no tape', async () => {
  const page = await openPhone((db) => {
    fillBody(db, 4);
    setBodySettings(seedContext(db), { lengthUnit: 'in', weightUnit: 'lb' });
  });
  await page.goto(`${appUrl}/open/body_report`);
  await expectText(page, 'composition-scatter', '0.8 in at the waist and 4.4 lb of fat');
  await press(page, 'composition-scale-trends');
  const show = (name: string) => page.getByRole('radio', { name, exact: true }).click();
  await show('Thigh');
  await expectText(page, 'body-trends-scatter', 'can differ by 1.2 in');
  await show('Waist');
  await expectText(page, 'body-trends-scatter', 'can differ by 0.8 in');
  await show('Tape measure');
  await isGone(page, 'body-trends-scatter');
});

it('turns the figure of a scan, keeps a note, and never mirrors the BMI bar', async () => {
  const page = await openPhone((db) => fillBody(db, 4), { locale: 'fa', reducedMotion: 'reduce' });
  for (const _ of [1, 2]) {
    await page.goto(`${appUrl}/open/body_report`);
    await page.getByTestId('composition-fat-range').waitFor();
  }
  const figure = () =>
    page
      .locator('[data-testid=body-model-3d] canvas')
      .evaluate((canvas: HTMLCanvasElement) => canvas.toDataURL());
  await press(page, 'body-model-front');
  const front = await figure();
  await page
    .getByTestId('body-model-3d-stage')
    .dragTo(page.getByTestId('body-model-label-waist'), { force: true });
  expect(await figure()).not.toBe(front);
  await press(page, 'body-model-back', 'body-model-front');
  expect(await figure()).toBe(front);

  const bar = await page.getByTestId('composition-bmi-bar').boundingBox();
  const marker = await page.getByTestId('bmi-marker').boundingBox();
  expect((marker!.x - bar!.x) / bar!.width).toBeGreaterThan(0.7);
  await expectSpeakable(page, 'composition-screen');

  await page.getByTestId('composition-note-input').fill(' صبح ');
  await press(page, 'composition-note-save');
  await page.getByTestId('composition-note-saved').waitFor();
  expect(await page.getByTestId('composition-note-save').isDisabled()).toBe(true);
  await press(page, 'composition-delete', 'composition-delete-confirm');
  await page
    .getByTestId('composition-empty')
    .getByTestId('composition-scale-number-lean_kg')
    .waitFor();
});

it("asks for Zizu's insight only when told to, again after a failure, and anew for new data", async () => {
  const gallery = await openGallery();
  const page = await (await openContext(browser)).newPage();
  await page.goto(gallery.address('chart-insight'));
  const tell = (name: string) => page.getByRole('button', { name }).click();
  await press(page, 'trajectory-insight-personal', 'trajectory-insight-ask');
  await expectText(page, 'trajectory-insight-ask', 'Zizu is looking');
  await tell('Answer: unavailable');
  await page.getByTestId('trajectory-insight-none').waitFor();
  await press(page, 'trajectory-insight-ask');
  await tell('Answer: ai');
  await expectText(page, 'trajectory-insight-text', 'eased down');
  await tell('New weigh-in');
  await expectText(page, 'trajectory-insight', 'Zizu can write two sentences');

  // The gallery is built once, so the scan's screen that no other build shows is opened here too.
  await page.goto(gallery.address('scan-needs-phone'));
  await expectText(page, 'bodyscan-needs-phone', 'a Mac has none');
  await expectSpeakable(page, 'bodyscan-needs-phone');
  gallery.close();
});
