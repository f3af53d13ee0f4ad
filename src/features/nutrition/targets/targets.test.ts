/*
 * Checks the targets from the server's own parameter set to the final numbers, using the phone's
 * parser in between. It also covers which sets the parser refuses, and how kept parameters behave
 * through a failed refresh, a clock set back and a withdrawal.
 */
import { expect, test } from 'vitest';
import { NUTRITION_PARAMS } from '../../../../server/foods/targets';
import { openNutrition } from '../test-nutrition';
import { type TargetInputs, targetsFor } from './calculation';
import { parseReleasedSeed, type ReleasedNutritionParams } from './params';

/**
 * Aged 40 on the test's date in 2026; each row below changes only what it names.
 */
const WOMAN: TargetInputs = {
  sex: 'female',
  birthYear: 1986,
  heightCm: 170,
  activity: 'sedentary',
  weightKg: 70,
  weeklyChangeKg: 0,
};

// Each row expects energy, least and most protein, and whether the floor applied. At 70 kg, 84 to
// 112 g is 1.2 to 1.6 g per kg. The wish for -3 kg is clamped first, so it takes only 1100 kcal
// off 2642. Born in 2009 means 17, which is refused.
test.each<[Partial<TargetInputs>, unknown]>([
  [{}, [1682, 84, 112, false]],
  [{ weeklyChangeKg: -0.5 }, [1200, 84, 112, true]],
  [{ weightKg: 150 }, [2642, 87, 116, false]],
  [{ weightKg: 150, weeklyChangeKg: -3 }, [1542, 87, 116, false]],
  [{ birthYear: 2009 }, null],
])('the released parameters give a woman with %j her targets', (inputs, expected) => {
  const { params } = parseReleasedSeed(NUTRITION_PARAMS) as ReleasedNutritionParams;
  const got = targetsFor({ ...WOMAN, ...inputs }, params, new Date(2026, 5, 1));
  expect(
    got && [
      ...[got.targetKcal, got.proteinG.min, got.proteinG.max].map(Math.round),
      got.floorApplied,
    ],
  ).toEqual(expected);
});

// Each row spoils one thing in a good set. The spread is shallow, so nested objects are replaced
// whole: the weekly range still has its three numbers and fails on its order alone.
test.each([
  { released: false },
  { reviewed_by: 'TODO(owner)' },
  { source_url: '' },
  { bmr: { ...NUTRITION_PARAMS.bmr, method: 'other' } },
  { activity_multipliers: { ...NUTRITION_PARAMS.activity_multipliers, very_active: '1.9' } },
  { weekly_change_kg: { min: 1, max: 0, aggressive_from: 0 } },
  { fiber_g: [38, 25] },
])('no parameters are taken from a set with %j', (fields) => {
  expect(parseReleasedSeed({ ...NUTRITION_PARAMS, ...fields })).toBeNull();
});

// The steps build on each other through one database, so their order matters.
test('the parameters outlast a failure and a wrong clock, but not their withdrawal', async () => {
  let answer: unknown = { params: NUTRITION_PARAMS };
  const phone = openNutrition(async () =>
    answer ? Response.json(answer) : Promise.reject(new Error('offline')),
  );
  const { refreshParams, releasedParams } = phone.service;
  expect([await refreshParams(), await refreshParams()]).toEqual(['updated', 'fresh']);
  // Earlier than the first fetch. The kept document must not count as fresh now, so the refresh
  // tries the server and fails.
  phone.now = '2020-01-01T00:00:00.000Z';
  answer = null;
  expect([await refreshParams(), releasedParams()?.sourceUrl]).toEqual([
    'unavailable',
    NUTRITION_PARAMS.source_url,
  ]);
  answer = { params: null };
  expect([await refreshParams(), releasedParams()]).toEqual(['absent', null]);
});
