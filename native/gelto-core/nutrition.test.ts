import { expect, test } from 'vitest';
import type { NutritionParams, NutritionProfile } from '../gelto-core-rn/contract/records';
import { nutritionTargets } from './nutrition';

const params: NutritionParams = {
  bmr: { weightCoef: 10, heightCoef: 6.25, ageCoef: -5, sexOffset: { male: 5, female: -161 } },
  activityMultipliers: {
    sedentary: 1.2,
    light: 1.375,
    moderate: 1.5,
    active: 1.7,
    veryActive: 1.9,
  },
  energyPerKgChangeKcal: 7700,
  weeklyChangeKg: { min: -1, max: 0.5, aggressiveFrom: -0.75 },
  calorieFloorKcal: { male: 1500, female: 1200 },
  proteinGPerKg: { min: 1.2, max: 1.6 },
  macroSplitPct: { carbs: 45, fat: 30 },
  fiberG: { male: 38, female: 25 },
  energyPerG: { protein: 4, carbs: 4, fat: 9 },
};
const woman: NutritionProfile = {
  sex: 'Female',
  ageYears: 40,
  heightCm: 160,
  weightKg: 80,
  activity: 'Moderate',
};

test('targets follow from the body, the activity and the pace', () => {
  expect(nutritionTargets(woman, { weeklyChangeKg: -0.5 }, params)).toEqual({
    bmrKcal: 1439,
    tdeeKcal: 2158.5,
    targetKcal: 1608.5,
    floorApplied: false,
    aggressive: false,
    proteinG: { min: expect.closeTo(76.8), max: expect.closeTo(102.4) },
    carbsG: expect.closeTo(180.956, 3),
    fatG: expect.closeTo(53.617, 3),
    fiberG: 25,
  });
});

test('a fast pace is lifted to the lowest target and marked', () => {
  const targets = nutritionTargets(woman, { weeklyChangeKg: -1 }, params);
  expect(targets).toMatchObject({ targetKcal: 1200, floorApplied: true, aggressive: true });
  expect(targets.carbsG).toBe(135);
  expect(nutritionTargets(woman, { weeklyChangeKg: 0.75 }, params).aggressive).toBe(true);
});

test('protein counts the whole weight only up to a BMI of 25', () => {
  const proteinAt = (weightKg: number) =>
    nutritionTargets({ ...woman, heightCm: 170, weightKg }, { weeklyChangeKg: 0 }, params).proteinG;
  expect(proteinAt(70)).toEqual({ min: 84, max: 112 });
  expect(proteinAt(150)).toEqual({ min: expect.closeTo(86.7), max: expect.closeTo(115.6) });
});

test('somebody underweight gets no deficit, and a child no targets', () => {
  const light = nutritionTargets({ ...woman, weightKg: 47 }, { weeklyChangeKg: -0.2 }, params);
  expect(light).toMatchObject({ targetKcal: light.tdeeKcal, floorApplied: true });
  expect(() =>
    nutritionTargets({ ...woman, ageYears: 17 }, { weeklyChangeKg: 0 }, params),
  ).toThrow();
});
