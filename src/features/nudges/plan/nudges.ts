import { MEALS, type Meal } from '@/features/hydration';
import type { OpenScreen } from '@/platform/links/grammar';
import { mealLink, screenLink } from '@/platform/links/inside';
import {
  addDays,
  type ClockText,
  clockText,
  DAY_MS,
  type DayKey,
  dayOf,
  daysBetween,
  daysFrom,
  HOUR_MS,
  instantOn,
  minutesOfDay,
} from '@/platform/time';
import { currentDay, type DayFacts, type DayPlan, dayPlan, isSince, waterGoalReached } from './day';
import {
  EVENING_QUIET_MIN,
  minutes,
  WATER_GAP_MIN,
  WATER_QUIET_MIN,
  WIND_DOWN_MIN,
} from './minutes';

export const WATER_STREAK_MAX = 2;
export const WATER_DAY_MAX = 3;
export const MEAL_CHECKIN_MIN = 45;
export const NUDGE_SPACING_MIN = 30;
export const NUDGE_DAYS = 2;
/** The check-in comes on top. */
export const NUDGE_DAY_MAX = 5;
export const CHECKIN_BEFORE_BED_MIN = 180;
export const WEIGHT_AFTER_DAYS = 7;
export const WEIGHT_AFTER_WAKE_MIN = 30;
export const COMEBACK_MIN_DAYS = 3;
export const COMEBACK_AFTER_DAYS = 3;
export const COMEBACK_AFTER_WAKE_MIN = 180;

/** How many wordings take turns from day to day. */
export const NUDGE_VARIANTS = { meal: 2, rest: 3, bedtime: 3 } as const;

/** What a nudge is about. */
export type NudgeCopy =
  /** `hours` since the last drink; null when there has been none on this day. */
  | { kind: 'water'; step: number; hours: number | null }
  | { kind: 'meal'; meal: Meal; variant: number; med: boolean }
  | { kind: 'rest'; variant: number }
  | { kind: 'bedtime'; bed: ClockText; variant: number }
  | { kind: 'checkin' | 'weight' | 'comeback' };

export type PlannedNudge = { group: string; fireAtMs: number; copy: NudgeCopy; link: string };

/** For the rest of this day and the next, earliest first. */
export const planNudges = (facts: DayFacts): PlannedNudge[] => {
  const { settings, activity, region, now } = facts;
  const planOf = (date: DayKey) => dayPlan(settings, activity, region, date);
  const afterWaking = (
    kind: 'weight' | 'comeback',
    last: DayKey | null,
    days: number,
    wait: number,
  ) => {
    const at = last === null ? Number.NaN : planOf(addDays(last, days)).wake + minutes(wait);
    return at > now ? [{ at, copy: { kind } }] : [];
  };
  const { lastWeightDate, lastWaterDate, waterDaysRecent } = activity;
  const weight = settings.weight
    ? afterWaking('weight', lastWeightDate, WEIGHT_AFTER_DAYS, WEIGHT_AFTER_WAKE_MIN)
    : [];
  const comeback =
    settings.water && waterDaysRecent >= COMEBACK_MIN_DAYS
      ? afterWaking('comeback', lastWaterDate, COMEBACK_AFTER_DAYS, COMEBACK_AFTER_WAKE_MIN)
      : [];
  const comebackDays = comeback.map(({ at }) => dayOf(new Date(at)));

  const { date: first } = currentDay(facts);
  const today = dayOf(new Date(now));
  const daily = daysFrom(first, NUDGE_DAYS + Number(first !== today)).flatMap((date) =>
    nudgesOfDay(facts, planOf(date), {
      isToday: date === today,
      isInForce: date === first,
      hasComeback: comebackDays.includes(date),
    }),
  );

  return [...weight, ...comeback, ...daily]
    .filter(({ at }) => at > now)
    .map(({ at, copy }) => ({
      group: groupOf(copy),
      fireAtMs: at,
      copy,
      link: nudgeLink(copy, at),
    }))
    .sort((a, b) => a.fireAtMs - b.fireAtMs || a.group.localeCompare(b.group));
};

/** The groups whose shown nudges have become stale. */
export const answeredGroups = (facts: DayFacts): string[] => {
  const { activity, now } = facts;
  const { lastWaterAt, lastWeightDate, mealsToday } = activity;
  const { wake, bed } = currentDay(facts);
  const sinceDrink = now - (lastWaterAt ?? Number.NaN);
  const answered = {
    water: (sinceDrink >= 0 && sinceDrink < minutes(WATER_GAP_MIN)) || waterGoalReached(activity),
    ...Object.fromEntries(MEALS.map((meal) => [`meal-${meal}`, mealsToday.includes(meal)])),
    rest: isSince(activity.breathingAt, wake),
    checkin: activity.checkinToday || isSince(activity.lastCheckinAt, wake),
    weight: now < instantOn(lastWeightDate ?? '', 0) + WEIGHT_AFTER_DAYS * DAY_MS,
    bedtime: now < bed - minutes(WIND_DOWN_MIN),
  };
  return Object.entries(answered).flatMap(([group, isAnswered]) => (isAnswered ? group : []));
};

export const nudgeLink = (copy: NudgeCopy, at: number): string =>
  copy.kind === 'meal' ? mealLink(copy.meal, at) : screenLink(SCREENS[copy.kind]);

