import path from 'node:path';
import type { Browser, Page } from 'playwright-core';
import type { Database } from '@/data/database';
import { launchBrowser, openKeptContext, phone } from '../../e2e/support/browser';
import { fillDiary } from '../../e2e/support/diary';
import { seedOnboarded } from '../../e2e/support/seed';
import { startServer } from '../../server/start';
import { type BenchRow, median } from './row';
import { markFirstScreen, openFirstScreen } from './start';
import { openPhone, prepareTaps } from './taps';

const STARTS = 9;
const TAPS = 5;
const TABS = ['gym', 'zizu', 'meds', 'progress'];
/** By then the other screens have been fetched ahead. */
const SETTLE_MS = 10_000;
const REST_MS = 30_000;
/** Drawn with the rest of home's cards, after its first picture. */
const FILLED_HOME = '[data-testid="next-dose"]';

export const threeYears = (db: Database): void => fillDiary(db, 3 * 365);

/** Whether years of every kind of entry make home and the tabs slower. */
export const homeBench = async (browser: Browser, dataDir: string): Promise<BenchRow[]> => {
  const server = await startServer({ dataDir, appDir: 'dist/app', local: true });
  try {
    const [empty, full] = await timeStarts(server.url, dataDir);
    return [
      {
        name: 'warm start, against an empty diary',
        value: full / empty,
        unit: '×',
        limit: 1.5,
        note: `(${full.toFixed(0)} and ${empty.toFixed(0)} ms)`,
      },
      ...(await timeTabs(browser, server.url)),
      { name: 'at rest, of one processor', value: await rest(server.url), unit: '%', limit: 2 },
    ];
  } finally {
    await server.close();
  }
};

/** By turns, so that both meet the same machine. */
const timeStarts = async (url: string, dataDir: string) => {
  const open = async (name: string, fill?: (db: Database) => void) => {
    const profile = path.join(dataDir, name);
    const context = await openKeptContext(profile, { serviceWorkers: 'block' });
    await markFirstScreen(context, FILLED_HOME);
    const page = await context.newPage();
    await seedOnboarded(page, url, fill);
    await page.goto(url, { waitUntil: 'networkidle' });
    return { page, times: [] as number[] };
  };
  const phones = [await open('empty'), await open('full', threeYears)] as const;
  for (let start = 0; start < STARTS; start += 1) {
    for (const { page, times } of phones) {
      times.push(await openFirstScreen(page, url));
      await page.goto(`${url}/base.css`);
    }
  }
  for (const { page } of phones) await page.context().close();
  return [median(phones[0].times), median(phones[1].times)] as const;
};

const timeTabs = async (browser: Browser, url: string): Promise<BenchRow[]> => {
  const page = await openPhone(browser, url, '', threeYears);
  const tap = await prepareTaps(page);
  const rows: BenchRow[] = [];
  const time = async (tab: string, from: string) => {
    const value = await tap(tabOf(page, tab), { times: TAPS, undo: () => tabOf(page, from).tap() });
    rows.push({ name: `tap on "${tab}", four times as slow`, value, unit: 'ms', limit: 300 });
  };
  for (const tab of TABS) await time(tab, 'home');
  await tabOf(page, 'zizu').tap();
  await page.waitForTimeout(600);
  await time('home', 'zizu');
  await page.context().close();
  return rows;
};

const tabOf = (page: Page, tab: string) => page.getByTestId(`tab-${tab}`).filter({ visible: true });

/** Under reduced motion, in a browser that does nothing else: all its processes count. */
const rest = async (url: string): Promise<number> => {
  const browser = await launchBrowser();
  try {
    const context = await browser.newContext(
      phone({ serviceWorkers: 'block', reducedMotion: 'reduce' }),
    );
    const page = await context.newPage();
    await seedOnboarded(page, url, threeYears);
    await page.goto(url, { waitUntil: 'networkidle' });
    await page.locator(FILLED_HOME).waitFor();
    await page.waitForTimeout(SETTLE_MS);
    const session = await browser.newBrowserCDPSession();
    const usedSeconds = async () => {
      const { processInfo } = await session.send('SystemInfo.getProcessInfo');
      return new Map(processInfo.map(({ id, cpuTime }) => [id, cpuTime]));
    };
    const before = await usedSeconds();
    await page.waitForTimeout(REST_MS);
    const used = [...(await usedSeconds())].map(([id, now]) => now - (before.get(id) ?? 0));
    return (used.reduce((sum, seconds) => sum + seconds, 0) * 100_000) / REST_MS;
  } finally {
    await browser.close();
  }
};
