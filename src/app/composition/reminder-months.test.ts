/*
 * Plays sixty days on a simulated phone for each seed and compares the notifications it showed
 * with what was logged and when. A life is set up with its doses, the visits to the app are rolled
 * for each dose and sorted, and the clock then jumps from one to the next, stopping at every
 * notification that is due between them. What happens is kept in the shared life: the doses
 * collect their changes, and a wrapper around the browser's show function counts notifications by
 * tag. Only at the end is each dose judged from these records. Time never runs backwards, so
 * visits have to be played in order.
 */
import assert from 'node:assert/strict';
import { occurrences } from '@native/gelto-core-rn';
import { it, vi } from 'vitest';
import {
  openingOf,
  slotOf,
  startForm,
  thisMinute,
  toDoseDraft,
} from '@/features/medication/components/log/form';
import {
  type DoseLogEntry,
  type DoseStatus,
  type Recurrence,
  type RegimenDraft,
  WEEKDAYS,
} from '@/features/medication/records';
import { logTarget } from '@/features/medication/schedule';
import { findNextDose } from '@/features/medication/schedule/soonest';
import { getDoseLog, getMedication, getRegimen, listDoseLogs } from '@/features/medication/store';
import { DAILY, PEN, TABLET } from '@/features/medication/test-medication';
import { followUpId, reminderId } from '@/features/reminders/plan/ids';
import { isQuietTime, listPending } from '@/platform/notifications/list';
import { onPush } from '@/platform/notifications/worker';
import { createDice } from '@/platform/random/test-dice';
import { DAY_MS, HOUR_MS, MINUTE_MS } from '@/platform/time';
import { createTestPhone } from './test-phone';

/**
 * Somebody lives two months with two medications, on a phone that is mostly closed, and logs by every
 * way there is. Each dose that is open at its time must be announced once, none may be after it was
 * logged, and the follow-up comes just when it is still open then.
 *
 * REMINDER_SEEDS=300 plays so many, REMINDER_FIRST_SEED=123 begins there.
 */
const SEEDS = Number(process.env.REMINDER_SEEDS ?? 4);
const FIRST_SEED = Number(process.env.REMINDER_FIRST_SEED ?? 1);

const ZONE = 'Europe/Berlin';
/** The clocks change on the way. */
const START = '2026-09-21';
const DAYS = 60;

/**
 * Each text is a time with the weekdays it holds for in front: 'mon 09:00' is Mondays only,
 * '08:00' is every day.
 */
const times = (...all: string[]): Recurrence => ({
  kind: 'custom',
  times: all.flatMap((each) => {
    // Reversed, the time comes first however many days stand before it.
    const [time = '', ...days] = each.split(' ').reverse();
    return (days.length > 0 ? WEEKDAYS.filter((day) => days.includes(day)) : WEEKDAYS).map(
      (weekday) => ({ weekday, time }),
    );
  }),
});

/**
 * Each is laid over DAILY, so the empty one is DAILY itself.
 */
const SCHEDULES: readonly Partial<RegimenDraft>[] = [
  {},
  { recurrence: { kind: 'weekly', weekdays: ['wed'] }, timeOfDay: '21:00' },
  { recurrence: times('08:00', '20:00') },
  { recurrence: { kind: 'weekly', weekdays: ['mon', 'thu'] } },
  { recurrence: times('mon 09:00', 'fri 20:00') },
  { recurrence: { kind: 'every_n_days', n: 3 }, timeOfDay: '13:00' },
  { recurrence: times('07:00', '13:00', '21:30') },
];

