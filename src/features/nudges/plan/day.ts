import { GLASS_ML, MEALS, type Meal, reachesGoal } from '@/features/hydration';
import {
  addDays,
  type ClockText,
  clockMinutes,
  clockText,
  DAY_MS,
  type DayKey,
  dayOf,
  HOUR_MS,
  instantOn,
  MINUTE_MS,
  minutesOfDay,
} from '@/platform/time';
import type { NudgeSettings } from '../settings';

export const DEFAULT_SLEEP_MIN = 480;
export const USUAL_BED_NIGHTS = 3;
export const USUAL_BED_DAYS = 14;

/** People in Iran eat later. */
export type Region = 'ir' | 'other';

/** The facts of a person's day. Instants are epoch milliseconds. */
export type DayActivity = {
  /** Of yesterday or today, and not after now. */
  lastWaterAt: number | null;
  /** Of yesterday and today, and not after now. */
  drinks: readonly number[];
  /** Since the first of today, be that by its date or by the clocks here: a journey parts them. */
  waterToday: readonly number[];
  /** The latest drink that counts for today. */
  waterLoggedAt: number | null;
  waterTodayMl: number;
  waterGoalMl: number | null;
  /** What home counts as one glass. */
  glassMl: number;
  mealsToday: readonly Meal[];
  /** When each of them was first eaten. */
  mealAt: Partial<Record<Meal, number>>;
  breathingAt: number | null;
  /** The times of the person's own meal reminders. */
  mealTimes: Partial<Record<Meal, ClockText>>;
  usualBed: ClockText | null;
  checkinToday: boolean;
  /** Of yesterday or today, and not after now. */
  lastCheckinAt: number | null;
  lastWeightDate: DayKey | null;
  /** On how many of the last fourteen days water was logged. */
  waterDaysRecent: number;
  lastWaterDate: DayKey | null;
  onMedication: boolean;
};

export const NO_ACTIVITY: DayActivity = {
  lastWaterAt: null,
  drinks: [],
  waterToday: [],
  waterLoggedAt: null,
  waterTodayMl: 0,
  waterGoalMl: null,
  glassMl: GLASS_ML,
  mealsToday: [],
  mealAt: {},
  breathingAt: null,
  mealTimes: {},
  usualBed: null,
  checkinToday: false,
  lastCheckinAt: null,
  lastWeightDate: null,
  waterDaysRecent: 0,
  lastWaterDate: null,
  onMedication: false,
};

/** All that a plan of the day is made from. */
export type DayFacts = {
  settings: NudgeSettings;
  activity: DayActivity;
  region: Region;
  now: number;
};

/** The instants of one waking day; `bed` may lie after midnight. */
export type DayPlan = {
  date: DayKey;
  wake: number;
  bed: number;
  /** Earliest first. `own`: the person has set a reminder for it. */
  meals: { meal: Meal; at: number; own: boolean }[];
  rest: number;
};

export const regionOf = (timeZone: string): Region => (timeZone === 'Asia/Tehran' ? 'ir' : 'other');

export const bedtimeOf = (
  settings: NudgeSettings,
  { usualBed }: Pick<DayActivity, 'usualBed'>,
): ClockText => settings.bed ?? usualBed ?? clockText(wakeSetting(settings) - DEFAULT_SLEEP_MIN);

export const dayPlan = (
  settings: NudgeSettings,
  activity: DayActivity,
  region: Region,
  date: DayKey,
): DayPlan => {
  const bedClock = clockMinutes(bedtimeOf(settings, activity)) ?? 23 * 60;
  const wakeAt = wakeMinutes(settings, bedClock);
  const bedAt = bedClock > wakeAt ? bedClock : bedClock + DAY_MIN;
  const [wake, bed] = [instantOn(date, wakeAt), instantOn(date, bedAt)];
  const usual = { breakfast: wakeAt + 60, ...MEAL_MINUTES[region], snack: null };

  const fitting = MEALS.flatMap((meal) => {
    const own = clockMinutes(activity.mealTimes[meal] ?? '');
    // A snack at 00:30 belongs to the evening before a bedtime of 01:00.
    const isAfterMidnight = own !== null && own < wakeAt && own + DAY_MIN < bedAt;
    const minutes = isAfterMidnight ? own + DAY_MIN : (own ?? usual[meal]);
    if (minutes === null) return [];
    const at = instantOn(date, minutes);
    const fits =
      meal === 'breakfast'
        ? at >= wake && at < bed
        : at >= wake + MEAL_MARGIN_MS && at <= bed - MEAL_MARGIN_MS;
    return fits ? [{ meal, at, own: meal in activity.mealTimes }] : [];
  }).sort((a, b) => a.at - b.at);

  const timeOf = (wanted: Meal) => fitting.find(({ meal }) => meal === wanted)?.at;
  const lunch = timeOf('lunch');
  const meals = fitting.filter(
    ({ meal, at, own }) =>
      meal !== 'breakfast' || own || lunch === undefined || lunch - at >= 2 * HOUR_MS,
  );
  const rest = restTime(wake, bed, lunch, timeOf('dinner'));
  return { date, wake, bed, meals, rest: Math.round(rest / STEP_MS) * STEP_MS };
};

