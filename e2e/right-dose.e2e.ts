/*
 * Checks which scheduled dose an entry is filed under and which one home asks for next. The tests
 * run in December 2026 on a clock set by the test: open seeds one medication with its schedule and
 * earlier logs, and leaves the new page in a variable that the other helpers act on. A test then
 * logs, edits or reschedules through the screens and reads the slot, the proposed time or the next
 * dose. The weekdays matter: the 21st and 28th are Mondays, the 26th is a Saturday.
 */
import type { Browser, Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, expect, inject, it } from 'vitest';
import {
  type DoseLogDraft,
  type Recurrence,
  type RegimenDraft,
  WEEKDAYS,
  type Weekday,
} from '@/features/medication/records';
import { logDose } from '@/features/medication/store';
import { taken } from '@/features/medication/test-medication';
import { startTestServer } from '../server/test-server';
import { launchBrowser, openContext, SMALL_PHONE, setHidden } from './support/browser';
import { seedContext } from './support/diary/context';
import { fillTreatment } from './support/diary/doses';
import { clock } from './support/moment';
import { seedOnboarded } from './support/seed';
import { signInFromSettings } from './support/sign-in';

const appUrl = inject('appUrl');

const PLAIN = { serviceWorkers: 'block', reducedMotion: 'reduce', timezoneId: 'UTC' } as const;

let browser: Browser;
/**
 * The page that press, text and goBackInTime work on. Each call of open replaces it, so the tests
 * cannot run side by side; a test with two devices switches it by hand.
 */
let page: Page;
beforeAll(async () => {
  browser = await launchBrowser();
});
afterEach(() => Promise.all(browser.contexts().map((context) => context.close())));
afterAll(() => browser.close());

/** "26 09:00" is that time in December 2026, whose 26th is a Saturday. */
const at = (short: string) => `2026-12-${short.replace(' ', 'T')}:00.000Z`;

type Start = {
  now: string;
  /**
   * The day of December on which the schedule starts. It is pasted into the date without padding,
   * so it needs two digits.
   */
  since: number;
  /** Daily without one; always at 08:00. */
  weekday?: Weekday;
  /**
   * Weekdays each with a time of their own. When given, these win over weekday.
   */
  times?: [Weekday, string][];
  active?: boolean;
  /**
   * Both times are in the short form that at reads. The third part overrides fields of the log,
   * such as the amount.
   */
  logs?: [scheduledFor: string, takenAt: string, more?: Partial<DoseLogDraft>][];
};

/** Opens home, and gives the medication's id. */
const open = async (start: Start): Promise<string> => {
  const { now, since, active = true, logs = [] } = start;
  page = await (await openContext(browser, PLAIN)).newPage();
  // Freezes the date the page sees while its timers go on, so times such as "Today, 09:00" are
  // exact however long a test takes.
  await page.clock.setFixedTime(at(now));
  const regimen: Partial<RegimenDraft> = {
    recurrence: recurrenceOf(start),
    startDate: `2026-12-${since}`,
    remindersEnabled: false,
  };
  // Filled while the diary is seeded. Seeding is awaited, so the id is known before it is
  // returned.
  let id = '';
  await seedOnboarded(page, appUrl, (db) => {
    // Half a milligram is thus the usual dose, unless a test changes it.
    id = fillTreatment(db, { days: 0, regimen, medication: { doseAmount: 0.5, active } });
    const context = seedContext(db);
    for (const [slot, time, more] of logs) {
      logDose(context, { ...taken(id, at(slot), at(time)), ...more });
    }
  });
  await page.goto(appUrl);
  return id;
};

/**
 * Gives the most specific rule that the start describes: own times first, then one weekday, else
 * daily.
 */
const recurrenceOf = ({ weekday, times }: Start): Recurrence => {
  if (times) return { kind: 'custom', times: times.map(([day, time]) => ({ weekday: day, time })) };
  return weekday ? { kind: 'weekly', weekdays: [weekday] } : { kind: 'daily' };
};

