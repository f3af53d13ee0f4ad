import assert from 'node:assert/strict';
import { occurrences } from '@native/gelto-core-rn';
import { it } from 'vitest';
import { createDice } from '@/platform/random/test-dice';
import { DAY_MS } from '@/platform/time';
import {
  type DoseForm,
  openingOf,
  slotOf,
  startForm,
  thisMinute,
  toDoseDraft,
} from '../components/log/form';
import { type DoseLogEntry, type Recurrence, type RegimenDraft, WEEKDAYS } from '../records';
import { listDoseLogs } from '../store';
import { DAILY, openMedication, PEN } from '../test-medication';
import {
  historySlots,
  isAnswered,
  latestIntake,
  listHistory,
  logTarget,
  nextDoseAt,
  recentSlots,
} from '.';
import { toIso } from './calendar';
import { readScheduleSnapshot } from './read-model';
import { findNextDose } from './soonest';

/**
 * Somebody lives through sixty doses of a treatment, or 75 days of it, as people do, on the real service and through
 * the real form. After each step no dose may be asked for twice or dropped, wherever it is shown.
 *
 * DOSE_SEEDS=2400 plays 300 of each kind of schedule, DOSE_FIRST_SEED=123 begins there.
 */
const SEEDS = Number(process.env.DOSE_SEEDS ?? 16);
const FIRST_SEED = Number(process.env.DOSE_FIRST_SEED ?? 1);

const MINUTE_MS = 60_000;
const HOUR_MS = 60 * MINUTE_MS;
const TIMES = ['00:00', '00:20', '02:30', '08:00', '13:00', '21:00', '23:45'];
const MORNINGS = ['00:20', '07:30', '08:00', '09:15'];
const EVENINGS = ['19:00', '20:00', '22:30', '23:45'];
const ZONES = ['Europe/Berlin', 'America/Los_Angeles', 'Asia/Tehran', 'Pacific/Auckland'];
/** The clocks of some zone change soon after each. */
const FIRST_DAYS = ['2026-03-01', '2026-03-22', '2026-09-20', '2026-10-18'];

type Dice = ReturnType<typeof createDice>;

const weekly = (...days: number[]): Recurrence => ({
  kind: 'weekly',
  weekdays: WEEKDAYS.filter((_, index) => days.some((day) => day % 7 === index)),
});

const custom = (...times: [day: number, time: string][]): Recurrence => ({
  kind: 'custom',
  times: times.map(([day, time]) => ({ weekday: WEEKDAYS[day % 7]!, time })),
});

const everyDay = (...times: string[]): Recurrence =>
  custom(...WEEKDAYS.flatMap((_, day) => times.map((time): [number, string] => [day, time])));

const KINDS: readonly ((dice: Dice, day: number) => Recurrence)[] = [
  () => ({ kind: 'daily' }),
  (_, day) => weekly(day),
  (_, day) => weekly(day, day + 3),
  () => ({ kind: 'every_n_days', n: 3 }),
  ({ pick }) => everyDay(pick(MORNINGS), pick(EVENINGS)),
  ({ pick }) => everyDay(pick(MORNINGS), pick(['13:00', '15:00']), pick(EVENINGS)),
  ({ pick }, day) => custom([day, pick(MORNINGS)], [day + 4, pick(EVENINGS)]),
  ({ pick }, day) => custom([day, pick(MORNINGS)], [day, pick(EVENINGS)]),
];

it(`never asks for a dose twice and never drops one (${SEEDS} seeds)`, () => {
  for (let seed = FIRST_SEED; seed < FIRST_SEED + SEEDS; seed += 1) {
    const life = beginLife(seed);
    try {
      while (life.now < life.end) {
        const [name, step] = life.dice.pick(Object.entries(STEPS));
        life.diary.push(`${toIso(life.now)} ${name}`);
        step(life);
        check(life);
      }
    } catch (error) {
      const story = [JSON.stringify(life.schedule), ...life.diary.slice(-5)].join('\n');
      throw new Error(`DOSE_FIRST_SEED=${seed} DOSE_SEEDS=1 shows it\n${story}`, { cause: error });
    }
  }
}, 3_600_000);

