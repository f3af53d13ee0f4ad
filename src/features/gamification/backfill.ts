import type { CareActionKind } from '@/data/care-actions';
import type { Database } from '@/data/database';
import type { WriteContext } from '@/data/sync';
import { readBodyEntryMoments } from '@/features/body';
import { listSessions } from '@/features/breathing';
import { reachesGoal, readWaterDays } from '@/features/hydration';
import { readTakenDoses } from '@/features/medication';
import { readFoodLogMoments } from '@/features/nutrition';
import { readSleepNights } from '@/features/sleep';
import { readCheckinMoments } from '@/features/symptoms';
import { addDays, type DayKey, dayOf } from '@/platform/time';
import { type ActivityFlag, flagsForCareAction, isLocalDate } from './records';
import { addActivityFlags, clearBackfillPending, readActivityDays } from './store';

export type ActivityMoment = {
  kind: CareActionKind;
  localDate: DayKey;
  localHour: number | null;
  /** Its entry has no day of its own: this is the day of its instant where the phone is now. */
  isDayGuessed: boolean;
};

type HourOf = (instant: Date) => number;

/** Flags the days of everything ever logged, and ends the mark with it. True when a day changed. */
export const fillActivityDays = (
  context: WriteContext,
  hourOf: HourOf,
  waterGoalMl: number | null,
): boolean => {
  const { moments, waterGoalDays } = collectCareMoments(context.db, hourOf, waterGoalMl);
  // After a sign-in most days have come with their flags already.
  const known = new Map(readActivityDays(context.db).map((day) => [day.localDate, day.flags]));
  const days = daysFromMoments(moments.filter((moment) => !isFlagged(moment, known)));
  for (const day of waterGoalDays) {
    if (!known.get(day)?.has('water_goal')) days.set(day, [...(days.get(day) ?? []), 'water_goal']);
  }
  return context.db.transaction(() => {
    const changes = [...days].map(([day, flags]) => addActivityFlags(context, day, flags));
    clearBackfillPending(context.db);
    return changes.includes(true);
  });
};

/**
 * What was logged elsewhere on a journey can fall on the next day here, or on the one before, and
 * must not be flagged there again. Nor does its hour here tell whether it was early.
 */
const isFlagged = (
  { kind, localDate, isDayGuessed }: ActivityMoment,
  known: ReadonlyMap<DayKey, ReadonlySet<ActivityFlag>>,
): boolean =>
  (isDayGuessed ? [-1, 0, 1] : [0]).some((offset) =>
    known.get(addDays(localDate, offset))?.has(kind),
  );

/** The goal of today holds for every past day: earlier goals are not kept. */
export const collectCareMoments = (db: Database, hourOf: HourOf, waterGoalMl: number | null) => {
  const momentsOf = (kind: CareActionKind, entries: readonly Entry[]): ActivityMoment[] =>
    entries.flatMap(({ at, localDate }) => {
      const instant = new Date(at);
      if (Number.isNaN(instant.getTime())) {
        return localDate ? [{ kind, localDate, localHour: null, isDayGuessed: false }] : [];
      }
      // A night ends when it ends; that is no early entry.
      const localHour = kind === 'sleep' ? null : hourOf(instant);
      const day = localDate ?? dayOf(instant);
      return [{ kind, localDate: day, localHour, isDayGuessed: localDate === undefined }];
    });
  const waterDays = readWaterDays(db);
  const drinks = waterDays.flatMap(({ localDate, loggedAt }) =>
    loggedAt.map((at) => ({ at, localDate })),
  );
  const nights = readSleepNights(db, ...ALL_TIME)
    .filter(({ source }) => source === 'manual')
    .map(({ endAt }) => ({ at: endAt }));
  return {
    moments: [
      ...momentsOf('water', drinks),
      ...momentsOf('food', readFoodLogMoments(db)),
      ...momentsOf('dose', readTakenDoses(db, ...ALL_TIME)),
      ...momentsOf('checkin', readCheckinMoments(db)),
      ...momentsOf('sleep', nights),
      ...momentsOf('breathing', readBreathingMoments(db)),
      ...readBodyEntryMoments(db).flatMap((entry) => momentsOf(entry.kind, [entry])),
    ],
    waterGoalDays: waterDays
      .filter(({ totalMl }) => reachesGoal(totalMl, waterGoalMl))
      .map(({ localDate }) => localDate),
  };
};

export const daysFromMoments = (moments: readonly ActivityMoment[]) => {
  const days = new Map<DayKey, ActivityFlag[]>();
  for (const { kind, localDate, localHour } of moments) {
    if (!days.has(localDate) && isLocalDate(localDate)) days.set(localDate, []);
    const flags = days.get(localDate);
    for (const flag of flagsForCareAction(kind, localHour)) {
      if (flags && !flags.includes(flag)) flags.push(flag);
    }
  }
  return days;
};

const readBreathingMoments = (db: Database): Entry[] =>
  listSessions(db)
    .filter(({ completedCycles }) => completedCycles >= 1)
    .map(({ startedAt }) => ({ at: startedAt }));

type Entry = { at: string; localDate?: DayKey };

const ALL_TIME = ['0001-01-01T00:00:00Z', '9999-12-31T00:00:00Z'] as const;
