/*
 * Plays the 3D garden in a real browser: picking a leaf, visiting places, going offline, and
 * falling back to the flat garden. The scene runs in a frame of its own, which tests steer through
 * its `film` and `garden` globals, while `events` reads what it has reported. `open` runs its
 * `prepare` step before the first load, because scripts added later would miss the scene's start.
 * A test can hold the scene and advance it with `play`, so that it knows what has happened at each
 * moment.
 */
import type { Browser, BrowserContextOptions, Frame, Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, expect, inject, it } from 'vitest';
import {
  LEAF_HEIGHT,
  LEAF_SPOTS,
  PLACE_PLOTS,
  START,
} from '@/features/garden/stage3d/scene/world/layout';
import { dayOf } from '@/platform/time';
import { launchBrowser, openContext, SMALL_PHONE, setHidden } from './support/browser';
import { growGarden } from './support/diary/garden';
import { touch } from './support/garden';
import {
  enter3DGarden,
  filmScenes,
  hearScenes,
  inFirstView,
  saidOn,
  sceneOf,
} from './support/garden-3d';
import { clock } from './support/moment';
import { seedOnboarded } from './support/seed';

const appUrl = inject('appUrl');
/**
 * Taken from the shared test clock, since the same day goes into the seeded water and into the id
 * of its leaf.
 */
const TODAY = dayOf(clock());

let browser: Browser;
beforeAll(async () => {
  browser = await launchBrowser();
});
afterAll(() => browser.close());
// Contexts are closed here and not by `open`, so a failed test leaves no running scene to slow
// down the next one.
afterEach(() => Promise.all(browser.contexts().map((context) => context.close())));

/** On home, with today's glass of water and its leaf. */
const open = async (prepare: (page: Page) => Promise<unknown>, options?: BrowserContextOptions) => {
  // Motion starts out reduced, so the view stands still and positions can be worked out before
  // `startMoving`. `options` come last, which lets the offline test allow service workers.
  const context = await openContext(browser, {
    serviceWorkers: 'block',
    reducedMotion: 'reduce',
    viewport: SMALL_PHONE,
    deviceScaleFactor: 1,
    ...options,
  });
  const page = await context.newPage();
  await prepare(page);
  await seedOnboarded(page, appUrl, (db) => growGarden(db, { water: [TODAY, 1] }));
  await page.goto(appUrl);
  return page;
};

/**
 * Both belong in `prepare`: `events`, `play` and `startMoving` rely on what these two set up in
 * the page.
 */
const watch = (page: Page) => Promise.all([hearScenes(page), filmScenes(page)]);

/**
 * An exact match matters for the counts, where "0" would otherwise also be found in "10".
 */
const see = (page: Page, testId: string, text: string) =>
  page.getByTestId(testId).getByText(text, { exact: true }).waitFor();

/** All events after "ready", each as its values. */
const events = async (page: Page) =>
  (await saidOn(page))
    .filter(({ text }) => text.startsWith('{'))
    .map(({ text }) => Object.values(JSON.parse(text)).join(' '))
    .slice(1);

/** Lets so much time pass in a held page, and answers whether it drew anything. */
const play = (scene: Frame, seconds: number) =>
  scene.evaluate<boolean>(`{
    film.calls = 0;
    for (let frame = 0; frame < ${seconds * 10}; frame += 1) film.next(100);
    film.calls > 0;
  }`);

/** Until now the view has stood still, so the test knows where things are. */
const startMoving = async (page: Page, scene: Frame) => {
  // While held, the scene moves only through `film.next`. The wrapper passes each message on and
  // keeps the latest of its type, so `film.state` and `film.pause` show what the app has sent.
  await scene.evaluate(`{
    film.isHeld = true;
    const { receive } = garden;
    garden.receive = (message) => (receive(message), (film[message.type] = message));
  }`);
  await page.emulateMedia({ reducedMotion: 'no-preference' });
  // Without this wait a touch could still meet the scene at rest, where he would arrive at once.
  await expect.poll(() => scene.evaluate('film.state?.reduced')).toBe(false);
};

it('picks a leaf once though Zizu is touched on his way, and it stays picked', async () => {
  const page = await open(watch);
  const scene = await enter3DGarden(page);
  await startMoving(page, scene);
  await touch(page, [await inFirstView(page, LEAF_SPOTS[0]!, LEAF_HEIGHT)]);
  await expect.poll(() => events(page)).toEqual(['lawn']);
  // Three frames of 100 ms: he has set out but has not reached the leaf.
  await play(scene, 0.3);
  await touch(page, [await inFirstView(page, START, 0.7)]);
  await expect.poll(() => events(page)).toEqual(['lawn', 'zizu']);
  // The touch on the way has not stopped the walk, and the leaf counts only once he gets there.
  await see(page, 'garden-leaves', '0');
  await play(scene, 2);
  await see(page, 'garden-leaves', '1');
  expect(await events(page)).toEqual(['lawn', 'zizu', `leaf ${TODAY}|water`]);

  await page.getByTestId('garden-leaves').tap();
  // Opening the leaves covers the scene, which has to be told to pause and then draw nothing, even
  // when frames are asked for.
  await expect.poll(() => scene.evaluate('film.pause?.paused')).toBe(true);
  expect(await play(scene, 1)).toBe(false);
  await page.goto(appUrl);
  await see(page, 'home-garden', "Zizu's garden");
});

