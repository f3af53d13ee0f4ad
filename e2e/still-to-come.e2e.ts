import type { Page } from 'playwright-core';
import { afterAll, expect, inject, it, onTestFinished } from 'vitest';
import type { Database } from '@/data/database';
import { createSleepEntry } from '@/features/sleep/store';
import { launchBrowser, openContext } from './support/browser';
import { seedContext } from './support/diary/context';
import { fillTreatment } from './support/diary/doses';
import { seedOnboarded } from './support/seed';

const browser = await launchBrowser();
afterAll(() => browser.close());

const press = async (page: Page, ...testIds: string[]) => {
  for (const testId of testIds) {
    await page.getByTestId(testId).filter({ visible: true }).last().click();
  }
};

/** An injection each Wednesday, of which today's is due at the moments of these tests. */
const fillWeekly = (db: Database) =>
  void fillTreatment(db, { days: 0, regimen: { startDate: '2026-06-03' } });

type Form = { path: string; open: string[]; picker: string; save: string; saved: string };

const FORMS: Record<string, Form> = {
  dose: {
    path: '',
    open: ['next-dose-log', 'dose-time'],
    picker: 'dose-when',
    save: 'dose-save',
    saved: 'dose-logged-done',
  },
  'check-in': {
    path: '/open/checkin',
    open: ['mood-good', 'checkin-choose-when'],
    picker: 'when-picker',
    save: 'checkin-save',
    saved: 'checkin-saved',
  },
  'scale reading': {
    path: '',
    open: ['home-weight', 'body-add-reading', 'scale-add-body_fat_pct'],
    picker: 'scale-when',
    save: 'scale-save',
    saved: 'body-screen',
  },
};

it.each(Object.entries(FORMS))('asks for the day of a %s of last evening', async (_, form) => {
  const context = await openContext(browser, { serviceWorkers: 'block', reducedMotion: 'reduce' });
  onTestFinished(() => context.close());
  const page = await context.newPage();
  await seedOnboarded(page, inject('appUrl'), fillWeekly);
  // Ten past midnight in Berlin.
  await page.clock.install({ time: '2026-06-10T22:10:00Z' });
  await page.goto(inject('appUrl') + form.path);
  await press(page, ...form.open);
  const hours = page.getByTestId(`${form.picker}-time-hours-value`);
  for (const _ of ['23', '22']) await hours.press('ArrowDown');
  await press(page, form.save);
  await page.getByRole('alert').getByText('Was it yesterday?').waitFor();
  await page.getByTestId(`${form.picker}-day`).getByText('Today').waitFor();

  // The question is answered with that, and goes.
  await page.getByTestId(`${form.picker}-day-earlier`).click();
  await expect.poll(() => page.getByRole('alert').count()).toBe(0);
  await press(page, form.save);
  await page.getByTestId(form.saved).last().waitFor();
});

it('asks whether a night like the last one has been slept yet', async () => {
  const context = await openContext(browser, { serviceWorkers: 'block', reducedMotion: 'reduce' });
  onTestFinished(() => context.close());
  const page = await context.newPage();
  const last = { startAt: '2026-06-08T21:00:00Z', endAt: '2026-06-09T05:00:00Z' };
  await seedOnboarded(page, inject('appUrl'), (db) => {
    createSleepEntry(seedContext(db), { ...last, quality: null, notes: null });
  });
  await page.clock.install({ time: '2026-06-10T22:10:00Z' });
  await page.goto(`${inject('appUrl')}/open/sleep`);
  await press(page, 'sleep-like-last', 'sleep-save');
  await page.getByRole('alert').getByText('Was it yesterday?').waitFor();

  await press(page, 'sleep-day-earlier', 'sleep-save');
  await page.getByTestId('sleep-save').waitFor({ state: 'detached' });
});

it.each([
  ['check-in', '/open/checkin', ['checkin-choose-when'], 'when-picker', 'Today.*08.*00'],
  ['night', '/open/sleep', [], 'sleep-day', 'Today'],
  ['scale reading', '', ['home-weight', 'body-add-reading'], 'scale-when', 'Today.*08.*00'],
  ['dose', '', ['next-dose-log'], 'dose-time', 'Today, 08:00'],
])('begins a %s of now in a form that was left open', async (_, path, open, part, text) => {
  const context = await openContext(browser, { serviceWorkers: 'block', reducedMotion: 'reduce' });
  onTestFinished(() => context.close());
  const page = await context.newPage();
  await seedOnboarded(page, inject('appUrl'), fillWeekly);
  await page.clock.install({ time: '2026-06-10T20:00:00Z' });
  await page.goto(inject('appUrl') + path);
  await press(page, ...open);
  const when = page.getByTestId(part).filter({ visible: true });
  await when.getByText('Today').waitFor();
  // Until the next dose, a week after the one that the form was opened for.
  await page.clock.fastForward((6 * 24 + 10) * 3_600_000);
  await expect.poll(() => when.textContent()).toMatch(new RegExp(text));
  if (part === 'dose-time') await page.getByText('17 June 2026, 10:00').waitFor();
});
