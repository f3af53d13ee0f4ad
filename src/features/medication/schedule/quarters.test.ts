import assert from 'node:assert/strict';
import { occurrences } from '@native/gelto-core-rn';
import { it } from 'vitest';
import { createDice } from '@/platform/random/test-dice';
import { DAY_MS } from '@/platform/time';
import { type DoseForm, slotOf, startForm, thisMinute, toDoseDraft } from '../components/log/form';
import { type DoseLogEntry, type Recurrence, type RegimenDraft, WEEKDAYS } from '../records';
import { listDoseLogs } from '../store';
import { DAILY, openMedication, PEN } from '../test-medication';
import { historySlots, listHistory, logTarget, nextDoseAt, recentSlots } from '.';
import { toIso } from './calendar';
import { readScheduleSnapshot } from './read-model';
import { findNextDose } from './soonest';

/**
 * Somebody lives through three months of a treatment as people do, on the real service and through
 * the real form. After each step no dose may be asked for twice or dropped, wherever it is shown.
 *
 * DOSE_SEEDS=2000 plays so many, DOSE_FIRST_SEED=123 begins there.
 */
const SEEDS = Number(process.env.DOSE_SEEDS ?? 16);
const FIRST_SEED = Number(process.env.DOSE_FIRST_SEED ?? 1);

const MINUTE_MS = 60_000;
const HOUR_MS = 60 * MINUTE_MS;
const TIMES = ['00:00', '00:20', '02:30', '08:00', '13:00', '21:00', '23:45'];
const ZONES = ['Europe/Berlin', 'America/Los_Angeles', 'Asia/Tehran', 'Pacific/Auckland'];
/** The clocks change in the three months after each. */
const FIRST_DAYS = ['2026-02-10', '2026-09-01'];

const weekly = (...days: number[]): Recurrence => ({
  kind: 'weekly',
  weekdays: WEEKDAYS.filter((_, index) => days.some((day) => day % 7 === index)),
});

const RHYTHMS: readonly { days: number; from: (weekday: number) => Recurrence }[] = [
  { days: 1, from: () => ({ kind: 'daily' }) },
  { days: 7, from: (weekday) => weekly(weekday) },
  { days: 3, from: (weekday) => weekly(weekday, weekday + 3) },
  { days: 3, from: () => ({ kind: 'every_n_days', n: 3 }) },
];

