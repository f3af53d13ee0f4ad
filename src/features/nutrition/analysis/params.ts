/*
 * Turns an untyped seed into the parameters the engine calculates with, one section at a time. A
 * section that fails its checks becomes null instead of throwing, and the others stay usable. The
 * engine then refuses to analyse without cooking, units or energy, while missing daily values only
 * cost the shares.
 */
import { isObject } from '@/data/json';
import { isOneOf, isPositiveAmount } from '@/data/values';
import { HOUSEHOLD_UNITS, type HouseholdUnit, VALUE_KEYS, type ValueKey } from '../foods/detail';
import { isNutrientAmount } from '../records';
import { isReviewed } from '../targets/params';

/**
 * Adjust offers the styles in this order, and a seed must hold factors for each of them.
 */
export const COOKING_STYLES = ['diet', 'hospital', 'home', 'restaurant'] as const;

export type CookingStyle = (typeof COOKING_STYLES)[number];
/**
 * Oil multiplies the hidden fat and sodium the meal's total, but sugar works by difference: 10 g
 * in a unit at a factor of 0.35 adds 10 × (0.35 − 1) = −6.5 g.
 */
export type StyleFactors = { oil: number; sugar: number; sodium: number };
/**
 * Used for a food that has no unit weight of its own.
 */
export type UnitGrams = Record<HouseholdUnit, number>;

/** A member is null when its section is not released, not reviewed or not sound. */
export type AnalysisParams = {
  dailyValues: { values: Partial<Record<ValueKey, number>>; highSourcePct: number } | null;
  cooking: {
    defaultStyle: CookingStyle;
    styles: Record<CookingStyle, StyleFactors>;
    sugarScaledAboveG: number;
    oilVitaminEMgPerG: number;
  } | null;
  units: UnitGrams | null;
  energy: { fatKcal: number; sugarKcal: number } | null;
};

export const parseAnalysisSeed = (seed: unknown): AnalysisParams => {
  // A rejected section comes back as an empty object, so the parsers below find their members
  // undefined and answer null without a check of their own. The review test has to come first,
  // since it establishes that there is a source_url to look at.
  const section = (name: string): Section => {
    const json = isObject(seed) && seed[name];
    return isReviewed(json) && json.source_url.startsWith('https://') ? json : {};
  };
  const { fat_kcal: fatKcal, sugar_kcal: sugarKcal } = section('energy_per_g');
  return {
    dailyValues: parseDailyValues(section('daily_values')),
    cooking: parseCooking(section('cooking_styles')),
    units: allOrNothing(section('units').grams, HOUSEHOLD_UNITS, (grams) =>
      isPositiveAmount(grams) ? grams : null,
    ),
    energy:
      isPositiveAmount(fatKcal) && isPositiveAmount(sugarKcal) ? { fatKcal, sugarKcal } : null,
  };
};

/** Without daily values there is still an analysis, only no shares of them. */
export const analysisAvailable = ({ cooking, units, energy }: AnalysisParams): boolean =>
  cooking !== null && units !== null && energy !== null;

type Section = Record<string, unknown>;

/**
 * A single bad amount is left out and the rest stay; only a missing table or a bad threshold
 * rejects the section. Names outside VALUE_KEYS are ignored.
 */
const parseDailyValues = ({
  values,
  high_source_pct: highSourcePct,
}: Section): AnalysisParams['dailyValues'] => {
  if (!isObject(values) || !isPositiveAmount(highSourcePct)) return null;
  const sound = VALUE_KEYS.filter((key) => isPositiveAmount(values[key]));
  return { values: Object.fromEntries(sound.map((key) => [key, values[key]])), highSourcePct };
};

const parseCooking = (section: Section): AnalysisParams['cooking'] => {
  const {
    default: defaultStyle,
    sugar_scaled_above_g: sugarScaledAboveG,
    oil_vitamin_e_mg_per_g: oilVitaminEMgPerG,
  } = section;
  const styles = allOrNothing(section.styles, COOKING_STYLES, parseFactors);
  return styles &&
    isOneOf(COOKING_STYLES, defaultStyle) &&
    isNutrientAmount(sugarScaledAboveG) &&
    isNutrientAmount(oilVitaminEMgPerG)
    ? { defaultStyle, styles, sugarScaledAboveG, oilVitaminEMgPerG }
    : null;
};

const parseFactors = (json: unknown): StyleFactors | null => {
  if (!isObject(json)) return null;
  const { oil_factor: oil, sugar_factor: sugar, sodium_factor: sodium } = json;
  return isPositiveAmount(oil) && isPositiveAmount(sugar) && isPositiveAmount(sodium)
    ? { oil, sugar, sodium }
    : null;
};

/**
 * The result promises every name, so lookups by style or unit need no fallback. One entry that
 * parses to null therefore rejects the whole record: seven good units out of eight give null.
 */
const allOrNothing = <Name extends string, Value>(
  json: unknown,
  names: readonly Name[],
  parse: (json: unknown) => Value | null,
): Record<Name, Value> | null => {
  const pairs = names.map((name) => [name, parse(isObject(json) && json[name])]);
  return pairs.some(([, value]) => value === null) ? null : Object.fromEntries(pairs);
};
