// Masses are stored in kilograms and lengths in centimetres. Pounds and inches are only shown.

export const KG_PER_LB = 0.45359237;
export const CM_PER_IN = 2.54;

export const WEIGHT_MIN_KG = 20;
export const WEIGHT_MAX_KG = 400;
export const LENGTH_MIN_CM = 10;
export const LENGTH_MAX_CM = 300;
export const HEIGHT_MIN_CM = 50;
export const HEIGHT_MAX_CM = 272;
/** Where a ruler begins that has nothing better. */
export const NEUTRAL_START = { weightKg: 70, heightCm: 170 };

export const WEIGHT_UNITS = ['kg', 'lb'] as const;
export const LENGTH_UNITS = ['cm', 'in'] as const;
export type WeightUnit = (typeof WEIGHT_UNITS)[number];
export type LengthUnit = (typeof LENGTH_UNITS)[number];

export const isFiniteNumber = (value: unknown): value is number => Number.isFinite(value);

export const isWithin = (value: unknown, min: number, max: number): value is number =>
  isFiniteNumber(value) && value >= min && value <= max;

export const isValidWeightKg = (value: unknown): value is number =>
  isWithin(value, WEIGHT_MIN_KG, WEIGHT_MAX_KG);

export const isValidLengthCm = (value: unknown): value is number =>
  isWithin(value, LENGTH_MIN_CM, LENGTH_MAX_CM);

export const isValidHeightCm = (value: unknown): value is number =>
  isWithin(value, HEIGHT_MIN_CM, HEIGHT_MAX_CM);

export const kgToDisplay = (kg: number, unit: WeightUnit): number =>
  unit === 'lb' ? kg / KG_PER_LB : kg;

export const displayToKg = (value: number, unit: WeightUnit): number =>
  unit === 'lb' ? value * KG_PER_LB : value;

export const cmToDisplay = (cm: number, unit: LengthUnit): number =>
  unit === 'in' ? cm / CM_PER_IN : cm;

export const displayToCm = (value: number, unit: LengthUnit): number =>
  unit === 'in' ? value * CM_PER_IN : value;

/** Halves go up, also below zero. Adding 0 turns a negative zero into a plain one. */
export const roundTo = (value: number, decimals: number): number =>
  Math.round(value * 10 ** decimals) / 10 ** decimals + 0;

export const roundOne = (value: number): number => roundTo(value, 1);

export const clamp = (value: number, min: number, max: number): number =>
  Math.min(max, Math.max(min, value));

export const weightForBmi = (bmi: number, heightCm: number): number => bmi * (heightCm / 100) ** 2;

/** From the two half axes, by Ramanujan's first approximation. */
export const ellipsePerimeter = (a: number, b: number): number =>
  Math.PI * (3 * (a + b) - Math.sqrt((3 * a + b) * (a + 3 * b)));
