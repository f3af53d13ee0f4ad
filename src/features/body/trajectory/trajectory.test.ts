import { afterEach, expect, it, vi } from 'vitest';
import { openMedication, PEN, taken } from '@/features/medication/test-medication';
import { createSymptomsService } from '@/features/symptoms/service';
import { DAY_MS } from '@/platform/time';
import { listWeightEntries } from '../store';
import { openBody } from '../test-body';
import { weighInsOf, weightTrendOf } from '../weights/chart';
import { readingDelta, trendDelta } from './facts';
import { overlayDays, readOverlayDays, summarizeOverlay } from './overlay';
import { daysAhead, fitTrend, projectToGoal, stillAhead } from './projection';

const NOW = Date.parse('2026-06-01T08:00:00Z');
afterEach(() => void vi.unstubAllEnvs());

/** Pairs of days before now and a value. */
const series = (...points: [number, number][]) =>
  points.map(([days, value]) => ({ key: `${days}`, t: NOW - days * DAY_MS, value }));

it('continues five weekly weigh-ins to the goal, in a band of their own scatter', () => {
  const phone = openBody();
  [90.4, 89.2, 89, 87.8, 87.6].forEach((kg, week) => {
    phone.now = new Date(NOW - (4 - week) * 7 * DAY_MS).toISOString();
    phone.service.logWeight(kg);
  });
  const entries = listWeightEntries(phone.db);
  const fit = fitTrend(weighInsOf(entries), weightTrendOf(entries) ?? [], NOW);
  expect(projectToGoal(fit, 85, 90.4)).toMatchObject({
    days: expect.closeTo(37, 0),
    end: { value: 85 },
    endHalfKg: expect.closeTo(1.7, 1),
  });
});

const FALLING = series([14, 80.7], [10, 80.5], [4, 80.2], [0, 80]);
const STEADY = series([14, 80.1], [10, 80], [4, 80], [0, 80]);

it.each([
  ['no_goal', FALLING.slice(1), null, 90],
  ['too_little', FALLING.slice(1), 70, 90],
  ['too_little', series([13.9, 81], [10, 80.5], [4, 80.2], [0, 80], [-1, 79]), 70, 90],
  ['at_goal', FALLING, 79.96, 90],
  ['past_goal', FALLING, 82, 90],
  ['past_goal', STEADY, 82, 90],
  ['no_direction', STEADY, 70, 90],
  ['away', FALLING, 85, 78],
  ['away', FALLING, 85, null],
])('draws no line: %s', (reason, points, goal, start) => {
  const fit = fitTrend(points, points, NOW);
  expect(projectToGoal(fit, goal, start)).toEqual({ kind: 'none', reason });
});

it('runs twelve weeks at most, and never ends before now', () => {
  const fit = fitTrend(FALLING, FALLING, NOW);
  expect(projectToGoal(fit, 70, 90)).toMatchObject({
    days: 84,
    reachesGoal: false,
    end: { value: expect.closeTo(75.8) },
  });
  const twoDays = projectToGoal(fit, 79.9, 90);
  expect([1, 3].map((days) => stillAhead(twoDays, NOW + days * DAY_MS).kind)).toEqual([
    'projection',
    'none',
  ]);
});

it.each([
  [0, 20],
  [12, 8],
  [19.8, 1],
])('counts the days ahead from today, %i days after the last weigh-in', (since, days) => {
  const line = projectToGoal(fitTrend(FALLING, FALLING, NOW), 79, 90);
  if (line.kind !== 'projection') throw new Error(line.reason);
  expect(daysAhead(line, NOW + since * DAY_MS)).toBe(days);
});

it('tells changes of a fortnight only where the data reach that far', () => {
  expect(trendDelta(series([21, 84], [7, 82], [0, 81]), NOW)).toBe(-2);
  expect(trendDelta(series([13, 84], [0, 81]), NOW)).toBeNull();
  expect(trendDelta(series([20, 84], [14, 81]), NOW)).toBeNull();
  expect(readingDelta(series([17, 50], [15, 51], [2, 53]), NOW)).toBe(3);
  expect(readingDelta(series([19, 50], [0, 53]), NOW)).toBeNull();
});

it('averages over the days that have something', () => {
  const days = overlayDays(['2026-05-30', '2026-05-31', '2026-06-01'], {
    doseDates: ['2026-05-31', '2026-05-31'],
    symptomDates: [],
    protein: [
      { localDate: '2026-05-30', proteinG: 0 },
      { localDate: '2026-06-01', proteinG: 90 },
    ],
    water: [250, 350].map((amountMl) => ({ localDate: '2026-06-01', amountMl })),
    settings: { waterGoalMl: null, waterUnit: 'ml' },
  });
  expect(summarizeOverlay(days)).toMatchObject({
    doseDays: 1,
    avgProteinG: 45,
    waterDays: 1,
    avgWaterGlasses: 2.4,
  });
});

it('places doses by the days of the phone, and takes no mood for a symptom', () => {
  vi.stubEnv('TZ', 'Asia/Tehran');
  const { db, newId, clock } = openBody();
  const { service: medication } = openMedication({ db, newId });
  const id = medication.createMedication(PEN);
  for (const at of [
    '2026-05-18T20:29:00.000Z',
    '2026-05-19T20:00:00.000Z',
    clock().toISOString(),
  ]) {
    medication.logDose(taken(id, null, at));
  }
  const { createCheckin } = createSymptomsService({ db, newId, clock, onLocalChange: () => {} });
  const checkin = { mood: null, customScores: [], notes: '' };
  createCheckin({ ...checkin, loggedAt: '2026-05-30T08:00:00Z', scores: { energy: 7, nausea: 0 } });
  createCheckin({ ...checkin, loggedAt: '2026-05-31T21:00:00Z', scores: { nausea: 1 } });
  const days = readOverlayDays(db, clock());
  const datesWith = (flag: 'dose' | 'symptom') =>
    days.filter((day) => day[flag]).map(({ localDate }) => localDate);
  expect([days.length, datesWith('dose')]).toEqual([14, ['2026-05-19', '2026-06-01']]);
  expect(datesWith('symptom')).toEqual(['2026-06-01']);
});
