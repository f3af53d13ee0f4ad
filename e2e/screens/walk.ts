import fs from 'node:fs';
import path from 'node:path';
import type { Browser, BrowserContextOptions, Page } from 'playwright-core';
import { appConfig } from '@/app/composition/config';
import type { Database } from '@/data/database';
import { listMedications } from '@/features/medication/store';
import { listSessions } from '@/features/workouts/store';
import { startScriptedModel } from '../../server/ai/test-model';
import { startReceiver } from '../../server/care-calls/test-receiver';
import { startServer } from '../../server/start';
import { scriptPorts } from '../scripted';
import { scriptScale } from '../scripted/scale';
import { fillScanner, SCAN_PERMISSIONS, standPhone } from '../support/body-scan';
import { launchBrowser, openContext, SMALL_PHONE, temporaryFolder } from '../support/browser';
import { fakeCamera } from '../support/camera';
import { fillDiary } from '../support/diary';
import { trainEveryDay } from '../support/diary/workouts';
import { answerWell, mealPhoto } from '../support/meal-photo';
import { clock } from '../support/moment';
import { frontOf, openRoute } from '../support/navigator';
import { UPRIGHT } from '../support/people';
import { seedOnboarded } from '../support/seed';
import { signInFromSettings } from '../support/sign-in';
import { type Known, type Step, type Stop, stopsFor } from './stops';

/** With nothing logged and signed out, or with a year of entries, an account and both consents. */
export type Diary = 'nothing' | 'year';

export const WALK_MS = 600_000;

export type Walker = {
  page: Page;
  stops: readonly Stop[];
  /** Ends when the screen is there with all that it loads. */
  visit: (stop: Stop) => Promise<void>;
};

/** A server that offers everything, and a browser whose camera sees a meal or the given picture. */
export const startWorld = async (picture?: Buffer) => {
  const folder = temporaryFolder();
  const [browser, model, team] = await Promise.all([
    launchBrowser(fakeCamera(folder, [picture ?? (await mealPhoto(640, 480))])),
    startScriptedModel(),
    startReceiver(),
  ]);
  model.answer = answerWell;
  const server = await startServer({
    dataDir: path.join(folder, 'data'),
    appDir: 'dist/scripted',
    local: true,
    clock,
    country: 'IR',
    nutritionTargets: true,
    ai: model.service,
    careCalls: { url: team.url, makers: ['Novo Nordisk'] },
    // A walk is faster than any person.
    limits: { open: Infinity, session: Infinity },
  });
  let stopping: Promise<void> | undefined;
  const stopServer = () => (stopping ??= server.close());
  return {
    openPhone: (diary: Diary, options?: BrowserContextOptions) =>
      openPhone(browser, server.url, diary, options),
    stopServer,
    close: async () => {
      await browser.close();
      await stopServer();
      model.close();
      team.close();
      fs.rmSync(folder, { recursive: true });
    },
  };
};

export const takeSteps = async (page: Page, steps: readonly Step[] = []): Promise<void> => {
  for (const step of steps) {
    await (typeof step === 'string' ? frontOf(page).getByTestId(step).first().tap() : step(page));
  }
};

const openPhone = async (
  browser: Browser,
  url: string,
  diary: Diary,
  options?: BrowserContextOptions,
): Promise<Walker> => {
  const context = await openContext(browser, {
    viewport: SMALL_PHONE,
    deviceScaleFactor: 1,
    reducedMotion: 'reduce',
    serviceWorkers: 'block',
    permissions: SCAN_PERMISSIONS,
    ...options,
  });
  await context.addInitScript(forgetNewerFeatures);
  const page = await context.newPage();
  // A busy machine is no fault of the code.
  page.setDefaultTimeout(90_000);
  await scriptPorts(page, (config) => ({ config }), {
    ...appConfig,
    apiBaseUrl: url,
    phoneSignIn: true,
  });
  await scriptScale(page);
  await standPhone(page, UPRIGHT);
  let known: Known = { medicationId: 'none', sessionId: 'none' };
  await seedOnboarded(page, url, (db) => {
    if (diary === 'year') known = fillYear(db);
  });
  const settle = watchWork(page);
  // Twice: a phone takes on the direction of its language with the second start.
  for (let start = 0; start < 2; start += 1) {
    await page.goto(url);
    await page.getByTestId('home-screen').waitFor();
  }
  if (diary === 'year') await signInAndAgree(page);

  const visit = async ({ route, params, from, shows, empty = shows }: Stop) => {
    const way = diary === 'year' ? from : undefined;
    if (way) {
      await openRoute(page, way.route);
      await takeSteps(page, way.steps);
    } else await openRoute(page, route, params);
    const testId = diary === 'year' ? (way?.shows ?? shows) : empty;
    const sign = testId ? page.getByTestId(testId) : frontOf(page).getByText(/\S/);
    await sign.filter({ visible: true }).first().waitFor();
    await settle();
  };
  return { page, stops: stopsFor(known), visit };
};

/** Many iPhones end at iOS 16, and no compiler knows which of these a library or the page calls. */
const forgetNewerFeatures = () => {
  const newer: [owner: object, names: string][] = [
    [URL, 'canParse parse'],
    [Promise, 'withResolvers try'],
    [Object, 'groupBy'],
    [Map, 'groupBy'],
    [AbortSignal, 'any'],
    [RegExp, 'escape'],
    [Set.prototype, 'union intersection difference isSubsetOf isSupersetOf isDisjointFrom'],
    [Object.getPrototypeOf(Object.getPrototypeOf([].values())), 'map filter flatMap toArray some'],
    [Element.prototype, 'checkVisibility'],
  ];
  for (const [owner, names] of newer) {
    for (const name of names.split(' ')) Reflect.deleteProperty(owner, name);
  }
};

const fillYear = (db: Database): Known => {
  fillDiary(db);
  trainEveryDay(db);
  fillScanner(165)(db);
  return {
    medicationId: listMedications(db).find(({ form }) => form === 'injectable')?.id ?? '',
    sessionId: listSessions(db)[0]?.id ?? '',
  };
};

const signInAndAgree = async (page: Page) => {
  await openRoute(page, 'Settings');
  await signInFromSettings(page, crypto.randomUUID());
  for (const route of ['HintConsent', 'FoodScanConsent'] as const) {
    await openRoute(page, route);
    await frontOf(page).getByRole('switch', { checked: false }).tap();
    await frontOf(page).getByRole('switch', { checked: true }).waitFor();
  }
};

/** The answer waits until the server has answered everything and an idle page has drawn nothing new. */
const watchWork = (page: Page) => {
  const asked = new Set<unknown>();
  page.on('request', (request) => request.url().includes('/v1/') && asked.add(request));
  page.on('requestfinished', (request) => asked.delete(request));
  page.on('requestfailed', (request) => asked.delete(request));
  page.on('framenavigated', (frame) => frame === page.mainFrame() && asked.clear());
  return async () => {
    let before = -1;
    for (;;) {
      const now = await page.evaluate(countWhenIdle);
      if (now === before && asked.size === 0) return;
      before = asked.size === 0 ? now : -1;
    }
  };
};

const countWhenIdle = async () => {
  await new Promise((resolve) => requestIdleCallback(resolve, { timeout: 1000 }));
  await new Promise((resolve) => requestAnimationFrame(resolve));
  return document.getElementsByTagName('*').length;
};
