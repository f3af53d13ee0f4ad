import type { BrowserContextOptions, Page } from 'playwright-core';
import { afterAll, expect, inject, it, onTestFinished, vi } from 'vitest';
import type { Database } from '@/data/database';
import { addWeightEntry, stampOf } from '@/features/body/store';
import { startProgram } from '@/features/workouts/store';
import { WIRE_PLAN, wireItem } from '@/features/workouts/test-records';
import { startScriptedModel } from '../server/ai/test-model';
import { startTestServer } from '../server/test-server';
import { launchBrowser, openContext, SMALL_PHONE, setHidden } from './support/browser';
import { seedContext } from './support/diary/context';
import { trainEveryDay } from './support/diary/workouts';
import { seedOnboarded } from './support/seed';
import { signInFromSettings } from './support/sign-in';

// Whole workouts take longer than the test server's own limit allows for on a busy machine.
vi.setConfig({ testTimeout: 90_000 });

const NOW = '2026-03-05T09:00:00Z';

const appUrl = inject('appUrl');
const browser = await launchBrowser();
afterAll(() => browser.close());

/** On a Thursday, on a small phone. */
const newPhone = async (
  fill?: (db: Database) => void,
  options: BrowserContextOptions = {},
  url = appUrl,
) => {
  const context = await openContext(browser, {
    serviceWorkers: 'block',
    viewport: SMALL_PHONE,
    reducedMotion: 'reduce',
    ...options,
  });
  onTestFinished(() => context.close());
  const page = await context.newPage();
  await seedOnboarded(page, url, fill);
  await page.clock.install({ time: NOW });
  const find = (testId: string) => page.getByTestId(testId).filter({ visible: true }).last();
  const tap = async (...testIds: string[]) => {
    for (const testId of testIds) await find(testId).tap();
  };
  const button = (name: string | RegExp) => page.getByRole('button', { name }).last();
  return { page, find, tap, button };
};

const nextPlanRequest = async (page: Page) =>
  (await page.waitForRequest('**/v1/workouts/plan')).postData();

/** The browser's history follows the screens a moment later. */
const waitForHistory = (page: Page, depth: number) =>
  expect.poll(() => page.evaluate(() => history.state?.depth)).toBe(depth);

type CoachOption = {
  count: number;
  needs: { at_least: number; of: string[] }[];
  moves: { id: string; level: string; one_sided: boolean }[];
};

/** As a model would that keeps to its instructions. */
const chooseAsTold = ({ count, needs, moves }: CoachOption) => {
  const easy = moves
    .filter((one) => one.level === 'beginner' && !one.one_sided)
    .map(({ id }) => id);
  const needed = needs.flatMap((need) =>
    easy.filter((id) => need.of.includes(id)).slice(0, need.at_least),
  );
  return [...new Set([...needed, ...easy])].slice(0, count);
};

it('leads a new user in Persian by keys from the tab to the first move', async () => {
  const { page, find } = await newPhone(undefined, { locale: 'fa' });
  await page.goto(appUrl);
  await find('tab-gym').press('Enter');
  const equipment = page.getByRole('group').last().getByRole('checkbox');
  await equipment.last().press('Space');
  await equipment.first().press('Space');
  await find('setup-build').press('Enter');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  const asked = nextPlanRequest(page);
  await find('today-train-anyway').press('Enter');
  expect(await asked).toBe(
    '{"minutes":30,"place":"home","equipment":["body_weight","dumbbell","bench"],"days":[0,2,4],"day_index":2,"light":false,"seed":202603050,"exclude":[],"lang":"fa"}',
  );

  await find('gym-setup').press('Enter');
  const askedAgain = nextPlanRequest(page);
  await page.getByRole('radio', { name: /۶۰/ }).press('Space');
  expect(await askedAgain).toContain('"minutes":60');
  await page.keyboard.press('Escape');
  await page.getByRole('dialog').waitFor({ state: 'detached' });

  await find('today-start').press('Enter');
  await find('player-pause').press('Enter');
  await expect.poll(() => find('player-place').textContent()).toMatch(/^حرکت ۱ از [۰-۹]+$/);
  const isInSight = async (testId: string) => {
    const [box, controls] = [
      await find(testId).boundingBox(),
      await find('player-pause').boundingBox(),
    ];
    return box && controls && box.y > 0 && box.y + box.height <= controls.y;
  };
  await find('player-go').press('Enter');
  await expect.poll(() => page.evaluate(() => document.activeElement?.role)).toBe('button');
  await page
    .getByTestId('player-spoken')
    .getByText(/[۰-۹]+ (ثانیه|تکرار|بار)/)
    .waitFor({ state: 'attached' });
  for (let move = 0; move < 8; move += 1) {
    expect([await isInSight('poses'), await isInSight('player-count')]).toEqual([true, true]);
    await find(move % 2 ? 'player-go' : 'player-next').press('Enter');
  }
});

