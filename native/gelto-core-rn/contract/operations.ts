import { type Kind, list, optional, real, text, u32, type ValueOf } from './kinds';
import * as records from './records';

export const CONTRACT_VERSION = 30;

export type Operation = {
  /** The operation's name in the library's entry table. */
  readonly entry: string;
  readonly args: readonly Kind[];
  readonly result: Kind;
  /** Whether it may end with a `CoreError` in place of a result. */
  readonly fails: boolean;
};

/** Every operation of the library, in the order in which the interface check goes through them. */
export const OPERATIONS = {
  bmi: operation('bmi', [real, real], real),
  bmiCategory: operation('bmi_category', [real, list(records.BmiCategoryRange)], optional(text)),
  bodyFatEstimate: operation(
    'body_fat_estimate',
    [records.Sex, real, records.BodyMeasurements, optional(real), records.BodyFatParams],
    records.FatEstimate,
  ),
  bodyTrend: operation('body_trend', [list(records.WeightPoint), real], list(records.TrendPoint)),
  companionCare: operation(
    'companion_care',
    [list(records.CareEvent), text, u32],
    records.CareState,
  ),
  dosePeriods: operation(
    'dose_periods',
    [list(records.TakenDose), list(records.WeightPoint)],
    list(records.DosePeriod),
  ),
  gamificationBadges: operation(
    'gamification_badges',
    [list(records.ActivityDay), list(records.BadgeDefinition), list(text)],
    list(text),
  ),
  gamificationStreaks: operation(
    'gamification_streaks',
    [list(records.ActivityDay), text, records.StreakParams],
    records.Streaks,
  ),
  levelSeries: operation(
    'level_series',
    [list(records.PkDose), records.PkParams, text, text, u32],
    list(records.LevelPoint),
  ),
  matchLogs: operation('match_logs', [list(text), list(records.LogRef), text], records.MatchedLogs),
  nextDose: operation('next_dose', [records.DoseRegimen, text], text),
  normalizeSearch: operation('normalize_search', [text], text, { fails: false }),
  nutritionTargets: operation(
    'nutrition_targets',
    [records.NutritionProfile, records.NutritionGoal, records.NutritionParams],
    records.NutritionTargets,
  ),
  occurrences: operation('occurrences', [records.DoseRegimen, text, text, u32], list(text)),
  progress: operation('progress', [real, real, real], records.Progress),
};

export type OperationName = keyof typeof OPERATIONS;
export type OperationEntry = (typeof OPERATIONS)[OperationName]['entry'];

/** The operations as functions over plain values: what the library offers and the bridge gives. */
export type CoreOperations = {
  readonly [N in OperationName]: (
    ...args: ArgsOf<(typeof OPERATIONS)[N]['args']>
  ) => ValueOf<(typeof OPERATIONS)[N]['result']>;
};

type ArgsOf<A extends readonly Kind[]> = { -readonly [I in keyof A]: ValueOf<A[I]> };

function operation<const E extends string, const A extends readonly Kind[], R extends Kind>(
  entry: E,
  args: A,
  result: R,
  { fails = true } = {},
) {
  return { entry, args, result, fails };
}
