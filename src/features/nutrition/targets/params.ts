/*
 * Fetches, keeps and checks the released parameters behind the nutrition targets. `refreshParams`
 * updates the kept document, and `readReleasedParams` parses it anew at each reading, so a
 * document that fails the checks yields null even though it is stored. The parser converts the
 * server's snake case into the calculation's own shape and accepts a set only as a whole.
 */
import type { NutritionParams } from '@native/gelto-core-rn';
import type { Database } from '@/data/database';
import { isObject } from '@/data/json';
import {
  type RefreshStatus,
  type ReleaseContext,
  type ReleasedDocument,
  readReleased,
  refreshReleased,
} from '@/data/released-document';
import { presentText, snakeCase } from '../foods/text';

export const PARAMS_PATH = '/v1/catalog/nutrition-params';

export type ReleasedNutritionParams = {
  params: NutritionParams;
  sourceUrl: string;
  sourceDate: string;
};

/** Never fails: whatever goes wrong keeps the parameters there are. */
export const refreshParams = async (
  context: ReleaseContext,
  force = false,
): Promise<RefreshStatus> => {
  // A withdrawal arrives as a valid document with `params: null`, so the refresh reports
  // "updated". The document is read back to tell that case apart and report "absent"; other
  // statuses pass through.
  const status = await refreshReleased(context, PARAMS, force);
  const answer = status === 'updated' && readReleased(context.db, PARAMS);
  return isObject(answer) && answer.params === null ? 'absent' : status;
};

export const readReleasedParams = (db: Database): ReleasedNutritionParams | null =>
  parseReleasedParams(readReleased(db, PARAMS));

/**
 * Anything but an object passes `false` on, which the check for a reviewed set turns into null.
 */
export const parseReleasedParams = (answer: unknown): ReleasedNutritionParams | null =>
  parseReleasedSeed(isObject(answer) && answer.params);

/** All or nothing: no target is computed from a set that is incomplete or was not reviewed. */
export const parseReleasedSeed = (set: unknown): ReleasedNutritionParams | null => {
  // The coefficients below belong to this one formula, so a set for another method is refused
  // rather than put into it.
  if (!isReviewed(set) || !isObject(set.bmr) || set.bmr.method !== 'mifflin_st_jeor') return null;
  // Shared by all calls of `numbers`: one bad value clears it for good, while the object is still
  // built to the end. Until it is checked, the number types below are only a promise.
  let complete = true;
  /** The named numbers of an object, which holds them under the same names in snake case. */
  const numbers = <Name extends string>(json: unknown, ...names: Name[]) =>
    Object.fromEntries(
      names.map((name) => {
        // `weightCoef` is read from `weight_coef`. Text is not converted, so "1.9" makes the set
        // incomplete.
        const value = isObject(json) ? json[snakeCase(name)] : null;
        complete &&= Number.isFinite(value);
        return [name, value];
      }),
    ) as Record<Name, number>;

  const params: NutritionParams = {
    bmr: {
      ...numbers(set.bmr, 'weightCoef', 'heightCoef', 'ageCoef'),
      sexOffset: numbers(set.bmr.sex_offset, 'male', 'female'),
    },
    activityMultipliers: numbers(
      set.activity_multipliers,
      'sedentary',
      'light',
      'moderate',
      'active',
      'veryActive',
    ),
    ...numbers(set, 'energyPerKgChangeKcal'),
    weeklyChangeKg: numbers(set.weekly_change_kg, 'min', 'max', 'aggressiveFrom'),
    calorieFloorKcal: numbers(set.calorie_floor_kcal, 'male', 'female'),
    proteinGPerKg: numbers(set.protein_g_per_kg, 'min', 'max'),
    macroSplitPct: numbers(set.macro_split_pct, 'carbs', 'fat'),
    fiberG: numbers(set.fiber_g, 'male', 'female'),
    energyPerG: numbers(set.energy_per_g, 'protein', 'carbs', 'fat'),
  };
  // Reversed bounds are complete numbers, yet clamping needs them in order. Equal bounds pass.
  if (!complete || params.weeklyChangeKg.min > params.weeklyChangeKg.max) return null;
  // The source's address was required above; its date is optional and becomes an empty text.
  return { params, sourceUrl: set.source_url, sourceDate: presentText(set.source_date) ?? '' };
};

/** Released, with a source and a reviewer, and with no place left that waits to be filled in. */
export const isReviewed = (
  json: unknown,
): json is Record<string, unknown> & { source_url: string } =>
  isObject(json) &&
  json.released === true &&
  presentText(json.source_url) !== null &&
  presentText(json.reviewed_by) !== null &&
  !JSON.stringify(json).includes('TODO(owner)');

/**
 * Reading and refreshing share this description, so both work on the same table.
 */
const PARAMS: ReleasedDocument = {
  table: 'nutrition_params_cache',
  path: PARAMS_PATH,
  notFound: 'absent',
};
