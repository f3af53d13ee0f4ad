/*
 * Describes how activity days and badge awards are stored, and converts between wire fields and
 * typed records. Ids are derived from the date or the badge id, so two devices that record the
 * same thing arrive at the same row. Flags are written only as true and merged by union, so it
 * does not matter which device's flags come first.
 */
import { CARE_ACTION_KINDS, type CareActionKind } from '@/data/care-actions';
import type { WireFields } from '@/data/sync/oplog';
import type { TableSpec } from '@/data/sync/table-spec';
import { uuid5 } from '@/data/uuid5';
import { type DayKey, isDayKey } from '@/platform/time';

export const ACTIVITY_DAY_ENTITY = 'activity_day';
export const BADGE_AWARD_ENTITY = 'badge_award';
export const GAMIFICATION_SCHEMA_VERSION = 1;

/**
 * Both namespaces go into the derived ids. With another value, new writes would no longer meet the
 * rows already stored.
 */
export const NS_ACTIVITY_DAY = '6f1d3c2e-7a43-5b9e-9c1d-2b7e4f0a9d11';
export const NS_BADGE_AWARD = '0b9a6f8e-3c21-5d47-8e6a-91f2c4d7b350';

/**
 * Each flag doubles as a wire field and as a boolean column of ACTIVITY_DAYS, so a new kind of
 * care action also means a new column.
 */
export const ACTIVITY_FLAGS = [...CARE_ACTION_KINDS, 'early', 'water_goal'] as const;
/**
 * The bound itself is not early: 7:59 has the hour 7 and counts, 8:00 does not.
 */
export const EARLY_BEFORE_HOUR = 8;

export type ActivityFlag = (typeof ACTIVITY_FLAGS)[number];

/** The kinds of care that a day had. Flags are added and never removed. */
export type ActivityDay = { localDate: DayKey; flags: ReadonlySet<ActivityFlag> };

/** `awardedOn` is empty when what is stored is no day. */
export type BadgeAward = { badgeId: string; awardedOn: DayKey };

export const ACTIVITY_DAYS: TableSpec = {
  entity: ACTIVITY_DAY_ENTITY,
  table: 'activity_days',
  idColumn: 'id',
  schemaVersion: GAMIFICATION_SCHEMA_VERSION,
  columns: [
    { name: 'local_date', type: 'text' },
    ...ACTIVITY_FLAGS.map((name) => ({ name, type: 'boolean' as const })),
  ],
};

export const BADGE_AWARDS: TableSpec = {
  entity: BADGE_AWARD_ENTITY,
  table: 'badge_awards',
  idColumn: 'id',
  schemaVersion: GAMIFICATION_SCHEMA_VERSION,
  columns: [
    { name: 'badge_id', type: 'text' },
    { name: 'awarded_on', type: 'text' },
  ],
};

export const activityDayId = (localDate: DayKey): string => uuid5(NS_ACTIVITY_DAY, localDate);

export const badgeAwardId = (badgeId: string): string => uuid5(NS_BADGE_AWARD, badgeId);

export const isLocalDate = (value: unknown): value is DayKey =>
  typeof value === 'string' && isDayKey(value);

export const isActivityFlag = (value: unknown): value is ActivityFlag =>
  ACTIVITY_FLAGS.includes(value as ActivityFlag);

/** Without an hour, the time of day does not count. */
export const flagsForCareAction = (kind: CareActionKind, hour: number | null): ActivityFlag[] =>
  hour !== null && hour < EARLY_BEFORE_HOUR ? [kind, 'early'] : [kind];

/**
 * Only a strict true sets a flag, so a missing field, false or 1 leaves it out. Without a valid
 * date the whole row is dropped, as the date is what identifies the day.
 */
export const parseActivityDay = (fields: Readonly<WireFields>): ActivityDay | null =>
  isLocalDate(fields.local_date)
    ? {
        localDate: fields.local_date,
        flags: new Set(ACTIVITY_FLAGS.filter((flag) => fields[flag] === true)),
      }
    : null;

/** Only what the day lacks, so that two devices' flags add up. Null when that is nothing. */
export const activityOpFields = (
  localDate: DayKey,
  existing: ActivityDay | null,
  flags: readonly ActivityFlag[],
): WireFields | null => {
  // If the day has water and the action brings water and early, only { early: true } is written.
  // Without an existing day every flag is new, and the date is sent along to make the row
  // complete.
  const added = flags.filter((flag) => !existing?.flags.has(flag));
  if (added.length === 0) return null;
  const fields = Object.fromEntries(added.map((flag) => [flag, true]));
  return existing ? fields : { local_date: localDate, ...fields };
};

/** One entry for each date, oldest first. */
export const normalizeDays = (days: readonly ActivityDay[]): ActivityDay[] => {
  const byDate = new Map<DayKey, ActivityDay>();
  for (const day of days) {
    // Two entries for one date, one with water and one with food, become a single day with both.
    // The union is a new Set, so the days passed in stay unchanged.
    const twin = byDate.get(day.localDate);
    byDate.set(
      day.localDate,
      twin ? { ...day, flags: new Set([...twin.flags, ...day.flags]) } : day,
    );
  }
  // Keys are compared as text, which relies on their text order being their date order. No two are
  // equal here, so the comparison needs no case for a tie.
  return [...byDate.values()].sort((a, b) => (a.localDate < b.localDate ? -1 : 1));
};

/**
 * An award without a badge id is dropped, but one with an unusable date is kept undated, so the
 * badge still counts as earned.
 */
export const parseBadgeAward = ({
  badge_id: badgeId,
  awarded_on: awardedOn,
}: Readonly<WireFields>): BadgeAward | null =>
  typeof badgeId === 'string' && badgeId !== ''
    ? { badgeId, awardedOn: isLocalDate(awardedOn) ? awardedOn : '' }
    : null;

export const badgeAwardFields = ({ badgeId, awardedOn }: BadgeAward): WireFields => ({
  badge_id: badgeId,
  awarded_on: awardedOn,
});