/** The night belongs to the day before it, until the person wakes. */
export const currentDay = ({ settings, activity, region, now }: DayFacts): DayPlan => {
  const today = dayPlan(settings, activity, region, dayOf(new Date(now)));
  return now >= today.wake ? today : dayPlan(settings, activity, region, addDays(today.date, -1));
};

export const waterGoalReached = ({ waterGoalMl, waterTodayMl }: DayActivity): boolean =>
  reachesGoal(waterTodayMl, waterGoalMl);

export const isSince = (at: number | null, since: number): boolean => at !== null && at >= since;

/** The median of the recent nights' beginnings, to five minutes. The starts come earliest first. */
export const usualBedtime = (starts: readonly number[], now: number): ClockText | null => {
  const recent = starts
    .filter((at) => at >= now - USUAL_BED_DAYS * DAY_MS && at <= now)
    .map(minutesOfDay);
  // Of changing shifts, the latest usual one: halfway between them nobody goes to bed.
  for (const latest of recent.toReversed()) {
    const apart = recent.map((at) => ((at - latest + 1.5 * DAY_MIN) % DAY_MIN) - DAY_MIN / 2);
    const isAlike = (minutes = Number.NaN) => Math.abs(minutes) <= DAY_MIN / 4;
    // Whoever sleeps by day after each night on call has never done so twice in a row.
    if (!apart.some((minutes, index) => isAlike(minutes) && isAlike(apart[index + 1]))) continue;
    const alike = apart.filter((minutes) => isAlike(minutes)).sort((a, b) => a - b);
    if (alike.length < USUAL_BED_NIGHTS) continue;
    const middle = (alike.length - 1) / 2;
    const median = ((alike[Math.floor(middle)] ?? 0) + (alike[Math.ceil(middle)] ?? 0)) / 2;
    return clockText(Math.round((latest + median) / 5) * 5);
  }
  return null;
};

const DAY_MIN = 1440;
const MEAL_MARGIN_MS = 30 * MINUTE_MS;
const STEP_MS = 5 * MINUTE_MS;

const MEAL_MINUTES: Record<Region, { lunch: number; dinner: number }> = {
  ir: { lunch: 13 * 60 + 30, dinner: 20 * 60 + 45 },
  other: { lunch: 12 * 60 + 30, dinner: 19 * 60 },
};

const wakeSetting = ({ wake }: NudgeSettings) => clockMinutes(wake) ?? 7 * 60;

/** A bedtime this shortly before the set time of waking begins no night. */
const LATE_BED_MIN = 180;

/** Whoever goes to bed around the set time of waking, or after it, sleeps by day and gets up later. */
const wakeMinutes = (settings: NudgeSettings, bed: number): number => {
  const wake = wakeSetting(settings);
  const sinceLate = (bed - wake + LATE_BED_MIN + DAY_MIN) % DAY_MIN;
  return sinceLate <= LATE_BED_MIN + DEFAULT_SLEEP_MIN ? (bed + DEFAULT_SLEEP_MIN) % DAY_MIN : wake;
};

const restTime = (wake: number, bed: number, lunch?: number, dinner?: number): number => {
  if (lunch === undefined) return wake + 0.6 * (bed - wake);
  const afternoon = lunch + 3 * HOUR_MS;
  return dinner !== undefined && afternoon > dinner - HOUR_MS ? (lunch + dinner) / 2 : afternoon;
};
