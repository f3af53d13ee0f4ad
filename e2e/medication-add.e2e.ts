/*
 * Drives a real browser through adding a medication, from the medication list and from the
 * welcome, and through switching the unit of a dose. The tests share one browser, while each opens
 * a context or device of its own, so no stored data passes between them. Some start from a seeded
 * database; the others walk the welcome with comeToMedication, which ends where addPen begins.
 * Presses are followed by a wait for an element of the next step, since a press returns before the
 * application has moved on.
 */
import fs from 'node:fs';
import type { Browser, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, inject, it } from 'vitest';
import { getRegimen, listMedications } from '@/features/medication/store';
import { launchBrowser, openContext, startDevice, temporaryFolder } from './support/browser';
import { readDatabaseOf } from './support/database';
import { fillTreatment } from './support/diary/doses';
import { openRoute } from './support/navigator';
import { seedOnboarded } from './support/seed';

const appUrl = inject('appUrl');

let browser: Browser;
beforeAll(async () => {
  browser = await launchBrowser();
});
afterAll(() => browser.close());

/**
 * More than one element can carry the same test id, for a screen below the current one may still
 * be in the document. A click on an ambiguous locator throws, so the last match in document order
 * is taken.
 */
const press = (page: Page, testId: string) => page.getByTestId(testId).last().click();

/** Both presses arrive before the application can answer the first. */
const pressTwice = (page: Page, testId: string) =>
  page
    .getByTestId(testId)
    .last()
    .evaluate((button: HTMLElement) => {
      button.click();
      button.click();
    });

/** Walks with the tab key, as somebody without a pointer does. */
const tabTo = async (page: Page, selector: string) => {
  // The check comes before the press, so a control that already has the focus costs no step. The
  // limit turns an unreachable control into an error that names it, instead of a loop that runs
  // until the test times out.
  for (let steps = 0; steps < 60; steps += 1) {
    if (await page.evaluate((wanted) => document.activeElement?.matches(wanted), selector)) return;
    await page.keyboard.press('Tab');
  }
  throw new Error(`The tab key does not reach ${selector}`);
};

it.each(['en', 'fa'])(
  'adds a medication and its schedule by keys alone (%s)',
  async (locale) => {
    const context = await openContext(browser, { locale, serviceWorkers: 'block' });
    const page = await context.newPage();
    await seedOnboarded(page, appUrl);
    await page.goto(`${appUrl}/open/dose`);
    await page.getByTestId('medication-add').waitFor();
    // Each pair holds the control to reach and the test id that must appear after Enter. Where a
    // selector fits several elements, such as the radios of the dose, the first one the tab key
    // meets is used.
    const steps = [
      ['[data-testid=medication-add]', 'medication-form'],
      ['[data-testid=form-injectable]', 'medication-brand'],
      ['[data-testid=brand-ozempic]', 'medication-details'],
      ['[data-testid=dose-choices] [role=radio]', 'dose-counter'],
      ['[data-testid=medication-save]', 'regimen-edit'],
      ['[data-testid=regimen-edit] [role=checkbox]', 'regimen-next'],
      ['[data-testid=regimen-edit] button', 'regimen-time'],
    ] as const;
    for (const [control, next] of steps) {
      await tabTo(page, control);
      await page.keyboard.press('Enter');
      await page.getByTestId(next).waitFor();
      // What was pressed is often gone. Lost, the focus would begin again at the top of the page.
      await page.waitForFunction(() => document.activeElement !== document.body);
    }
    // Two saves at once must still lead to a single permission step. From there one way back shows
    // the detail and a second one the list.
    await pressTwice(page, 'regimen-save');
    await page.getByTestId('reminder-permission').waitFor();
    await press(page, 'header-back');
    await page.getByTestId('detail-next-dose').waitFor();
    await press(page, 'header-back');
    await page.getByTestId('medication-list').waitFor();
    // The pattern asks for 36 hexadecimal digits and hyphens, the form of a UUID. That leaves out
    // ids with the same beginning, such as medication-add and medication-list.
    expect(await page.getByTestId(/^medication-[0-9a-f-]{36}$/).count()).toBe(1);
    await context.close();
  },
  90_000,
);

const comeToMedication = async (page: Page) => {
  await page.goto(appUrl);
  await press(page, 'welcome-start');
  await press(page, 'adult-switch');
  await press(page, 'promise-accept');
  await page.getByRole('radio', { name: '7 to 8' }).click();
  await press(page, 'know-you-continue');
};

const addPen = async (page: Page, brand: string) => {
  await press(page, 'prescribed-pen');
  await press(page, 'prescribed-continue');
  await press(page, brand);
  await page.getByTestId('dose-choices').getByRole('radio').first().click();
  // Starts from the question about the prescription and must end at the schedule, even though the
  // save is pressed twice.
  await pressTwice(page, 'medication-save');
  await page.getByTestId('onboarding-schedule').waitFor();
};