/**
 * Clicks in the given order, each time the last match, since one test id can be on the page more
 * than once.
 */
const press = async (...testIds: string[]) => {
  for (const testId of testIds) await page.getByTestId(testId).last().click();
};

/**
 * Returns an assertion that has not run yet: the caller adds a matcher and awaits it. It reads the
 * text again until it fits or 15 seconds are over.
 */
const text = (testId: string) =>
  expect.poll(() => page.getByTestId(testId).last().textContent(), { timeout: 15_000 });

/**
 * Moves the time taken by whole days and then by hours; negative hours go forward. The hour runs
 * past midnight without changing the day: from 09:00, one day and eleven hours lead to yesterday
 * at 22:00.
 */
const goBackInTime = async (days: number, hours: number) => {
  await page.getByRole('button', { name: 'Time taken' }).click();
  for (let day = 0; day < days; day++) await press('dose-when-day-earlier');
  const hour = page.getByTestId('dose-when-time').getByRole('slider').first();
  const key = hours > 0 ? 'ArrowDown' : 'ArrowUp';
  for (let step = 0; step < Math.abs(hours); step++) await hour.press(key);
};

it('keeps the coming injection when the one from before joining is entered', async () => {
  await open({ now: '26 10:00', since: 26, weekday: 'thu' });
  await press('next-dose-log');
  // Leads to Thursday the 24th, two days before the schedule starts. No slot exists there, so the
  // entry is an extra one, and the first Thursday, the 31st, stays due.
  await goBackInTime(2, 0);
  await text('dose-slot').toContain('Extra entry');
  await press('dose-save', 'dose-logged-done');
  await text('next-dose-when').toContain('31 December 2026');
});

it('follows the time taken to yesterday’s tablet, and takes a second one for an extra', async () => {
  await open({ now: '26 09:00', since: 25 });
  await press('next-dose-log');
  await text('dose-slot').toContain('26 December 2026, 08:00');
  // At 22:00 the 26th's dose is ten hours away and the 25th's fourteen hours past, yet the entry
  // belongs to the 25th, the day on which it was taken.
  await goBackInTime(1, 11);
  await text('dose-time').toContain('Yesterday, 22:00');
  await text('dose-slot').toContain('25 December 2026, 08:00');
  await press('dose-save', 'dose-logged-done');
  await text('next-dose-day').toBe('Today, 08:00');

  await press('next-dose-log', 'dose-save', 'dose-logged-done');
  // The confirmation must be gone before home is used again, since press takes the last match on
  // the page.
  await page.getByTestId('dose-logged').waitFor({ state: 'detached' });
  await press('next-dose-log');
  await text('dose-slot').toContain('Extra entry');
  await text('dose-already-logged').toBe('Today, 09:00 · Taken');
  await press('dose-save');
  await text('dose-logged-next').toContain('Tomorrow, 08:00');
});

it('takes an early tablet for today’s, and proposes the last dose until the usual one is changed', async () => {
  // The 25th has no log, but a tablet at 07:40 still counts for the 26th at 08:00. The last dose
  // was 0.25 and the usual one is 0.5, so the form has to name both and choose the last.
  const id = await open({
    now: '26 07:40',
    since: 24,
    logs: [['24 08:00', '24 08:00', { doseAmount: 0.25 }]],
  });
  await press('next-dose-log');
  await text('dose-slot').toContain('26 December 2026, 08:00');
  await text('dose-origin').toMatch(/last dose: .?0\.25.*usual dose: .?0\.5/);
  const chosen = page.getByTestId('dose-choices').getByRole('radio', { checked: true });
  expect(await chosen.textContent()).toContain('0.25');
  expect(await page.getByTestId('dose-already-logged').count()).toBe(0);

  await page.goto(`${appUrl}/open/dose`);
  await press(`medication-${id}`, 'detail-edit');
  // Changing the usual dose outweighs what was logged before it: from here on 1 mg is proposed,
  // without a word on the last dose.
  await page.getByRole('radio', { name: '1 mg', exact: true }).click();
  await press('medication-save', 'detail-log-dose');
  await text('dose-origin').toMatch(/^Your usual dose: .?1.mg.?$/);

  // A forgotten one from before the change tells nothing of the next.
  await goBackInTime(1, 0);
  await page.getByTestId('dose-choices').getByRole('radio', { name: '0.25 mg' }).click();
  await press('dose-save', 'dose-logged-done', 'detail-log-dose');
  await text('dose-slot').toContain('26 December 2026, 08:00');
  await text('dose-origin').toMatch(/^Your usual dose: .?1.mg.?$/);
});

