import { DAY_MS } from '@/platform/time';

/** The most doses in one plan. The other kinds get what they and their follow-ups leave. */
export const REMINDER_WINDOW = 48;

/**
 * What each other kind gets at least: two days of nudges, with the weekly scale and the water after days
 * without. Tablets fill the window, and what somebody has switched on would never come.
 */
export const OTHER_KIND_MIN = 14;

/** Nothing is planned for sooner than this. */
export const MIN_LEAD_MS = 5000;

/** Whether an instant can be planned at `now`, by a kind that looks so many days ahead. */
export const isAhead = (ms: number, now: Date, days: number): boolean =>
  ms > now.getTime() + MIN_LEAD_MS && ms < now.getTime() + days * DAY_MS;

/** The first of each id, and no more than `limit` of them. */
export const takeDistinct = <Each extends { id: string }>(
  all: readonly Each[],
  limit: number,
): Each[] => {
  const byId = new Map<string, Each>();
  for (const each of all) if (!byId.has(each.id)) byId.set(each.id, each);
  return [...byId.values()].slice(0, Math.max(Math.floor(limit), 0));
};
