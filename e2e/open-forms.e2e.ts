import type { Browser, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { openDevice } from '@/app/composition/test-devices';
import { FORMS, type FormCase } from '@/app/composition/test-forms';
import { createMedication, getDoseLog, listMedications } from '@/features/medication/store';
import { MONDAYS, PEN } from '@/features/medication/test-medication';
import type { RouteName } from '@/ui/navigation';
import { startTestServer } from '../server/test-server';
import { launchBrowser, openContext, PHONE } from './support/browser';
import { seedContext } from './support/diary/context';
import { clock } from './support/moment';
import { openRoute } from './support/navigator';
import { seedOnboarded } from './support/seed';
import { signInFromSettings } from './support/sign-in';

let browser: Browser;
beforeAll(async () => {
  browser = await launchBrowser();
});
afterAll(() => browser.close());

type Screen = {
  opens: (id: string, medicationId: string) => [RouteName, object];
  /** From there to the form. */
  press?: string | RegExp;
  change: string;
  save: string;
};

const SCREENS: Record<keyof typeof FORMS, Screen> = {
  medication: {
    opens: (medicationId) => ['MedicationEdit', { medicationId }],
    change: 'medication-name',
    save: 'medication-save',
  },
  'dose entry': {
    opens: (logId, medicationId) => ['DoseLog', { medicationId, logId }],
    change: 'dose-notes',
    save: 'dose-save',
  },
  schedule: {
    opens: (medicationId) => ['RegimenEdit', { medicationId }],
    change: 'regimen-reminders',
    save: 'regimen-save',
  },
  'check-in': {
    opens: (checkinId) => ['Checkin', { checkinId }],
    change: 'checkin-notes',
    save: 'checkin-save',
  },
  night: {
    opens: (entryId) => ['SleepEntry', { entryId }],
    change: 'sleep-notes',
    save: 'sleep-save',
  },
  meal: {
    opens: () => ['NutritionDiary', { date: '2026-06-01' }],
    press: /^Apple/,
    change: 'meal-notes',
    save: 'meal-save',
  },
  weight: {
    opens: (entryId) => ['WeightLog', { entryId }],
    change: 'weight-notes',
    save: 'weight-save',
  },
};

/** Answers how to wait until the page has pulled something new of an entry. */
const followPulls = (page: Page) => {
  const pulled: string[] = [];
  page.on('response', async (reply) => {
    if (reply.url().includes('/sync/pull')) pulled.push(await reply.text().catch(() => ''));
  });
  return (id: string) => {
    const known = pulled.length;
    const ask = async () => {
      await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
      return pulled.slice(known).join();
    };
    return expect.poll(ask, { timeout: 60_000, interval: 500 }).toContain(id);
  };
};

it('every form saves only what was changed in it, beside what another device has changed', async () => {
  const server = await startTestServer({ appDir: 'dist/app', clock });
  const tablet = await openDevice(server.url, 'tablet');
  const sync = () => tablet.sync.request('foreground');
  const forms = Object.entries<FormCase>(FORMS).map(([name, form]) => {
    const id = form.create(tablet);
    return { ...form, ...SCREENS[name as keyof typeof FORMS], name, id };
  });
  await sync();
  const page = await (
    await openContext(browser, {
      serviceWorkers: 'block',
      reducedMotion: 'reduce',
      timezoneId: 'UTC',
    })
  ).newPage();
  await seedOnboarded(page, server.url);
  await page.goto(`${server.url}/open/settings`);
  const pulls = followPulls(page);
  const first = pulls(forms.at(-1)?.id ?? '');
  await signInFromSettings(page, 'Sara');
  await first;

  for (const { name, id, opens, press, change, save, elsewhere, read, both } of forms) {
    await openRoute(page, ...opens(id, getDoseLog(tablet.db, id)?.medicationId ?? ''));
    if (press) await page.getByRole('button', { name: press }).first().click();
    const field = page.getByTestId(change).last();
    await field.waitFor();
    // In sight before anything is scrolled, or what was picked seems to be stored.
    expect({ name, saveY: (await page.getByTestId(save).last().boundingBox())?.y }).toEqual({
      name,
      saveY: expect.toSatisfy((y) => y < PHONE.height - 40),
    });
    elsewhere(tablet, id);
    await sync();
    await pulls(id);
    if (change === 'regimen-reminders') await field.click();
    else await field.fill('Mine');
    const pushed = page.waitForResponse('**/sync/push');
    await page.getByTestId(save).last().click();
    await pushed;
    await sync();
    expect({ name, entry: read(tablet, id) }).toMatchObject({ name, entry: both });
  }

  const { id, remove } = forms.find(({ name }) => name === 'check-in') as (typeof forms)[number];
  await openRoute(page, 'Checkin', { checkinId: id });
  await page.getByTestId('checkin-notes').fill('Too late');
  remove(tablet, id);
  await sync();
  await pulls(id);
  await page.getByTestId('checkin-save').click();
  await page.getByRole('alert').getByText('This entry no longer exists.').waitFor();
}, 300_000);

it('goes on with the medication that the account had, when it arrives at the form of the same one', async () => {
  const server = await startTestServer({ appDir: 'dist/app', clock });
  const tablet = await openDevice(server.url, 'tablet');
  const own = tablet.medication.createMedication(PEN);
  tablet.medication.saveRegimen(own, { ...MONDAYS, timeOfDay: '07:15' });
  await tablet.sync.request('foreground');

  const context = await openContext(browser, { serviceWorkers: 'block', timezoneId: 'UTC' });
  const page = await context.newPage();
  await seedOnboarded(page, server.url);
  await page.goto(`${server.url}/open/settings`);
  let arrive = () => {};
  const arrived = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  await page.route('**/sync/pull*', async (route) => {
    await arrived;
    await route.continue();
  });
  await signInFromSettings(page, 'Sara');
  await openRoute(page, 'MedicationEdit', { form: 'injectable' });
  await page.getByTestId('brand-ozempic').click();
  await page.getByTestId('dose-choices').getByRole('radio').first().click();
  await page.getByTestId('medication-save').click();
  await page.getByTestId('regimen-save').waitFor();
  arrive();
  await page.getByTestId('regimen-edit').getByText(/7:15/).first().waitFor();
  await page.getByTestId('regimen-save').click();
  await tablet.sync.request('foreground');
  expect(listMedications(tablet.db)).toEqual([{ ...PEN, id: own }]);
}, 90_000);

it('says what is wrong with a form no longer than it is', async () => {
  const server = await startTestServer({ appDir: 'dist/app', clock });
  const page = await (await openContext(browser, { serviceWorkers: 'block' })).newPage();
  let medicationId = '';
  await seedOnboarded(page, server.url, (db) => {
    medicationId = createMedication(seedContext(db), PEN);
  });
  await page.goto(server.url);
  await page.getByTestId('home-screen').waitFor();
  const forms: [RouteName, object, string, () => Promise<void>][] = [
    ['Checkin', {}, 'checkin-save', () => page.getByRole('checkbox', { name: 'Nausea' }).click()],
    [
      'RegimenEdit',
      { medicationId },
      'regimen-save',
      () => page.getByRole('checkbox', { name: 'Mon' }).click(),
    ],
    ['FoodManual', {}, 'manual-save', () => page.getByTestId('manual-name').fill('Pie')],
  ];
  for (const [route, params, save, mend] of forms) {
    await openRoute(page, route, params);
    await page.getByTestId(save).click();
    const fault = page.getByRole('main').last().getByRole('alert').getByText(/./);
    await fault.waitFor();
    await mend();
    await fault.waitFor({ state: 'detached' });
  }
});
