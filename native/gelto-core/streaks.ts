import type { ActivityDay, StreakParams, Streaks } from '../gelto-core-rn/contract/records';
import { largest, listActiveDays, listActiveWeeks, listRuns } from './activity';
import { formatLocalDay, readLocalDay, weekOf } from './instants';

/** Days and weeks in a row with activity, where saved rest days bridge missed days. */
export function gamificationStreaks(
  days: readonly ActivityDay[],
  today: string,
  params: StreakParams,
): Streaks {
  const present = readLocalDay(today, 'today');
  // A day that lies ahead was stored while the clock was wrong.
  const activeDays = listActiveDays(days).filter((day) => day <= present);
  return { ...walkDays(activeDays, present, params), ...countWeeks(activeDays, present) };
}

function walkDays(activeDays: readonly number[], today: number, params: StreakParams) {
  const { earnEvery, maxFreezes } = params;
  const bridged: number[] = [];
  let freezes = Math.min(params.initialFreezes, maxFreezes);
  let current = 0;
  let longest = 0;

  /** Spends a rest day on each day missed before `day`, or none when they do not suffice. */
  function bridge(lastActive: number | undefined, day: number): void {
    const missed = lastActive === undefined ? 0 : day - lastActive - 1;
    if (missed > freezes) {
      current = 0;
      return;
    }
    freezes -= missed;
    for (let gap = day - missed; gap < day; gap++) bridged.push(gap);
  }

  activeDays.forEach((day, i) => {
    bridge(activeDays[i - 1], day);
    current++;
    longest = Math.max(longest, current);
    if ((i + 1) % earnEvery === 0) freezes = Math.min(maxFreezes, freezes + 1);
  });
  const lastActive = activeDays.at(-1);
  if (lastActive !== today) bridge(lastActive, today);

  return {
    current,
    longest,
    freezesLeft: freezes,
    freezesUsedDates: bridged.map(formatLocalDay),
    // Without another rest day saved, today needs an entry.
    resting: freezes > 0 && lastActive !== today && bridged.at(-1) === today - 1,
  };
}

function countWeeks(activeDays: readonly number[], today: number) {
  const weeks = listActiveWeeks(activeDays);
  const runs = listRuns(weeks);
  // This week still has time for its first entry.
  const lasts = (weeks.at(-1) ?? Number.NEGATIVE_INFINITY) >= weekOf(today) - 1;
  return { weeklyCurrent: lasts ? runs.at(-1)! : 0, weeklyLongest: largest(runs) };
}
