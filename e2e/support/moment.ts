import type { BrowserContext } from 'playwright-core';

/**
 * The moment and the place at which the browser tests live. The moment runs on from the start of the
 * run, and is one for the seeds, the shared servers and the pages. Another one:
 *   E2E_MOMENT=2026-12-31T22:50:00Z npm test
 */
const MOMENT = '2026-06-10T10:00:00Z';
export const ZONE = 'Europe/Berlin';

/** What lies outside the tests, such as the pictures and the benchmark, keeps the real clock. */
let ahead = Number(process.env.E2E_AHEAD_MS ?? 0);

/** Once, before the processes of the tests are started: they inherit both. */
export const beginMoment = (): void => {
  ahead = Date.parse(process.env.E2E_MOMENT ?? MOMENT) - Date.now();
  if (Number.isNaN(ahead)) throw new Error('E2E_MOMENT must be a time like 2026-12-31T22:50:00Z');
  process.env.E2E_AHEAD_MS = String(ahead);
  process.env.TZ = ZONE;
};

export const clock = (): Date => new Date(Date.now() + ahead);

/**
 * For a file in which a service worker, real sound or the browser's own frames and idle moments count:
 * a page's clock does not set theirs, or slows them down.
 */
export const keepRealClock = (): void => {
  ahead = 0;
};

/** A test that names a moment of its own sets the page's clock again. */
export const setClock = async (context: BrowserContext): Promise<void> => {
  if (ahead !== 0) await context.clock.install({ time: clock() });
};
