/*
 * Reads and writes what the gamification keeps on the device: days with flags, badge awards and a
 * few small values under local keys. Days and awards are synced records, so their writes go
 * through `upsertLocal` and respect rows marked as deleted. Functions that take a `WriteContext`
 * leave the transaction to their caller. The local values read back leniently: a missing or odd
 * value counts as off or zero.
 */
import type { Database } from '@/data/database';
import { isObject, parseJson } from '@/data/json';
import { deleteLocal, getLocal, type LocalKey, setLocal } from '@/data/local-keys';
import { listRecords, readRecord, readStored, upsertLocal, type WriteContext } from '@/data/sync';
import type { DayKey } from '@/platform/time';
import {
  ACTIVITY_DAYS,
  ACTIVITY_FLAGS,
  type ActivityDay,
  type ActivityFlag,
  activityDayId,
  activityOpFields,
  BADGE_AWARDS,
  type BadgeAward,
  badgeAwardFields,
  badgeAwardId,
  isLocalDate,
  normalizeDays,
  parseActivityDay,
  parseBadgeAward,
} from './records';

export const BEST_STREAKS_KEY = 'gamification.best_streaks';
/**
 * Has three states: no value means nothing is due, 'after_sync' means due once a sync has
 * completed, and any other value means due now.
 */
export const BACKFILL_PENDING_KEY = 'gamification.backfill_pending';

/** The garden writes it when it is first opened; the first steps read it. */
export const GARDEN_VISITED_KEY = 'home.first_steps_garden';
export const PREVIEW_DRAFTS_KEY = 'gamification.preview_drafts';
export const PULL_UNFINISHED_KEY = 'gamification.pull_unfinished';

export type BestStreaks = { longest: number; weeklyLongest: number };

/**
 * Oldest first. Years of days are read at each start, so the flags come as the bits of one number, and
 * days with the same ones share their set.
 */
export const readActivityDays = (db: Database): ActivityDay[] => {
  // Days with equal bits receive the very same set, so a caller must not change the flags of a day
  // it was given.
  const sets = new Map<number, ActivityDay['flags']>();
  const flagsOf = (bits: number) => {
    // Position in `ACTIVITY_FLAGS` decides the bit. A value of 5 is 1 + 4, which gives the first
    // and the third flag.
    const flags = sets.get(bits) ?? new Set(ACTIVITY_FLAGS.filter((_, bit) => bits & (1 << bit)));
    sets.set(bits, flags);
    return flags;
  };
  return normalizeDays(
    db
      .all<{ localDate: DayKey; bits: number }>(
        `SELECT local_date AS localDate, ${FLAG_BITS} AS bits FROM activity_days WHERE deleted = 0`,
      )
      .filter(({ localDate }) => isLocalDate(localDate))
      .map(({ localDate, bits }) => ({ localDate, flags: flagsOf(bits) })),
  );
};

export const readActivityDay = (db: Database, localDate: DayKey): ActivityDay | null =>
  readRecord(db, ACTIVITY_DAYS, activityDayId(localDate), (_, fields) => parseActivityDay(fields));

/** The latest day of each flag that was ever set, up to `until`. */
export const readLastActivityDates = (db: Database, until: DayKey): Map<ActivityFlag, DayKey> =>
  new Map(
    ACTIVITY_FLAGS.flatMap((flag) =>
      db
        .all<{ day: DayKey }>(
          `SELECT local_date AS day FROM activity_days
           WHERE deleted = 0 AND ${flag} = 1 AND local_date <= ?
             AND date(local_date, '+0 days') = local_date
           ORDER BY local_date DESC LIMIT 1`,
          [until],
        )
        .map(({ day }) => [flag, day] as const),
    ),
  );

/** True when the day has changed; a deleted one never does. The caller opens the transaction. */
export const addActivityFlags = (
  context: WriteContext,
  localDate: DayKey,
  flags: readonly ActivityFlag[],
): boolean => {
  const id = activityDayId(localDate);
  const stored = readStored(context.db, ACTIVITY_DAYS, id);
  // Comes before the merge, because writing flags to a deleted day would bring it back.
  if (stored?.deleted) return false;
  const existing = stored && parseActivityDay(stored.record.fields);
  // Null means that there is nothing to write, for example when the day already has the flags, and
  // the answer is then false.
  const fields = activityOpFields(localDate, existing, flags);
  return fields !== null && upsertLocal(context, ACTIVITY_DAYS, id, fields);
};