it('runs a plan to its summary, and saves what was done when the system goes back', async () => {
  const { page, find, tap } = await newPhone((db) => {
    trainEveryDay(db);
    const weight = { weightKg: 80, source: 'manual', notes: null } as const;
    addWeightEntry(seedContext(db), { ...stampOf(new Date('2026-03-01')), ...weight });
  });
  await page.route('**/v1/workouts/plan', (route) => route.fulfill({ json: WIRE_PLAN }));
  await page.goto(`${appUrl}/open/gym`);
  await tap('today-start', 'player-pause');
  await page.getByRole('button', { name: 'Resume' }).waitFor();
  await page.clock.pauseAt(await page.evaluate(() => Date.now() + 30_000));
  await find('player-pause').dispatchEvent('click');
  await page.clock.runFor(326_000);
  await page.clock.resume();
  await find('workout-summary').getByText('You moved today.').waitFor();
  expect(await find('gym-stats').textContent()).toMatch(/^\dMinutes4Moves≈ 30kcal \(estimate\)$/);
  await page.getByRole('radio', { name: 'Great' }).tap();
  await page.getByRole('radio', { name: 'Great', checked: true }).waitFor();

  await tap('summary-home', 'today-start', 'player-go');
  await find('player-count').getByText('of 20 seconds').waitFor();
  await page.clock.runFor(21_000);
  await waitForHistory(page, 3);
  await page.evaluate(() => history.back());
  await tap('player-end-yes');
  await find('workout-summary').getByText('A shorter workout still counts.').waitFor();
  await waitForHistory(page, 2);
  await page.goto(`${appUrl}/open/gym`);
  await find('gym-week').getByText('2 of 7').waitFor();
});

/** An iPhone lets sound begin only within seconds of a press, and leaves a later wish unanswered. */
const soundAfterPress = () => {
  let pressedAt = Number.NEGATIVE_INFINITY;
  let hasBegun = false;
  addEventListener('click', () => (pressedAt = Date.now()), true);
  globalThis.AudioContext = class extends AudioContext {
    override get state() {
      return hasBegun ? super.state : 'suspended';
    }
    override resume() {
      hasBegun ||= Date.now() - pressedAt < 5000;
      return hasBegun ? super.resume() : new Promise<void>(() => {});
    }
  };
};

it('is heard before a hold is over, by its own switch, though the application’s sounds are off', async () => {
  const { page, find, tap } = await newPhone(trainEveryDay);
  await page.addInitScript(soundAfterPress);
  await page.addInitScript(() => {
    const heard = Object.assign(window, { played: 0 });
    const { start } = AudioBufferSourceNode.prototype;
    AudioBufferSourceNode.prototype.start = function (...when) {
      heard.played += 1;
      start.apply(this, when);
    };
  });
  const items = [wireItem('a', { sets: 3, seconds: 20, rest_s: 10 })];
  await page.route('**/v1/workouts/plan', (route) => route.fulfill({ json: { items } }));
  await page.goto(`${appUrl}/open/gym`);
  const played = () => page.evaluate('played');
  // The first second's sound may be too late to be heard, while it is being fetched.
  await tap('today-start');
  await expect.poll(played).toBeGreaterThan(0);
  await find('player-count').getByText('of 20 seconds').waitFor();
  await page.evaluate('played = 0');
  await page.clock.runFor(15_000);
  // Each of the last three seconds has its own, in real time as sounds are.
  await expect.poll(played).toBe(3);
});

