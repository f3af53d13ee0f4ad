import { expect, test } from 'vitest';
import { levelSeries } from './level';

const HOUR_MS = 3_600_000;
const at = (hours: number) => new Date(Date.UTC(2024, 0, 1) + hours * HOUR_MS).toISOString();
const doses = [
  { at: at(-50), amount: 2.5 },
  { at: at(10.5), amount: 5 },
  { at: at(30), amount: 7.5 },
];

/** The amount left of each dose, by the textbook formula, all added up. */
const expectedAt = (hours: number, absorption: number, elimination: number) =>
  doses.reduce((sum, dose) => {
    const since = hours - (Date.parse(dose.at) - Date.parse(at(0))) / HOUR_MS;
    if (since < 0) return sum;
    const ke = Math.LN2 / elimination;
    if (absorption === 0) return sum + dose.amount * Math.exp(-ke * since);
    const ka = Math.LN2 / absorption;
    if (ka === ke) return sum + dose.amount * ka * since * Math.exp(-ka * since);
    const both = Math.exp(-ke * since) - Math.exp(-ka * since);
    return sum + ((dose.amount * ka) / (ka - ke)) * both;
  }, 0);

test.each([
  ['slow absorption', 40, 12],
  ['quick absorption', 6, 120],
  ['equal rates', 24, 24],
  ['present at once', 0, 120],
])('doses add up: %s', (_, absorptionHalfLifeH, eliminationHalfLifeH) => {
  const params = { absorptionHalfLifeH, eliminationHalfLifeH };
  const points = levelSeries(doses, params, at(0), at(47.5), 120);
  expect(points.map(({ t }) => t)).toEqual(Array.from({ length: 24 }, (_, i) => at(1.5 + 2 * i)));
  points.forEach(({ amount }, i) => {
    expect(amount).toBeCloseTo(
      expectedAt(1.5 + 2 * i, absorptionHalfLifeH, eliminationHalfLifeH),
      9,
    );
  });
});

test('rates that nearly agree give nearly the same level', () => {
  const last = (absorptionHalfLifeH: number) =>
    levelSeries(doses, { absorptionHalfLifeH, eliminationHalfLifeH: 24 }, at(40), at(40), 15)[0]!;
  expect(last(24 * (1 + 1e-13)).amount).toBeCloseTo(last(24).amount, 9);
});

test('a window that begins after its end has no points, as right after a first dose', () => {
  const params = { absorptionHalfLifeH: 1, eliminationHalfLifeH: 12 };
  expect(levelSeries(doses, params, at(0.01), at(0), 15)).toEqual([]);
});

test.each([
  ['step_minutes', 0, 12],
  ['params.elimination_half_life_h', 15, 0],
])('refuses a bad %s', (field, step, eliminationHalfLifeH) => {
  const params = { absorptionHalfLifeH: 1, eliminationHalfLifeH };
  expect(() => levelSeries(doses, params, at(0), at(1), step)).toThrow(
    expect.objectContaining({ detail: expect.objectContaining({ field }) }),
  );
});