it(`announces each open dose once, and none that was logged (${SEEDS} seeds)`, async () => {
  for (let seed = FIRST_SEED; seed < FIRST_SEED + SEEDS; seed += 1) {
    const life = await beginLife(seed);
    // All visits are planned before the first is played. What depends on the state of the phone is
    // therefore looked up inside the visits, when they run.
    const visits = life.doses.flatMap((dose) => planVisits(life, dose));
    for (const { at, does } of visits.sort((a, b) => a.at - b.at)) {
      await sleepUntil(life, at);
      await does();
    }
    await sleepUntil(life, life.end);
    const wrong = life.doses.findIndex((dose) => faultOf(life, dose) !== null);
    if (wrong >= 0) {
      // Three doses before the wrong one and one after it, as a fault often shows only together
      // with its neighbours.
      const story = life.doses.slice(Math.max(0, wrong - 3), wrong + 2);
      const how = `REMINDER_FIRST_SEED=${seed} REMINDER_SEEDS=1 shows it`;
      const fault = faultOf(life, life.doses[wrong]!);
      assert.fail([how, fault, ...story.flatMap(({ diary }) => diary)].join('\n'));
    }
    life.phone.close();
  }
}, 3_600_000);

type Life = Awaited<ReturnType<typeof beginLife>>;
type Dose = Life['doses'][number];
type Visit = { at: number; does: () => Promise<void> };

const beginLife = async (seed: number) => {
  const dice = createDice(seed);
  const phone = createTestPhone(ZONE);
  const start = phone.at(`${START}T05:00`).getTime();
  // Counted in full days of 24 hours: after the change of the clocks this is 04:00 in Berlin, not
  // 05:00.
  const end = start + DAYS * DAY_MS;
  const { medication, nudges } = phone.services;
  nudges.update({ water: false, meals: false, rest: false, bedtime: false, checkin: false });
  // The first medication goes through the schedules by seed, so seven seeds in a row cover them
  // all; the second gets one by chance.
  const doses = [SCHEDULES[seed % SCHEDULES.length]!, dice.pick(SCHEDULES)].flatMap(
    (schedule, index) => {
      const id = medication.createMedication(index === 0 ? PEN : TABLET);
      const regimen = { ...DAILY, timeZone: ZONE, startDate: START, ...schedule };
      medication.saveRegimen(id, regimen);
      // Reaches eight days past the end, so that even a weekly dose that is kept has a next one to
      // measure its gap by. The very first has none before it and takes the gap after it instead:
      // with doses at 08:00 and 20:00 both are twelve hours.
      return dosesOf(regimen, start, end + 8 * DAY_MS)
        .map((at, place, all) => ({
          medicationId: id,
          at,
          before: at - (all[place - 1] ?? 2 * at - all[place + 1]!),
          after: all[place + 1]! - at,
          /** When it became logged on this phone, and open again. */
          changes: [] as { at: number; isLogged: boolean }[],
          misdated: null as string | null,
          diary: [`${index === 0 ? 'Pen' : 'Tablet'} due ${new Date(at).toISOString()}`],
        }))
        .filter(({ at: time }) => time < end - DAY_MS);
    },
  );
  const shownAt = new Map<string, number[]>();
  const { host } = phone.browser;
  const { show } = host;
  // Still shows the notification, but notes it first. The tag is the id by which faultOf looks it
  // up, so one shown twice under the same tag counts as two.
  host.show = (title, options) => {
    const tag = options.tag ?? '';
    shownAt.set(tag, [...(shownAt.get(tag) ?? []), Date.now()]);
    return show(title, options);
  };
  const life = {
    dice,
    phone,
    doses,
    end,
    shownAt,
    plannedAt: [] as number[],
    /** Until then the page is left open. */
    openUntil: 0,
    /** Logged on another device, and not yet synced. */
    elsewhere: [] as { at: number; arrive: () => void }[],
  };
  // The phone has to be opened once before anything can be planned on it.
  await open(life, start);
  phone.close();
  return life;
};