type Life = ReturnType<typeof beginLife>;

const beginLife = (seed: number) => {
  const dice = createDice(seed);
  const { db, service } = openMedication();
  const kind = KINDS[seed % KINDS.length]!;
  const startDate = dice.pick(FIRST_DAYS);
  const start = Date.parse(startDate);
  const schedule: RegimenDraft = {
    ...DAILY,
    recurrence: kind(dice, dice.number(7)),
    timeOfDay: dice.pick(TIMES),
    timeZone: dice.pick(ZONES),
    startDate,
  };
  const id = service.createMedication(PEN);
  service.saveRegimen(id, schedule);
  const doses = listDoses(schedule, start);
  return {
    dice,
    db,
    service,
    id,
    kind,
    schedule,
    doses,
    start,
    end: Math.min(start + 75 * DAY_MS, doses[60] ?? Infinity),
    now: start + dice.number(1440) * MINUTE_MS,
    /** Some never change their schedule, and some only after a while. */
    changesFrom: start + dice.pick([0, 15, 100]) * DAY_MS,
    hasChanged: false,
    /** Logs that may stand far from their dose: picked in the history, or older than the schedule. */
    excused: new Set<string>(),
    diary: [] as string[],
  };
};

/** Straight from the library, past the code that is tested. */
const listDoses = (schedule: RegimenDraft, start: number): number[] => {
  const [from, to] = [toIso(start - 2 * DAY_MS), toIso(start + 130 * DAY_MS)];
  const doses = occurrences(schedule, from, to, 500);
  assert(doses.ok);
  return doses.value.map(Date.parse);
};

