/*
 * Runs the reminder planner end to end against a simulated phone whose clock, network, permission
 * and open or closed state the tests control. A test changes data through the services, gives the
 * re-plan time to run, then reads either the pending list, the log of what was shown, or what is
 * still on the screen. While the phone is open its own runtime plans and rings; once it is closed,
 * `onPush` on the browser host stands for a wake-up. Fake time is shared by everything, so the
 * order of opening, changing data, waiting and closing decides what a test proves. The three
 * suites cover doses, meal reminders and nudges, mostly around Monday 2026-06-15.
 */
import { occurrences } from '@native/gelto-core-rn';
import { describe, expect, it, vi } from 'vitest';
import { emitLocalDataCleared } from '@/data/account';
import { type RegimenDraft, WEEKDAYS } from '@/features/medication/records';
import { DAILY, MONDAYS, PEN, TABLET, taken } from '@/features/medication/test-medication';
import { type ReplanContext, replanWith } from '@/features/reminders/replan';
import { getReminderRuntime } from '@/features/reminders/runtime';
import { writeReminderSetting } from '@/features/reminders/settings';
import { registerMealReminders } from '@/features/reminders/sources';
import { emitTap } from '@/platform/notifications/taps';
import { onPush } from '@/platform/notifications/worker';
import { daysFrom } from '@/platform/time';
import { seedItem } from '../../../e2e/support/diary/meals';
import { createTestPhone } from './test-phone';

/**
 * The Monday dose that most tests ring, log or delete. It is written in UTC and matches 09:00 on
 * the default phone's clock, so logs must carry exactly this string to belong to that dose.
 */
const SLOT = '2026-06-15T09:00:00.000Z';

/** Takes a tablet at nine each day, and has planned at eight. */
const openWithTablet = async (regimen: Partial<RegimenDraft> = {}, medication = TABLET) => {
  // Medication and regimen are saved before the phone opens, so the first plan at 08:00 already
  // knows the dose. The helpers are then assigned onto the phone object itself, so the result is
  // still the same phone.
  const phone = createTestPhone();
  const id = phone.services.medication.createMedication(medication);
  phone.services.medication.saveRegimen(id, { ...DAILY, ...regimen });
  await phone.open('08:00');
  // Runs a plan directly, without the runtime's own delay, and lets a test replace parts of the
  // live context. It needs a running runtime, so it can be called after `open` and before `close`.
  const replan = (more: Partial<ReplanContext> = {}) =>
    replanWith({ ...getReminderRuntime()!.ctx, ...more }, phone.db, new Date());
  // The date is fixed, so this still lists the 15th when the clock has moved on. Follow-ups carry
  // the same prefix and are included.
  const dosesToday = async () =>
    (await phone.pending('dose-'))
      .filter(({ date }) => date === '2026-06-15')
      .map(({ time }) => time);
  // A history of what has rung: an entry remains here after its notification has left the screen.
  // Use `onScreen` to ask what is still visible.
  const shownDoses = () => phone.browser.shown.filter(({ tag }) => tag.startsWith('dose-'));
  return Object.assign(phone, { id, replan, dosesToday, shownDoses });
};

/**
 * Pairs each weekday with both times, so the custom recurrence gets a 09:00 and a 21:00 entry per
 * day.
 */
const TWICE_DAILY: Partial<RegimenDraft> = {
  recurrence: {
    kind: 'custom',
    times: WEEKDAYS.flatMap((weekday) => ['09:00', '21:00'].map((time) => ({ weekday, time }))),
  },
};

const MEAL_TIMES = [
  { meal: 'breakfast', time: '08:30', enabled: true },
  { meal: 'lunch', time: '13:00', enabled: true },
  { meal: 'dinner', time: '19:00', enabled: true },
] as const;

