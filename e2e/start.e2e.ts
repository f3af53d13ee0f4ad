import fs from 'node:fs';
import type { Browser, Page, Request } from 'playwright-core';
import { afterAll, afterEach, beforeAll, describe, expect, inject, it } from 'vitest';
import { startServer } from '../server/start';
import { launchBrowser, openContext, startDevice, temporaryFolder } from './support/browser';
import { readDatabaseOf } from './support/database';
import { clock } from './support/moment';

const appUrl = inject('appUrl');

const openApp = async (page: Page, url = appUrl) => {
  await page.goto(url);
  await page.getByTestId('welcome-screen').waitFor();
};
const direction = (page: Page) =>
  page.getByTestId('welcome-start').evaluate((element) => getComputedStyle(element).direction);
const languageOf = (page: Page) => page.evaluate(() => document.documentElement.lang);
/** Put before the storage worker: what it meets while a frozen window still has the files. */
const HOLD_FILES =
  'FileSystemFileHandle.prototype.createSyncAccessHandle = () => Promise.reject(Error("held"))';
/** Run in the storage worker: `calls` then lists what it does to its files. */
const NOTE_FILE_CALLS = `self.calls = [];
  for (const name of ['write', 'flush']) {
    const real = FileSystemSyncAccessHandle.prototype[name];
    FileSystemSyncAccessHandle.prototype[name] = function (...given) {
      calls.push(name);
      return real.apply(this, given);
    };
  }
  undefined`;
/** What an iPhone may answer until it is restarted. */
const BREAK_CACHES = `for (const name of ['open', 'match', 'has', 'keys', 'delete'])
  CacheStorage.prototype[name] = () => Promise.reject(new TypeError('Internal error'))`;
/** Lets the code run before the page's sheet has come, as an iPhone does. */
const RUN_BEFORE_SHEET = `new MutationObserver((_changes, observer) => {
  const sheet = document.querySelector('#react-native-stylesheet');
  if (!sheet) return;
  observer.disconnect();
  sheet.replaceWith(sheet.cloneNode());
}).observe(document, { childList: true, subtree: true })`;
const keeperOf = (page: Page) => page.workers().find((each) => each.url().includes('keeper'))!;
/** English, Persian, Arabic, Turkish and round again. */
const nextLanguage = (page: Page) => page.getByTestId('language-chip').click();

/** Saves until the device, which has no room left, refuses. Gives the way to make room again. */
const fillDevice = async (page: Page) => {
  const device = await page.context().newCDPSession(page);
  const setRoom = (quotaSize?: number) =>
    device.send('Storage.overrideQuotaForOrigin', { origin: appUrl, quotaSize });
  await setRoom(1);
  await expect
    .poll(
      async () => {
        await nextLanguage(page);
        return page.getByTestId('storage-failing').count();
      },
      { timeout: 20_000 },
    )
    .toBe(1);
  return () => setRoom();
};

describe('a phone that dies in the middle', () => {
  let folder = '';
  beforeAll(() => {
    folder = temporaryFolder();
  });
  afterAll(() => fs.rmSync(folder, { recursive: true, force: true }));

  it('has kept what was chosen a moment before', async () => {
    const first = await startDevice(folder);
    await openApp(first.page);
    await nextLanguage(first.page);
    await first.page.getByTestId('restart-required').waitFor();
    await first.page.getByText('زمانی که').or(first.page.getByText('زیزو')).first().waitFor();
    expect(await direction(first.page)).toBe('ltr');
    await first.kill();

    const second = await startDevice(folder);
    await openApp(second.page);
    expect(await direction(second.page)).toBe('rtl');
    expect(await second.page.getByTestId('restart-required').count()).toBe(0);
    await second.kill();
  });

  it('loses nothing of a row of writes', async () => {
    const changes = 60;
    const before = readDatabaseOf(folder, countOperations);
    const { page, kill } = await startDevice(folder);
    await openApp(page);
    await page.evaluate(async (count) => {
      for (let index = 0; index < count; index += 1) {
        document.querySelector<HTMLElement>('[data-testid="language-chip"]')?.click();
        await new Promise((resolve) => requestAnimationFrame(resolve));
      }
    }, changes);
    await kill();
    readDatabaseOf(folder, (db) => {
      expect(db.all('PRAGMA integrity_check')).toEqual([{ integrity_check: 'ok' }]);
      expect(countOperations(db)).toBe(before + changes);
    });
  });
});

