import type { Browser, Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, expect, inject, it } from 'vitest';
import type { HealthClient } from '@/platform/health';
import { scriptPorts } from './scripted';
import { launchBrowser, openContext } from './support/browser';
import { fillSleep } from './support/diary/sleep';
import { openRoute } from './support/navigator';
import { seedOnboarded } from './support/seed';

const appUrl = inject('appUrl');
const scriptedUrl = inject('scriptedUrl');

let browser: Browser;
beforeAll(async () => {
  browser = await launchBrowser();
});
afterAll(() => browser.close());
afterEach(() => Promise.all(browser.contexts().map((context) => context.close())));

const newPage = async (): Promise<Page> =>
  (await openContext(browser, { serviceWorkers: 'block', reducedMotion: 'reduce' })).newPage();

const see = (page: Page, text: string) =>
  page.getByRole('main').last().getByText(text).first().waitFor();

it('enters the night in which the clocks go back, changes it and deletes it', async () => {
  const page = await newPage();
  await seedOnboarded(page, appUrl);
  await page.clock.setFixedTime('2026-10-25T06:03:00Z');
  await page.goto(`${appUrl}/open/sleep`);
  await page.getByTestId('sleep-save').tap();
  await see(page, 'Set your bedtime.');
  await page.getByTestId('sleep-set-bedtime').tap();
  await see(page, 'Slept 9 h');
  await page.getByTestId('sleep-notes').fill('😴'.repeat(500));
  await page.getByTestId('sleep-save').evaluate((button: HTMLElement) => {
    button.click();
    button.click();
  });

  await page.getByTestId('open-sleep').getByText('9 h').first().tap();
  await see(page, 'Zelmo cannot read from Health Connect on this device.');
  const night = page.getByTestId('night-manual');
  expect(await night.getAttribute('aria-label')).toBe(
    '24 October, 23:00 – 25 October, 07:00. 9 h. Added by you',
  );
  expect(await page.getByTestId('sleep-week').getAttribute('aria-label')).toMatch(
    /^Sleep recorded on 1 of 7 days\. Mon 19 October: nothing .* Sun 25 October: 9 h$/,
  );
  await page.getByRole('button', { name: 'Previous week' }).tap();
  await see(page, 'No sleep recorded on these 7 days.');

  await night.tap();
  await page.getByTestId('sleep-wake-value').press('ArrowUp');
  await page.getByRole('radio', { name: '4' }).tap();
  await page.getByTestId('sleep-save').tap();
  await night.getByText('9 h 5 min').waitFor();
  await night.getByText('Your rating: 4 of 5').tap();
  await page.getByTestId('sleep-delete').tap();
  await page.getByTestId('confirm-yes').tap();
  await see(page, 'No sleep entries yet.');
  // The row that had the focus is gone.
  await page.locator('[role=main]:focus').waitFor();
});

type Store = {
  status: Awaited<ReturnType<HealthClient['status']>>;
  allows: boolean;
  /** How it answers a read. */
  reads: 'at once' | 'when told' | 'never';
};
type Scripted = { healthStore: Store; answerRead: () => void };

const scriptHealthStore = (page: Page, status: Store['status']) =>
  scriptPorts(
    page,
    (firstStatus) => {
      const store: Store = { status: firstStatus, allows: false, reads: 'at once' };
      const handles = Object.assign(globalThis, { healthStore: store, answerRead: () => {} });
      const granted = async () =>
        store.allows ? [{ accessType: 'read', recordType: 'SleepSession' }] : [];
      const hoursAgo = (hours: number) => new Date(Date.now() - hours * 3_600_000).toISOString();
      return {
        healthClient: {
          initialize: async () => true,
          status: async () => store.status,
          requestPermission: granted,
          grantedPermissions: granted,
          openSettings: () => {},
          readRecords: async () => {
            if (store.reads === 'never') throw new Error('busy');
            if (store.reads === 'when told') {
              await new Promise<void>((answerRead) => Object.assign(handles, { answerRead }));
            }
            return {
              records: [{ metadata: { id: 'n' }, startTime: hoursAgo(9), endTime: hoursAgo(2) }],
            };
          },
        },
      };
    },
    status,
  );

/** Changes the health store while the person is away from the application. */
const comeBackTo = (page: Page, change: Partial<Store>) =>
  page.evaluate((part) => {
    Object.assign((globalThis as unknown as Scripted).healthStore, part);
    document.dispatchEvent(new Event('visibilitychange'));
  }, change);

it('imports from the health store through all that the store may answer', async () => {
  const page = await newPage();
  await seedOnboarded(page, scriptedUrl, (db) => fillSleep(db, 1));
  await scriptHealthStore(page, 'update_required');
  await page.goto(scriptedUrl);
  await page.getByTestId('open-sleep').tap();
  await see(page, 'Install or update Health Connect');
  await comeBackTo(page, { status: 'available' });
  const connect = page.getByTestId('health-connect');
  const imported = page.getByTestId('night-imported');
  await connect.tap();
  await see(page, 'No access to Health Connect.');

  await comeBackTo(page, { allows: true, reads: 'when told' });
  await connect.tap();
  await see(page, 'Reading sleep from Health Connect…');
  await page.getByRole('switch').tap();
  await page.evaluate(() => (globalThis as unknown as Scripted).answerRead());
  await connect.tap({ trial: true });
  expect(await imported.count()).toBe(0);

  await comeBackTo(page, { reads: 'at once' });
  await connect.tap();
  await imported.getByText('7 h').waitFor();
  await comeBackTo(page, { reads: 'never' });
  await see(page, 'Could not read from Health Connect right now.');
  expect(await imported.count()).toBe(1);
  await comeBackTo(page, { allows: false });
  await see(page, 'Access to Health Connect was turned off');
  expect([await imported.count(), await page.getByTestId('night-manual').count()]).toEqual([0, 1]);
});

it('calls the health store of an iPhone by its name', async () => {
  const userAgent = 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_6 like Mac OS X)';
  const page = await (await openContext(browser, { serviceWorkers: 'block', userAgent })).newPage();
  await seedOnboarded(page, appUrl);
  await page.goto(appUrl);
  await page.getByTestId('open-sleep').tap();
  await see(page, 'Zelmo cannot read from Apple Health on this device.');
  await openRoute(page, 'BodySettings');
  await see(page, 'Read body data from Apple Health');
});

it('offers the import to a newcomer only while there is a health store', async () => {
  const page = await newPage();
  await scriptHealthStore(page, 'unavailable');
  await page.goto(scriptedUrl);
  await page.getByTestId('welcome-start').tap();
  await page.getByText("I'm 18 or older").tap();
  await page.getByTestId('promise-accept').tap();
  await page.getByRole('radio', { name: '7 to 8' }).tap();
  await page.getByTestId('know-you-continue').tap();
  await page.getByTestId('prescribed-none').tap();
  await page.getByTestId('prescribed-continue').tap();
  await page.getByRole('radio', { name: 'Female' }).tap();
  for (const step of ['sex', 'height', 'weight', 'goal']) {
    await page.getByTestId(`journey-${step}-continue`).tap();
  }
  await page.getByTestId('onboarding-permissions').waitFor();
  const toggle = page.getByTestId('health-switch');
  expect(await toggle.count()).toBe(0);
  await comeBackTo(page, { status: 'available' });
  await toggle.tap();
  expect(await toggle.isChecked()).toBe(false);
  await comeBackTo(page, { allows: true });
  for (const isOn of [true, false]) {
    await toggle.tap();
    await expect.poll(() => toggle.isChecked()).toBe(isOn);
  }
});