const STEPS: Record<string, (life: Life) => void> = {
  'on time': (life) => takeAt(life, nextTime(life) + life.dice.number(3) * MINUTE_MS),
  'a little early': (life) =>
    takeAt(life, nextTime(life) - upTo(life, Math.min(2 * HOUR_MS, intervalAt(life) / 3))),
  early: (life) => takeAt(life, nextTime(life) - upTo(life, 0.7 * intervalAt(life))),
  late: (life) => takeAt(life, nextTime(life) + upTo(life, intervalAt(life))),
  twice: (life) => takeAt(life, life.now + upTo(life, 14 * HOUR_MS)),
  forgotten: (life) => {
    life.now = nextTime(life) + upTo(life, intervalAt(life));
  },
  skipped: (life) => {
    const span = Math.max(8 * HOUR_MS, intervalAt(life) / 2);
    life.now = Math.max(life.now, nextTime(life) + 4 * HOUR_MS - upTo(life, span));
    const status = life.dice.pick(['skipped', 'missed'] as const);
    const wasOpen = hasLatestOpen(life);
    const next = nextDoseAt(life.schedule, new Date(life.now), listDoseLogs(life.db));
    save(life, { slot: homeSlot(life) }, { status });
    const left = nextDoseAt(life.schedule, new Date(life.now), listDoseLogs(life.db));
    const isFar = nextTime(life) - life.now > 4 * HOUR_MS;
    if ((status === 'missed' || isFar) && wasOpen) assert.equal(left, next, 'The latest was meant');
  },
  'entered afterwards': (life) => {
    const time = life.now - upTo(life, 2 * intervalAt(life));
    save(life, { slot: homeSlot(life) }, takenAt(time));
  },
  corrected: (life) => {
    const log = pickLog(life);
    if (!log) return;
    const interval = intervalAt(life);
    const time = Date.parse(log.takenAt ?? toIso(life.now)) + upTo(life, 2 * interval);
    save(life, { log, slot: log.scheduledFor }, takenAt(Math.min(life.now, time - 1.5 * interval)));
  },
  'with a form that was left open': (life) => {
    const openedAt = life.now;
    life.now += upTo(life, 2 * intervalAt(life));
    save(life, { slot: homeSlot({ ...life, now: openedAt }), openedAt }, takenAt(life.now));
    checkRest(life);
  },
  'put right to now': (life) => {
    const time = Math.max(life.start, life.now - upTo(life, 2 * intervalAt(life)));
    const id = save(life, { slot: homeSlot(life) }, takenAt(time));
    const log = listDoseLogs(life.db).find((each) => each.id === id)!;
    save(life, { log, slot: log.scheduledFor }, takenAt(life.now));
    checkRest(life);
  },
  deleted: (life) => {
    const log = pickLog(life);
    if (log) life.service.deleteDoseLog(log.id);
  },
  'picked in the history': (life) => {
    const { entries } = listHistory(life.schedule, listDoseLogs(life.db), new Date(life.now));
    const entry = life.dice.pick(entries.filter(({ log }) => !log));
    const status = life.dice.pick(['taken', 'skipped'] as const);
    if (!entry) return;
    const id = save(life, { slot: entry.scheduledFor, isChosen: true }, { status });
    life.excused.add(id);
    const slot = listDoseLogs(life.db).find((log) => log.id === id)?.scheduledFor;
    const isAhead = status === 'taken' && slot && Date.parse(slot) > nextTime(life);
    assert(!isAhead, `${slot} counts as taken before the next one`);
  },
  'from an old reminder': (life) => {
    life.now += upTo(life, intervalAt(life));
    const now = new Date(life.now);
    const logs = listDoseLogs(life.db);
    const shown = life.doses.filter((dose) => dose <= life.now).slice(-3);
    const slot = toIso(life.dice.pick(shown) ?? life.now);
    if (shown.length === 0 || isAnswered(life.schedule, logs, slot, now)) return;
    const next = nextDoseAt(life.schedule, now, logs);
    const status = life.dice.pick(['taken', 'taken', 'missed'] as const);
    save(life, { slot, isLink: true }, { status });
    if (status === 'taken') checkRest(life);
    else assert.equal(nextDoseAt(life.schedule, now, listDoseLogs(life.db)), next);
  },
  'archived for a while': (life) => {
    life.service.setActive(life.id, false);
    life.now += upTo(life, 2 * intervalAt(life));
    checkArchived(life);
    if (life.dice.chance(0.3)) takeArchived(life);
    life.service.setActive(life.id, true);
  },
  'schedule changed': (life) => {
    if (life.now < life.changesFrom) return;
    const { pick, number } = life.dice;
    const change = pick([
      { recurrence: life.kind(life.dice, number(7)) },
      { timeOfDay: pick(TIMES) },
      { timeZone: pick(ZONES) },
    ]);
    life.schedule = { ...life.schedule, ...change };
    life.doses = listDoses(life.schedule, life.start);
    life.service.saveRegimen(life.id, life.schedule);
    life.hasChanged = true;
    checkOneForOne(life);
    for (const { id } of listDoseLogs(life.db)) life.excused.add(id);
  },
};

const upTo = ({ dice }: Life, span: number) => dice.number(span / MINUTE_MS) * MINUTE_MS;

const takenAt = (time: number) => ({ status: 'taken' as const, ...thisMinute(new Date(time)) });

const pickLog = ({ dice, db }: Life) => dice.pick(listDoseLogs(db).slice(0, 3));

const home = ({ db, now }: Life) => findNextDose(db, new Date(now), () => '');

const homeSlot = (life: Life) => home(life)?.logScheduledFor ?? null;

const hasLatestOpen = ({ db, schedule, doses, now }: Life) => {
  const { entries } = listHistory(schedule, listDoseLogs(db), new Date(now));
  const latest = toIso(doses.findLast((dose) => dose <= now) ?? 0);
  return entries.some(({ log, scheduledFor }) => !log && scheduledFor === latest);
};

const nextTime = (life: Life) => life.doses.find((dose) => dose > life.now)!;

/** The doses before and after a time; the first two, when it comes before them. */
const around = ({ doses }: Life, time: number): [number, number] => {
  const next = doses.findIndex((dose) => dose > time);
  return next > 0 ? [doses[next - 1]!, doses[next]!] : [doses[0]!, doses[1]!];
};

const intervalAt = (life: Life, time = life.now): number => {
  const [before, after] = around(life, time);
  return after - before;
};

const takeAt = (life: Life, time: number) => {
  life.now = Math.max(life.now, time);
  save(life, { slot: homeSlot(life) }, {});
  checkRest(life);
};