describe('the application', () => {
  let browser: Browser;
  beforeAll(async () => {
    browser = await launchBrowser();
  });
  afterAll(() => browser.close());
  afterEach(() => Promise.all(browser.contexts().map((context) => context.close())));

  it('starts again with the network and the server gone', async () => {
    const dataDir = temporaryFolder();
    const server = await startServer({ dataDir, appDir: 'dist/app', local: true, clock });
    const context = await openContext(browser);
    // Only the service worker asks for it. What does not come at first must not end its installation.
    await context.route('**/icon-maskable-512.png', (route) => route.abort(), { times: 1 });
    const page = await context.newPage();
    const complaints: string[] = [];
    page.on('console', (message) => {
      // Every start asks the server what it offers; only the application's files must all be there.
      const isOffer = message.location().url.endsWith('/v1/ai');
      if (message.type() === 'error' && !isOffer) complaints.push(message.text());
    });
    await openApp(page, server.url);
    await page.evaluate(() => navigator.serviceWorker.ready);
    await server.close();
    await openApp(page, `${server.url}/open/water`);
    for (const language of ['fa', 'ar', 'tr']) {
      await nextLanguage(page);
      await expect.poll(() => languageOf(page)).toBe(language);
    }
    await page.getByText(/[ığş]/).first().waitFor();
    expect(complaints).toEqual([]);
    fs.rmSync(dataDir, { recursive: true });
  });

  it('comes from the server as long as the caches cannot be read', async () => {
    const context = await openContext(browser);
    const page = await context.newPage();
    await openApp(page);
    await page.evaluate(() => navigator.serviceWorker.ready);
    await context.serviceWorkers()[0]!.evaluate(BREAK_CACHES);
    await page.addInitScript(BREAK_CACHES);
    const isPicture = (request: Request) => request.url().endsWith('.webp');
    const picture = page.waitForEvent('requestfinished', isPicture);
    await openApp(page, `${appUrl}/open/water`);
    await picture;
  });

  it('keeps for offline what the page has fetched, without fetching it again', async () => {
    const context = await openContext(browser);
    const page = await context.newPage();
    const byPage: string[] = [];
    page.on('requestfinished', (request) => byPage.push(new URL(request.url()).pathname));
    const started = context.waitForEvent('serviceworker').then((worker) => ({
      worker,
      before: byPage.filter((file) => file.startsWith('/assets/')),
    }));
    await openApp(page);
    const { worker, before } = await started;
    await page.evaluate(() => navigator.serviceWorker.ready);
    const overNetwork = await worker.evaluate(() =>
      performance
        .getEntriesByType('resource')
        .filter((entry) => (entry as PerformanceResourceTiming).transferSize > 0)
        .map(({ name }) => new URL(name).pathname),
    );
    expect(before.length).toBeGreaterThan(10);
    expect(overNetwork.filter((file) => before.includes(file))).toEqual([]);
  });

  it('speaks a language that was chosen offline once the connection is back', async () => {
    const context = await openContext(browser, { serviceWorkers: 'block' });
    const page = await context.newPage();
    await openApp(page);
    await context.setOffline(true);
    await nextLanguage(page);
    await page.getByTestId('restart-required').waitFor();
    expect(await page.getByTestId('welcome-start').textContent()).toBe("Let's go");
    await context.setOffline(false);
    await page.getByText('زیزو').first().waitFor();
  });

  it('writes from one window at a time and carries everything over', async () => {
    const context = await openContext(browser);
    const first = await context.newPage();
    await openApp(first);
    const second = await context.newPage();
    await second.goto(appUrl);
    await second.getByTestId('start-busy').waitFor();
    await nextLanguage(first);
    await second.getByTestId('start-action').click();
    await second.getByTestId('welcome-screen').waitFor();
    expect(await languageOf(second)).toBe('fa');
    await nextLanguage(second);

    await first.getByTestId('start-elsewhere').waitFor();
    await first.getByTestId('start-action').click();
    await first.getByTestId('welcome-screen').waitFor();
    expect(await languageOf(first)).toBe('ar');
  });

  it('keeps what a full device refuses, and hands it over once there is room', async () => {
    const context = await openContext(browser);
    const first = await context.newPage();
    await openApp(first);
    const makeRoom = await fillDevice(first);
    const chosen = await languageOf(first);

    const second = await context.newPage();
    await second.goto(appUrl);
    await second.getByTestId('start-busy').waitFor();
    await second.getByTestId('start-action').click();
    await second.getByTestId('start-unsaved').waitFor();
    await makeRoom();
    await second.getByTestId('start-action').click();
    await second.getByTestId('welcome-screen').waitFor();
    expect(await languageOf(second)).toBe(chosen);
  });

  it('asks before the page is left with unwritten entries, and writes them by itself', async () => {
    const page = await (await openContext(browser)).newPage();
    await openApp(page);
    const makeRoom = await fillDevice(page);
    const chosen = await languageOf(page);
    const asked = page.waitForEvent('dialog');
    await page.evaluate(() => void setTimeout(() => location.reload()));
    expect((await asked).type()).toBe('beforeunload');
    await (await asked).dismiss();

    await makeRoom();
    await page.getByTestId('storage-failing').waitFor({ state: 'detached' });
    await openApp(page);
    expect(await languageOf(page)).toBe(chosen);
  });

  it('flushes what it has written, without a checkpoint', async () => {
    const page = await (await openContext(browser)).newPage();
    await openApp(page);
    const keeper = keeperOf(page);
    await keeper.evaluate(NOTE_FILE_CALLS);
    await nextLanguage(page);
    await expect
      .poll(() => keeper.evaluate('calls.join(" ")'), { timeout: 15_000 })
      .toMatch(/write.* flush$/);
  });

  it('writes what was refused on its return, also when its timers have slept', async () => {
    const page = await (await openContext(browser)).newPage();
    await openApp(page);
    await keeperOf(page).evaluate('void (self.setTimeout = () => 0)');
    const makeRoom = await fillDevice(page);
    await makeRoom();
    await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
    await page.getByTestId('storage-failing').waitFor({ state: 'detached' });
  });

  it.each([
    ['its code does not arrive', 'application-*.js', null, 'start-unloaded'],
    ['something else holds its files', 'keeper.worker-*.js', HOLD_FILES, 'start-failed'],
  ])('offers another try when %s', async (_when, file, script, notice) => {
    const page = await (await openContext(browser)).newPage();
    await page.route(`**/assets/${file}`, async (route) => {
      if (script === null) return route.abort();
      const response = await route.fetch();
      return route.fulfill({ response, body: `${script};${await response.text()}` });
    });
    await page.goto(appUrl);
    await page.getByTestId(notice).waitFor();
    await page.unroute(`**/assets/${file}`);
    await page.getByTestId('start-action').click();
    await page.getByTestId('welcome-screen').waitFor();
  });

  it('tells a browser that is too old, and no other, that it is', async () => {
    const page = await (await openContext(browser, { serviceWorkers: 'block' })).newPage();
    await page.route('**/*.js', (route) => route.abort());
    const said = async () => {
      await page.goto(appUrl);
      return page
        .locator('.late > [lang=en]')
        .evaluateAll((all) =>
          all.filter((each) => each.checkVisibility()).map(({ textContent }) => textContent),
        );
    };
    expect(await said()).toEqual([expect.stringContaining('Check your connection')]);
    await page.route('**/base.css', async (route) => {
      const response = await route.fetch();
      // A unit that no browser knows, as an old one does not know this.
      const body = (await response.text()).replace('1lh', '1unknown');
      return route.fulfill({ response, body });
    });
    expect(await said()).toEqual([expect.stringContaining('too old')]);
  });

  it('never starts without its sheet', async () => {
    const page = await (await openContext(browser)).newPage();
    await page.addInitScript(RUN_BEFORE_SHEET);
    await page.route('**/base.css', async (route) => {
      await new Promise((resolve) => setTimeout(resolve, 1000));
      return route.continue();
    });
    await page.route('**/base.css', (route) => route.fulfill({ status: 503 }), { times: 1 });
    await page.goto(appUrl, { waitUntil: 'networkidle' });
    await page.getByText('Check your connection').click();
    const start = page.getByTestId('welcome-start');
    expect(await start.evaluate((element) => getComputedStyle(element).display)).toBe('flex');
  });

  it('says so when its data cannot be opened, and leaves it alone', async () => {
    const page = await (await openContext(browser)).newPage();
    await page.goto(`${appUrl}/base.css`);
    const broken = 'x'.repeat(10_000);
    await page.evaluate(async (text) => {
      const folder = await navigator.storage.getDirectory();
      const file = await folder.getFileHandle('gelto.db', { create: true });
      const writer = await file.createWritable();
      await writer.write(text);
      await writer.close();
    }, broken);
    await page.goto(appUrl);
    await page.getByText('file is not a database').waitFor();
    await page.getByTestId('start-action').click();
    await page.getByText('file is not a database').waitFor();
    await page.goto(`${appUrl}/base.css`);
    const left = await page.evaluate(async () => {
      const folder = await navigator.storage.getDirectory();
      return (await (await folder.getFileHandle('gelto.db')).getFile()).text();
    });
    expect(left).toBe(broken);
  });
});

const countOperations = (db: Parameters<Parameters<typeof readDatabaseOf>[1]>[0]): number =>
  db.all<{ n: number }>('SELECT count(*) AS n FROM oplog')[0]?.n ?? 0;
