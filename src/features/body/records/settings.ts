/*
 * Translates body settings between their typed form and the fields that are synced, with one table
 * giving the column and the check for each setting. bodySettingsFields goes outwards and throws on
 * a value that breaks its rule, whereas resolveBodySettings comes back in and falls back to
 * defaults. RULES is typed over all keys of BodySettings, so a new setting does not compile until
 * it has a rule.
 */
import type { WireFields } from '@/data/sync';
import { isOneOf } from '@/data/values';
import {
  isValidHeightCm,
  isValidWeightKg,
  LENGTH_UNITS,
  type LengthUnit,
  WEIGHT_UNITS,
  type WeightUnit,
} from './units';

export const SEXES = ['female', 'male'] as const;
export type Sex = (typeof SEXES)[number];

export type BodySettings = {
  heightCm: number | null;
  /** Chooses the formulas of the estimates. */
  sex: Sex | null;
  goalWeightKg: number | null;
  startWeightKg: number | null;
  weightUnit: WeightUnit;
  lengthUnit: LengthUnit;
  scanEnabled: boolean;
};

export const DEFAULT_BODY_SETTINGS: Readonly<BodySettings> = Object.freeze({
  heightCm: null,
  sex: null,
  goalWeightKg: null,
  startWeightKg: null,
  weightUnit: 'kg',
  lengthUnit: 'cm',
  scanEnabled: false,
});

/** Of exactly the settings that the patch names. Null clears those that may be unset. */
export const bodySettingsFields = (patch: Partial<BodySettings>): WireFields => {
  const fields: WireFields = {};
  for (const name of NAMES) {
    const given = patch[name];
    // Undefined means untouched and leaves the column out of the result. Null goes on, as a wish
    // to clear.
    if (given === undefined) continue;
    const value = name === 'scanEnabled' ? given === true : given;
    const { column, accepts } = RULES[name];
    // Only a setting whose default is null can be cleared: a null heightCm skips the check, a null
    // weightUnit still has to pass its rule.
    const clears = value === null && DEFAULT_BODY_SETTINGS[name] === null;
    if (!clears && !accepts(value)) throw new Error('body.settings_invalid');
    fields[column] = value;
  }
  return fields;
};

/** A stored value that breaks its rule reads as the default. */
export const resolveBodySettings = (fields: Readonly<WireFields>): BodySettings =>
  Object.fromEntries(
    NAMES.map((name) => {
      const { column, accepts } = RULES[name];
      // A cleared height comes back as null, fails its check and so reads as null again, through
      // the default.
      return [name, accepts(fields[column]) ? fields[column] : DEFAULT_BODY_SETTINGS[name]];
    }),
  ) as BodySettings;

const RULES: Record<keyof BodySettings, { column: string; accepts: (value: unknown) => boolean }> =
  {
    heightCm: { column: 'height_cm', accepts: isValidHeightCm },
    sex: { column: 'sex', accepts: (value) => isOneOf(SEXES, value) },
    goalWeightKg: { column: 'goal_weight_kg', accepts: isValidWeightKg },
    startWeightKg: { column: 'start_weight_kg', accepts: isValidWeightKg },
    weightUnit: { column: 'weight_unit', accepts: (value) => isOneOf(WEIGHT_UNITS, value) },
    lengthUnit: { column: 'length_unit', accepts: (value) => isOneOf(LENGTH_UNITS, value) },
    scanEnabled: { column: 'scan_enabled', accepts: (value) => typeof value === 'boolean' },
  };

const NAMES = Object.keys(RULES) as (keyof BodySettings)[];
