import fs from 'node:fs';
import path from 'node:path';
import type { Browser, Page } from 'playwright-core';
import sharp from 'sharp';
import { afterAll, beforeAll, expect, inject, it, onTestFinished } from 'vitest';
import { errors } from '@/i18n/texts/en/errors';
import { nutrition as en } from '@/i18n/texts/en/nutrition';
import { seenFood, startScriptedModel } from '../server/ai/test-model';
import { startServer } from '../server/start';
import { faultsOf } from './support/accessibility';
import { launchBrowser, openContext, temporaryFolder } from './support/browser';
import { fakeCamera } from './support/camera';
import { fillWater } from './support/diary/water';
import { answerWell, choosePhoto, mealPhoto } from './support/meal-photo';
import { clock } from './support/moment';
import { seedOnboarded } from './support/seed';
import { signInFromHome } from './support/sign-in';

const LONG_MS = 120_000;

const folder = temporaryFolder();
const model = await startScriptedModel();
model.answer = answerWell;
const dataDir = path.join(folder, 'data');
const server = await startServer({
  dataDir,
  appDir: 'dist/app',
  local: true,
  ai: model.service,
  clock,
});
let browser: Browser;
beforeAll(async () => {
  browser = await launchBrowser(fakeCamera(folder, [await mealPhoto(640, 480)]));
});
afterAll(async () => {
  await browser.close();
  await server.close();
  model.close();
  fs.rmSync(folder, { recursive: true });
});

const open = async (url: string, locale = 'en-US') => {
  const context = await openContext(browser, {
    locale,
    serviceWorkers: 'block',
    reducedMotion: 'reduce',
    permissions: ['camera'],
  });
  onTestFinished(() => context.close());
  const page = await context.newPage();
  await seedOnboarded(page, url, (db) => fillWater(db, 3));
  await page.goto(url);
  return page;
};

const press = async (page: Page, ...testIds: string[]) => {
  for (const testId of testIds) await page.getByTestId(testId).last().click();
};

const back = async (page: Page, toTestId: string) => {
  await page.goBack();
  await page.getByTestId(toTestId).waitFor();
};

it(
  'speaks of no AI without a model, and logs a suggested breakfast in three taps',
  async () => {
    const page = await open(inject('appUrl'));
    const mentions = () => page.getByText(/\bAI\b|photo/i).count();
    await press(page, 'hint-more-meals');
    await page.getByText('Sign in from Settings first.').waitFor();
    expect(await mentions()).toBe(0);
    await back(page, 'hint-card');
    await signInFromHome(page, 'without a model');

    await press(page, 'hint-more-meals', 'suggestions-ask', 'suggestion-add-breakfast');
    await page.getByText('Added to Breakfast.').waitFor();
    expect(await page.getByTestId('suggestion-add-breakfast').isDisabled()).toBe(true);
    await press(page, 'suggestion-open-lunch', 'food-add');
    await page.getByText('Added to Lunch.').waitFor();
    expect(await faultsOf(page)).toEqual([]);

    // Without an id no meal can be saved.
    await press(page, 'suggestion-open-dinner');
    await page.getByTestId('food-add').waitFor();
    await page.evaluate(() => {
      crypto.getRandomValues = () => {
        throw new Error('No chance');
      };
    });
    await press(page, 'food-add');
    await page.getByText(errors.notSaved).waitFor();
    await page.evaluate(() => Reflect.deleteProperty(crypto, 'getRandomValues'));
    await press(page, 'suggestions-diary', 'diary-log-analysis');
    await page.getByTestId('analysis-search').waitFor();
    expect(await mentions()).toBe(0);
  },
  LONG_MS,
);

it(
  'makes the hint personal, and keeps a withdrawal that was made offline',
  async () => {
    const page = await open(server.url);
    await signInFromHome(page, 'hints');
    await press(page, 'hint-personal', 'consent-switch');
    await page.getByRole('switch', { checked: true }).waitFor();
    expect(await faultsOf(page)).toEqual([]);

    // A page that nobody looks at asks for nothing.
    const askedBefore = model.asked.length;
    await page.evaluate(() =>
      Object.defineProperty(document, 'visibilityState', { value: 'hidden', configurable: true }),
    );
    await back(page, 'hint-card');
    await page.waitForTimeout(500);
    expect(model.asked).toHaveLength(askedBefore);
    await page.evaluate(() => {
      Reflect.deleteProperty(document, 'visibilityState');
      document.dispatchEvent(new Event('visibilitychange'));
    });
    await page.getByTestId('hint-ai').waitFor();
    expect(await page.getByTestId('hint-text').innerText()).toContain('3 glasses');
    await press(page, 'hint-more-charts', 'trajectory-insight-ask');
    await page.getByTestId('trajectory-insight-ai').waitFor();
    await back(page, 'hint-card');

    await press(page, 'open-settings', 'open-section-reminders', 'settings-hints');
    await page.getByTestId('consent-switch').waitFor();
    await page.context().setOffline(true);
    await press(page, 'consent-switch');
    await page.getByText('No connection.').waitFor();
    const withdrawn = page.waitForResponse((reply) => reply.request().method() === 'DELETE');
    await page.context().setOffline(false);
    await withdrawn;
    await page.goto(server.url);
    const read = page.waitForResponse('**/v1/me/consents');
    await press(page, 'hint-personal');
    expect(await (await read).json()).toEqual({ consents: [] });
    await page.getByRole('switch', { checked: false }).waitFor();
  },
  LONG_MS,
);