type Door = {
  log?: DoseLogEntry;
  slot: string | null;
  isLink?: boolean;
  isChosen?: boolean;
  openedAt?: number;
};

/** Opens the form, changes it and saves. */
const save = (
  { db, service, id, schedule, now }: Life,
  { log, isLink = false, openedAt = now, ...named }: Door,
  change: Partial<DoseForm>,
): string => {
  const begin = (at: Date) => startForm(log ?? null, null, { ...PEN, id }, at);
  const logs = listDoseLogs(db);
  const door = { log: log ?? null, isLink, ...named };
  const opening = openingOf(begin(new Date(openedAt)), door, schedule, logs);
  const form = { ...begin(new Date(opening.earlierDose ?? openedAt)), ...change };
  const draft = toDoseDraft(form, id, slotOf(form, opening, schedule, logs));
  if (!log) return service.logDose(draft);
  service.updateDoseLog(log.id, draft);
  return log.id;
};

const check = (life: Life) => {
  const seen = lookEverywhere(life);
  checkNotTwice(life, seen);
  checkNotDropped(life, seen);
  checkAgreement(life, seen);
};

type Seen = ReturnType<typeof lookEverywhere>;

const lookEverywhere = ({ schedule, db, doses, start, now }: Life) => {
  const [from, to, present] = [start - 2 * DAY_MS, now + 14 * DAY_MS, new Date(now)];
  const logs = listDoseLogs(db);
  const history = listHistory(schedule, logs, present).entries;
  return {
    logs,
    history,
    doses: doses.filter((dose) => dose < to).map(toIso),
    month: historySlots(schedule, logs, new Date(from), new Date(to), present) ?? [],
    waiting: history.flatMap(({ log, scheduledFor }) => (log ? [] : [scheduledFor!])).reverse(),
  };
};

/** A dose that was just taken is stored for now, and nobody is asked for the next at once. */
const checkRest = (life: Life) => {
  const [now, logs] = [new Date(life.now), listDoseLogs(life.db)];
  assert.deepEqual(latestIntake(logs, now), now, 'A dose taken now is stored for another time');
  const next = nextDoseAt(life.schedule, now, logs);
  const rest = Math.min(24 * HOUR_MS, intervalAt(life), intervalAt(life, nextTime(life))) / 3;
  assert(!next || Date.parse(next) > life.now + rest, `${next} is due right after a dose`);
  assert(!home(life)?.countdown.due, `${home(life)?.at} is asked for right after a dose`);
};

const checkNotTwice = (life: Life, { logs, waiting }: Seen) => {
  const doses = new Set(life.doses.map(toIso));
  for (const { takenAt: at, scheduledFor } of logs) {
    if (at === null) continue;
    const time = Date.parse(at);
    const reach = intervalAt(life, time) / 3;
    const near = around(life, time).filter((dose) => Math.abs(dose - time) <= reach);
    for (const dose of near.map(toIso).filter((each) => waiting.includes(each))) {
      const isForAnother = scheduledFor !== dose && doses.has(scheduledFor ?? '');
      assert(isForAnother, `${dose} is asked for, though one was taken at ${at}`);
    }
  }
};

const checkNotDropped = (life: Life, { logs, month, doses }: Seen) => {
  const day = (instant: string) =>
    new Date(instant).toLocaleDateString('en', { timeZone: life.schedule.timeZone });
  for (const { scheduledFor: dose, state, logId } of month) {
    if (state !== 'taken' || life.excused.has(logId!)) continue;
    const at = logs.find(({ id }) => id === logId)!.takenAt!;
    const ahead = Date.parse(dose) - Date.parse(at);
    const isNear = ahead <= intervalAt(life, Date.parse(at)) / 2 || day(at) === day(dose);
    assert(isNear, `${dose} counts as taken by a log of ${at}`);
  }
  if (!life.hasChanged) assert.deepEqual(timesOf(month), doses);
};

/**
 * A tablet taken on time just before the change leaves no gap of nearly two days, and none of a day
 * where there are several a day.
 */
