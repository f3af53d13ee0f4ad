// A ruler works in the unit that is shown, while screens hold kilograms and centimetres.
import { snapValue } from '@/ui/pickers/steps';
import {
  clamp,
  cmToDisplay,
  displayToCm,
  displayToKg,
  HEIGHT_MAX_CM,
  HEIGHT_MIN_CM,
  kgToDisplay,
  LENGTH_MAX_CM,
  LENGTH_MIN_CM,
  type LengthUnit,
  NEUTRAL_START,
  roundTo,
  WEIGHT_MAX_KG,
  WEIGHT_MIN_KG,
  type WeightUnit,
} from '../records';

export type PickerScale = {
  unit: WeightUnit | LengthUnit;
  /** These three in the unit that is shown. */
  min: number;
  max: number;
  step: number;
  majorEvery: number;
  toDisplay: (stored: number) => number;
  toStored: (display: number) => number;
  /** A value that came from elsewhere may lie between two steps. */
  shown: (stored: number) => number;
  shownStored: (stored: number) => number;
  sameShown: (one: number, other: number) => boolean;
  /** Stored; for a picker that has nothing better to begin with. */
  start: number;
};

export const weightScale = (unit: WeightUnit): PickerScale =>
  buildScale({
    unit,
    bounds: [WEIGHT_MIN_KG, WEIGHT_MAX_KG],
    toDisplay: (kg) => kgToDisplay(kg, unit),
    fromDisplay: (value) => displayToKg(value, unit),
    ...(unit === 'lb' ? { step: 0.2, majorEvery: 5 } : { step: 0.1, majorEvery: 10 }),
    neutral: NEUTRAL_START.weightKg,
  });

export const heightScale = (unit: LengthUnit): PickerScale =>
  buildScale({
    ...inLengthUnit(unit),
    bounds: [HEIGHT_MIN_CM, HEIGHT_MAX_CM],
    step: 0.5,
    neutral: NEUTRAL_START.heightCm,
  });

export const circumferenceScale = (unit: LengthUnit): PickerScale =>
  buildScale({
    ...inLengthUnit(unit),
    bounds: [LENGTH_MIN_CM, LENGTH_MAX_CM],
    step: unit === 'in' ? 0.25 : 0.5,
  });

/**
 * What to store for a picker that holds `held`. A value that was not moved stays as it is, so that it
 * never drifts by a change of units; a moved one is exactly what the picker showed.
 */
export const valueToSave = (scale: PickerScale, held: number, stored: number | null): number =>
  stored !== null && scale.sameShown(held, stored) ? stored : scale.shownStored(held);

type Plan = Pick<PickerScale, 'unit' | 'step' | 'majorEvery' | 'toDisplay'> & {
  bounds: readonly [number, number];
  fromDisplay: (display: number) => number;
  neutral?: number;
};

const inLengthUnit = (unit: LengthUnit) => ({
  unit,
  majorEvery: unit === 'in' ? 4 : 10,
  toDisplay: (cm: number) => cmToDisplay(cm, unit),
  fromDisplay: (value: number) => displayToCm(value, unit),
});

/** Lets an exact multiple count as one after a division. */
const TOLERANCE = 1e-9;
const NEAR_A_STEP = 0.01 + TOLERANCE;

const buildScale = ({ bounds: [low, high], fromDisplay, neutral, ...plan }: Plan): PickerScale => {
  const { step, majorEvery, toDisplay } = plan;
  const round = (value: number) => roundTo(value, String(step).split('.')[1]?.length ?? 0);
  const major = step * majorEvery;
  const min = round(Math.ceil(toDisplay(low) / major - TOLERANCE) * major);
  const max = round(Math.floor(toDisplay(high) / step + TOLERANCE) * step);
  const snap = (display: number) => snapValue(display, min, max, step);
  const toStored = (display: number) => clamp(fromDisplay(display), low, high);
  const shown = (stored: number) => {
    const rounded = round(toDisplay(stored));
    const snapped = snap(rounded);
    return Math.abs(rounded - snapped) <= NEAR_A_STEP ? snapped : clamp(rounded, min, max);
  };
  return {
    ...plan,
    min,
    max,
    toStored,
    shown,
    shownStored: (stored) => toStored(shown(stored)),
    sameShown: (one, other) => shown(one) === shown(other),
    start: toStored(neutral === undefined ? min : snap(toDisplay(neutral))),
  };
};