const open = async (life: Omit<Life, 'openUntil'>, time: number) => {
  const { phone, elsewhere } = life;
  // An earlier visit may have run past the planned time. The clock's own time then counts, as it
  // must not go back.
  await phone.open(new Date(Math.max(time, Date.now()) + 500).toISOString());
  life.plannedAt.push(time);
  // Stands in for the server: hands over the doses logged elsewhere whose time has come, and stops
  // at the first that is still ahead.
  const sync = async () => {
    while (elsewhere[0] && elsewhere[0].at <= Date.now()) elsewhere.shift()?.arrive();
  };
  vi.spyOn(phone.services.sync, 'request').mockImplementation(sync);
  // The replacement catches only requests made from here on, so the first is made by hand.
  await sync();
  await phone.pass(250);
};

const sleepUntil = async ({ phone, openUntil }: Life, until: number) => {
  const time = Math.max(until, Date.now());
  if (openUntil > Date.now()) await phone.pass(Math.min(time, openUntil) - Date.now());
  // Still left open: the page stays as it is, and no push is needed.
  if (openUntil > Date.now()) return;
  phone.close();
  // The server wakes the closed phone for what is due.
  for (;;) {
    // The first one later than now is taken as the next, which relies on the list being in order
    // of time.
    const next = (await listPending(phone.browser.host)).find(({ at }) => at > Date.now());
    if (!next || next.at > time) break;
    // The clock moves before the push is handled. The same entry is then no longer in the future,
    // so the loop gets on even if it is still listed.
    vi.setSystemTime(next.at);
    await onPush(phone.browser.host);
  }
  vi.setSystemTime(time);
};

/** What the person does about one dose. */
const planVisits = (life: Life, dose: Dose): Visit[] => {
  const { dice } = life;
  // Keeps the visits of neighbouring doses apart. With twelve hours between them, the last visit
  // for one comes about 7:48 after it, and the first for the next about 8:10 after it, which is
  // 0.32 of the gap early.
  const early = Math.min(DAY_MS, 0.32 * dose.before);
  const within = (from: number, to: number) =>
    apart(dose, dose.at + from + dice.number((to - from) / MINUTE_MS) * MINUTE_MS);
  const taken = dice.pick([
    within(0, 20 * MINUTE_MS),
    within(-early, 0),
    within(0, 0.45 * dose.after),
  ]);
  // Between 0.5 and 0.65 of the way to the next dose, and always after the time it was taken.
  const later = apart(dose, Math.max(taken, dose.at + 0.3 * dose.after) + 0.2 * dose.after);
  const visit = (at: number, name: string, does: () => unknown): Visit => ({
    at,
    // The diary is written before the action, so it names the visit even if that fails. The pause
    // at the end lets timers set by the change run before the page is closed.
    does: async () => {
      await open(life, at);
      dose.diary.push(`  ${new Date(at).toISOString()} ${name}`);
      await does();
      await life.phone.pass(250);
    },
  });
  // Notes the clock's time and not the planned one, since faultOf compares it with the moment of
  // the reminder.
  const log = (door: Door, change = {}) => {
    const id = save(life, dose, door, change);
    dose.changes.push({ at: Date.now(), isLogged: true });
    return id;
  };
  // The form can open on the time of an earlier dose. Somebody who takes it now must still get the
  // current minute stored, or the dose is marked as misdated.
  const takeNow = (door: Door) => {
    const id = log(door);
    const stored = getDoseLog(life.phone.db, id)?.takenAt;
    const isNow = stored === thisMinute(new Date()).instant;
    if (!isNow) dose.misdated = `taken now, stored for ${stored}`;
    return id;
  };
  const home = (): Door => ({ slot: homeSlot(life, dose) });
  // With no reminder of this medication on the screen, as before the first is due, the person goes
  // through home.
  const reminder = (): Door => {
    const slot = shownSlot(life, dose);
    return slot === null ? home() : { slot, isLink: true };
  };
  // Shared by the two visits of one plan: the first stores the id here, the second corrects or
  // deletes that log.
  let mistake = '';
  // The choice is a function, so only the way that was picked is built. The first does nothing at
  // all, and leaves the dose open for reminder and follow-up.
  return dice.pick<() => Visit[]>([
    () => [],
    () => [visit(taken, 'home', () => takeNow(home()))],
    () => [
      // Home can mean the dose before, while that is open.
      visit(taken, 'picked, not taken', () => {
        log({ ...home(), isChosen: true }, { status: 'skipped' });
      }),
    ],
    () => [visit(later, 'home, taken earlier', () => log(home(), takenAt(taken)))],
    () => [visit(taken, 'a reminder', () => takeNow(reminder()))],
    () => {
      const late = within(0.5 * dose.after, 0.65 * dose.after);
      return [visit(late, 'a reminder, late', () => takeNow(reminder()))];
    },
    () => [
      // The one meant can be a dose before: its reminder is still on the screen, or this one is to come.
      visit(taken, 'a reminder, missed', () => {
        const log = getDoseLog(life.phone.db, save(life, dose, reminder(), { status: 'missed' }));
        const missed = Date.parse(log?.scheduledFor ?? '');
        const meant = life.doses.find(
          ({ medicationId, at }) => medicationId === dose.medicationId && at === missed,
        );
        // The change goes to the dose that was really stored, which need not be the one this visit
        // was planned for.
        meant?.changes.push({ at: Date.now(), isLogged: true });
      }),
    ],
    () => [
      visit(taken, 'the history', () =>
        log({ slot: new Date(dose.at).toISOString(), isChosen: true }),
      ),
    ],
    () => [
      visit(taken, 'home, by mistake', () => {
        mistake = takeNow(home());
      }),
      visit(taken + 4 * MINUTE_MS, 'deleted', () => {
        life.phone.services.medication.deleteDoseLog(mistake);
        // Open again from here. Logged three minutes before its time and deleted one minute after
        // it, a dose gets no reminder but does get its follow-up.
        dose.changes.push({ at: Date.now(), isLogged: false });
      }),
    ],
    () => [
      visit(later, 'home, with the wrong time', () => {
        mistake = takeNow(home());
      }),
      visit(later + 4 * MINUTE_MS, 'put right', () => {
        const entry = getDoseLog(life.phone.db, mistake)!;
        // Passing the log makes save update it. No change is noted, as the dose stays logged
        // throughout.
        save(life, dose, { log: entry, slot: entry.scheduledFor }, takenAt(taken));
      }),
    ],
    () => [logElsewhere(life, dose, taken)],
  ])();
};

