import { createRequire } from 'node:module';
import { type CoreResult, type DoseRegimen, levelSeries, occurrences } from '@native/gelto-core-rn';
import { type BenchRow, median } from './row';

const WEEKS = 500;
const TIME_ZONE = 'Europe/Berlin';
const HOUR_MS = 3_600_000;

/** How fast the calculations answer, boundary included; rrule is the measuring stick for schedules. */
export async function coreBench(): Promise<BenchRow[]> {
  // Its two builds export in different ways; required, it is the same one however this is run.
  const { RRule, datetime }: typeof import('rrule') = createRequire(import.meta.url)('rrule');
  const ours = measure(200, () => readWeeklyDoses());
  const theirs = measure(10, () => {
    const rule = { freq: RRule.WEEKLY, count: WEEKS, tzid: TIME_ZONE };
    return new RRule({ ...rule, dtstart: datetime(2024, 1, 1, 9, 0, 0) }, true).all();
  });
  const doses = Array.from({ length: 100 }, (_, week) => ({
    at: new Date(Date.UTC(2024, 0, 1 + 7 * week)).toISOString(),
    amount: 5,
  }));
  const from = doses[0]!.at;
  const to = new Date(Date.parse(from) + 359 * 48 * HOUR_MS).toISOString();
  const level = measure(200, () =>
    expectCount(
      360,
      levelSeries(doses, { absorptionHalfLifeH: 12, eliminationHalfLifeH: 120 }, from, to, 48 * 60),
    ),
  );
  return [
    { name: `${WEEKS} weekly doses in ${TIME_ZONE}`, value: ours, unit: 'ms', limit: 1 },
    { name: 'The same by the package rrule', value: theirs, unit: 'ms' },
    { name: 'Our share of its time', value: ours / theirs, unit: '', limit: 0.1 },
    { name: 'Level of 100 doses at 360 points', value: level, unit: 'ms', limit: 2 },
  ];
}

function readWeeklyDoses(): void {
  const regimen: DoseRegimen = {
    recurrence: { kind: 'weekly', weekdays: ['mon'] },
    timeOfDay: '09:00',
    timeZone: TIME_ZONE,
    startDate: '2024-01-01',
  };
  const from = '2024-01-01T00:00:00.000Z';
  expectCount(WEEKS, occurrences(regimen, from, '2040-01-01T00:00:00.000Z', WEEKS));
}

/** A failure is quick, and would pass for speed. */
function expectCount(count: number, result: CoreResult<unknown[]>): void {
  if (!result.ok || result.value.length !== count) throw new Error('The calculation went wrong');
}

/** Milliseconds of one run, after as many runs to warm up. */
function measure(runs: number, run: () => unknown): number {
  for (let i = 0; i < runs; i++) run();
  const times = Array.from({ length: runs }, () => {
    const start = performance.now();
    run();
    return performance.now() - start;
  });
  return median(times);
}