it('selects a place at the touch and not by a drag or a pinch, and ends flat when 3D is lost', async () => {
  const page = await open(watch);
  const scene = await enter3DGarden(page);
  const flowers = await inFirstView(page, PLACE_PLOTS.checkin, 0.3);
  const beside = (way: number) => ({ x: flowers.x + way, y: flowers.y });
  // There and back again, so that the flowers end up where they were.
  await touch(page, [flowers], [beside(60)], [flowers]);
  // The second finger moves from 60 to 90 and back, so the pinch also ends with the view as it
  // was.
  await touch(page, [flowers, beside(60)], [flowers, beside(90)], [flowers, beside(60)]);
  await startMoving(page, scene);
  await touch(page, [flowers]);
  await see(page, 'garden-panel', 'The flowers');
  // The whole list is compared, so a visit set off by the drag or the pinch would show up here
  // too.
  expect(await events(page)).toEqual(['visit checkin']);
  await play(scene, 4);
  await expect.poll(() => events(page)).toEqual(['visit checkin', 'arrived checkin']);

  // Sent from inside the scene's frame: text that is no JSON, a place that cannot be visited and a
  // leaf that is not there. The unchanged panel and count below show that all three were ignored.
  await scene.evaluate(`for (const text of [
    'visit water',
    '{"type":"visit","place":"garden"}',
    '{"type":"leaf","id":"2020-01-01|water"}',
  ]) parent.postMessage(text, '*')`);
  // Takes the drawing context away as a real loss would. The flat garden must take over with the
  // flowers still selected.
  await scene.evaluate(`c.getContext('webgl2').getExtension('WEBGL_lose_context').loseContext()`);
  await page.getByTestId('garden-2d').waitFor();
  await see(page, 'garden-panel', 'The flowers');
  await see(page, 'garden-leaves', '0');
  expect(await page.getByRole('alert').count()).toBe(0);
});

it('opens offline, and without motion Zizu is at the pond at once and drinks', async () => {
  const page = await open(watch, { serviceWorkers: 'allow' });
  // The empty `then` keeps the registration from being returned, as it is not a plain value. Going
  // offline before the worker is ready would leave the reload without an answer.
  await page.evaluate('navigator.serviceWorker.ready.then(() => {})');
  await page.context().setOffline(true);
  await page.reload();
  const scene = await enter3DGarden(page);
  await scene.evaluate('film.isHeld = true');
  await page.getByTestId('garden-place-water').press('Enter');
  await expect.poll(() => events(page)).toEqual(['arrived water']);
  await play(scene, 8);
  // After eight seconds everything has settled, and a scene at rest must not go on drawing.
  expect(await play(scene, 4)).toBe(false);
  // A resize forces a drawing even at rest, so the count covers what is in view at that moment.
  const triangles = () =>
    scene.evaluate<number>(
      'film.triangles = 0, dispatchEvent(new Event("resize")), film.triangles',
    );
  const standing = await triangles();
  await page.getByTestId('garden-action').tap();
  // The glass is more to draw.
  await expect.poll(triangles).toBeGreaterThan(standing);
});

it('walks to a place that was chosen while the page was still loading', async () => {
  const page = await open(async (page) => {
    await watch(page);
    // The script runs in the app and in the frame alike; the condition limits the hold to the
    // scene, which then cannot finish loading.
    await page.addInitScript('if (parent !== window) film.isHeld = true');
  });
  await page.getByTestId('home-garden').tap();
  await page.getByTestId('garden-place-water').press('Enter');
  await see(page, 'garden-panel', 'The pond');
  const scene = await sceneOf(page);
  await scene.locator('canvas').waitFor({ timeout: 60_000 });
  expect(await page.getByTestId('garden-loading').count()).toBe(1);
  // Only now may the scene become ready, and it has to learn of the place chosen before.
  await scene.evaluate('film.isHeld = false');
  await expect.poll(() => events(page), { timeout: 60_000 }).toEqual(['arrived water']);
});

it('gives the flat garden after eight seconds of a page that is never ready', async () => {
  const page = await open(async (page) => {
    await page.clock.install({ time: `${TODAY}T10:00:00` });
    // Callbacks for the next frame are dropped, so the scene loads but never reports that it is
    // ready.
    await page.addInitScript('if (parent !== window) requestAnimationFrame = () => 0');
  });
  await page.getByTestId('home-garden').waitFor();
  await page.clock.pauseAt(`${TODAY}T10:30:00`);
  await page.getByTestId('home-garden').tap();
  const loading = page.getByTestId('garden-loading');
  // The clock is paused, so each try moves it by 100 ms until the loading screen appears.
  await expect.poll(() => page.clock.runFor(100).then(() => loading.count())).toBe(1);
  await (await sceneOf(page)).locator('canvas').waitFor();
  // Meanwhile another screen covers it, and then the phone is put away: nothing is drawn there.
  await page.clock.runFor(4000);
  await page.getByTestId('garden-leaves').tap();
  await page.clock.runFor(9000);
  await page.getByTestId('header-back').tap();
  await page.clock.runFor(1000);
  await setHidden(page, true);
  await page.clock.runFor(9000);
  await setHidden(page, false);
  // The eight seconds start anew each time the scene is in view again. Had the earlier 4 s and 1 s
  // counted, the wait would have ended 3 s into this stretch; as it is, 7.7 s are too few and 8.1
  // s are enough.
  await page.clock.runFor(7700);
  expect(await loading.count()).toBe(1);
  await page.clock.runFor(400);
  await page.getByTestId('garden-2d').waitFor();
  // With its frame the page has lost its voice.
  expect(await page.locator('iframe').count()).toBe(0);
});
