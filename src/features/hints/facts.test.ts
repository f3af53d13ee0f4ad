/*
 * Checks the pure parts of the hints: how a dose is told, which facts justify a request, how the
 * prewritten lines rotate and where a long text is cut. The facts cases start from one input that
 * knows nothing and change only the fields under test.
 */
import { expect, test } from 'vitest';
import { tidyText } from './api';
import { prewrittenHintFor } from './daily';
import { buildFacts, type FactsInput, isEmptyFacts } from './facts';

const NOTHING: FactsInput = {
  today: '2026-03-30',
  lastDose: null,
  waterGlasses: null,
  food: null,
  symptoms: [],
  sleepMinutes: null,
  nightSounds: null,
  lateDinnerFrom: null,
  workout: false,
};

// The second and third rows stand on both sides of the limit: 60 days are still told, while 61
// drop the days and the type together.
test.each<[NonNullable<FactsInput['lastDose']>, number | null, string | null]>([
  [{ localDate: '2026-03-30', form: 'oral', recurrence: { kind: 'daily' } }, 0, 'daily_tablet'],
  [{ localDate: '2026-01-29', form: 'injectable', recurrence: null }, 60, 'other'],
  [{ localDate: '2026-01-28', form: 'injectable', recurrence: { kind: 'daily' } }, null, null],
])('the last dose %j is told as %s days, %s', (lastDose, days_since_dose, med_type) => {
  expect(buildFacts({ ...NOTHING, lastDose })).toMatchObject({ days_since_dose, med_type });
});

test('a day without a workout, or with nothing but a mood, is not worth a request', () => {
  const isEmpty = (input: Partial<FactsInput>) =>
    isEmptyFacts(buildFacts({ ...NOTHING, ...input }));
  expect(isEmpty({ symptoms: [{ key: 'mood', score: 10 }] })).toBe(true);
  expect(isEmpty({ workout: true })).toBe(false);
  // Zero sounds mean a night that was listened to, so the snore fact is false and not null, which
  // is enough for a request.
  expect(isEmpty({ nightSounds: 0 })).toBe(false);
});

test('the prewritten hints take turns by the date', () => {
  // The day before the epoch has number -1, which `at` takes as the last entry.
  expect(['1969-12-31', '2026-01-01'].map(prewrittenHintFor)).toEqual([
    'hints.prewritten.kind',
    'hints.prewritten.shortWalk',
  ]);
});

test('a long text ends after a word', () => {
  expect(tidyText(' one\ntwo three four', 15)).toBe('one two three…');
});