it('asks for no second dose after a move to another weekday, and keeps the past', async () => {
  // The 23rd is a Wednesday. Monday's injection was taken that very morning, so moving the
  // schedule to Wednesday may not ask for another one today; the next is on the 30th.
  const id = await open({
    now: '23 07:00',
    since: 14,
    weekday: 'mon',
    logs: [
      ['14 08:00', '14 08:00'],
      ['21 08:00', '23 07:00'],
    ],
  });
  await page.goto(`${appUrl}/open/dose`);
  await press(`medication-${id}`, 'detail-schedule');
  // Wednesday is added before Monday is removed, so the schedule has a day at each step and the
  // text for two days can be checked too.
  await page.getByRole('checkbox', { name: 'Wed' }).click();
  await text('regimen-days').toMatch(/^Every Mon, Wed at .?08:00/);
  await page.getByRole('checkbox', { name: 'Mon' }).click();
  await text('regimen-next').toContain('30 December');
  expect(await page.getByTestId('regimen-days').count()).toBe(0);
  await press('regimen-save');
  await text('detail-next-dose').toContain('30 December');
  await press('detail-history');
  await page.getByTestId('history-entry-taken').nth(1).waitFor();
  expect(await page.getByTestId('history-entry-open').count()).toBe(0);
  await press('history-view');
  // The past keeps its old Mondays. Wednesday the 16th must not turn into a missed dose because of
  // the new rule.
  for (const name of ['14: Taken', '21: Taken', '16: nothing scheduled']) {
    await page.getByRole('img', { name }).waitFor();
  }

  // The reminder of the old schedule is still there to be pressed.
  await page.goto(`${appUrl}/medication/log?medicationId=${id}&scheduledFor=${at('21 08:00')}`);
  await text('dose-already-logged').toBe('This dose is already logged.Today, 07:00 · Taken');
});

it('logs today’s injection when the reminder of last week is pressed, unless it was missed', async () => {
  // It is two minutes before this Monday's dose, and the link is that of a week ago. Taken now,
  // the injection counts for the 21st; marked as missed, the entry goes back to the 14th, the dose
  // the reminder was about.
  const id = await open({ now: '21 07:58', since: 14, weekday: 'mon' });
  await page.goto(`${appUrl}/medication/log?medicationId=${id}&scheduledFor=${at('14 08:00')}`);
  await text('dose-slot').toContain('21 December 2026, 08:00');
  await page.getByRole('radio', { name: 'Missed' }).click();
  await text('dose-slot').toContain('14 December 2026, 08:00');
  await page.getByRole('radio', { name: 'Taken', exact: true }).click();
  await press('dose-save');
  await text('dose-logged-next').toContain('28 December');
});

