import type { NutritionSettings, WaterUnit } from './settings';

// Amounts are stored in millilitres. Ounces exist only on the screen.

export const GLASS_ML = 250;
export const ML_PER_OZ = 29.5735;

export const QUICK_ADDS = [
  { key: 'sip', ml: 50 },
  { key: 'glass', ml: GLASS_ML },
  { key: 'bottle', ml: 500 },
  { key: 'large', ml: 750 },
] as const;

export type Vessel = (typeof QUICK_ADDS)[number]['key'];

/** In the unit that is shown. */
export type AmountGrid = { min: number; max: number; step: number };
export type GlassFill = { full: number; partial: number };
/** `goal` is that of the day in glasses, if there is one. */
export type DayGlasses = GlassFill & { goal: number | null };
export type GoalRing = { fraction: number; reached: boolean };
export type HeatLevel = 0 | 1 | 2 | 3 | 4;

export const toDisplayAmount = (ml: number, unit: WaterUnit): number =>
  Math.round(ml / ML_PER_UNIT[unit]);

export const fromDisplayAmount = (amount: number, unit: WaterUnit): number =>
  Math.round(amount * ML_PER_UNIT[unit]);

/** Rounded inwards, so that every value between them is an allowed number of millilitres. */
export const displayBounds = (minMl: number, maxMl: number, unit: WaterUnit) =>
  unit === 'ml'
    ? { min: minMl, max: maxMl }
    : { min: Math.max(1, Math.ceil(minMl / ML_PER_OZ)), max: Math.floor(maxMl / ML_PER_OZ) };

export const amountGrid = (
  minMl: number,
  maxMl: number,
  unit: WaterUnit,
  stepMl: number,
): AmountGrid => {
  const { min, max } = displayBounds(minMl, maxMl, unit);
  const step = unit === 'ml' ? stepMl : 1;
  return { min: Math.ceil(min / step) * step, max: Math.floor(max / step) * step, step };
};

export const nearestOnGrid = (ml: number, unit: WaterUnit, grid: AmountGrid): number => {
  const steps = Math.round((toDisplayAmount(ml, unit) - grid.min) / grid.step);
  return Math.min(grid.max, Math.max(grid.min, grid.min + steps * grid.step));
};

/** What a picker was set to, and the unit that it showed then. */
export type AmountPick = { unit: WaterUnit; value: number };

/** The pick itself stays as it is, so that switching the unit there and back changes nothing. */
export const shownPick = (pick: AmountPick, unit: WaterUnit, grid: AmountGrid): number =>
  pick.unit === unit
    ? pick.value
    : nearestOnGrid(fromDisplayAmount(pick.value, pick.unit), unit, grid);

/**
 * The least that counts as a glass. One is shown as 8 oz, so 8 oz are one, also as four sips: 2 oz are
 * stored as 59 ml.
 */
export const glassMlOf = (unit: WaterUnit): number => (unit === 'oz' ? 4 * 59 : GLASS_ML);

export const glassesFor = (totalMl: number, glassMl: number = GLASS_ML): GlassFill => {
  const ml = Math.max(0, totalMl);
  const full = Math.floor(ml / glassMl);
  // In ounces the tile of a glass adds a little more than one, which begins no second.
  return { full, partial: Math.max(0, ml - full * GLASS_ML) / glassMl };
};

/** By any amounts: those of ounces may have lost some millilitres to rounding. */
export const reachesGoal = (totalMl: number, goalMl: number | null): boolean =>
  goalMl !== null && goalMl > 0 && totalMl + LOST_ML >= goalMl;

/** It rounds to 100 % or more when the goal is reached, and only then. */
export const goalShare = (totalMl: number, goalMl: number): number =>
  reachesGoal(totalMl, goalMl)
    ? Math.max(1, totalMl / goalMl)
    : Math.min(0.99, Math.max(0, totalMl / goalMl));

/**
 * What the glasses show. A goal has as many as presses of "I drank a glass" reach it, and its last one is
 * full when the goal is reached, by whichever amounts.
 */
export const dayGlasses = (
  totalMl: number,
  { waterGoalMl: goalMl, waterUnit }: Pick<NutritionSettings, 'waterGoalMl' | 'waterUnit'>,
): DayGlasses => {
  const glassMl = glassMlOf(waterUnit);
  if (goalMl === null) return { ...glassesFor(totalMl, glassMl), goal: null };
  const goal = Math.max(1, Math.ceil((goalMl - LOST_ML) / GLASS_ML));
  const ml = reachesGoal(totalMl, goalMl)
    ? Math.max(totalMl, goal * glassMl)
    : Math.min(totalMl, goal * glassMl - 1);
  return { ...glassesFor(ml, glassMl), goal };
};

export const goalRing = (totalMl: number, goalMl: number | null): GoalRing | null =>
  goalMl !== null && goalMl > 0
    ? {
        fraction: Math.min(1, goalShare(totalMl, goalMl)),
        reached: reachesGoal(totalMl, goalMl),
      }
    : null;

/** Measured against the goal, and without one against the best day. */
export const heatLevel = (totalMl: number, goalMl: number | null, largestMl: number): HeatLevel => {
  if (totalMl <= 0) return 0;
  const reference = goalMl !== null && goalMl > 0 ? goalMl : largestMl;
  if (reachesGoal(totalMl, goalMl)) return 4;
  const ratio = reference > 0 ? totalMl / reference : 1;
  return HEAT_STEPS.find(({ from }) => ratio >= from)?.level ?? 1;
};

/**
 * Two bottles of 32 oz are stored as 1 ml less than a goal of 64 oz. Amounts picked in millilitres differ
 * by 10 or more, so that none of them reaches its goal early.
 */
const LOST_ML = 9;

const ML_PER_UNIT: Record<WaterUnit, number> = { ml: 1, oz: ML_PER_OZ };

const HEAT_STEPS = [
  { from: 1, level: 4 },
  { from: 0.66, level: 3 },
  { from: 0.33, level: 2 },
] as const;
