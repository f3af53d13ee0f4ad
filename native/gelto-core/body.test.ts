import { expect, test } from 'vitest';
import type { BodyFatParams } from '../gelto-core-rn/contract/records';
import { bmi, bmiCategory, bodyFatEstimate, bodyTrend, progress } from './body';

const reciprocal: BodyFatParams = {
  method: {
    variant: 'NavyReciprocal',
    male: { a: 495, b: 1.0324, c: 0.19077, d: 0.15456, e: 450 },
    female: { a: 495, b: 1.29579, c: 0.35004, d: 0.221, e: 450 },
  },
  standardErrorPct: 3.5,
};
const linear: BodyFatParams = {
  method: {
    variant: 'NavyLinearInch',
    male: { a: 86.01, b: 70.041, c: 36.76 },
    female: { a: 163.205, b: 97.684, c: -78.387 },
  },
  standardErrorPct: 3.5,
};

test('a category holds its lowest index and not its upper end', () => {
  expect(bmi(70, 175)).toBeCloseTo(22.857, 3);
  const categories = [
    { id: 'under', min: 10, maxExclusive: 18.5 },
    { id: 'normal', min: 18.5, maxExclusive: 25 },
    { id: 'over', min: 25 },
  ];
  const ids = [9.9, 10, 18.5, 24.99, 25, 80].map((index) => bmiCategory(index, categories));
  expect(ids).toEqual([undefined, 'under', 'normal', 'normal', 'over', 'over']);
});

// Two published forms of one equation, so they must nearly agree on the same person.
test.each([
  ['Male', 178, { waistCm: 90, neckCm: 39 }, 19.43],
  ['Female', 165, { waistCm: 76, neckCm: 33, hipCm: 100 }, 29.93],
] as const)('estimates the fat of a body: %s', (sex, heightCm, measurements, fatPct) => {
  const estimate = bodyFatEstimate(sex, heightCm, measurements, 80.1, reciprocal);
  expect(Math.abs(estimate.fatPct - fatPct)).toBeLessThan(0.01);
  expect(estimate.highPct - estimate.lowPct).toBeCloseTo(7, 9);
  expect(estimate.leanMassKg! + estimate.fatMassKg!).toBe(80.1);
  expect(estimate.fatMassKg).toBeCloseTo((80.1 * estimate.fatPct) / 100, 9);
  const other = bodyFatEstimate(sex, heightCm, measurements, undefined, linear);
  expect(Math.abs(other.fatPct - fatPct)).toBeLessThan(1);
  expect(other).not.toHaveProperty('fatMassKg');
});

test('an estimate never leaves 0 to 100 percent, and needs sound circumferences', () => {
  const thin = bodyFatEstimate('Male', 190, { waistCm: 62, neckCm: 40 }, 60, reciprocal);
  expect(thin).toMatchObject({ fatPct: 0, lowPct: 0, fatMassKg: 0, leanMassKg: 60 });
  expect(() => bodyFatEstimate('Male', 178, { waistCm: 39, neckCm: 39 }, 80, linear)).toThrow();
  expect(() => bodyFatEstimate('Female', 165, { waistCm: 76, neckCm: 33 }, 60, linear)).toThrow();
});

test('the trend forgets by time, however uneven the weigh-ins', () => {
  const trend = (points: [day: number, kg: number][]) =>
    bodyTrend(
      points.map(([day, kg]) => ({ t: `2024-01-${String(day).padStart(2, '0')}T08:00:00Z`, kg })),
      7,
    ).map(({ kgTrend }) => kgTrend);
  expect(trend([[1, 80]])).toEqual([80]);
  expect(
    trend([
      [1, 80],
      [8, 90],
      [22, 85],
    ]),
  ).toEqual([80, 85, 85]);
  const everyDay = trend([
    [1, 80],
    [2, 90],
    [3, 90],
    [4, 90],
    [5, 90],
    [6, 90],
    [7, 90],
    [8, 90],
  ]);
  expect(everyDay.at(-1)).toBeCloseTo(85, 9);
});

test.each([
  ['losing, not begun', 100, 102, 80, -10, 'NotStarted'],
  ['losing, on the way', 100, 95, 80, 25, 'InProgress'],
  ['losing, past the goal', 100, 75, 80, 125, 'Reached'],
  ['gaining, on the way', 50, 55, 60, 50, 'InProgress'],
  ['holding within a kilogram', 65.2, 66.2, 65.5, 333.33, 'Maintaining'],
  ['a goal equal to the start, left behind', 70, 75, 70, 0, 'NotStarted'],
] as const)('progress: %s', (_, start, current, goal, raw, status) => {
  const result = progress(start, current, goal);
  expect(result.status).toBe(status);
  expect(result.rawPercent).toBeCloseTo(raw, 1);
  expect(result.percent).toBeCloseTo(Math.min(100, Math.max(0, raw)), 1);
});

test('progress begins at 0 and not at -0, which would be shown with its sign', () => {
  const begun = { percent: 0, rawPercent: 0, status: 'NotStarted' };
  expect([progress(100, 100, 80), progress(50, 50, 60)]).toEqual([begun, begun]);
});