it('proposes now for last evening’s tablet when its reminder is pressed, and warns of a second one', async () => {
  // The same evening hour on all seven days, written as own times because the daily rule of these
  // tests is at 08:00.
  const times = WEEKDAYS.map((day): [Weekday, string] => [day, '21:00']);
  const id = await open({ now: '26 12:50', since: 25, times });
  await page.goto(`${appUrl}/medication/log?medicationId=${id}&scheduledFor=${at('25 21:00')}`);
  await text('dose-slot').toContain('25 December 2026, 21:00');
  await text('dose-time').toContain('Today, 12:50');
  // The tablet is in another room.
  await page.clock.setFixedTime(at('26 12:55'));
  // Hiding and showing the page is what a phone does when it is put down and picked up. The
  // proposed time has to follow the clock then, from 12:50 to 12:55.
  for (const isHidden of [true, false]) await setHidden(page, isHidden);
  await text('dose-time').toContain('Today, 12:55');
  await press('dose-save', 'dose-logged-done');
  await page.clock.setFixedTime(at('26 14:30'));
  await press('next-dose-log');
  await text('dose-already-logged').toBe('Today, 12:55 · Taken');
});

it('files a tablet that was put down for yesterday under today once that is put right', async () => {
  await open({ now: '26 08:05', since: 25 });
  await press('next-dose-log');
  // Yesterday at 08:05 lies by the slot of the 25th, so today's dose remains due until the entry
  // is corrected.
  await goBackInTime(1, 0);
  await text('dose-slot').toContain('25 December 2026, 08:00');
  await press('dose-save');
  await text('dose-logged-next').toContain('Today, 08:00');
  await press('dose-logged-edit');
  await page.getByRole('button', { name: 'Time taken' }).click();
  // Moving the time a day later also moves the entry to the slot of the 26th. Nothing is left for
  // today, and home goes on to tomorrow.
  await press('dose-when-day-later');
  await text('dose-slot').toContain('26 December 2026, 08:00');
  await press('dose-save');
  await text('next-dose-day').toBe('Tomorrow, 08:00');
});

it('files Friday’s injection under Friday on Sunday, and Monday stays due', async () => {
  const times: Start['times'] = [
    ['mon', '09:00'],
    ['fri', '20:00'],
  ];
  await open({ now: '27 12:00', since: 21, times });
  await press('next-dose-log');
  await text('dose-slot').toContain('28 December 2026, 09:00');
  // Two days back from Sunday is Friday at 12:00, and eight hours forward make it 20:00, the time
  // of Friday's dose. Before this the form had chosen Monday, the coming one.
  await goBackInTime(2, -8);
  await text('dose-slot').toContain('25 December 2026, 20:00');
  await press('dose-save');
  await text('dose-logged-next').toContain('Tomorrow, 09:00');
});

it('lists no dose after the last one of an archived medication', async () => {
  const id = await open({
    now: '26 10:00',
    since: 14,
    active: false,
    logs: [['15 08:00', '15 08:00']],
  });
  await page.goto(`${appUrl}/open/dose`);
  await press(`medication-${id}`, 'detail-history');
  await text('history-entry-taken').toContain('Taken');
  // The one open entry is the 14th, before the log of the 15th. The days from the 16th to today
  // are not listed, since the medication was left after its last dose.
  expect(await page.getByTestId('history-entry-open').count()).toBe(1);
  expect(await page.getByTestId('history-entry-upcoming').count()).toBe(0);
});