it('goes on resting while the phone is put away, and leaves the last seconds for the way back', async () => {
  const userAgent = 'Mozilla/5.0 (Linux; Android 14; Pixel 8)';
  const { page, find, tap } = await newPhone(trainEveryDay, { userAgent });
  const items = [wireItem('a', { sets: 3, reps: 8, rest_s: 90 })];
  await page.route('**/v1/workouts/plan', (route) => route.fulfill({ json: { items } }));
  await page.goto(`${appUrl}/open/gym`);
  await tap('today-start', 'player-go', 'player-go');
  const count = find('player-count');
  await count.getByText('a sip of water').waitFor();
  // The first phone stops the page's timers at once, the second one later.
  for (const [pass, left] of [
    [() => page.clock.fastForward(30_000), /^0:[45]/],
    [() => page.clock.runFor(300_000), /^0:(10|0\d)/],
  ] as const) {
    await setHidden(page, true);
    await pass();
    await setHidden(page, false);
    await expect.poll(() => count.textContent()).toMatch(left);
  }
});

it('goes on with a program’s day that a dropped page left, and completes it at its end', async () => {
  const { page, find, tap } = await newPhone((db) => {
    trainEveryDay(db);
    startProgram(db, 'first-steps-30');
  });
  await page.route('**/v1/workouts/plan', (route) => route.fulfill({ json: WIRE_PLAN }));
  await page.goto(`${appUrl}/open/gym`);
  await tap('today-start', 'player-go');
  await find('player-count').getByText('of 20 seconds').waitFor();
  await page.clock.runFor(21_000);
  await find('player-place').getByText('Move 2 of 6').waitFor();

  await page.goto(`${appUrl}/open/gym`);
  await find('gym-week').getByText('1 of 7').waitFor();
  await find('program-first-steps-30').getByText('Day 1 of 30').waitFor();
  await tap('today-start');
  await find('player-place').getByText('Move 2 of 6').waitFor();
  await tap('player-close', 'player-end-yes');
  await find('gym-stats').getByText('Move').waitFor();
  expect(await find('gym-stats').textContent()).toMatch(/^1Minute1Move/);
  await tap('summary-home');
  await find('program-first-steps-30').getByText('Day 2 of 30').waitFor();
  await find('gym-week').getByText('1 of 7').waitFor();
});

it('keeps the run when it cannot be saved, and saves it once at a later try', async () => {
  const { page, find, tap, button } = await newPhone((db) => {
    trainEveryDay(db);
    // The test's switch for a database that refuses: it does until the music is on.
    db.run(`CREATE TRIGGER refuse BEFORE INSERT ON local_kv WHEN NEW.key = 'workouts.sessions'
      AND NOT EXISTS (SELECT 1 FROM local_kv WHERE key = 'workouts.music')
      BEGIN SELECT RAISE(ABORT, 'full'); END`);
  });
  const items = [wireItem('a', { sets: 3, reps: 8, rest_s: 0 })];
  await page.route('**/v1/workouts/plan', (route) => route.fulfill({ json: { items } }));
  await page.goto(`${appUrl}/open/gym`);
  await tap('today-start', 'player-go');
  await button('Done').waitFor();
  await page.clock.runFor(301_000);
  await button('Resume').waitFor();
  await button('Done').tap();
  await button('Pause').waitFor();
  await tap('player-close', 'player-end-yes');
  await find('player-unsaved').getByRole('alert').waitFor();
  await button('Try again').tap();
  await button('Keep going').tap();
  await find('player-marks').getByText('Set 2 of 3').waitFor();
  await tap('player-open-settings');
  await page.getByRole('switch', { name: 'With music' }).tap();
  await tap('player-settings-yes');
  await page.getByRole('dialog').waitFor({ state: 'detached' });

  // Put away, the page saves what there is; the end replaces that session.
  await page.evaluate(() => {
    Object.defineProperty(document, 'visibilityState', { value: 'hidden', configurable: true });
    document.dispatchEvent(new Event('visibilitychange'));
    Reflect.deleteProperty(document, 'visibilityState');
  });
  await tap('player-go', 'player-go', 'summary-home');
  await find('gym-week').getByText('1 of 7').waitFor();
});

