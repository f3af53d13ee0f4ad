import type { Database } from '@/data/database';
import { compareTexts } from '@/data/order';
import type { SleepSourceKind } from '@/platform/health';
import {
  type ClockText,
  clockMinutes,
  type DayKey,
  dayOf,
  daysFrom,
  HOUR_MS,
  instantOn,
  localDay,
  minutesOfDay,
  startOfDay,
} from '@/platform/time';
import { type ImportedSleep, listImported, listImportedBetween } from './imported';
import { durationMs, type Quality, type SleepSpan } from './records';
import { latestFirst, listLatestSleepEntries, listSleepEntriesBetween } from './store';
import { type Interval, type SleepDaySummary, weekSummary } from './summary';

/** A night of either origin. The id of a manual one is that of its entry. */
export type SleepNight = SleepSpan & { id: string; source: 'manual' | SleepSourceKind };

export type SleepListItem = SleepSpan & {
  key: string;
  /** Null for an imported night, which cannot be edited. */
  entryId: string | null;
  source: SleepNight['source'];
  quality: Quality | null;
};

/** The nights that overlap the range of two instants, earliest start first. */
export const readSleepNights = (db: Database, from: string, to: string): SleepNight[] => {
  const manual = listSleepEntriesBetween(db, from, to).map(
    ({ id, startAt, endAt }): SleepNight => ({ id, startAt, endAt, source: 'manual' }),
  );
  return [...manual, ...listImportedBetween(db, from, to).map(importedNight)].sort(
    (a, b) =>
      Date.parse(a.startAt) - Date.parse(b.startAt) ||
      compareTexts(a.source, b.source) ||
      compareTexts(a.id, b.id),
  );
};

/** The longest sleep of each day, if it is no nap, in milliseconds, earliest first. */
export const readMainSleeps = (db: Database, from: string, to: string): Interval[] => {
  const nights: Interval[] = [];
  for (const { startAt, endAt } of readSleepNights(db, from, to)) {
    const [start, end] = [Date.parse(startAt), Date.parse(endAt)];
    const night = nights.at(-1);
    const breakMs = night && isHalf(night) && isHalf({ start, end }) ? LONG_BREAK_MS : BREAK_MS;
    if (night && start - night.end < breakMs) night.end = Math.max(night.end, end);
    else nights.push({ start, end });
  }
  const longest = new Map<DayKey, Interval>();
  for (const night of nights) {
    const day = dayOf(new Date(night.end));
    const other = longest.get(day);
    const atLeast = other ? other.end - other.start : NAP_MAX_MS;
    if (night.end - night.start > atLeast) longest.set(day, night);
  }
  return [...longest.values()];
};

export type UsualWake = {
  /** The time of waking that is set. It counts until there is a night. */
  wake: ClockText;
  /** When the phone came to this time zone: an earlier night was slept by other clocks. */
  hereSince: number;
};

/** When the sleep ended that is most likely to be entered now: in the afternoon, still last night. */
export const readLikelyWakeUp = (db: Database, now: Date, usual: UsualWake): Date => {
  const isMorning = minutesOfDay(now.getTime()) < NOON_MIN;
  if (isMorning || readLastNightMinutes(db, now) !== null) return now;
  const last = readLastNight(db, now, usual.hereSince);
  const minutes = last ? minutesOfDay(last.end) : (clockMinutes(usual.wake) ?? Number.NaN);
  const wokeAt = new Date(instantOn(dayOf(now), minutes));
  return wokeAt <= now ? wokeAt : now;
};

const readLastNight = (db: Database, now: Date, since: number): Interval | undefined => {
  // The latest are enough: years of nights take long to read.
  const first = readSleepList(db, LATEST_SLEEPS).at(-1);
  if (!first) return undefined;
  const from = new Date(Math.max(since, Date.parse(first.startAt)));
  return readMainSleeps(db, from.toISOString(), now.toISOString()).at(-1);
};

/** How long the person slept in the nights that ended on each of `count` days from `first` on. */
export const readSleepDays = (db: Database, first: DayKey, count: number): SleepDaySummary[] => {
  const start = localDay(first);
  if (!start) return [];
  // From the day before: a night that ends at midnight belongs to the day that begins then.
  const [from, to] = [startOfDay(start, -1), startOfDay(start, count)];
  return weekSummary(
    readSleepNights(db, from.toISOString(), to.toISOString()),
    daysFrom(first, count),
  );
};

/** Null when no night ended on that day. */
export const readMinutesSlept = (db: Database, day: DayKey): number | null =>
  readSleepDays(db, day, 1)[0]?.minutes || null;

export const readLastNightMinutes = (db: Database, now: Date): number | null =>
  readMinutesSlept(db, dayOf(now));

/** The latest nights, latest bedtime first. */
export const readSleepList = (db: Database, limit: number): SleepListItem[] => {
  const manual = listLatestSleepEntries(db, limit).map(
    ({ id, startAt, endAt, quality }): SleepListItem => {
      return { key: id, entryId: id, startAt, endAt, source: 'manual', quality };
    },
  );
  const imported = listImported(db)
    .slice(0, limit)
    .map(importedNight)
    .map(
      ({ id, ...night }): SleepListItem => ({ ...night, key: id, entryId: null, quality: null }),
    );
  return latestFirst([...manual, ...imported].sort((a, b) => compareTexts(a.key, b.key))).slice(
    0,
    limit,
  );
};

/**
 * The one that the next is likely to resemble. Whoever sleeps in two halves has no long one: then the
 * longest of the last day, which is a nap only when there is nothing else.
 */
export const readNightToRepeat = (db: Database): SleepListItem | undefined => {
  const latest = readSleepList(db, LATEST_SLEEPS);
  const night = latest.find((sleep) => durationMs(sleep) > NAP_MAX_MS);
  const since = Date.parse(latest[0]?.startAt ?? '') - LAST_DAY_MS;
  return (
    night ??
    latest
      .filter(({ startAt }) => Date.parse(startAt) > since)
      .sort((a, b) => durationMs(b) - durationMs(a))[0]
  );
};

const NOON_MIN = 720;
const LATEST_SLEEPS = 20;
/** Back from the latest bedtime, and short of the same sleep a day before. */
const LAST_DAY_MS = 20 * HOUR_MS;
/** Whoever is up for less than this in the night has not gone to bed anew. */
const BREAK_MS = 2 * HOUR_MS;
/** Between two halves of a night: a baby can take hours. */
const LONG_BREAK_MS = 4 * HOUR_MS;

const isHalf = ({ start, end }: Interval) =>
  end - start >= 2 * HOUR_MS && end - start <= 5 * HOUR_MS;

/** A nap tells nothing of the nights. */
const NAP_MAX_MS = 3 * HOUR_MS;

const importedNight = ({ source, externalId, startAt, endAt }: ImportedSleep): SleepNight => ({
  id: `${source}:${externalId}`,
  startAt,
  endAt,
  source,
});