it('proposes the own time of an earlier dose picked in the history, and leaves today’s as it was', async () => {
  const id = await open({ now: '26 07:30', since: 25 });
  await page.goto(`${appUrl}/open/dose`);
  // The open entry is yesterday's. Picked from the history, it proposes its own hour and not the
  // present time.
  await press(`medication-${id}`, 'detail-history', 'history-entry-open');
  await text('dose-time').toContain('Yesterday, 08:00');
  await page.setViewportSize(SMALL_PHONE);
  const placeOf = async (testId: string) => (await page.getByTestId(testId).boundingBox())!;
  // The button for the present time must end above the save button, or it would be covered or out
  // of view on a small screen.
  const expectNowInSight = async () => {
    const [now, save] = [await placeOf('dose-now'), await placeOf('dose-save')];
    expect(now.y + now.height, 'seen without scrolling').toBeLessThan(save.y);
  };
  await expectNowInSight();
  await press('dose-now');
  await text('dose-time').toContain('Today, 07:30');
  await page.goBack();
  // Doubles the text size of the whole page, to check that the button stays in sight for those who
  // read large letters.
  await page.evaluate(() => {
    document.documentElement.style.fontSize = '200%';
  });
  await press('history-entry-open');
  await expectNowInSight();
  await press('dose-save');
  await text('dose-logged-next').toContain('Today, 08:00');

  await page.goto(appUrl);
  await text('next-dose-day').toBe('Today, 08:00');
  expect(await page.getByTestId('next-dose-taken').count()).toBe(0);
  await press('next-dose-log');
  await text('dose-slot').toContain('26 December 2026, 08:00');
  expect(await page.getByTestId('dose-already-logged').count()).toBe(0);
});

it('asks for one injection a week after the dose is raised, and after the brand is changed', async () => {
  await open({ now: '28 21:00', since: 28, weekday: 'mon', logs: [['28 08:00', '28 20:30']] });
  await page.goto(`${appUrl}/open/dose`);
  // This brand is already in the list, so choosing it opens the existing medication for editing
  // instead of adding a second one.
  await press('medication-add', 'form-injectable', 'brand-wegovy');
  await page.getByRole('heading', { name: 'Edit medication' }).waitFor();
  await page.getByRole('radio', { name: '1 mg', exact: true }).click();
  await press('medication-save');
  await page.getByTestId('medication-list').getByText('1 mg').first().waitFor();

  await press('medication-add', 'form-injectable', 'brand-ozempic');
  await page.getByTestId('dose-choices').getByRole('radio').first().click();
  await press('medication-save');
  await page.getByRole('alertdialog', { name: 'Does this replace Wegovy?' }).waitFor();
  await press('confirm-yes', 'header-back');
  // Left without a schedule it reminds of nothing. So the old one still does, and the question returns.
  await page.getByText('No schedule yet').first().click();
  // The question comes back when a schedule is set, and this time yes ends the old one. Monday the
  // 28th has its injection already, so the new brand starts on 4 January.
  await press('detail-schedule', 'confirm-yes');
  await page.getByRole('checkbox', { name: 'Mon' }).click();
  await text('regimen-next').toMatch(/^Next dose.*4 January, 08:00/);
  await press('regimen-save');
  await text('detail-next-dose').toContain('4 January');
  await page.goto(appUrl);
  await text('next-dose-when').toContain('4 January 2027 · Ozempic');
  expect(await page.getByTestId('next-dose-elsewhere').count()).toBe(0);
});

it('asks when it was before last evening’s tablet counts for tonight’s', async () => {
  const times = WEEKDAYS.map((day): [Weekday, string] => [day, '20:00']);
  await open({ now: '26 08:30', since: 25, times });
  await page.setViewportSize(SMALL_PHONE);
  await press('next-dose-log');
  // Scrolls the time out of view, so that the question has to bring it back. The double click
  // checks that a second press does not save past the question.
  await page.getByTestId('dose-pain').scrollIntoViewIfNeeded();
  await page.getByTestId('dose-save').dblclick();
  await page.getByText('Enter the date and time you took it.').waitFor();
  const [time, save] = [page.getByTestId('dose-time'), page.getByTestId('dose-save')];
  // The field must end up between the top of the window and the save button, where it can be read
  // and pressed.
  await expect.poll(async () => (await time.boundingBox())!.y).toBeGreaterThan(0);
  expect((await time.boundingBox())!.y).toBeLessThan((await save.boundingBox())!.y);
  // At 08:30 the tablet may be late for last evening or early for tonight. The form offers the
  // present time and last evening's slot, and leaves the choice to the user.
  const answers = page.getByRole('button', { name: /^(Today|Yesterday), / });
  expect(await answers.allTextContents()).toEqual(['Today, 08:30', 'Yesterday, 20:00']);
  await answers.last().click();
  await press('dose-save');
  await text('dose-logged-next').toContain('Today, 20:00');
});

