// The straight continuation of the weight's trend towards the goal. Instants are in milliseconds.
import { DAY_MS } from '@/platform/time';
import { inWindow, type TimedValue } from '../weights/chart';

export const WINDOW_DAYS = 30;
export const MIN_WEIGH_INS = 4;
export const MIN_SPAN_DAYS = 14;
export const MAX_AHEAD_DAYS = 84;
export const FLAT_SLOPE_KG_PER_DAY = 0.01;
export const AT_GOAL_KG = 0.05;

export type TrendFit = {
  slopeKgPerDay: number;
  /** How far the real weigh-ins scatter around the line. */
  spreadKg: number;
  /** From the window's first weigh-in to its last. */
  spanDays: number;
  count: number;
  latest: TimedValue;
  at: (instant: number) => number;
};

export type LineAhead = {
  kind: 'projection';
  from: TimedValue;
  days: number;
  end: { t: number; value: number };
  reachesGoal: boolean;
  /** Half the band's height. */
  startHalfKg: number;
  endHalfKg: number;
};

export type NoLineReason =
  'no_goal' | 'too_little' | 'at_goal' | 'past_goal' | 'no_direction' | 'away';

export type GoalProjection = LineAhead | { kind: 'none'; reason: NoLineReason };

/** Oldest first, both ends included. */
export const inLastDays = (points: readonly TimedValue[], now: number, days: number) =>
  inWindow(points, now - days * DAY_MS, now).sort((a, b) => a.t - b.t);

/** A least-squares line through the trend of the last days; null when they hold too little. */
export const fitTrend = (
  allWeighIns: readonly TimedValue[],
  wholeTrend: readonly TimedValue[],
  now: number,
): TrendFit | null => {
  const weighIns = inLastDays(allWeighIns, now, WINDOW_DAYS);
  const trend = inLastDays(wholeTrend, now, WINDOW_DAYS);
  const latest = trend.at(-1);
  const count = weighIns.length;
  const spanDays = ((weighIns.at(-1)?.t ?? 0) - (weighIns[0]?.t ?? 0)) / DAY_MS;
  if (!latest || count < MIN_WEIGH_INS || spanDays < MIN_SPAN_DAYS) return null;
  if (trend[0]?.t === latest.t) return null;

  const dayOf = (instant: number) => (instant - now) / DAY_MS;
  const meanDay = sumOf(trend, ({ t }) => dayOf(t)) / trend.length;
  const meanKg = sumOf(trend, ({ value }) => value) / trend.length;
  const slopeKgPerDay =
    sumOf(trend, ({ t, value }) => (dayOf(t) - meanDay) * (value - meanKg)) /
    sumOf(trend, ({ t }) => (dayOf(t) - meanDay) ** 2);
  const at = (instant: number) => meanKg + slopeKgPerDay * (dayOf(instant) - meanDay);
  const spreadKg = Math.sqrt(sumOf(weighIns, ({ t, value }) => (value - at(t)) ** 2) / (count - 2));
  return Number.isFinite(slopeKgPerDay) && Number.isFinite(spreadKg)
    ? { slopeKgPerDay, spreadKg, spanDays, count, latest, at }
    : null;
};

/** `startKg` tells on which side of the goal the way began. */
export const projectToGoal = (
  fit: TrendFit | null,
  goalKg: number | null,
  startKg: number | null,
): GoalProjection => {
  if (goalKg === null) return none('no_goal');
  if (!fit) return none('too_little');
  const { latest: from, slopeKgPerDay: slope, spreadKg, spanDays } = fit;
  const gap = goalKg - from.value;
  if (Math.abs(gap) < AT_GOAL_KG) return none('at_goal');
  const isFlat = Math.abs(slope) < FLAT_SLOPE_KG_PER_DAY;
  if (isFlat || gap / slope < 0) {
    if (startKg !== null && (goalKg - startKg) * gap < 0) return none('past_goal');
    return none(isFlat ? 'no_direction' : 'away');
  }
  const reachesGoal = gap / slope <= MAX_AHEAD_DAYS;
  const days = reachesGoal ? gap / slope : MAX_AHEAD_DAYS;
  return {
    kind: 'projection',
    from,
    days,
    end: { t: from.t + days * DAY_MS, value: reachesGoal ? goalKg : from.value + slope * days },
    reachesGoal,
    startHalfKg: spreadKg,
    // The further ahead against what was observed, the wider.
    endHalfKg: spreadKg * (1 + days / spanDays),
  };
};

/** The line starts at the last weigh-in. When that was long ago, it may have ended by now. */
export const stillAhead = (projection: GoalProjection, now: number): GoalProjection =>
  projection.kind === 'projection' && projection.end.t <= now ? none('no_direction') : projection;

/** From today on: the line itself began at the last weigh-in, perhaps weeks ago. */
export const daysAhead = ({ end }: LineAhead, now: number): number =>
  Math.max(1, Math.round((end.t - now) / DAY_MS));

const none = (reason: NoLineReason): GoalProjection => ({ kind: 'none', reason });

const sumOf = (points: readonly TimedValue[], term: (point: TimedValue) => number): number =>
  points.reduce((sum, point) => sum + term(point), 0);