describe('doses', () => {
  // With one tablet, 30 doses are planned ahead. Twice a day gives 48, which is 24 days, while the
  // 7 follow-ups, 14 meals and the weigh-in keep their places. A change to how the room is shared
  // out shows up in these numbers.
  it.each([
    ['one tablet', {}, { doses: 30, followUps: 7, meals: 14, weighIns: 1 }],
    ['two tablets', TWICE_DAILY, { doses: 48, followUps: 7, meals: 14, weighIns: 1 }],
  ])('leave room for follow-ups, meals and the weekly scale with %s a day', async (...args) => {
    const [, regimen, planned] = args;
    const phone = await openWithTablet(regimen);
    phone.services.hydration.setMealReminders(MEAL_TIMES);
    phone.services.body.logWeight(80);
    // Changes made through the services are not planned at once. The tests let 250 milliseconds go
    // by before they read the pending list, or they would still see the old plan.
    await phone.pass(250);
    const doses = await phone.pending('dose-');
    expect({
      doses: doses.filter(({ follows }) => !follows).length,
      followUps: doses.filter(({ follows }) => follows).length,
      meals: (await phone.pending('mealreminder-')).length,
      weighIns: (await phone.pending('nudge-weight')).length,
    }).toEqual(planned);
  });

  it('reminds and follows up whatever re-plans come between, until the dose is logged', async () => {
    const phone = await openWithTablet();
    // Opening again three seconds before the dose puts a re-plan right beside the ring, which must
    // neither swallow the reminder nor double it.
    await phone.open('08:59:57');
    await phone.waitUntil('09:00');
    expect(phone.shownDoses()).toMatchObject([
      {
        title: "🌱 Hi! It's dose time · Mon",
        actions: [{ action: 'log_dose', title: 'Log dose' }],
      },
    ]);
    // The glass of water causes another re-plan between the reminder and its follow-up, which is
    // still expected at 11:00, two hours after the dose.
    await phone.waitUntil('10:00');
    phone.services.hydration.addWater(250);
    await phone.waitUntil('11:00');
    expect(phone.shownDoses()[1]?.title).toBe('🌱 How are you? · Mon');

    phone.services.medication.logDose(taken(phone.id, SLOT));
    await phone.pass(250);
    expect([...phone.browser.onScreen].filter(({ tag }) => tag.startsWith('dose-'))).toEqual([]);
    // Logging has already been dealt with, so a further plan must find nothing to add or cancel.
    // Planning the same state twice has to change nothing.
    expect(await phone.replan()).toMatchObject({ scheduled: 0, cancelled: 0, failed: [] });
  });

  it('brings the dose late and not the nudge, after a morning closed and offline', async () => {
    const phone = await openWithTablet();
    expect(await phone.pending('nudge-water')).toContainEqual(
      expect.objectContaining({ time: '11:00' }),
    );
    phone.close();
    // At 11:40 the dose is 2 hours 40 minutes late and is still shown, while the 11:00 water nudge
    // is dropped after 40 minutes. The exact list also rules out a second notification for the
    // dose's follow-up.
    vi.setSystemTime(phone.at('11:40'));
    await onPush(phone.browser.host);
    expect(phone.browser.shown.map(({ timestamp }) => timestamp)).toEqual([Date.parse(SLOT)]);
  });

  // The weekday in the title stays that of the dose. The day in the body does not simply follow
  // the calendar: a 23:55 dose shown at 00:05 still says Today, whereas a 21:00 dose shown at
  // 07:00 the next morning says Yesterday and uses the follow-up's words.
  it.each([
    ['21:00', '23:30', 'dose time · Mon', 'Today'],
    ['21:00', '2026-06-16T07:00', 'How are you? · Mon', 'Yesterday'],
    ['23:55', '2026-06-16T00:05', 'dose time · Mon', 'Today'],
  ])(
    'speaks of the day of a dose due at %s that comes at %s',
    async (timeOfDay, time, title, day) => {
      const phone = await openWithTablet({ timeOfDay, reminderShowsName: true });
      phone.close();
      vi.setSystemTime(phone.at(time));
      await onPush(phone.browser.host);
      expect(phone.shownDoses()).toMatchObject([
        { title: expect.stringContaining(title), body: expect.stringMatching(`^${day} `) },
      ]);
    },
  );

  it('does not ring for a dose logged offline in the moment before closing', async () => {
    const phone = await openWithTablet();
    // Being offline means that the log has to reach the stored plan on the phone itself, without
    // help from a sync.
    phone.browser.isOnline = false;
    phone.services.nudges.update({ meals: false });
    phone.services.medication.logDose(taken(phone.id, SLOT));
    // Becoming hidden must bring the plan up to date immediately, since `pass(0)` leaves none of
    // the usual 250 milliseconds. Otherwise the old plan would survive the closing and ring at
    // 09:00.
    phone.browser.become('hidden');
    await phone.pass(0);
    phone.close();
    vi.setSystemTime(phone.at('09:00'));
    await onPush(phone.browser.host);
    expect(phone.shownDoses()).toEqual([]);
  });

  type Phone = Awaited<ReturnType<typeof openWithTablet>>;
  // The overrides are laid over DAILY and not over the regimen saved before, so anything a test
  // customised earlier goes back to its daily value unless it is passed again.
  const change = (regimen: Partial<RegimenDraft>) => (phone: Phone) =>
    phone.services.medication.saveRegimen(phone.id, { ...DAILY, ...regimen });

  // The last column lists the times still pending for the 15th after opening at 09:30. With no
  // change both the overdue 09:00 reminder and its 11:00 follow-up stay; switching follow-ups off
  // removes just the second.
  it.each<[string, (phone: Phone) => unknown, string[]]>([
    ['nothing', () => {}, ['09:00', '11:00']],
    ['the follow-up is off', ({ db }) => writeReminderSetting(db, 'followUp', false), ['09:00']],
    ['reminders are off', change({ remindersEnabled: false }), []],
    ['the dose was moved', change({ timeOfDay: '20:30' }), ['20:30']],
    ['it is archived', ({ services, id }) => services.medication.setActive(id, false), []],
    ['it was logged', ({ services, id }) => services.medication.logDose(taken(id, SLOT)), []],
  ])('keeps an overdue reminder unless its reason is gone: %s', async (_, happen, times) => {
    const phone = await openWithTablet();
    phone.close();
    // Without permission the overdue reminder cannot be shown on opening, so it stays in the
    // pending list where the test can see it. The change is made while the phone is closed, which
    // leaves the next opening to reconcile it.
    phone.browser.permission = 'denied';
    happen(phone);
    await phone.open('09:30');
    expect(await phone.dosesToday()).toEqual(times);
  });

  const doseOnScreen = (phone: Phone) =>
    [...phone.browser.onScreen].filter(({ tag }) => tag.startsWith('dose-'));
  // Logs a slot as taken at the present moment of the fake clock, whichever day the slot belongs
  // to. It hands back the result of `logDose`, which can be used to delete the log again.
  const log = (slot: string) => (phone: Phone) =>
    phone.services.medication.logDose(taken(phone.id, slot, new Date().toISOString()));
  /** In the first minutes of the reminder, and the phone is looked at again later. */
  const skip = (slot: string) => async (phone: Phone) => {
    // Read before `open` moves the clock back to 09:10 on the 15th, so that the last line can
    // return to the moment the test had reached.
    const later = new Date().toISOString();
    await phone.open('09:10');
    const draft = taken(phone.id, slot);
    phone.services.medication.logDose({ ...draft, status: 'skipped', takenAt: null });
    await phone.open(later);
  };
  const EVENING = '2026-06-15T21:00:00.000Z';
  const TOMORROW = '2026-06-16T09:00:00.000Z';
  const NEXT_WEEK = '2026-06-22T09:00:00.000Z';

  // The number is how many dose notifications remain on the screen. Skipping a later dose says
  // nothing about the one now showing, so it stays until the skipped slot itself has come: still
  // there at 08:50, gone at 09:10. Taking the later dose early does clear it.
  it.each<[string, string, (phone: Phone) => unknown, number, Partial<RegimenDraft>?]>([
    ['nothing', '2026-06-16T08:00', () => {}, 1],
    ["tomorrow's was skipped ahead", '2026-06-16T08:50', skip(TOMORROW), 1],
    ["tomorrow's was skipped ahead, and has come", '2026-06-16T09:10', skip(TOMORROW), 0],
    ['the dose was moved', '09:10', change({ timeOfDay: '20:30' }), 0],
    ['it was deleted', '09:10', ({ services, id }) => services.medication.deleteMedication(id), 0],
    ['the next was taken early', '2026-06-16T07:40', log(TOMORROW), 0],
    ['it was logged days later', '2026-06-18T22:00', log(SLOT), 0],
    ["the evening's was skipped in the morning", '16:00', skip(EVENING), 1, TWICE_DAILY],
    ["the evening's was taken in the afternoon", '15:10', log(EVENING), 0, TWICE_DAILY],
    ["next week's was skipped ahead", '2026-06-20T10:00', skip(NEXT_WEEK), 1, MONDAYS],
    ["next week's was taken on Saturday", '2026-06-20T10:00', log(NEXT_WEEK), 0, MONDAYS],
  ])(
    'takes a reminder off the screen when its reason is gone: %s',
    async (_, time, happen, left, regimen) => {
      const phone = await openWithTablet(regimen);
      await phone.waitUntil('09:00');
      await phone.open(time);
      // Awaited because `skip` opens the phone twice; the other actions return at once.
      await happen(phone);
      await phone.pass(250);
      expect(doseOnScreen(phone)).toHaveLength(left);
    },
  );

  it("shows today's reminder in the place of yesterday's, beside another medication's", async () => {
    const phone = await openWithTablet();
    const { medication } = phone.services;
    medication.saveRegimen(medication.createMedication(PEN), { ...MONDAYS, timeOfDay: '21:00' });
    // The second regimen must be in the stored plan before the phone closes, because from then on
    // nothing but `onPush` rings.
    await phone.pass(250);
    phone.close();
    for (const time of ['09:00', '11:00', '21:00', '2026-06-16T09:00']) {
      vi.setSystemTime(phone.at(time));
      await onPush(phone.browser.host);
    }
    // Four rings are the tablet at 09:00, its follow-up at 11:00, the other medication at 21:00
    // and the tablet on Tuesday. Two remain on the screen, since the tablet's notifications
    // replace one another and leave the other medication's alone.
    expect(phone.shownDoses()).toHaveLength(4);
    expect(doseOnScreen(phone).map(({ timestamp }) => timestamp)).toEqual([
      phone.at('21:00').getTime(),
      Date.parse(TOMORROW),
    ]);
  });

  // The numbered marks appear when two reminders would read the same at the same minute. Showing
  // the names or moving one to 09:01 already tells them apart, so no mark is added.
  it.each<[string, Partial<RegimenDraft>, string[]]>([
    ['in the same words', {}, ['· Mon · ①', '· Mon · ②']],
    ['with their names', { reminderShowsName: true }, ['· Mon', '· Mon']],
    ['a minute apart', { timeOfDay: '09:01' }, ['· Mon', '· Mon']],
  ])('tells two medications apart only if they ring together %s', async (_, regimen, ends) => {
    const phone = await openWithTablet({ reminderShowsName: regimen.reminderShowsName ?? false });
    const { medication } = phone.services;
    medication.saveRegimen(medication.createMedication(PEN), { ...DAILY, ...regimen });
    // By 10:00 both first reminders have rung, and by 11:01 both follow-ups, including the one for
    // 09:01. The opening between them forces a re-plan, which must not change the marks. That is
    // why the expected endings are counted twice.
    await phone.waitUntil('10:00');
    await phone.open('10:30');
    await phone.waitUntil('11:01');
    const titles = phone.shownDoses().map(({ title }) => title.slice(title.indexOf('·')));
    expect(titles.sort()).toEqual([...ends, ...ends].sort());
  });

  it.each([
    ['08:30', 0],
    ['09:05', 1],
  ])('left open, hears in time of a dose logged on another device at %s', async (time, shown) => {
    const phone = await openWithTablet();
    await phone.waitUntil(time);
    // The next sync request brings in the other device's log. Armed at 08:30, it must be made
    // before 09:00 so that nothing rings. Armed at 09:05, the reminder has rung once, but the
    // follow-up must stay silent and the screen must be cleared.
    vi.spyOn(phone.services.sync, 'request').mockImplementationOnce(async () => {
      log(SLOT)(phone);
    });
    await phone.waitUntil('11:30');
    expect([phone.shownDoses().length, doseOnScreen(phone)]).toEqual([shown, []]);
  });

  it('follows up on a dose whose log was a mistake, though its time has passed', async () => {
    const phone = await openWithTablet();
    await phone.waitUntil('08:50');
    const mistake = log(SLOT)(phone);
    // The log is deleted two minutes after the dose was due. The moment for the reminder itself
    // has gone, so the match allows one notification, the follow-up at 11:00.
    await phone.waitUntil('09:02');
    expect(await phone.dosesToday()).toEqual([]);
    phone.services.medication.deleteDoseLog(mistake);
    await phone.waitUntil('11:00');
    expect(phone.shownDoses()).toMatchObject([{ title: '🌱 How are you? · Mon' }]);
  });

  // Moved to 12:00, the dose is already past and its follow-up two hours later remains. Moved to
  // 10:30, that follow-up would fall on 12:30, which is now, so nothing is planned. Moved to
  // 20:10, the reminder itself is ahead, with no follow-up on the same day.
  it.each([
    ['12:00', ['14:00']],
    ['10:30', []],
    ['20:10', ['20:10']],
  ])('follows up on a dose that is moved to %s at half past twelve: %j', async (to, times) => {
    const phone = await openWithTablet({ timeOfDay: '13:00' });
    await phone.waitUntil('12:30');
    change({ timeOfDay: to })(phone);
    await phone.pass(250);
    expect(await phone.dosesToday()).toEqual(times);
  });

  it('words a late reminder afresh, with the name only when that is wanted', async () => {
    const phone = await openWithTablet({}, { ...PEN, doseAmount: 2.5 });
    // All bodies are joined into one string, so a name or amount in any pending reminder, not just
    // the first, fails the test.
    expect(JSON.stringify((await phone.pending('dose-')).map(({ body }) => body))).not.toMatch(
      /Ozempic|2\.5/,
    );
    phone.close();
    // Everything that shapes the wording changes while the phone is closed. The overdue reminder
    // shown at 09:30 must therefore be worded from the current settings and not from the text
    // stored at 08:00.
    change({ reminderShowsName: true })(phone);
    phone.services.preferences.set('language', 'fa');
    phone.services.nudges.setFirstName('سارا');
    await phone.open('09:30');
    expect(phone.shownDoses()).toMatchObject([
      {
        title: expect.stringContaining('سارا'),
        body: expect.stringContaining('۲٫۵'),
        actions: [{ title: expect.stringContaining('دوز') }],
      },
    ]);
  });

  it('words what waits in other digits as soon as they are chosen', async () => {
    const phone = await openWithTablet({ reminderShowsName: true }, { ...PEN, doseAmount: 0.5 });
    expect((await phone.pending('dose-'))[0]?.body).toContain('0.5');
    // The body is stored ready-worded, so choosing other digits has to rewrite entries that are
    // already pending, without the phone being opened again.
    phone.services.preferences.set('digits', 'persian');
    await phone.pass(250);
    expect((await phone.pending('dose-'))[0]?.body).toContain('۰٫۵');
  });

  it('keeps what is pending of a calculation or a source that fails, and plans the rest', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const phone = await openWithTablet({
      recurrence: { kind: 'weekly', weekdays: ['mon', 'tue'] },
    });
    phone.services.hydration.setMealReminders(MEAL_TIMES.slice(0, 1));
    await phone.pass(250);
    // Taken as the yardstick while everything still works; the failing plans below are compared
    // with it.
    const [doses, meals] = [await phone.pending('dose-'), await phone.pending('mealreminder-')];
    // Puts a meal source in place that fails on every plan from here on, while doses and nudges
    // can still be worked out.
    registerMealReminders({
      eaten: () => [],
      times: () => {
        throw new Error('broken');
      },
    });
    phone.services.medication.logDose(taken(phone.id, SLOT));
    phone.services.nudges.update({ bedtime: false });

    const throwing = () => {
      throw new Error('broken');
    };
    // A calculation can also fail by returning an error instead of throwing, and both ways must
    // keep the pending doses. The third round uses the working calculation, yet still reports a
    // failure because the meal source is broken.
    const failing: typeof occurrences = () => ({ ok: false, error: { code: 'internal' } });
    for (const broken of [throwing, failing, occurrences]) {
      expect((await phone.replan({ occurrences: broken })).failed).toContain('notifications');
      const ids = (await phone.pending('dose-')).map(({ id }) => id);
      // The first two entries were Monday's reminder and its follow-up, which the log has made
      // pointless. They must go even when the calculation fails, and the later ones must keep
      // their ids.
      expect(ids).toEqual(doses.slice(2).map(({ id }) => id));
      expect(await phone.pending('mealreminder-')).toEqual(meals);
      expect(await phone.pending('nudge-bedtime')).toEqual([]);
    }
  });

  it('plans anew each night, and not at all once it has stopped', async () => {
    const phone = await openWithTablet();
    const last = async () => (await phone.pending('dose-')).at(-1)?.date;
    // At one second before 00:01 the plan still ends on 14 July, the thirtieth day counting from
    // 15 June. One second later the nightly plan has run and the end has moved on by a day.
    await phone.waitUntil('2026-06-16T00:00:59');
    expect(await last()).toBe('2026-07-14');
    await phone.pass(1000);
    expect(await last()).toBe('2026-07-15');
    // Leaves a re-plan waiting at the moment of closing. Closing must cancel it with the other
    // timers, or it would run against a phone that has stopped.
    phone.services.hydration.addWater(250);
    phone.close();
    expect([getReminderRuntime(), vi.getTimerCount()]).toEqual([null, 0]);
  });

  it('plans by itself also when its code did not arrive at once', async () => {
    const phone = createTestPhone();
    // Fails once, so a second attempt can succeed. The runtime is still absent after 9 seconds and
    // present after 11, which places the retry between the two.
    vi.spyOn(phone.browser, 'openPage').mockImplementationOnce(() => {
      throw new TypeError('Importing a module script failed.');
    });
    await phone.services.start();
    await phone.pass(9000);
    expect(getReminderRuntime()).toBeNull();
    await phone.pass(2000);
    expect(getReminderRuntime()).not.toBeNull();
  });

  it('holds a tap for the planner, follows it once, and only inside the application', async () => {
    const phone = createTestPhone();
    const link = `gelto://medication/log?medicationId=m&scheduledFor=${SLOT}`;
    // Sent before the phone opens, so there is nobody to follow it yet and it has to be kept.
    emitTap({ id: 'dose-1', action: 'log_dose', link });
    await phone.open('08:00');
    emitTap({ id: 'dose-1', action: null, link });
    emitTap({ id: 'nudge-water-1', action: 'log_dose', link });
    emitTap({ id: 'other', action: null, link });
    emitTap({ id: 'rulereminder-1', action: null, link: 'https://evil.example/' });
    // Of the five taps four carry the link, and it is opened once. The web address is not opened
    // at all.
    expect(phone.opened).toEqual([link, 'gelto://open/home']);
  });

  it.each(['while it runs', 'before it has started'])(
    'leaves nothing of an erased person on the screen or in the list, %s',
    async (when) => {
      const phone = await openWithTablet();
      await phone.waitUntil('09:00');
      phone.services.push.setMessagesEnabled(false);
      if (when !== 'while it runs') {
        // Leaves a note in storage that an erasure is due, so the clearing has to happen during
        // the next start. The other case removes the rows first and then announces it, so that
        // whoever listens reads the emptied tables.
        phone.db.run("INSERT INTO local_kv VALUES ('account.erase_due', '1')");
        await phone.open('09:01');
      } else {
        phone.db.run('DELETE FROM medications');
        phone.db.run('DELETE FROM local_kv');
        emitLocalDataCleared();
        phone.services.shellStore.setState({ onboarded: false });
        await phone.pass(250);
      }
      expect([phone.browser.onScreen.size, await phone.pending()]).toEqual([0, []]);
      phone.services.completeOnboarding();
      await phone.pass(250);
      expect(await phone.pending('nudge-')).not.toEqual([]);
      // Messages were switched off before the erasure. Being on again shows that the choice of the
      // erased person does not carry over to the next one.
      expect(phone.services.push.store.getState().messagesEnabled).toBe(true);
    },
  );
});