export const readBadgeAwards = (db: Database): BadgeAward[] =>
  listRecords(db, BADGE_AWARDS, (_, fields) => parseBadgeAward(fields));

/**
 * Answers with the badges that had no row yet: the first date stays, and so does a deletion. The
 * caller opens the transaction.
 */
export const addBadgeAwards = (
  context: WriteContext,
  badgeIds: readonly string[],
  awardedOn: DayKey,
): string[] =>
  badgeIds.filter((badgeId) => {
    // The filter writes while it selects. Each badge is looked up just before its own write, so an
    // id that is listed twice finds the row of its first turn and is answered once. The lookup
    // also finds deleted rows, which keeps a removed award from returning.
    const id = badgeAwardId(badgeId);
    return (
      !readStored(context.db, BADGE_AWARDS, id) &&
      upsertLocal(context, BADGE_AWARDS, id, badgeAwardFields({ badgeId, awardedOn }))
    );
  });

export const readBestStreaks = (db: Database): BestStreaks => {
  const stored = parseJson(getLocal(db, BEST_STREAKS_KEY));
  // Accepts positive, finite numbers and cuts off fractions: 4.7 becomes 4, while "12" as text, -3
  // or a missing field becomes 0. Broken stored data thus leads to a fresh start, not to a
  // failure.
  const count = (name: keyof BestStreaks) => {
    const value = isObject(stored) && stored[name];
    return typeof value === 'number' && value > 0 && value < Infinity ? Math.trunc(value) : 0;
  };
  return { longest: count('longest'), weeklyLongest: count('weeklyLongest') };
};

export const writeBestStreaks = (db: Database, best: BestStreaks): void =>
  setLocal(db, BEST_STREAKS_KEY, JSON.stringify(best));

export const isBackfillPending = (db: Database): boolean =>
  getLocal(db, BACKFILL_PENDING_KEY) !== null;

export const isBackfillWaitingForSync = (db: Database): boolean =>
  getLocal(db, BACKFILL_PENDING_KEY) === 'after_sync';

/**
 * Replaces whatever mark was there, so a backfill that was due at once now waits for the sync too.
 */
export const markBackfillAfterSync = (db: Database): void =>
  setLocal(db, BACKFILL_PENDING_KEY, 'after_sync');

export const clearBackfillPending = (db: Database): void => deleteLocal(db, BACKFILL_PENDING_KEY);

export const readPreviewDrafts = (db: Database): boolean =>
  getLocal(db, PREVIEW_DRAFTS_KEY) === '1';

export const writePreviewDrafts = (db: Database, isOn: boolean): void =>
  writeSwitch(db, PREVIEW_DRAFTS_KEY, isOn);

export const isPullUnfinished = (db: Database): boolean =>
  getLocal(db, PULL_UNFINISHED_KEY) === '1';

export const writePullUnfinished = (db: Database, isUnfinished: boolean): void =>
  writeSwitch(db, PULL_UNFINISHED_KEY, isUnfinished);

/**
 * Off removes the key instead of storing a second value, which is why the readers treat a missing
 * key as off.
 */
const writeSwitch = (db: Database, key: LocalKey, isOn: boolean) =>
  isOn ? setLocal(db, key, '1') : deleteLocal(db, key);

/**
 * Builds one sum with a power of two for each flag column: with the first and third set it is 1 *
 * 1 + 0 * 2 + 1 * 4 = 5. `IS 1` yields 0 for NULL, where `=` would turn the whole sum into NULL.
 * The numbers are not stored, so the flags may change order as long as `readActivityDays` decodes
 * with the same list. Bits in JavaScript are 32 wide, which leaves room for 31 flags without
 * touching the sign.
 */
const FLAG_BITS = ACTIVITY_FLAGS.map((flag, bit) => `(${flag} IS 1) * ${1 << bit}`).join(' + ');
