import type { DayKey } from '@/platform/time';
import type { DayGlasses } from '../amounts';
import type { DrinkTotal } from '../totals';

/** Charts take one for each day, earliest first, also for days without a drink. */
export type ChartDay = { localDate: DayKey; totalMl: number };

export const TREND_PLOT = 132;
/** Angles run clockwise, in degrees. */
export const TWELVE_O_CLOCK = -90;
export const MAX_SWEEP = 359.9;

/** Heights within the plot; null where nothing is drawn. */
export const trendHeights = (days: readonly ChartDay[], goalMl: number | null) => {
  const topMl = 1.08 * Math.max(goalMl ?? 0, 1, ...days.map(({ totalMl }) => totalMl));
  const heightOf = (ml: number) => Math.round((ml / topMl) * TREND_PLOT);
  return {
    bars: days.map(({ totalMl }) => (totalMl > 0 ? heightOf(totalMl) : null)),
    goal: goalMl === null ? null : heightOf(goalMl),
  };
};

/** Each arc is followed by its gap. */
export const donutArcs = (totals: readonly DrinkTotal[]) => {
  const gap = totals.length > 1 ? 3 : 0;
  let next = TWELVE_O_CLOCK;
  return totals.map(({ drink, share }) => {
    const start = next;
    next += 360 * share;
    return { drink, start, sweep: Math.min(MAX_SWEEP, Math.max(1, 360 * share - gap)) };
  });
};

/** How full each square is, in percent. Without a goal there is one for each glass begun. */
export const glassFills = ({ full, partial, goal }: DayGlasses): number[] => {
  const count = goal === null ? Math.min(12, Math.ceil(full + partial)) : Math.min(24, goal);
  return Array.from({ length: Math.max(1, count) }, (_, index) =>
    Math.round(100 * Math.min(1, Math.max(0, full + partial - index))),
  );
};

export const rowsOf = <Item>(items: readonly Item[], length: number): Item[][] =>
  Array.from({ length: Math.ceil(items.length / length) }, (_, row) =>
    items.slice(row * length, (row + 1) * length),
  );