const checkOneForOne = ({ schedule, start, db }: Life) => {
  const { recurrence } = schedule;
  const isSeveralADay = recurrence.kind === 'custom' && recurrence.times.length >= 14;
  if (recurrence.kind !== 'daily' && !isSeveralADay) return;
  const log = listDoseLogs(db).find(({ scheduledFor }) => scheduledFor !== null);
  if (!log) return;
  const at = log.scheduledFor!;
  const next = nextDoseAt(schedule, new Date(at), [{ ...log, status: 'taken', takenAt: at }]);
  const isBeforeStart = Date.parse(at) < start + 2 * DAY_MS;
  assert(
    isBeforeStart || Date.parse(next!) - Date.parse(at) <= (isSeveralADay ? 24 : 43) * HOUR_MS,
    `${next} after ${at}`,
  );
};

const checkArchived = (life: Life) => {
  const schedule = { ...life.schedule, isArchived: true };
  const logs = listDoseLogs(life.db);
  const last = logs[0]?.takenAt ?? logs[0]?.scheduledFor ?? '';
  const { waiting, month } = lookEverywhere({ ...life, schedule });
  const open = month.flatMap(({ logId, scheduledFor }) => (logId ? [] : scheduledFor));
  for (const dose of [...waiting, ...open]) assert(dose <= last, `${dose} is due after ${last}`);
  const target = logTarget(schedule, logs, new Date(life.now));
  const isDue = target !== null && !isAnswered(schedule, logs, target, new Date(life.now));
  assert(!isDue || target <= last, `${target} can be logged after ${last}`);
  assert.equal(home(life), null);
  assert.deepEqual(readScheduleSnapshot(life.db).items, []);
};

/** An extra one makes no dose of the days between due. */
const takeArchived = (life: Life) => {
  const archived = { ...life, schedule: { ...life.schedule, isArchived: true } };
  const before = lookEverywhere(archived).waiting;
  if (logTarget(archived.schedule, listDoseLogs(life.db), new Date(life.now)) !== null) return;
  save(archived, { slot: null }, {});
  for (const dose of lookEverywhere(archived).waiting) {
    assert(before.includes(dose), `${dose} became due by an entry after archiving`);
  }
};

const checkAgreement = (life: Life, { logs, history, month, doses, waiting }: Seen) => {
  const { schedule, db } = life;
  const now = new Date(life.now);
  const isAhead = (dose: string) => dose > now.toISOString();
  const [open, due] = [waiting.filter((dose) => !isAhead(dose)), waiting.filter(isAhead)];
  assert.deepEqual(timesOf(month.filter(({ state }) => state === 'open')), open);
  assert.deepEqual(timesOf(month.filter(({ state }) => state === 'upcoming')), due);

  const recent = recentSlots(schedule, logs, now);
  assert.deepEqual(
    timesOf(recent.filter(({ state }) => state === 'open')),
    open.filter((dose) => dose >= (recent[0]?.scheduledFor ?? '')),
  );

  const answered = new Set(readScheduleSnapshot(db).items[0]?.answered);
  assert.deepEqual(
    doses.filter((dose) => isAhead(dose) && !answered.has(dose)),
    due,
  );

  const next = nextDoseAt(schedule, now, logs);
  const target = logTarget(schedule, logs, now);
  if (due[0]) assert.equal(next, due[0]);
  if (target && !isAhead(target)) assert.equal(target, open.at(-1));
  const latest = doses.findLast((dose) => !isAhead(dose));
  if (
    latest &&
    latest === open.at(-1) &&
    nextTime(life) > life.now + Math.max(DAY_MS, intervalAt(life) / 3)
  ) {
    assert.equal(target, latest);
  }
  const shown = home(life);
  if (shown) {
    assert.equal(shown.logScheduledFor, target);
    assert([next, target].includes(shown.at));
  }

  const listed = history.flatMap(({ log }) => log?.id ?? []);
  assert.deepEqual(listed.sort(), logs.map(({ id }) => id).sort());
  const marked = month.flatMap(({ logId }) => logId ?? []);
  assert.equal(new Set(marked).size, marked.length);
};

const timesOf = (slots: readonly { scheduledFor: string }[]) =>
  slots.map(({ scheduledFor }) => scheduledFor);