it('asks for one injection a week after the first brand is taken up again, and when both were left', async () => {
  const id = await open({ now: '27 20:00', since: 13, weekday: 'sun', active: false });
  await page.goto(`${appUrl}/open/dose`);
  await press('medication-add', 'form-injectable', 'brand-ozempic');
  await page.getByTestId('dose-choices').getByRole('radio').first().click();
  await press('medication-save');
  await page.getByRole('checkbox', { name: 'Sun' }).click();
  await press('regimen-save');
  await page.getByTestId('reminder-permission').waitFor();

  await page.goto(`${appUrl}/open/dose`);
  await press(`medication-${id}`, 'detail-edit');
  await page.getByRole('switch', { name: 'Currently taking' }).click();
  await press('medication-save');
  await page.getByRole('alertdialog', { name: 'Does this replace Ozempic?' }).waitFor();
  // Both brands are kept for now. The returning one gets no weekday from before, so its schedule
  // has to be chosen again.
  await press('confirm-no');
  expect(await page.getByRole('checkbox', { checked: true }).count()).toBe(0);
  await page.getByRole('checkbox', { name: 'Sun' }).click();
  await press('regimen-save');
  await page.getByTestId('reminder-permission').waitFor();

  await page.goto(`${appUrl}/open/dose`);
  // Logging the returning brand puts the question once more. Yes leaves this brand alone on the
  // schedule, with Sunday 3 January as its next dose.
  await press(`medication-${id}`, 'detail-log-dose', 'dose-save');
  await page.getByRole('alertdialog', { name: 'Does this replace Ozempic?' }).waitFor();
  await press('confirm-yes', 'dose-logged-done');
  await page.goto(appUrl);
  await text('next-dose-when').toContain('3 January 2027 · Wegovy');
  expect(await page.getByTestId('next-dose-elsewhere').count()).toBe(0);
});

it('goes on with a brand after a pause, and reminds by its new schedule alone', async () => {
  const id = await open({
    now: '28 10:00',
    since: 14,
    weekday: 'thu',
    active: false,
    logs: [['17 08:00', '17 08:00']],
  });
  await page.goto(`${appUrl}/open/dose`);
  await press(`medication-${id}`, 'detail-schedule');
  await page.getByTestId('regimen-edit').getByText('Archived: no reminders.').waitFor();
  // Reminders can be switched on for an archived medication, but it reminds of nothing, so saving
  // may not ask for the permission.
  await press('regimen-reminders', 'regimen-save');
  await page.getByTestId('regimen-edit').waitFor({ state: 'detached' });
  expect(await page.getByTestId('reminder-permission').count()).toBe(0);

  // Chooses the archived brand again and stops at its schedule. It runs twice, since leaving the
  // schedule without saving must allow the same way again.
  const addAgain = async () => {
    await press('next-dose-add', 'form-injectable', 'brand-wegovy');
    await page.getByTestId('dose-choices').getByRole('radio').first().click();
    await press('medication-save');
    await page.getByTestId('regimen-edit').waitFor();
  };
  await page.goto(appUrl);
  await addAgain();
  await press('header-back');
  await addAgain();
  await page.getByRole('checkbox', { name: 'Mon' }).click();
  await text('regimen-next').toMatch(/Today, 08:00/);
  await press('regimen-save', 'header-back', 'detail-log-dose', 'dose-save');
  // One dose from the 17th and the one just saved: the brand went on with its history and did not
  // start a new one.
  await text('dose-logged-count').toContain('2 doses');
});

