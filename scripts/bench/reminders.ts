import path from 'node:path';
import type { Browser } from 'playwright-core';
import { phone } from '../../e2e/support/browser';
import { fillDiary } from '../../e2e/support/diary';
import { seedOnboarded } from '../../e2e/support/seed';
import { newPhone, writePhone } from '../../server/notifications/wakeups';
import { startServer } from '../../server/start';
import { openStorage } from '../../server/storage/open';
import { type BenchRow, median } from './row';
import { SLOWDOWN } from './taps';

const REPLANS = 7;
const WAKEUPS = 1000;

export const remindersBench = async (browser: Browser, dataDir: string): Promise<BenchRow[]> => {
  const { replan, early } = await measureReplans(browser, dataDir);
  const last = await measureWakeups(path.join(dataDir, 'wakeups'));
  return [
    { name: 're-plan, a year of entries, slow processor', value: replan, unit: 'ms', limit: 150 },
    { name: "planner's files before the first screen", value: early, unit: '', limit: 0 },
    { name: 'the last of 1,000 wake-ups due at once', value: last, unit: 'ms', limit: 10_000 },
  ];
};

/** A re-plan begins when its debounce ends, and is over when the list's turn to be sent is asked for. */
const NOTE_REPLANS = `{
  const set = setTimeout;
  globalThis.setTimeout = (work, ms, ...more) =>
    set(ms === 250 ? () => (performance.mark('began'), work()) : work, ms, ...more);
  const request = navigator.locks.request.bind(navigator.locks);
  navigator.locks.request = (name, ...more) => {
    if (name === 'notifications.wakeups' && performance.getEntriesByName('began').length > 0) {
      performance.measure('re-plan', 'began');
      performance.clearMarks('began');
    }
    return request(name, ...more);
  };
  new MutationObserver(() => {
    if (document.querySelector('[data-testid="home-greeting"]')) globalThis.shownAt ??= performance.now();
  }).observe(document, { childList: true, subtree: true });
}`;

const measureReplans = async (browser: Browser, dataDir: string) => {
  const server = await startServer({ dataDir, appDir: 'dist/app' });
  const context = await browser.newContext(phone({ serviceWorkers: 'block' }));
  try {
    const page = await context.newPage();
    await seedOnboarded(page, server.url, fillDiary);
    await page.addInitScript(NOTE_REPLANS);
    // With the server's rules, whose readers look furthest back.
    const rules = page.waitForResponse('**/v1/notifications/rules');
    await page.goto(server.url);
    await page.getByTestId('open-settings').tap();
    await page.getByTestId('open-section-reminders').tap();
    await rules;
    await page.waitForTimeout(1000);
    const early = await page.evaluate<number>(`performance.getEntriesByType('resource')
      .filter(({ name, startTime }) => name.includes('reminders-running') && startTime < shownAt).length`);

    const device = await context.newCDPSession(page);
    await device.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
    const times: number[] = [];
    for (let count = 0; count < REPLANS; count += 1) {
      await page.evaluate('performance.clearMeasures()');
      // Another name words every dose reminder anew.
      await page.getByTestId('nudges-name').fill(`Sara ${count}`);
      const measured = await page.waitForFunction(
        () => performance.getEntriesByName('re-plan')[0]?.duration,
        undefined,
        { polling: 500 },
      );
      times.push(Number(await measured.jsonValue()));
    }
    return { replan: median(times), early };
  } finally {
    await context.close();
    await server.close();
  }
};

const measureWakeups = async (dataDir: string): Promise<number> => {
  const due = Date.now() + 3_600_000;
  const db = openStorage(dataDir);
  db.transaction(() => {
    for (let count = 0; count < WAKEUPS; count += 1) {
      const endpoint = `https://fcm.googleapis.com/${count}`;
      writePhone(db, { ...newPhone(endpoint), instants: [due], heardAt: due });
    }
  });
  db.close();

  let now = due - 1;
  let left = WAKEUPS;
  let done = () => {};
  const allLeft = new Promise<void>((resolve) => {
    done = resolve;
  });
  const server = await startServer({
    dataDir,
    clock: () => new Date(now),
    // A push service that takes its time.
    fetch: () => {
      left -= 1;
      if (left === 0) done();
      return new Promise((resolve) =>
        setTimeout(resolve, 300, new Response(null, { status: 201 })),
      );
    },
  });
  const start = performance.now();
  now = due;
  await allLeft;
  const took = performance.now() - start;
  await server.close();
  return took;
};
