import { addDays, type DayKey, dateOfKey, dayOf, daysFrom, startOfDay } from '@/platform/time';
import type { SessionHead, WorkoutSession } from './sessions';
import type { WorkoutSettings } from './settings';

/** By weekday number. */
export const DAY_KEYS = ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'] as const;

const STREAK_MAX_DAYS = 400;
const SATURDAY = 5;

export type WeekDay = { day: number; date: DayKey; state: 'done' | 'today' | 'planned' | 'off' };

/** Monday is 0, Sunday 6. */
export const trainingDayOf = (date: Date): number => (date.getDay() + 6) % 7;

export const dayKeyOf = (day: number) => DAY_KEYS[day] ?? 'mon';

export const isTrainingDay = ({ days }: WorkoutSettings, date: Date): boolean =>
  days.includes(trainingDayOf(date));

/** The place of a day among the week's training days; of the next one, on a day of rest. */
export const dayIndexFor = ({ days }: WorkoutSettings, date: Date): number =>
  days.filter((day) => day < trainingDayOf(date)).length % Math.max(1, days.length);

export const displayDays = (calendar: string): number[] =>
  DAY_KEYS.map((_, index) => (index + firstDayOf(calendar)) % 7);

export const weekStartDate = (date: Date, calendar: string): Date =>
  startOfDay(date, -displayDays(calendar).indexOf(trainingDayOf(date)));

/** Sessions are counted, not days. */
export const countWeek = (sessions: readonly WorkoutSession[], now: Date, calendar: string) => {
  const week = weekOf(now, calendar);
  return sessions.filter(({ localDate }) => week.includes(localDate)).length;
};

export const weekDays = (
  sessions: readonly WorkoutSession[],
  settings: WorkoutSettings,
  now: Date,
  calendar: string,
): WeekDay[] =>
  weekOf(now, calendar).map((date) => {
    const day = trainingDayOf(dateOfKey(date));
    if (sessions.some(({ localDate }) => localDate === date)) return { day, date, state: 'done' };
    if (date === dayOf(now)) return { day, date, state: 'today' };
    return { day, date, state: settings.days.includes(day) ? 'planned' : 'off' };
  });

/** Only a missed training day ends it, and today is not missed yet. */
export const trainingStreak = (
  sessions: readonly SessionHead[],
  earlierDates: readonly DayKey[],
  settings: WorkoutSettings,
  now: Date,
) => {
  const trained = new Set([...earlierDates, ...sessions.map(({ localDate }) => localDate)]);
  // A program has days of its own, and never more than two of rest in a row.
  const rested = new Set(
    sessions
      .filter(({ programId }) => programId !== null)
      .flatMap(({ localDate }) => [addDays(localDate, 1), addDays(localDate, 2)]),
  );
  let streak = 0;
  // Who has travelled west may have trained tomorrow already.
  for (let back = -1; back < STREAK_MAX_DAYS; back++) {
    const date = addDays(dayOf(now), -back);
    if (trained.has(date)) streak += 1;
    else if (back > 0 && !rested.has(date) && isTrainingDay(settings, dateOfKey(date))) break;
  }
  return streak;
};

/** The date's digits, then the last digit of the count. */
export const planSeed = (localDate: DayKey, regenerations: number): number =>
  Number(localDate.replaceAll('-', '')) * 10 + (regenerations % 10);

const weekOf = (now: Date, calendar: string): DayKey[] =>
  daysFrom(dayOf(weekStartDate(now, calendar)), 7);

const firstDayOf = (calendar: string) => (calendar === 'jalali' ? SATURDAY : 0);