it('shows every picture up to the summary with the server gone at a first visit', async () => {
  const server = await startTestServer({ appDir: 'dist/app' });
  const { page, find, tap } = await newPhone(trainEveryDay, {}, server.url);
  // An iPhone forgets behind a sleeping page what these addresses stand for.
  await page.addInitScript(() => {
    const { createObjectURL } = URL;
    URL.createObjectURL = (content) => {
      const address = createObjectURL(content);
      URL.revokeObjectURL(address);
      return address;
    };
  });
  const planned = page.waitForResponse('**/v1/workouts/plan');
  await page.goto(`${server.url}/open/gym`);
  const { items } = (await (await planned).json()) as { items: { exercise: { images: object } }[] };
  const pictures = items.flatMap(({ exercise }) => Object.values(exercise.images).filter(Boolean));
  const countKept = () =>
    page.evaluate(async () => (await (await caches.open('kept-pictures')).keys()).length);
  await expect.poll(countKept).toBe(pictures.length);
  await find('quick-core').waitFor();
  await find('today-preview').getByText('moves').waitFor();
  await page.context().setOffline(true);
  await server.close();

  await tap('quick-core');
  await page.getByRole('alert').getByText("Zelmo's server can't be reached").waitFor();
  await tap('today-start', 'player-pause');
  for (let move = 1; move <= items.length; move += 1) {
    await find('player-place').getByText(`Move ${move} of`).waitFor();
    await expect
      .poll(() =>
        find('poses')
          .locator('img')
          .evaluate((image: HTMLImageElement) => image.naturalWidth),
      )
      .toBe(640);
    if (move < items.length) await find('player-next').press('Enter');
  }
  // The last stretch, with its countdowns, on both sides.
  await tap('player-pause');
  await page.getByRole('button', { name: 'Pause' }).waitFor();
  await page.clock.runFor(75_000);
  await find('workout-summary').getByText('1 training day', { exact: true }).waitFor();
});

it('keeps the plan of today without a signal, through a wish for another one and a reload', async () => {
  const { page, find, tap } = await newPhone(trainEveryDay);
  const shown = async () => {
    await find('today-preview').getByText('moves').waitFor();
    return find('today-preview').textContent();
  };
  await page.goto(`${appUrl}/open/gym`);
  await shown();
  const another = page.waitForResponse('**/v1/workouts/plan');
  await tap('today-another');
  const { items } = (await (await another).json()) as { items: { exercise: { title: string } }[] };
  await find('today-another').and(page.locator(':enabled')).waitFor();
  const plan = await shown();
  await page.waitForLoadState('networkidle');

  for (const path of ['v1', 'media']) await page.route(`**/${path}/**`, (route) => route.abort());
  await tap('today-another');
  await find('today-workout').getByRole('alert').waitFor();
  expect(await shown()).toBe(plan);
  await page.reload();
  expect(await shown()).toBe(plan);
  await tap('today-preview', 'preview-another');
  await find('session-preview').getByRole('alert').waitFor();
  const warmup = page.getByRole('switch', { name: 'Include Warm-up' });
  await warmup.tap();
  await find('session-preview').getByRole('alert').waitFor();
  await warmup.and(page.locator('[aria-checked=true], :checked')).waitFor();
  await tap('preview-start');
  await find('player')
    .getByText(items[0]?.exercise.title ?? '', { exact: true })
    .waitFor();
  const picture = find('poses').locator('img');
  await expect
    .poll(() => picture.evaluate((image: HTMLImageElement) => image.naturalWidth))
    .toBe(640);
});

it('says once that the server cannot be reached, also after a changed setup', async () => {
  const { page, find, tap } = await newPhone(trainEveryDay);
  await page.goto(`${appUrl}/open/gym`);
  await find('today-preview').getByText('moves').waitFor();
  await page.waitForLoadState('networkidle');
  await page.route('**/v1/**', (route) => route.abort());
  const said = find('today-workout').getByText("server can't be reached");
  await tap('today-another');
  await said.waitFor();
  await tap('gym-setup');
  await page.getByRole('radio', { name: /60/ }).tap();
  await page.keyboard.press('Escape');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await find('today-preview').getByText("server can't be reached").waitFor();
  expect(await said.count()).toBe(1);
  await tap('today-start');
  await find('today-workout').getByRole('alert').waitFor();
  expect(await said.count()).toBe(1);
});

