import { expect, test } from 'vitest';
import { dosePeriods } from './dose-periods';

const at = (day: number) => new Date(Date.UTC(2024, 0, day, 8)).toISOString();
const dose = (medicationId: string, day: number, amount: number, unit = 'mg') => ({
  medicationId,
  at: at(day),
  amount,
  unit,
});
const weighIn = (day: number, kg: number) => ({ t: at(day), kg });

test('a change of dose ends a period, and each keeps to its own medication', () => {
  const periods = dosePeriods(
    [
      dose('a', 1, 2.5),
      dose('a', 8, 2.5),
      dose('b', 10, 1),
      dose('a', 15, 5),
      dose('a', 22, 5),
      dose('b', 24, 1, 'ml'),
    ],
    [weighIn(1, 90), weighIn(14, 88), weighIn(15, 87.5), weighIn(30, 86), weighIn(39, 85)],
  );
  const summary = periods.map((period) => [
    `${period.medicationId} ${period.amount} ${period.unit}`,
    period.from,
    period.to,
    period.weighIns,
    period.changeKg,
    period.weeks,
  ]);
  expect(summary).toEqual([
    ['a 2.5 mg', at(1), at(15), 2, -2, 2],
    ['b 1 mg', at(10), at(24), 2, -0.5, 2],
    // The weigh-in on day 39 comes more than two weeks after the last dose of "a".
    ['a 5 mg', at(15), at(30), 2, -1.5, 15 / 7],
    ['b 1 ml', at(24), at(30), 1, 0, 6 / 7],
  ]);
});

test('a period without a weigh-in ends at its last dose and has no weights', () => {
  const [period] = dosePeriods([dose('a', 1, 5), dose('a', 8, 5)], [weighIn(23, 80)]);
  expect(period).toMatchObject({ to: at(8), weeks: 1, weighIns: 0 });
  expect(period?.firstWeight ?? period?.lastWeight ?? period?.changeKg).toBeUndefined();
});

test('weigh-ins after the last dose count for two of its usual gaps', () => {
  const tablets = Array.from({ length: 91 }, (_, day) => dose('tablet', 1 + day, 7));
  const pens = [92, 99, 106].map((day) => dose('pen', day, 0.25));
  const weighIns = [weighIn(1, 90), weighIn(85, 89.2), weighIn(92, 89), weighIn(105, 87.1)];
  const [tablet, pen] = dosePeriods([...tablets, ...pens], weighIns);
  expect(tablet).toMatchObject({ to: at(92), weeks: 13, weighIns: 3, changeKg: -1 });
  expect(pen).toMatchObject({ from: at(92), weighIns: 2 });
  const single = dosePeriods([dose('pen', 1, 0.25)], [weighIn(15, 88), weighIn(16, 87)]);
  expect(single).toMatchObject([{ to: at(15), weighIns: 1 }]);
});

test('a long pause belongs to no dose, and the weight of the first morning to the one begun that day', () => {
  const weekly = (from: number, count: number, amount: number) =>
    Array.from({ length: count }, (_, i) => dose('a', from + 7 * i, amount));
  const before = (day: number, hours: number, kg: number) => ({
    t: new Date(Date.parse(at(day)) - hours * 3_600_000).toISOString(),
    kg,
  });
  const morning = (day: number, kg: number) => before(day, 1, kg);
  const spans = (doses: ReturnType<typeof weekly>, weighIns: ReturnType<typeof morning>[]) =>
    dosePeriods(doses, weighIns).map(({ from, to, firstWeight, lastWeight }) => [
      from,
      to,
      firstWeight?.kg,
      lastWeight?.kg,
    ]);
  const weighIns = [
    before(1, 12, 91),
    morning(1, 90),
    morning(15, 88),
    morning(29, 86),
    morning(80, 91),
    morning(129, 93),
  ];
  const spring = [...weekly(1, 4, 2.5), dose('a', 29, 5)];
  for (const amount of [5, 2.5]) {
    expect(spans([...spring, ...weekly(129, 2, amount)], weighIns)).toEqual([
      [at(1), at(29), 90, 86],
      [at(29), at(29), 86, 86],
      [at(129), at(136), 93, 93],
    ]);
  }
  const monthsApart = [1, 91, 181].map((day) => dose('b', day, 60));
  expect(spans(monthsApart, [])).toEqual([[at(1), at(181), undefined, undefined]]);
});
