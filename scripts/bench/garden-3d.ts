import type { Browser, Frame, Page } from 'playwright-core';
import { dayOf } from '@/platform/time';
import { fillTreatment } from '../../e2e/support/diary/doses';
import { everyKind, growGarden } from '../../e2e/support/diary/garden';
import {
  enter3DGarden,
  filmScenes,
  hearScenes,
  saidOn,
  sceneOf,
} from '../../e2e/support/garden-3d';
import { startServer } from '../../server/start';
import { heldMegabytes } from './memory';
import { type BenchRow, median } from './row';
import { openPhone } from './taps';

const FRAMES = 90;
const VISITS = 20;

type Filmed = { drawMs: number; frameMs: number; triangles: number; calls: number };

/** The grown garden with 14 leaves beside the injection sites, both at the level for no chip. */
export const garden3DBench = async (browser: Browser, dataDir: string): Promise<BenchRow[]> => {
  const server = await startServer({ dataDir, appDir: 'dist/app', local: true });
  const page = await openPhone(browser, server.url, '', (db) => {
    fillTreatment(db, { days: 1 });
    growGarden(db, everyKind(dayOf(new Date()), 30));
  });
  try {
    await Promise.all([hearScenes(page), filmScenes(page)]);
    await page.reload();
    for (const id of ['next-dose-log', 'dose-site-open']) await page.getByTestId(id).last().tap();
    const sites = await sceneOf(page);
    const sitesReady = await readyMs(page);
    const turning = await film(sites, wheel('deltaX: 5'));

    await page.goto(server.url);
    const garden = await enter3DGarden(page);
    const ready = await readyMs(page);
    await garden.evaluate(`film.isHeld = true, garden.receive({ type: 'visit', place: 'water' })`);
    const walking = await film(garden, '');
    // From furthest away, and once round.
    await page.getByTestId('garden-place-workout').press('Enter');
    const whole = await film(garden, wheel('deltaX: 10, deltaY: 30'), 60);
    const most = (figure: keyof Filmed) =>
      Math.max(...[...walking, ...whole].map((frame) => frame[figure]));
    const grown = await visitOften(page);

    const [drawn, sitesDrawn] = [typical(walking, 'drawMs'), typical(turning, 'drawMs')];
    return [
      {
        name: 'from frame to frame of a walk',
        value: typical(walking, 'frameMs'),
        unit: 'ms',
        limit: 33,
      },
      ratio('a frame, against the injection sites', drawn, sitesDrawn, 1.5),
      ratio('until ready, against the injection sites', ready, sitesReady, 2),
      { name: 'triangles', value: most('triangles'), unit: '', limit: 60_000 },
      { name: 'calls', value: most('calls'), unit: '', limit: 60 },
      { name: 'memory gained in twenty visits, all in 3D', value: grown, unit: 'MB', limit: 2 },
    ];
  } finally {
    await page.context().close();
    await server.close();
  }
};

const wheel = (way: string) => `c.dispatchEvent(new WheelEvent('wheel', { ${way} }))`;

const typical = (frames: Filmed[], figure: keyof Filmed) =>
  median(frames.map((frame) => frame[figure]));

const ratio = (name: string, ms: number, otherMs: number, limit: number): BenchRow => ({
  name,
  value: ms / otherMs,
  unit: '×',
  limit,
  note: `(${ms.toFixed(0)} and ${otherMs.toFixed(0)} ms)`,
});

const readyMs = async (page: Page): Promise<number> => {
  for (let tries = 0; tries < 300; tries += 1) {
    const ready = (await saidOn(page)).find(({ text }) => text.includes('ready'));
    if (ready) return ready.ms;
    await page.waitForTimeout(100);
  }
  throw new Error('The 3D page did not open');
};

/** Reading a pixel waits until the frame is really drawn. */
const film = (scene: Frame, beforeEach: string, frames = FRAMES) =>
  scene.evaluate<Filmed[]>(`(async () => {
    const gl = c.getContext('webgl2');
    const filmed = [];
    film.isHeld = true;
    await film.frame();
    while (filmed.length < ${frames}) {
      ${beforeEach};
      film.calls = film.triangles = 0;
      const start = performance.now();
      film.next(20);
      gl.readPixels(0, 0, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, new Uint8Array(4));
      const drawMs = performance.now() - start;
      await film.frame();
      filmed.push({ drawMs, frameMs: performance.now() - start, calls: film.calls, triangles: film.triangles });
    }
    return filmed;
  })()`);

/** By the page's own elements: those that a test library has found are kept alive by it. */
const visitOften = async (page: Page): Promise<number> => {
  const session = await page.context().newCDPSession(page);
  const press = (id: string) =>
    page.evaluate(`document.querySelector('[data-testid="${id}"]').click()`);
  let before = 0;
  await page.emulateMedia({ reducedMotion: 'reduce' });
  for (let visit = -2; visit < VISITS; visit += 1) {
    if (visit === 0) before = await heldMegabytes(session);
    await press('garden-back');
    await page.waitForFunction(() => !document.querySelector('iframe'));
    await page.evaluate('said.length = 0');
    await press('home-garden');
    await readyMs(page);
  }
  return (await heldMegabytes(session)) - before;
};