it('drops no coming dose as missed, also not by an entry that is changed', async () => {
  await open({ now: '26 07:40', since: 26 });
  // Serves both the new entry and the changed one. At 07:40 the dose of 08:00 lies ahead, so the
  // form has to refuse and stay open.
  const missIt = async () => {
    await page.getByRole('radio', { name: 'Missed' }).click();
    await press('dose-save');
    await page.getByText('This dose is still to come.').waitFor();
  };
  await press('next-dose-log');
  await missIt();
  await page.getByRole('radio', { name: 'Taken', exact: true }).click();
  await press('dose-save', 'dose-logged-edit');
  await missIt();
});

it('names the dose of a new schedule that home will name, also for a pen added on the day of the old one', async () => {
  await open({ now: '28 10:00', since: 28, weekday: 'mon', logs: [['28 08:00', '28 09:05']] });
  await page.goto(`${appUrl}/open/dose`);
  await press('medication-add', 'form-injectable', 'brand-ozempic');
  await page.getByTestId('dose-choices').getByRole('radio').first().click();
  await press('medication-save', 'confirm-no');
  await page.getByRole('checkbox', { name: 'Mon' }).click();
  await text('regimen-next').toMatch(/^Not logged yet.*Today, 09:00/);
  // Puts the first dose a week later and then back again. Home must name the same dose as the form
  // did last, today at 09:00.
  await press('regimen-start-later');
  await text('regimen-next').toMatch(/^Next dose.*4 January, 09:00/);
  await press('regimen-start-earlier', 'regimen-save');
  await page.goto(appUrl);
  await text('next-dose-day').toBe('Today, 09:00');
});

it('warns in an open form when another device has logged its dose, proposes the amount from there, and keeps what was typed', async () => {
  const server = await startTestServer({ appDir: 'dist/app', clock });
  let id = '';
  // Opens the same dose on one more device of the account. Only the first call seeds a treatment
  // and waits for its upload, so the second device can get it from the server alone. The id comes
  // from that first seeding and is used in both addresses.
  const openForm = async (fill?: Parameters<typeof seedOnboarded>[2]) => {
    page = await (await openContext(browser, { ...PLAIN, viewport: SMALL_PHONE })).newPage();
    await page.clock.install({ time: at('21 09:00') });
    await seedOnboarded(page, server.url, fill);
    await page.goto(`${server.url}/open/settings`);
    // Begins to listen before the sign-in that causes the upload; without a seeding it is
    // undefined and awaiting it does nothing.
    const pushed = fill && page.waitForResponse('**/sync/push');
    await signInFromSettings(page, 'Mina');
    await pushed;
    await page.goto(
      `${server.url}/medication/log?medicationId=${id}&scheduledFor=${at('21 08:00')}`,
    );
    await page.getByTestId('dose-notes').fill('With breakfast');
    return page;
  };
  const one = await openForm((db) => {
    id = fillTreatment(db, {
      days: 0,
      regimen: { startDate: '2026-12-07', remindersEnabled: false },
    });
  });
  await openForm();
  await page.getByRole('button', { name: 'Dose taken' }).click();
  await page.getByRole('radio', { name: '2.4' }).click();
  await press('dose-save');

  // Back to the first device, whose form has been open all along. The helpers act on it from here.
  page = one;
  // Each try first tells the page that its visibility changed, which gives the app an occasion to
  // fetch news, and then counts the warnings.
  const warnings = async () => {
    await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
    return page.getByTestId('dose-already-logged').count();
  };
  await expect.poll(warnings, { timeout: 30_000, interval: 500 }).toBe(1);
  // The news may add the warning and change the proposed amount to 2.4, but it must leave the
  // typed note alone.
  expect(await page.getByTestId('dose-notes').inputValue()).toBe('With breakfast');
  await text('dose-origin').toMatch(/last dose: .?2\.4/);
  expect(await page.getByRole('radio', { name: '2.4', checked: true }).count()).toBe(1);
  const warning = await page.getByTestId('dose-already-logged').boundingBox();
  expect(warning?.y).toBeGreaterThan(0);
});