describe('meal reminders', () => {
  // Plans a single reminder at 13:00, so the meal in question is the one thing that varies between
  // the cases. `eat` returns the id of the entry, with which it can be taken back.
  const open = async (time: string, meal: (typeof MEAL_TIMES)[number]['meal'] | 'snack') => {
    const phone = createTestPhone();
    phone.services.hydration.setMealReminders([{ meal, time: '13:00', enabled: true }]);
    await phone.open(time);
    const eat = (day = '2026-06-15') =>
      phone.services.nutrition.logItemAgain(seedItem(0), meal, day, new Date().toISOString());
    const onScreen = () =>
      [...phone.browser.onScreen].filter(({ tag }) => tag.startsWith('mealreminder-')).length;
    return Object.assign(phone, { eat, onScreen });
  };

  // The number is what is left of today's reminder. Lunch eaten at 09:00 settles the lunch
  // reminder by its name. A snack counts by its time: one at 09:00 is four hours too early, one at
  // 12:10 is close enough.
  it.each([
    ['09:00', 'lunch', 0],
    ['09:00', 'snack', 1],
    ['12:10', 'snack', 0],
  ] as const)('do not ask for what is in the diary: at %s a %s, %i', async (time, meal, count) => {
    const phone = await open(time, meal);
    const id = phone.eat();
    await phone.waitUntil('12:50');
    const today = async () =>
      (await phone.pending('mealreminder-')).filter(({ date }) => date === '2026-06-15').length;
    expect(await today()).toBe(count);
    phone.services.nutrition.deleteLog(id);
    await phone.pass(250);
    expect(await today()).toBe(1);
  });

  // Monday's 13:00 reminder is cleared by Monday's lunch, and also by Tuesday's lunch at 12:10,
  // before the next reminder has come.
  it.each([
    ['13:10', '2026-06-15'],
    ['2026-06-16T12:10', '2026-06-16'],
  ])('leave the screen with the meal that they ask for, or the next: %s', async (time, day) => {
    const phone = await open('12:50', 'lunch');
    await phone.waitUntil('13:00');
    await phone.open(time);
    expect(phone.onScreen()).toBe(1);
    phone.eat(day);
    await phone.pass(250);
    expect(phone.onScreen()).toBe(0);
  });

  it('and nudges leave it when yesterday is filled in, also one that was moved since', async () => {
    const phone = await open('12:50', 'lunch');
    await phone.waitUntil('13:00');
    // Moved after it has rung, so the notification on the screen no longer matches the planned
    // time. It must still be found when the meal is filled in.
    phone.services.hydration.setMealReminders([{ meal: 'lunch', time: '12:00', enabled: true }]);
    await phone.waitUntil('20:00');
    await phone.open('2026-06-16T07:10');
    // Reads the meal out of each notification's link and leaves breakfast out. A link without a
    // match gives null, which becomes an empty list and disappears in the flattening.
    const asked = () =>
      [...phone.browser.onScreen].flatMap(
        ({ data }) => /meal=(?!breakfast)\w+/.exec(data.link) ?? [],
      );
    expect(asked()).toEqual(['meal=lunch', 'meal=dinner']);
    for (const meal of ['lunch', 'dinner'] as const) {
      const at = new Date().toISOString();
      phone.services.nutrition.logItemAgain(seedItem(0), meal, '2026-06-15', at);
    }
    await phone.pass(250);
    expect(asked()).toEqual([]);
  });
});

