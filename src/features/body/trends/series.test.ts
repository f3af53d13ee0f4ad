import { afterEach, expect, it, vi } from 'vitest';
import { DAY_MS } from '@/platform/time';
import type { ScaleMetric, ScanSession } from '../records';
import { compositionOf, historyRows, sideDifference } from '../report/composition';
import { type CompositionReading, estimateSourceId } from '../scale/estimates';
import { listMeasurements, listWeightEntries } from '../store';
import { openBody, SCAN } from '../test-body';
import {
  dayOfReading,
  latestScaleNumbers,
  metricsWithData,
  pointsInRange,
  sizePoints,
  trendChanges,
  trendPoints,
} from './series';

const NOW = new Date('2026-06-01T08:00:00Z');
afterEach(() => void vi.unstubAllEnvs());

const ago = (days: number) => new Date(+NOW - days * DAY_MS).toISOString();
const reading = (
  days: number,
  value: number,
  metric: ScaleMetric = 'muscle_kg',
): CompositionReading => ({
  id: `${metric} ${value}`,
  metric,
  value,
  measuredAt: ago(days),
  source: 'manual',
});
const scan = (days: number, rest: Partial<ScanSession> = {}): ScanSession => ({
  ...SCAN,
  id: `scan ${days}`,
  measuredAt: ago(days),
  localDate: '2026-06-01',
  note: null,
  ...rest,
});

it.each<[ages: number[], since30: number | null, since90: number | null]>([
  [[24], null, null],
  [[25], 25, null],
  [[28, 56, 84], 28, 84],
  [[7, 14, 21, 28, 35], 28, null],
  [[20, 60], 60, null],
  [[61, 74], null, null],
  [[75], null, 75],
  [[60, 120], 60, 120],
  [[180], null, 180],
  [[181], null, null],
])(
  'of readings %j days old, takes the one nearest to 30 and to 90 days',
  (ages, since30, since90) => {
    const points = [reading(0, 0), ...ages.map((age) => reading(age, -age))];
    expect(trendChanges(points)).toMatchObject({ sincePrevious: ages[0], since30, since90 });
  },
);

it('keeps both ends of a range, and nothing of the future', () => {
  const points = [-1, 0, 30, 30.01].map((days) => reading(days, days));
  expect(pointsInRange(points, 'm1', NOW).map(({ value }) => value)).toEqual([30, 0]);
});

it('shows water once, no impedance, and an estimate over a reading of its instant', () => {
  const readings = [
    reading(0, 36, 'water_kg'),
    reading(9, 45, 'water_pct'),
    reading(0, 512, 'impedance_ohm'),
    reading(1, 35, 'body_fat_pct'),
    reading(1, 36.5, 'body_fat_pct'),
    reading(5, 38, 'body_fat_pct'),
  ];
  expect(latestScaleNumbers(readings).map(({ value }) => value)).toEqual([36.5, 45]);
  expect(metricsWithData([], readings.slice(0, 1), 165)).toEqual(['water_kg']);
  expect(['bia:r1|lean_kg', 'tape:r1'].map(estimateSourceId)).toEqual(['r1', null]);
});

it('takes the mean of the arms that a scan saw', () => {
  const oneArm = { ...SCAN.circumferencesCm, armRight: null };
  const sessions = [scan(0), scan(7, { circumferencesCm: oneArm })];
  expect(sizePoints('arm_cm', 'scan', [], sessions).map(({ value }) => value)).toEqual([32, 32.5]);
  expect([sideDifference(30, 30.5), sideDifference(30, 33)?.cm, sideDifference(0, 30)]).toEqual([
    { cm: 0, pct: 0 },
    3,
    null,
  ]);
});

it('names the day on which somebody was weighed, wherever they have flown since', () => {
  vi.stubEnv('TZ', 'Asia/Tehran');
  const phone = openBody();
  phone.now = '2026-06-01T03:30:00.000Z';
  phone.service.logWeight(80);
  phone.service.logMeasurement({ waist: 90 });
  vi.stubEnv('TZ', 'America/Toronto');
  const points = [
    ...trendPoints('weight', listWeightEntries(phone.db), [], null),
    ...sizePoints('waist_cm', 'tape', listMeasurements(phone.db), [scan(0)]),
  ];
  expect(points.map(dayOfReading)).toEqual(['2026-06-01', '2026-06-01']);
});

it('compares no scan with one that had no weight', () => {
  const sessions = [scan(0, { weightKg: 78 }), scan(7, { weightKg: null }), scan(14)];
  const rows = historyRows(sessions, (session) => compositionOf(session, 'female', null));
  expect(rows.map(({ total }) => total)).toEqual([
    { value: 80, vsBaseline: null, vsPrevious: null },
    { value: null, vsBaseline: null, vsPrevious: null },
    { value: 78, vsBaseline: -2, vsPrevious: null },
  ]);
  expect(rows[1]?.composition).toEqual({ bmi: null, fat: null, fatUnavailable: 'no_method' });
});
