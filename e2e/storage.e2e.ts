import type { Browser, BrowserContext, Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, expect, inject, it } from 'vitest';
import { deleteLocal } from '@/data/local-keys';
import { launchBrowser, phone } from './support/browser';
import { seedOnboarded } from './support/seed';

const appUrl = inject('appUrl');

let browser: Browser;
beforeAll(async () => {
  browser = await launchBrowser();
});
afterEach(() => Promise.all(browser.contexts().map((context) => context.close())));
afterAll(() => browser.close());

/** Put before the storage worker: what it meets in a private window, and on a full phone. */
const REFUSE_FOLDER = `navigator.storage.getDirectory = () =>
  Promise.reject(new DOMException('State had changed', 'InvalidStateError'));`;

const putBeforeWorker = (visitor: BrowserContext | Page, script: string) =>
  visitor.route('**/assets/keeper.worker-*.js', async (route) => {
    const response = await route.fetch();
    return route.fulfill({ response, body: script + (await response.text()) });
  });

it('tells a window that keeps nothing from a phone whose files do not open', async () => {
  const context = await browser.newContext(phone({ serviceWorkers: 'block' }));
  const page = await context.newPage();
  await putBeforeWorker(context, REFUSE_FOLDER);
  for (let visit = 0; visit < 2; visit += 1) {
    await page.goto(appUrl);
    await page.getByTestId('storage-not-kept').waitFor();
    await page.getByTestId('welcome-screen').waitFor();
  }

  await context.unrouteAll();
  await page.goto(appUrl);
  await page.getByTestId('welcome-screen').waitFor();
  await expect.poll(() => page.evaluate(() => caches.has('files-kept'))).toBe(true);

  await putBeforeWorker(context, REFUSE_FOLDER);
  await page.goto(appUrl);
  await page.getByTestId('start-failed').getByText('State had changed').waitFor();
  await context.unrouteAll();
  await page.getByTestId('start-action').click();
  await page.getByTestId('welcome-screen').waitFor();
});

/** What an iPhone does to the files of a sleeping page, at a word of the test. */
const CLOSE_FILES = `{
  const open = FileSystemFileHandle.prototype.createSyncAccessHandle;
  const opened = [];
  FileSystemFileHandle.prototype.createSyncAccessHandle = async function () {
    const handle = await open.call(this);
    opened.push(handle);
    return handle;
  };
  new BroadcastChannel('close-files').onmessage = () => {
    for (const handle of opened.splice(0)) handle.close();
    new BroadcastChannel('files-closed').postMessage('');
  };
}`;

const closeFiles = (page: Page) =>
  page.evaluate(
    () =>
      new Promise((resolve) => {
        new BroadcastChannel('files-closed').onmessage = resolve;
        new BroadcastChannel('close-files').postMessage('');
      }),
  );

it('keeps what is entered after the phone has closed the files of a sleeping page', async () => {
  const context = await browser.newContext(phone({ serviceWorkers: 'block' }));
  const page = await context.newPage();
  await putBeforeWorker(context, CLOSE_FILES);
  await seedOnboarded(page, appUrl);
  await page.goto(appUrl);
  const addWater = page.getByTestId('open-water-add');
  await addWater.waitFor();
  await closeFiles(page);
  await addWater.tap();
  await page.getByTestId('open-water').getByText('1 glass').first().waitFor();
  await page.waitForTimeout(1000);
  expect(await page.getByTestId('storage-failing').count()).toBe(0);
  await page.goto(appUrl);
  await page.getByTestId('open-water').getByText('1 glass').first().waitFor();

  // Files that were deleted stay so: made anew, they would hold the last changes alone.
  await closeFiles(page);
  await page.evaluate(async () => {
    const folder = await navigator.storage.getDirectory();
    for await (const name of folder.keys()) await folder.removeEntry(name);
  });
  await addWater.tap();
  await page.getByTestId('storage-failing').waitFor();
  page.on('dialog', (dialog) => dialog.accept());
  await page.goto(appUrl);
  await page.getByTestId('welcome-screen').waitFor();
});

/** The storage worker of a sleeping page: it has the files and answers nobody. */
const ANSWER_NOBODY = 'self.BroadcastChannel = class { postMessage() {} };';

it('is opened by its icon while the tab that it was installed from sleeps', async () => {
  const context = await browser.newContext(phone());
  const tab = await context.newPage();
  await putBeforeWorker(tab, ANSWER_NOBODY);
  await tab.goto(appUrl);
  await tab.getByTestId('welcome-screen').waitFor();
  await tab.evaluate(() => navigator.serviceWorker.ready);
  await tab.unrouteAll();
  // The test's browser calls every page visible.
  await context
    .serviceWorkers()[0]
    ?.evaluate(
      'Object.defineProperty(WindowClient.prototype, "visibilityState", { value: "hidden" })',
    );

  const app = await context.newPage();
  await app.addInitScript(() => {
    const ask = window.matchMedia;
    window.matchMedia = (query) => ask(query === '(display-mode: standalone)' ? 'all' : query);
  });
  await app.goto(appUrl);
  await app.getByTestId('welcome-screen').waitFor();
  await tab.getByTestId('start-busy').waitFor();
});

/** What the browser answers from now on, when it is asked again. */
const answer = (page: Page, isSpared: boolean) =>
  page.evaluate((given) => {
    StorageManager.prototype.persist = async () => given;
  }, isSpared);

const install = (page: Page) =>
  page.evaluate(() => window.dispatchEvent(new Event('appinstalled')));

it('says on home and in the settings that the browser may delete what was entered, and moves nothing', async () => {
  const page = await (await browser.newContext(phone())).newPage();
  await page.addInitScript(() => {
    StorageManager.prototype.persist = async () => false;
  });
  await seedOnboarded(page, appUrl, (db) => deleteLocal(db, 'storage.risk_closed'));
  const card = page.getByTestId('storage-risk');
  const note = page.getByTestId('storage-risk-note');
  await page.goto(appUrl);
  await page.getByTestId('open-water-add').tap();
  await page.waitForTimeout(3000);
  expect(await card.count()).toBe(0);

  await page.getByTestId('open-settings').tap();
  await note.getByText('may delete your entries').waitFor();
  await answer(page, true);
  await install(page);
  await note.waitFor({ state: 'detached' });
  await answer(page, false);
  await install(page);
  await note.waitFor();
  await answer(page, true);
  await page.context().grantPermissions(['notifications'], { origin: appUrl });
  await note.waitFor({ state: 'detached' });

  await page.goto(`${appUrl}/open/weight`);
  await page.getByTestId('weight-log-screen').waitFor();
  await page.waitForTimeout(3000);
  expect(await page.getByText('may delete').locator('visible=true').count()).toBe(0);

  await page.goto(appUrl);
  await page.getByTestId('hint-card').waitFor();
  expect(await card.count()).toBe(1);
  await answer(page, true);
  await install(page);
  await page.waitForTimeout(500);
  expect(await card.count()).toBe(1);
  await page.getByTestId('close-storage-risk').tap();
  await card.waitFor({ state: 'detached' });

  await page.goto(`${appUrl}/open/settings`);
  await note.waitFor();
  expect(await card.count()).toBe(0);
});