it('shows the coach’s plan, plans without him when the model is gone, and turns him off', async () => {
  const model = await startScriptedModel();
  onTestFinished(model.close);
  const note = 'A steady session for today.';
  model.answer = ({ input: { options } }) => ({
    light: false,
    moves: chooseAsTold(options.normal),
    note,
  });
  const served = { appDir: 'dist/app', clock: () => new Date(NOW) };
  const server = await startTestServer({ ...served, ai: model.service, onFailure: () => {} });
  const { page, find, tap } = await newPhone(trainEveryDay, {}, server.url);
  await page.goto(`${server.url}/open/settings`);
  await signInFromSettings(page, 'Sara');
  await waitForHistory(page, 1);
  await page.goto(`${server.url}/workout/day`);
  const asked = page.waitForRequest('**/v1/workouts/coach');
  await tap('coach-turn');
  expect((await asked).postDataJSON()).toMatchObject({ feeling: 'good', context: { recent: [] } });
  await find('coach-card').getByText('The AI coach is on.').waitFor();
  await find('plan-source').getByText('Planned by the AI coach').waitFor();
  await page.getByText(note).waitFor();
  await page.goto(`${server.url}/workout/day`);
  await page.getByText(note).waitFor();
  expect(model.asked).toHaveLength(1);

  await server.close();
  const port = Number(new URL(server.url).port);
  await startTestServer({ ...served, dataDir: server.dataDir, port });
  await page.goto(`${server.url}/workout/day`);
  await find('coach-card').getByText('The AI service is not available').waitFor();
  await page.getByRole('radio', { name: /^Tired/ }).tap();
  await find('plan-source').getByText('Planned from your setup').waitFor();
  await tap('coach-turn');
  await page.getByTestId('coach-card').waitFor({ state: 'detached' });
});

it('leaves the choices in their place while a plan is made for them', async () => {
  const { page, find } = await newPhone(trainEveryDay);
  await page.goto(`${appUrl}/workout/day`);
  await find('gym-stats').waitFor();
  let answer = () => {};
  const answered = new Promise<void>((resolve) => (answer = resolve));
  await page.route('**/v1/workouts/plan', async (route) => {
    await answered;
    await route.continue();
  });
  const tired = page.getByRole('radio', { name: /^Tired/ });
  const place = await tired.boundingBox();
  await tired.tap();
  await page.getByTestId('gym-stats').waitFor({ state: 'hidden' });
  expect(await tired.boundingBox()).toEqual(place);
  answer();
  await find('gym-stats').waitFor();
  expect(await tired.boundingBox()).toEqual(place);
});