it(`never asks for a dose twice and never drops one (${SEEDS} seeds)`, () => {
  for (let seed = FIRST_SEED; seed < FIRST_SEED + SEEDS; seed += 1) {
    const life = beginLife(seed);
    try {
      while (life.now < life.start + 85 * DAY_MS) {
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
  const rhythm = RHYTHMS[seed % RHYTHMS.length]!;
  const startDate = dice.pick(FIRST_DAYS);
  const schedule: RegimenDraft = {
    ...DAILY,
    recurrence: rhythm.from(dice.number(7)),
    timeOfDay: dice.pick(TIMES),
    timeZone: dice.pick(ZONES),
    startDate,
  };
  const id = service.createMedication(PEN);
  service.saveRegimen(id, schedule);
  const start = Date.parse(startDate);
  return {
    dice,
    db,
    service,
    id,
    rhythm,
    interval: rhythm.days * DAY_MS,
    schedule,
    start,
    now: start + dice.number(1440) * MINUTE_MS,
    /** Some never change their schedule, and some only after a while. */
    changesFrom: start + dice.pick([0, 30, 100]) * DAY_MS,
    hasChanged: false,
    /** Logs that may stand far from their dose: picked in the history, or older than the schedule. */
    excused: new Set<string>(),
    diary: [] as string[],
  };
};

const STEPS: Record<string, (life: Life) => void> = {
  'on time': (life) => takeAt(life, nextTime(life) + life.dice.number(3) * MINUTE_MS),
  'a little early': (life) => takeAt(life, nextTime(life) - upTo(life, 2 * HOUR_MS)),
  early: (life) => takeAt(life, nextTime(life) - upTo(life, 0.7 * life.interval)),
  late: (life) => takeAt(life, nextTime(life) + upTo(life, life.interval)),
  twice: (life) => takeAt(life, life.now + upTo(life, 14 * HOUR_MS)),
  forgotten: (life) => {
    life.now = nextTime(life) + upTo(life, life.interval);
  },
  skipped: (life) => {
    life.now = Math.max(life.now, nextTime(life) + upTo(life, 8 * HOUR_MS) - 4 * HOUR_MS);
    save(life, null, homeSlot(life), { status: life.dice.pick(['skipped', 'missed'] as const) });
  },
  'entered afterwards': (life) => {
    save(life, null, homeSlot(life), takenAt(life.now - upTo(life, 2 * life.interval)));
  },
  corrected: (life) => {
    const log = life.dice.pick(listDoseLogs(life.db).slice(0, 3));
    if (!log) return;
    const time = Date.parse(log.takenAt ?? toIso(life.now)) + upTo(life, 2 * life.interval);
    save(life, log, log.scheduledFor, takenAt(Math.min(life.now, time - 1.5 * life.interval)));
  },
  'picked in the history': (life) => {
    const { entries } = listHistory(life.schedule, listDoseLogs(life.db), new Date(life.now));
    const entry = life.dice.pick(entries.filter(({ log }) => !log));
    const status = life.dice.pick(['taken', 'skipped'] as const);
    if (entry) life.excused.add(save(life, null, entry.scheduledFor, { status }));
  },
  'schedule changed': (life) => {
    if (life.now < life.changesFrom) return;
    const { pick, number } = life.dice;
    const change = pick([
      { recurrence: life.rhythm.from(number(7)) },
      { timeOfDay: pick(TIMES) },
      { timeZone: pick(ZONES) },
    ]);
    life.schedule = { ...life.schedule, ...change };
    life.service.saveRegimen(life.id, life.schedule);
    life.hasChanged = true;
    checkOneForOne(life);
    for (const { id } of listDoseLogs(life.db)) life.excused.add(id);
  },
};

const upTo = ({ dice }: Life, span: number) => dice.number(span / MINUTE_MS) * MINUTE_MS;

const takenAt = (time: number) => ({ status: 'taken' as const, ...thisMinute(new Date(time)) });

const home = ({ db, now }: Life) => findNextDose(db, new Date(now), () => '');

const homeSlot = (life: Life) => home(life)?.logScheduledFor ?? null;

const nextTime = (life: Life) => dosesOf(life, life.now + 1, life.now + 9 * DAY_MS)[0]!;

const takeAt = (life: Life, time: number) => {
  life.now = Math.max(life.now, time);
  check(life);
  save(life, null, homeSlot(life), {});
  const next = home(life)?.at;
  assert(!next || Date.parse(next) > life.now + 8 * HOUR_MS, `${next} is due right after a dose`);
};

/** Opens the form, changes it and saves. */
const save = (
  { db, service, id, schedule, now }: Life,
  log: DoseLogEntry | null,
  slot: string | null,
  change: Partial<DoseForm>,
): string => {
  const opened = startForm(log, null, { ...PEN, id }, new Date(now));
  const form = { ...opened, ...change };
  const opening = { slot, instant: opened.instant, logId: log?.id };
  const draft = toDoseDraft(form, id, slotOf(form, opening, schedule, listDoseLogs(db)));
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

const lookEverywhere = (life: Life) => {
  const { schedule, db } = life;
  const [from, to, now] = [life.start - 2 * DAY_MS, life.now + 14 * DAY_MS, new Date(life.now)];
  const logs = listDoseLogs(db);
  const history = listHistory(schedule, logs, now).entries;
  return {
    logs,
    history,
    doses: dosesOf(life, from, to).map(toIso),
    month: historySlots(schedule, logs, new Date(from), new Date(to), now) ?? [],
    waiting: history.flatMap(({ log, scheduledFor }) => (log ? [] : [scheduledFor!])).reverse(),
  };
};

const checkNotTwice = (life: Life, { logs, waiting }: Seen) => {
  const doses = new Set(dosesOf(life, life.start - 2 * DAY_MS, life.now + 30 * DAY_MS).map(toIso));
  for (const { takenAt: at, scheduledFor } of logs) {
    if (at === null) continue;
    const [from, to] = [-1, 1].map((side) =>
      toIso(Date.parse(at) + (side * intervalAt(life, Date.parse(at))) / 3),
    );
    for (const dose of waiting.filter((each) => each >= from! && each <= to!)) {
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

/** A tablet taken on time just before the change leaves no gap of nearly two days. */
const checkOneForOne = ({ schedule, interval, db }: Life) => {
  const log = listDoseLogs(db).find(({ scheduledFor }) => scheduledFor !== null);
  if (!log || interval !== DAY_MS) return;
  const at = log.scheduledFor!;
  const next = nextDoseAt(schedule, new Date(at), [{ ...log, status: 'taken', takenAt: at }]);
  const isBeforeStart = Date.parse(at) < Date.parse(schedule.startDate) + 2 * DAY_MS;
  assert(
    isBeforeStart || Date.parse(next!) - Date.parse(at) <= 43 * HOUR_MS,
    `${next} after ${at}`,
  );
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

  const next = home(life);
  assert.equal(next?.at ?? null, nextDoseAt(schedule, now, logs));
  if (next) {
    const target = next.logScheduledFor;
    if (due[0]) assert.equal(next.at, due[0]);
    assert.equal(target, logTarget(schedule, logs, now));
    if (target && !isAhead(target)) assert.equal(target, open.at(-1));
    const latest = doses.findLast((dose) => !isAhead(dose));
    if (latest && latest === open.at(-1) && nextTime(life) > life.now + DAY_MS) {
      assert.equal(target, latest);
    }
  }

  const listed = history.flatMap(({ log }) => log?.id ?? []);
  assert.deepEqual(listed.sort(), logs.map(({ id }) => id).sort());
  const marked = month.flatMap(({ logId }) => logId ?? []);
  assert.equal(new Set(marked).size, marked.length);
};

const timesOf = (slots: readonly { scheduledFor: string }[]) =>
  slots.map(({ scheduledFor }) => scheduledFor);

/** Between the doses around a time. */
const intervalAt = (life: Life, time: number): number => {
  const doses = dosesOf(life, time - 9 * DAY_MS, time + 30 * DAY_MS);
  const next = Math.max(
    1,
    doses.findIndex((dose) => dose > time),
  );
  return doses[next]! - doses[next - 1]!;
};

/** Straight from the library, past the code that is tested. */
const dosesOf = ({ schedule }: Life, from: number, to: number): number[] => {
  const doses = occurrences(schedule, toIso(from), toIso(to), 500);
  assert(doses.ok);
  return doses.value.map(Date.parse);
};
