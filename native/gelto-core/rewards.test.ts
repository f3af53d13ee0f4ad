import { expect, test } from 'vitest';
import type { ActivityDay } from '../gelto-core-rn/contract/records';
import { gamificationBadges } from './badges';
import { formatLocalDay, readLocalDay } from './instants';
import { gamificationStreaks } from './streaks';

const PARAMS = { initialFreezes: 1, earnEvery: 7, maxFreezes: 2 };
const nothing = {
  water: false,
  food: false,
  dose: false,
  checkin: false,
  sleep: false,
  breathing: false,
  weight: false,
  measurement: false,
  early: false,
  waterGoal: false,
};

// 2024-01-01 was a Monday.
const FIRST = readLocalDay('2024-01-01', 'first');

/** One letter a day from 2024-01-01 on: "x" with an entry, "." without. */
const days = (pattern: string, flags: Partial<ActivityDay> = { water: true }): ActivityDay[] =>
  [...pattern].flatMap((mark, i) =>
    mark === 'x' ? [{ localDate: formatLocalDay(FIRST + i), ...nothing, ...flags }] : [],
  );

/** The last letter is today. */
test.each([
  ['no entry ever', '.', { current: 0, longest: 0, freezesLeft: 1, resting: false }],
  ['today is still open', 'xx.', { current: 2, freezesLeft: 1, resting: false }],
  ['the last one saved went to yesterday', 'xx..', { current: 2, freezesLeft: 0, resting: false }],
  ['with another one saved today may rest', 'xxxxxxx..', { freezesLeft: 1, resting: true }],
  ['an entry ends the rest', 'xx.x', { current: 3, freezesLeft: 0, resting: false }],
  ['a longer gap breaks and spends nothing', 'xx...', { current: 0, longest: 2, freezesLeft: 1 }],
  ['after a break a new streak begins', 'xxx..x', { current: 1, longest: 3, freezesLeft: 1 }],
  ['seven active days earn one', 'xxxxxxx..x', { current: 8, freezesLeft: 0 }],
  ['never more than two', 'xxxxxxxxxxxxxxxxxxxxx', { current: 21, freezesLeft: 2 }],
])('streaks: %s', (_, pattern, expected) => {
  const today = formatLocalDay(FIRST + pattern.length - 1);
  expect(gamificationStreaks(days(pattern), today, PARAMS)).toMatchObject(expected);
});

test('names the bridged days and leaves out days that lie ahead', () => {
  const streaks = gamificationStreaks(days('xx.x.xxx'), '2024-01-04', PARAMS);
  expect(streaks).toMatchObject({ current: 3, longest: 3, freezesUsedDates: ['2024-01-03'] });
});

test('weeks begin on Monday, and this week still has time', () => {
  const weeks = (pattern: string, today: string) => {
    const { weeklyCurrent, weeklyLongest } = gamificationStreaks(days(pattern), today, PARAMS);
    return [weeklyCurrent, weeklyLongest];
  };
  expect(weeks('......xx', '2024-01-08')).toEqual([2, 2]);
  expect(weeks('......xx', '2024-01-21')).toEqual([2, 2]);
  expect(weeks('......xx', '2024-01-22')).toEqual([0, 2]);
  expect(weeks('', '2024-01-22')).toEqual([0, 0]);
});

test.each([
  // With the bridged rest day that the streak itself has.
  ['streak_days', 4, undefined, true],
  ['streak_days', 5, undefined, false],
  ['weekly_streak_weeks', 2, undefined, true],
  ['weekly_streak_weeks', 3, undefined, false],
  ['active_days', 5, undefined, true],
  ['active_days', 6, undefined, false],
  ['distinct_kinds_day', 2, undefined, true],
  ['distinct_kinds_day', 3, undefined, false],
  ['kind_days', 5, 'water_goal', true],
  ['kind_days', 5, 'early', false],
  ['kind_days', 1, 'constructor', false],
  ['kind_days', 0, undefined, false],
  ['active_days', undefined, undefined, false],
  ['moon_phase', 1, undefined, false],
])('badges: %s %s %s', (kind, n, activity, earned) => {
  const active = days('xxx.x...x', { water: true, food: true, waterGoal: true });
  const definitions = [
    { id: 'asked', criterion: { kind, n, activity } },
    { id: 'known', criterion: { kind: 'active_days', n: 1 } },
    { id: 'awarded', criterion: { kind: 'active_days', n: 1 } },
  ];
  expect(gamificationBadges(active, definitions, ['awarded'])).toEqual(
    earned ? ['asked', 'known'] : ['known'],
  );
});