it('forgets overnight that another plan was asked for', async () => {
  const { page, find, tap } = await newPhone(trainEveryDay);
  await page.goto(appUrl);
  await find('today-preview').getByText('moves').waitFor();
  const another = nextPlanRequest(page);
  await tap('today-another');
  expect(await another).toMatch(/"seed":202603051,"exclude":\["/);
  const tomorrow = nextPlanRequest(page);
  await page.clock.fastForward('24:00:00');
  expect(await tomorrow).toContain('"seed":202603060,"exclude":[]');
});

it('opens the player for the newest start alone, and only from the screen in front', async () => {
  const { page, find, tap } = await newPhone(trainEveryDay);
  const held: (() => void)[] = [];
  await page.route('**/v1/workouts/plan', async (route) => {
    await new Promise<void>((resolve) => held.push(resolve));
    await route.fulfill({ json: WIRE_PLAN });
  });
  await page.goto(`${appUrl}/open/gym`);
  await tap('today-start', 'quick-core');
  await expect.poll(() => held.length).toBe(2);
  held.shift()?.();
  await find('today-preview').getByText('Legs day').waitFor();
  await tap('gym-library');
  const answered = page.waitForResponse('**/v1/workouts/plan');
  held.shift()?.();
  await (await answered).finished();
  await find('exercise-count').waitFor();
  await tap('header-back');
  await find('quick-core').tap({ trial: true });
  expect(await page.getByTestId('player').count()).toBe(0);
});

it('shapes a plan with a move from the library, a swap and a removal', async () => {
  const { page, find, tap, button } = await newPhone(trainEveryDay);
  await page.goto(`${appUrl}/open/gym`);
  await tap('gym-library');
  await find('exercise-search').fill('barbell curl');
  await find('exercise-count').getByText('1 exercise', { exact: true }).waitFor();
  await find('move-barbell-curl').getByRole('button').first().tap();
  await tap('exercise-add', 'header-back');
  await button(/^Remove .* from today/).waitFor();
  await tap('header-back', 'today-preview', 'preview-edit');
  const longer = await find('preview-start').textContent();
  await find('move-barbell-curl').getByTestId('move-remove').tap();
  await expect.poll(() => find('preview-start').textContent()).not.toBe(longer);

  await tap('preview-edit');
  await page.getByTestId('move-swap').first().tap();
  const offer = find('swap-sheet').getByRole('button', { name: /^Use / }).first();
  const title = (await offer.getAttribute('aria-label'))?.replace('Use ', '');
  await offer.tap();
  await button(`${title}, `).tap();
  await tap('exercise-try', 'header-back');
  await button(`Swap ${title}`).press('Enter');
  await find('swap-sheet').waitFor();
  await page.keyboard.press('Escape');
  await page.getByTestId('swap-sheet').waitFor({ state: 'detached' });
  await tap('preview-unwell');
  await button('A light plan anyway').tap();
  await find('plan-source').getByText('Planned from your setup, Light').waitFor();
});

it('pages and filters the library, and times a try', async () => {
  const { page, find, tap, button } = await newPhone(trainEveryDay);
  const count = (text: string) => find('exercise-count').getByText(text, { exact: true }).waitFor();
  await page.goto(`${appUrl}/open/gym`);
  await tap('gym-library');
  await count('120 exercises');
  await button('Show more').tap();
  await expect.poll(() => page.getByTestId('move-add').count()).toBe(60);
  await tap('exercise-filters');
  for (const name of ['Kettlebell', 'Obliques']) await page.getByRole('radio', { name }).tap();
  await button('Show 1 move').tap();
  await button('Remove the filter Obliques').tap();
  await count('5 exercises');

  await find('move-kettlebell-row').getByRole('button').first().tap();
  await page.getByRole('radio', { name: 'Peak' }).tap();
  await page.getByRole('img', { name: 'Kettlebell Row, Peak' }).waitFor();
  await tap('exercise-try');
  await button(/^\d+ s…$/).waitFor();
  await page.clock.runFor(31_000);
  await button('Done, well done!').waitFor();
});

it('switches programs with an undo, and passes only a rest day of the current one', async () => {
  const { page, find, button } = await newPhone((db) => {
    trainEveryDay(db);
    startProgram(db, 'first-steps-30');
  });
  const openDay = async (programId: string, day: number) => {
    const source = encodeURIComponent(JSON.stringify({ kind: 'program', programId, day }));
    await page.goto(`${appUrl}/workout/day?source=${source}`);
    await find('preview-rest').waitFor();
    expect(await page.getByRole('alert').count()).toBe(0);
  };
  await openDay('core-30', 3);
  expect(await find('preview-rest').getByRole('button').count()).toBe(0);
  await openDay('first-steps-30', 2);
  await button('Rested, show the next day').tap();

  await find('tab-gym').tap();
  await button('Change the program').tap();
  await button('Start, A strong core').tap();
  await find('undo-toast').getByText('Day 3 of “First steps” is kept.').waitFor();
  await button('Undo').dispatchEvent('click');
  await find('program-first-steps-30').getByText('Day 3 of 30').waitFor();

  await button('Change the program').tap();
  await button('Leave the program').tap();
  await find('gym-programs').tap();
  await button('Start, First steps').tap();
  await find('program-first-steps-30').getByText('Day 3 of 30').waitFor();
});