it('makes one medication on the way through the welcome, however often it is walked', async () => {
  const folder = temporaryFolder();
  const { page, kill } = await startDevice(folder);
  await comeToMedication(page);
  await addPen(page, 'brand-wegovy');
  await page.getByRole('radio', { name: 'Thursday' }).click();
  await press(page, 'schedule-continue');
  await page.getByTestId('onboarding-sex').waitFor();
  // Two steps back, one by the browser and one by the page, return from the question after the
  // schedule to the prescription. The second pen is then chosen on the same walk.
  await page.goBack();
  await press(page, 'step-back');
  await addPen(page, 'brand-ozempic');

  // The second pen is deleted from its own form, which has to lead back to the prescription and
  // not onwards.
  await page.getByText('Change the medication or dose').click();
  await press(page, 'medication-delete');
  await press(page, 'confirm-yes');
  await page.getByTestId('onboarding-prescribed').waitFor();

  await addPen(page, 'brand-saxenda');
  await page.getByRole('radio', { name: 'Morning · 07:30' }).click();
  await press(page, 'schedule-continue');
  // Waiting until the schedule is gone lets the last press take effect. Killed any earlier, the
  // device might not have stored the choice.
  await page.getByTestId('onboarding-schedule').waitFor({ state: 'hidden' });
  await kill();
  readDatabaseOf(folder, (db) => {
    const medications = listMedications(db);
    // Three pens were saved, each with a double press, and one was deleted by hand. A single
    // entry, the last pen, may remain.
    expect(medications.map(({ catalogId }) => catalogId)).toEqual(['saxenda']);
    expect(getRegimen(db, medications[0]?.id ?? '')).toMatchObject({
      recurrence: { kind: 'daily' },
      timeOfDay: '07:30',
    });
  });
  fs.rmSync(folder, { recursive: true, force: true });
});

it('leads on past a schedule that the time zone of the phone does not allow', async () => {
  const context = await openContext(browser, { serviceWorkers: 'block' });
  const page = await context.newPage();
  // Some phones name no place, only the hours between them and Greenwich.
  await page.addInitScript(() => {
    // The original method is kept and called with the same formatter, so every option except the
    // time zone stays real. An init script runs before the scripts of the page, which therefore
    // never see the true zone.
    const { resolvedOptions } = Intl.DateTimeFormat.prototype;
    Intl.DateTimeFormat.prototype.resolvedOptions = function () {
      return { ...resolvedOptions.call(this), timeZone: '+03:30' };
    };
  });
  await comeToMedication(page);
  await addPen(page, 'brand-ozempic');
  await page.getByRole('radio', { name: 'Thursday' }).click();
  // The first press stays on the step and brings up the notice. The second one goes on without a
  // schedule.
  await press(page, 'schedule-continue');
  await page.getByText("Set this medication's schedule later in Meds.").waitFor();
  await press(page, 'schedule-continue');
  await page.getByTestId('onboarding-sex').waitFor();
  await context.close();
});

it('keeps the amount of a dose past a slip to another unit, until it is changed', async () => {
  const context = await openContext(browser, { serviceWorkers: 'block' });
  const page = await context.newPage();
  // Filled in by the seeding callback, so it can be read only after seedOnboarded has finished.
  let medicationId = '';
  await seedOnboarded(page, appUrl, (db) => {
    const medication = { catalogId: null, customName: 'Mine', doseAmount: 500 };
    medicationId = fillTreatment(db, { medication, days: 0 });
  });
  await page.goto(appUrl);
  await page.getByTestId('home-screen').waitFor();
  await openRoute(page, 'MedicationEdit', { medicationId });
  const slider = page.getByRole('slider');
  // The exact name keeps a unit from matching a longer label that contains it. The slider is
  // polled because its text follows the click a moment later.
  const expectAfter = async (unit: string, dose: string) => {
    await page.getByRole('radio', { name: unit, exact: true }).click();
    await expect.poll(() => slider.getAttribute('aria-valuetext')).toBe(dose);
  };
  // The slider shows 100 mL for the stored 500, yet the 500 is not lost: back in mg it reads 500
  // again.
  await expectAfter('mL', '100 mL');
  await expectAfter('mg', '500 mg');
  await expectAfter('mL', '100 mL');
  await slider.press('ArrowDown');
  await slider.press('ArrowUp');
  // One step down and one up end at the same 100 mL, but the slider has now been moved. The 100
  // counts as the chosen amount and the earlier 500 is given up.
  await expectAfter('mg', '100 mg');
  await context.close();
});