describe('nudges', () => {
  it('of a phone left open know of the glass that was drunk beside another device', async () => {
    const phone = createTestPhone();
    await phone.open('08:50');
    phone.services.hydration.addWater(250);
    await phone.waitUntil('10:40');
    // The glass from the other device arrives with the next sync request, which must be made
    // between 10:40 and 11:00 for the nudge to be held back in time.
    vi.spyOn(phone.services.sync, 'request').mockImplementationOnce(async () => {
      phone.services.hydration.addWater(250);
    });
    await phone.waitUntil('11:00');
    expect(phone.browser.shown.filter(({ tag }) => tag.startsWith('nudge-water'))).toEqual([]);
  });

  it('follow a day in Tehran, and the drinks of that day', async () => {
    const phone = createTestPhone('Asia/Tehran');
    const today = async (prefix: string) =>
      (await phone.pending(prefix)).filter(({ date }) => date === '2026-06-15');
    await phone.open('06:00');
    // The times are those of the local clock in Tehran, and the joined string checks their order
    // as well.
    expect((await today('nudge-')).map(({ time }) => time).join(' ')).toBe(
      '08:45 11:00 14:15 20:00 21:30 22:15',
    );
    await phone.waitUntil('10:00');
    phone.services.hydration.addWater(250);
    await phone.pass(250);
    // The glass at 10:00 puts the next reminder two hours later. The array must match in length
    // too, so no other water nudge is left for that day.
    expect(await today('nudge-water')).toMatchObject([
      { time: '12:00', body: '2 hours since your last glass. One now?' },
    ]);

    const waterOnScreen = () =>
      [...phone.browser.onScreen].filter(({ tag }) => tag.startsWith('nudge-water')).length;
    await phone.waitUntil('12:00');
    expect(waterOnScreen()).toBe(1);
    phone.services.hydration.addWater(250);
    await phone.pass(250);
    expect(waterOnScreen()).toBe(0);
  });

  it('of two days do not pile up on the screen of a closed phone', async () => {
    const phone = createTestPhone();
    await phone.open('08:00');
    phone.close();
    // The list is read once, before the clock moves, so the loop replays the plan made at 08:00
    // without any re-planning in between.
    for (const { at } of await phone.pending()) {
      vi.setSystemTime(at);
      await onPush(phone.browser.host);
    }
    // Cutting the tag at its last hyphen gives the kind of notification. No kind may appear twice
    // on the screen, and the larger number shown proves that later ones did replace earlier ones.
    const groups = [...phone.browser.onScreen].map(({ tag }) => tag.slice(0, tag.lastIndexOf('-')));
    expect(groups.toSorted()).toEqual([...new Set(groups)].toSorted());
    expect(phone.browser.shown.length).toBeGreaterThan(groups.length + 3);
  });

  it('ask for a weigh-in a week after the latest weight, however that changed', async () => {
    const phone = createTestPhone();
    const nextWeighIn = async () => {
      await phone.pass(250);
      return (await phone.pending('nudge-weight'))[0]?.date;
    };
    await phone.open('12:00');
    phone.services.body.logWeight(90);
    await phone.open('2026-06-21T12:00');
    const { body } = phone.services;
    const mistake = body.logWeight(99);
    // Counted from the weight of the 21st, the next weigh-in is the 28th. Deleting that weight
    // makes the one of the 15th the latest again, and the date goes back to the 22nd.
    expect(await nextWeighIn()).toBe('2026-06-28');
    body.deleteWeight(mistake);
    expect(await nextWeighIn()).toBe('2026-06-22');
  });

  it("do not ask again after midnight for the evening's check-in, and keep a rest silent", async () => {
    const phone = createTestPhone();
    // This day runs from 11:00 to 04:00 and so crosses midnight: the check-in at 01:00 on the 16th
    // belongs to the evening of the 15th. A mood logged at 21:00 therefore answers it, and at
    // 00:30 the next one is on the 17th.
    phone.services.nudges.update({ wake: '11:00', bed: '04:00', water: false });
    await phone.open('21:00');
    expect((await phone.pending('nudge-checkin'))[0]).toMatchObject({
      date: '2026-06-16',
      time: '01:00',
    });
    expect(await phone.pending('nudge-rest')).toMatchObject([{ silent: true }]);
    phone.services.symptoms.logMood('tired');
    await phone.open('2026-06-16T00:30');
    expect((await phone.pending('nudge-checkin'))[0]?.date).toBe('2026-06-17');
  });

  type Services = ReturnType<typeof createTestPhone>['services'];

  // Each case logs something and returns the function that takes it back, so the test can compare
  // the plan before, between and after.
  it.each<[string, (services: Services) => () => unknown]>([
    [
      'glass',
      ({ hydration }) => {
        hydration.addWater(250);
        // Handed over without its object and later called bare, so `undoLast` must not rely on
        // `this`.
        return hydration.undoLast;
      },
    ],
    [
      'meal',
      ({ nutrition, clock }) => {
        const now = clock().toISOString();
        const id = nutrition.logItemAgain(seedItem(0), 'breakfast', '2026-06-15', now);
        return () => nutrition.deleteLog(id);
      },
    ],
    [
      'check-in',
      ({ symptoms, clock }) => {
        const alone = { mood: 'good', scores: {}, customScores: [], notes: '' } as const;
        const id = symptoms.createCheckin({ ...alone, loggedAt: clock().toISOString() });
        return () => symptoms.deleteCheckin(id);
      },
    ],
  ])('know nothing of a %s that was taken back', async (_, log) => {
    const phone = createTestPhone();
    await phone.open('08:10');
    const before = await phone.pending('nudge-');
    const takeBack = log(phone.services);
    await phone.pass(250);
    // Makes sure that the entry did change the plan; otherwise the comparison at the end would
    // prove nothing.
    expect(await phone.pending('nudge-')).not.toEqual(before);
    takeBack();
    phone.browser.become('hidden');
    await phone.pass(0);
    expect(await phone.pending('nudge-')).toEqual(before);
  });

  it('stay away where the clocks show another time, until they are planned there', async () => {
    const phone = createTestPhone('America/Los_Angeles');
    phone.services.hydration.setMealReminders(MEAL_TIMES);
    await phone.open('08:00');
    phone.close();
    const planned = await phone.pending();
    vi.stubEnv('TZ', 'Europe/Berlin');
    for (const { at } of planned.slice(0, -1)) {
      vi.setSystemTime(at);
      await onPush(phone.browser.host);
    }
    // The count guards against an empty plan, with which the loop would show nothing and pass for
    // the wrong reason.
    expect([planned.length > 9, phone.browser.shown]).toEqual([true, []]);
    // What is planned for the same instant here is for another time of day.
    await phone.open('2026-06-15T21:00');
    const here = await phone.pending();
    expect(here.map(({ clock }) => clock)).toEqual(here.map(({ time }) => time));
  });

  // Each string is one day's sleep, and the strings repeat over 1 to 14 June. All the patterns
  // must lead to 23:25, 45 minutes before the usual 00:10. In the night-work case the 10th to 13th
  // are slept by day, and the single night of the 14th is enough to return to it.
  it.each<[string, ...string[]]>([
    ['naps each afternoon', '00:10-07:00 14:00-14:45'],
    ['is so tired that a nap takes hours', '00:10-07:00 14:00-17:30'],
    ['is up in the night', '00:10-02:40 04:00-08:00'],
    ['is up for long with a baby', '00:10-03:20 05:50-09:30'],
    ['is up for longer than they slept before', '00:10-02:10 05:10-08:40'],
    ['is on call every fourth day', '00:10-07:00', '09:00-14:00', '00:10-07:00', '00:10-07:00'],
    [
      'worked at night until yesterday',
      ...['00:10-07:00', '00:10-07:00', '09:00-17:00', '09:00-17:00', '09:00-17:00', '09:00-17:00'],
      '00:10-08:10',
    ],
  ])('know the bedtime of somebody who %s', async (_, ...slept) => {
    const phone = createTestPhone();
    for (const [index, day] of daysFrom('2026-06-01', 14).entries()) {
      const spans = slept[index % slept.length]!.split(' ');
      for (const [from, to] of spans.map((span) => span.split('-'))) {
        // Start and end take the same date, so a span must not cross midnight.
        const [startAt, endAt] = [`${day}T${from}:00.000Z`, `${day}T${to}:00.000Z`];
        phone.services.sleep.createEntry({ startAt, endAt, quality: null, notes: null });
      }
    }
    await phone.open('15:00');
    expect((await phone.pending('nudge-bedtime'))[0]?.time).toBe('23:25');
  });

  it('do not take the bedtime of home to the other side of the world', async () => {
    const phone = createTestPhone('Europe/Berlin');
    for (const day of ['12', '13', '14']) {
      const [startAt, endAt] = [`2026-06-${day}T00:10+02:00`, `2026-06-${day}T07:00+02:00`];
      phone.services.sleep.createEntry({ startAt, endAt, quality: null, notes: null });
    }
    const bedtime = async () => (await phone.pending('nudge-bedtime'))[0]?.time;
    for (const sameTime of ['Europe/Berlin', 'Europe/Paris']) {
      vi.stubEnv('TZ', sameTime);
      await phone.open('15:00');
      expect(await bedtime()).toBe('23:25');
    }
    // Bedtime at 00:10 in Berlin is 15:10 on the day before in Los Angeles, which is no use as a
    // bedtime there. The nudge goes to 22:15, while Paris, with the same clock as Berlin, keeps
    // 23:25.
    vi.stubEnv('TZ', 'America/Los_Angeles');
    await phone.open('2026-06-16T12:00');
    expect(await bedtime()).toBe('22:15');
  });

  it('end with the day of an early riser who dines late', async () => {
    const phone = createTestPhone('Asia/Tehran');
    phone.services.nudges.update({ wake: '05:15' });
    await phone.open('05:00');
    // Times in the form HH:MM sort correctly as text, so the last one is the latest on any planned
    // day. It is 20:30 here, against 22:15 in the other Tehran test, where the waking time was not
    // changed.
    const times = (await phone.pending('nudge-')).map(({ time }) => time).sort();
    expect(times.at(-1)).toBe('20:30');
  });
});