const SCREENS: Record<Exclude<NudgeCopy['kind'], 'meal'>, OpenScreen> = {
  water: 'water',
  comeback: 'water',
  rest: 'breathing',
  bedtime: 'sleep',
  checkin: 'checkin',
  weight: 'weight',
};

type Nudge = { at: number; copy: NudgeCopy };

type Day = { isToday: boolean; isInForce: boolean; hasComeback: boolean };

const groupOf = (copy: NudgeCopy): string => {
  if (copy.kind === 'meal') return `meal-${copy.meal}`;
  return copy.kind === 'comeback' ? 'water' : copy.kind;
};

/** Those that have come are among them, also when answered: they have used up their share. */
const nudgesOfDay = ({ settings, activity, now }: DayFacts, plan: DayPlan, day: Day): Nudge[] => {
  const { wake, bed } = plan;
  const { isToday } = day;
  const variantOf = (kind: keyof typeof NUDGE_VARIANTS) =>
    daysBetween('1970-01-01', plan.date) % NUDGE_VARIANTS[kind];
  const onlyIf = (holds: boolean, ...nudges: Nudge[]) => (holds ? nudges : []);
  const hasCome = ({ at }: Pick<Nudge, 'at'>) => at <= now;
  const hadCome = (at: number, answeredAt: number | null = null) =>
    hasCome({ at }) && isSince(answeredAt, at);

  const bedtime = onlyIf(settings.bedtime, {
    at: bed - minutes(WIND_DOWN_MIN),
    copy: { kind: 'bedtime', bed: clockText(minutesOfDay(bed)), variant: variantOf('bedtime') },
  });
  // A meal at the person's own time has its meal reminder.
  const mealTimes = plan.meals
    .filter(({ own }) => settings.meals && !own)
    .map(({ meal, at }) => ({ meal, at: at + minutes(MEAL_CHECKIN_MIN) }))
    .filter(({ at }) => at < bed);
  const meals = mealTimes.flatMap(({ meal, at }) =>
    onlyIf(!(isToday && activity.mealsToday.includes(meal)) || hadCome(at, activity.mealAt[meal]), {
      at,
      copy: { kind: 'meal', meal, variant: variantOf('meal'), med: activity.onMedication },
    }),
  );
  const hasRested = isSince(activity.breathingAt, wake);
  const mayRest = !hasRested || hadCome(plan.rest, activity.breathingAt);
  const rest = onlyIf(settings.rest && mayRest && plan.rest <= bed - minutes(EVENING_QUIET_MIN), {
    at: plan.rest,
    copy: { kind: 'rest', variant: variantOf('rest') },
  });

  const others = [...bedtime, ...meals, ...rest];
  const hasEnough = (isToday || day.isInForce) && waterGoalReached(activity);
  // At work in the night, the evening's glasses still count after midnight.
  const drinks = isToday ? activity.waterToday : activity.drinks.filter((at) => isSince(at, wake));
  const water = onlyIf(
    settings.water && !day.hasComeback,
    ...waterNudges(plan, drinks)
      .filter(({ at }) => !others.some((other) => isNear(at, other.at)))
      .slice(0, WATER_DAY_MAX)
      .filter((nudge) => !hasEnough || hasCome(nudge)),
  );

  // Also by meals that are logged: moved back after dinner, it would come a second time.
  const checkinAt = [...bedtime, ...mealTimes]
    .sort((a, b) => a.at - b.at)
    .reduce(
      (at, other) => (isNear(at, other.at) ? other.at - minutes(NUDGE_SPACING_MIN) : at),
      bed - minutes(CHECKIN_BEFORE_BED_MIN),
    );
  // With a late bedtime, the evening's check-in still counts after midnight, and this morning's not for
  // the coming night.
  const hasCheckedIn =
    (isToday && activity.checkinToday && dayOf(new Date(checkinAt)) === plan.date) ||
    isSince(activity.lastCheckinAt, wake);
  const checkin = onlyIf(settings.checkin && !hasCheckedIn && checkinAt > wake, {
    at: checkinAt,
    copy: { kind: 'checkin' },
  });

  // A late glass must not add its nudge to a rest that has had the last place.
  const lesser = [...water, ...rest];
  const [come, ahead] = [lesser.filter(hasCome), lesser.filter((nudge) => !hasCome(nudge))];
  return [...[...bedtime, ...meals, ...come, ...ahead].slice(0, NUDGE_DAY_MAX), ...checkin];
};

const isNear = (a: number, b: number) => Math.abs(a - b) < minutes(NUDGE_SPACING_MIN);

/** Counted from waking and from each drink, until the next drink. */
const waterNudges = ({ wake, bed }: DayPlan, drinks: readonly number[]): Nudge[] => {
  const anchors = [wake, ...drinks.filter((at) => at >= wake && at < bed).sort((a, b) => a - b)];
  return anchors.flatMap((anchor, index) =>
    Array.from({ length: WATER_STREAK_MAX }, (_, before): Nudge => {
      const step = before + 1;
      const at = anchor + step * minutes(WATER_GAP_MIN);
      // One before the usual time of waking is the day's first all the same.
      const last = Math.max(...drinks.filter((drink) => drink <= anchor));
      const hours = Number.isFinite(last) ? Math.round((at - last) / HOUR_MS) : null;
      return { at, copy: { kind: 'water', step, hours } };
    }).filter(({ at }) => at <= bed - minutes(WATER_QUIET_MIN) && at < (anchors[index + 1] ?? bed)),
  );
};