it(
  'sends no photo that is picked after leaving, and withdraws its consent in the settings',
  async () => {
    const page = await open(server.url);
    await signInFromHome(page, 'late photo');
    const photos: string[] = [];
    page.on('request', (sent) => sent.url().includes('/nutrition/scan') && photos.push(sent.url()));
    await press(page, 'open-food', 'diary-log-photo', 'consent-switch', 'consent-continue');
    const choosing = page.waitForEvent('filechooser');
    await page.getByTestId('scan-pick').press('Enter');
    const chooser = await choosing;
    await page.goBack();
    await page.getByTestId('scan-screen').waitFor({ state: 'detached' });
    const buffer = await mealPhoto(64, 48);
    await chooser.setFiles({ name: 'meal.jpg', mimeType: 'image/jpeg', buffer });
    await back(page, 'diary-screen');
    await back(page, 'hint-card');

    await press(page, 'open-settings', 'open-section-nutrition', 'settings-photos');
    const isOn = page.getByRole('switch', { checked: true, name: en.scan.consent.toggle });
    await isOn.waitFor();
    expect(await page.getByTestId('consent-continue').count()).toBe(0);
    const withdrawn = page.waitForResponse((reply) => reply.request().method() === 'DELETE');
    await isOn.press('Space');
    expect([(await withdrawn).status(), photos]).toEqual([204, []]);
  },
  LONG_MS,
);

it(
  'shows that a large photo is being prepared, and says when it cannot be used',
  async () => {
    const page = await open(server.url);
    await signInFromHome(page, 'large photo');
    await press(page, 'open-food', 'diary-log-photo', 'consent-switch', 'consent-continue');
    await page.evaluate(() => {
      const ready = new Promise((resolve) => document.addEventListener('ready', resolve));
      const decode = createImageBitmap;
      window.createImageBitmap = async (file: ImageBitmapSource) => {
        await ready;
        return decode(file);
      };
      // As on a phone without the memory for it.
      OffscreenCanvas.prototype.convertToBlob = async () => new Blob();
    });
    await choosePhoto(page, await mealPhoto(64, 48));
    await page.getByTestId('scan-waiting').waitFor();
    expect(await page.getByTestId('scan-pick').count()).toBe(0);
    await page.evaluate(() => document.dispatchEvent(new Event('ready')));
    await page.getByTestId('scan-error').getByText(en.scan_image_invalid).waitFor();
  },
  LONG_MS,
);

it.each([
  ['en-US', 'Ghormeh sabzi', 'Panna cotta'],
  ['fa-IR', 'قورمه سبزی', 'پاناکوتا'],
])(
  'leads from the diary through the consent to a saved photo meal in %s',
  async (locale, name, unmatched) => {
    const page = await open(server.url, locale);
    await signInFromHome(page, locale);
    await press(page, 'open-food', 'diary-log-photo', 'consent-switch', 'consent-continue');
    await choosePhoto(page, await mealPhoto());
    expect(await page.getByTestId('review-name').inputValue()).toBe(name);
    const { width, height, exif } = await sharp(model.asked.at(-1)!.jpeg!).metadata();
    expect([width, height, exif]).toEqual([768, 1024, undefined]);
    expect(await faultsOf(page)).toEqual([]);
    model.answer = () => ({ items: [name, unmatched].map((seen) => seenFood(seen)) });
    onTestFinished(() => {
      model.answer = answerWell;
    });
    await press(page, 'scan-add', 'method-analysis', 'analysis-camera', 'scan-capture');
    await page.getByTestId('analysis-dish').waitFor({ state: 'detached' });
    await page.getByText(unmatched, { exact: true }).waitFor();
    expect(await faultsOf(page)).toEqual([]);
    for (let step = 2; step <= 4; step += 1) await press(page, 'analysis-next');
    await press(page, 'meal-save');
    await page.getByTestId('diary-screen').getByText(name).first().waitFor();
  },
  LONG_MS,
);