/** On another device, while this one lies open beside it. */
const logElsewhere = (life: Life, dose: Dose, taken: number): Visit => ({
  at: taken - MINUTE_MS,
  // The page stays open until three hours after the dose is due or taken, whichever is later, so
  // the follow-up at two hours also falls into that time.
  does: async () => {
    await open(life, taken - MINUTE_MS);
    life.openUntil = Math.max(taken, dose.at) + 3 * HOUR_MS;
    dose.diary.push(`  ${new Date(taken).toISOString()} another device`);
    const arrive = () =>
      void save(life, dose, { slot: new Date(dose.at).toISOString() }, takenAt(taken));
    life.elsewhere.push({ at: taken, arrive });
    // Counts as logged from the moment it was taken, not from its arrival. A reminder shown after
    // that is a fault even if the sync is still to come.
    dose.changes.push({ at: taken, isLogged: true });
  },
});

const takenAt = (time: number) => ({
  status: 'taken' as DoseStatus,
  ...thisMinute(new Date(time)),
});

/** Nobody is quicker than the reminder that is just being shown. */
const apart = ({ at }: Dose, time: number) => {
  for (const moment of [at, at + 2 * HOUR_MS]) {
    // For a dose at 08:00, both 08:02 and 07:58 become 07:57, and 10:01 becomes 09:57. Other times
    // are cut to the full minute.
    if (Math.abs(time - moment) < 3 * MINUTE_MS) return moment - 3 * MINUTE_MS;
  }
  return Math.floor(time / MINUTE_MS) * MINUTE_MS;
};

