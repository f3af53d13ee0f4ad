/*
 * Checks how logged days turn into steps, and how steps turn into a point on the road and a number
 * of paw prints.
 */
import { expect, it } from 'vitest';
import { gardenDays, kindDays } from './days';
import { pawPrints } from './journey/painting';
import { roadPoint, roadProgress, stepsLeft, stepsOf } from './journey/road';

it('takes one step for each kind of a day, workouts among them', () => {
  const days = gardenDays(
    [
      { localDate: '2026-03-02', flags: new Set(['water', 'dose', 'early', 'water_goal']) },
      { localDate: '2026-03-03', flags: new Set(['breathing', 'measurement']) },
    ],
    ['2026-03-01', '2026-03-02'],
  );
  // Neither flag of 03-03 is a garden kind, so that day is missing; one kind plus three make the 4
  // steps.
  expect(days.map(({ localDate }) => localDate)).toEqual(['2026-03-01', '2026-03-02']);
  expect(stepsOf(days)).toBe(4);
  expect(kindDays(days)).toMatchObject({ water: 1, workout: 2, sleep: 0 });
});

it.each([
  [-5, 600, 0.955, 0],
  [150, 450, 0.6247, 35],
  [900, 0, 0.2, 82],
])('walks %i steps along the road', (steps, left, y, prints) => {
  // For 150 steps the progress is 1 - 0.75² = 0.4375, hence 35 prints.
  expect(stepsLeft(steps)).toBe(left);
  expect(roadPoint(roadProgress(steps)).y).toBeCloseTo(y, 4);
  expect(pawPrints(roadProgress(steps))).toHaveLength(prints);
});
