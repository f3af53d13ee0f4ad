/*
 * Works out streaks, new awards, unlocks and badge lists purely from its arguments, without
 * reading a clock or storing anything. The native core calculates the streaks and judges the badge
 * criteria; the code here converts records into the core's shapes and prepares results for
 * display. The days and the today from streakWindow fit the arguments of gamificationStreaks.
 */
import * as core from '@native/gelto-core-rn';
import { COMPANION_ACCESSORIES } from '@/data/preferences';
import { addDays, type DayKey } from '@/platform/time';
import type { BadgeRecord } from './catalog';
import type { ActivityDay, BadgeAward } from './records';
import type { BestStreaks } from './store';

/** Its longest values are the best that this device has ever seen. */
export type StreakSummary = core.Streaks;

/**
 * The start state carries no days, so the kind has to be checked before days is read.
 */
export type StreakChipState = { restDaysSaved: number } & (
  | { kind: 'start' }
  | { kind: 'resting' | 'days'; days: number }
);

export type Unlocks = { accessories: Set<string>; decor: Set<string> };

export type EarnedBadge = { definition: BadgeRecord; awardedOn: DayKey };

/** The earned ones newest first, the others in the catalog's order. */
export type BadgeList = { earned: EarnedBadge[]; comingUp: BadgeRecord[] };

export const gamificationStreaks = (days: readonly ActivityDay[], today: DayKey) =>
  core.gamificationStreaks(days.map(toCoreDay), today);

export const gamificationBadges = (
  days: readonly ActivityDay[],
  definitions: readonly BadgeRecord[],
  awarded: readonly string[],
) => core.gamificationBadges(days.map(toCoreDay), definitions.map(toCoreDefinition), awarded);

/**
 * Who has travelled west may have logged tomorrow already, and that is then the streak's today. Any
 * later day was written under a wrong clock and is left out.
 */
export const streakWindow = (allDays: readonly ActivityDay[], deviceDay: DayKey) => {
  const tomorrow = addDays(deviceDay, 1);
  const days = allDays.filter(({ localDate }) => localDate <= tomorrow);
  // Looks at the last entry alone, so the days must come sorted oldest first, as normalizeDays
  // leaves them. If the device says Monday, Wednesday is left out; an entry for Tuesday makes
  // Tuesday today, and without one it stays Monday.
  return { days, today: days.at(-1)?.localDate === tomorrow ? tomorrow : deviceDay };
};

export const withBestStreaks = (streaks: core.Streaks, known: BestStreaks) => {
  // The records can only grow: a longest of 5 from the core and a known 9 give 9. The summary
  // carries these values along with the core's other fields.
  const best: BestStreaks = {
    longest: Math.max(streaks.longest, known.longest),
    weeklyLongest: Math.max(streaks.weeklyLongest, known.weeklyLongest),
  };
  return { summary: { ...streaks, ...best }, best };
};

export const streakChip = (summary: StreakSummary | null): StreakChipState | null => {
  if (!summary) return null;
  const restDaysSaved = Math.max(0, Math.trunc(summary.freezesLeft));
  // Fractions are cut and negative values raised to 0, so 0.9 becomes 0 and shows the start state,
  // even if the summary says resting.
  const days = Math.max(0, Math.trunc(summary.current));
  if (days === 0) return { kind: 'start', restDaysSaved };
  return { kind: summary.resting ? 'resting' : 'days', days, restDaysSaved };
};

/** In the catalog's order. */
export const cleanNewAwards = (
  earned: readonly string[],
  definitions: readonly BadgeRecord[],
  awarded: readonly string[],
): string[] =>
  definitions.map(({ id }) => id).filter((id) => earned.includes(id) && !awarded.includes(id));

export const unlocksFor = (
  definitions: readonly BadgeRecord[],
  awarded: readonly string[],
): Unlocks => {
  // Goes through the definitions, so an awarded id that has none unlocks nothing.
  const unlocks = definitions.flatMap(({ id, unlocks }) => (awarded.includes(id) ? unlocks : []));
  const idsOf = (type: string) => unlocks.filter((each) => each.type === type).map(({ id }) => id);
  // Accessories are limited to those in COMPANION_ACCESSORIES and take its order, so an unknown id
  // is dropped. Decor ids are passed on unchecked.
  return {
    accessories: new Set(COMPANION_ACCESSORIES.filter((id) => idsOf('accessory').includes(id))),
    decor: new Set(idsOf('decor')),
  };
};

export const badgeListOf = (
  definitions: readonly BadgeRecord[],
  awards: readonly BadgeAward[],
): BadgeList => {
  // If a badge has several awards, the last one in the list sets its date.
  const dates = new Map(awards.map(({ badgeId, awardedOn }) => [badgeId, awardedOn]));
  // The comparison gives -1 when a is newer, 1 when it is older and 0 for the same day. Sorting is
  // stable, so badges of one day keep the catalog's order, and undated ones come last.
  return {
    earned: definitions
      .filter(({ id }) => dates.has(id))
      .map((definition) => ({ definition, awardedOn: dates.get(definition.id) ?? '' }))
      .sort((a, b) => Number(a.awardedOn < b.awardedOn) - Number(a.awardedOn > b.awardedOn)),
    comingUp: definitions.filter(({ id }) => !dates.has(id)),
  };
};

/**
 * The flags are listed one by one, so a new flag reaches the core only when it is added here too.
 */
const toCoreDay = ({ localDate, flags }: ActivityDay): core.ActivityDay => ({
  localDate,
  water: flags.has('water'),
  food: flags.has('food'),
  dose: flags.has('dose'),
  checkin: flags.has('checkin'),
  sleep: flags.has('sleep'),
  breathing: flags.has('breathing'),
  weight: flags.has('weight'),
  measurement: flags.has('measurement'),
  early: flags.has('early'),
  waterGoal: flags.has('water_goal'),
});

/**
 * The activity is read from raw, and any string is passed on without a check against the known
 * flags. Anything else becomes undefined, as a null n does.
 */
const toCoreDefinition = ({ id, criterion: { kind, n, raw } }: BadgeRecord) => ({
  id,
  criterion: {
    kind,
    n: n ?? undefined,
    activity: typeof raw.activity === 'string' ? raw.activity : undefined,
  },
});