/**
 * How the form is reached: with a log it edits that one, otherwise it adds one for the slot, if
 * any is named.
 */
type Door = { log?: DoseLogEntry; slot: string | null; isLink?: boolean; isChosen?: boolean };

/** Through the form, as it is saved on the screen. */
const save = (
  { phone }: Life,
  { medicationId }: Dose,
  { log, isLink = false, ...named }: Door,
  change: Partial<ReturnType<typeof startForm>> = {},
): string => {
  const { db, services } = phone;
  const [regimen, logs] = [getRegimen(db, medicationId), listDoseLogs(db, medicationId)];
  // The form is begun twice: once with the present time to learn what it opens on, and again with
  // the time of the earlier dose if there is one.
  const begin = (at: Date) => startForm(log ?? null, null, getMedication(db, medicationId)!, at);
  const door = { log: log ?? null, isLink, ...named };
  const opening = openingOf(begin(new Date()), door, regimen, logs);
  const form = { ...begin(new Date(opening.earlierDose ?? Date.now())), ...change };
  // The slot is worked out last, because it depends on the form with the person's changes in it.
  const draft = toDoseDraft(form, medicationId, slotOf(form, opening, regimen, logs));
  if (!log) return services.medication.logDose(draft);
  services.medication.updateDoseLog(log.id, draft);
  return log.id;
};

/** The dose that home logs, or the medication's own screen when home speaks of another one. */
const homeSlot = ({ phone: { db } }: Life, { medicationId }: Dose): string | null => {
  const next = findNextDose(db, new Date(), () => '');
  if (next?.medicationId === medicationId) return next.logScheduledFor;
  return logTarget(getRegimen(db, medicationId)!, listDoseLogs(db, medicationId), new Date());
};

/** The dose of the reminder that is on the screen, however old that is. */
const shownSlot = ({ phone }: Life, { medicationId }: Dose): string | null => {
  const links = [...phone.browser.onScreen].map(({ data }) => new URL(data.link).searchParams);
  // The last in the list is taken as the newest; those of the other medication are passed over.
  const link = links.findLast((query) => query.get('medicationId') === medicationId);
  return link?.get('scheduledFor') ?? null;
};

const faultOf = ({ shownAt, plannedAt }: Life, dose: Dose) => {
  const { medicationId, at, changes, misdated, diary } = dose;
  if (misdated) return `${diary[0]}: ${misdated}`;
  const [reminded, followed] = [reminderId(medicationId, at), followUpId(medicationId, at)].map(
    (id) => shownAt.get(id)?.length ?? 0,
  );
  // The last change up to that moment decides, and a dose without any is open. The changes must be
  // in order of time, which playing the visits in order provides.
  const isOpenAt = (time: number) =>
    changes.findLast((change) => change.at <= time)?.isLogged !== true;
  if (reminded !== Number(isOpenAt(at))) return `${diary[0]}: announced ${reminded} times`;
  const followUp = at + 2 * HOUR_MS;
  const isWanted = isOpenAt(followUp) && !isQuietTime(followUp);
  // Many doses ahead leave no room for follow-ups, but for those of doses that have come.
  const isCertain = plannedAt.some((time) => time >= at && time < followUp);
  // A follow-up that is not wanted must not come. A wanted one must come once if the app was
  // opened between the dose and the follow-up; otherwise none is accepted as well as one.
  const isRight = followed === Number(isWanted) || (isWanted && !isCertain && followed === 0);
  return isRight ? null : `${diary[0]}: followed up ${followed} times`;
};

/** Straight from the library, past the code that is tested. */
const dosesOf = (schedule: RegimenDraft, from: number, to: number): number[] => {
  const doses = occurrences(
    schedule,
    new Date(from).toISOString(),
    new Date(to).toISOString(),
    500,
  );
  assert(doses.ok);
  // In milliseconds, like the clock and the times of the visits they are compared with.
  return doses.value.map(Date.parse);
};
