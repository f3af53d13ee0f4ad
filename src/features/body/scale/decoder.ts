// What a smart scale sends while somebody stands on it, and what a row of such frames means.
import { isValidMetricValue, isWithin, KG_PER_LB } from '../records';

export const WEIGHT_SCALE_UUID = '181d';
export const BODY_COMPOSITION_UUID = '181b';

/** How long a settled weight waits for its impedance. */
export const BODY_MEASUREMENT_WAIT_MS = 10_000;
export const SAME_PERSON_SHARE = 0.1;

export type ScaleFrame = {
  model: 'smart_scale_2' | 'body_composition_2';
  /** What the scale's own display shows. */
  unit: keyof typeof DECAGRAMS_PER_STEP;
  weightKg: number;
  stabilized: boolean;
  loadRemoved: boolean;
  impedanceOhm: number | null;
  /** Of the scale's clock, which knows no time zone: it only tells weigh-ins apart. */
  scaleTime: string | null;
};

export type WeighInDecision =
  { kind: 'live' | 'hold' | 'final'; frame: ScaleFrame } | { kind: 'ignore' };

/** Null for whatever is no frame of these scales. */
export const decodeMiScale = (serviceUuid: string, bytes: readonly number[]): ScaleFrame | null => {
  const service = shortUuid(serviceUuid);
  const data = new DataView(Uint8Array.from(bytes).buffer);
  const frame =
    (service === BODY_COMPOSITION_UUID && bytes.length === 13 && readComposition(data)) ||
    (service === WEIGHT_SCALE_UUID && bytes.length === 10 && readWeight(data));
  return frame && isWithin(frame.weightKg, 2, 300) ? frame : null;
};

/** `held` is a settled weight that waits for its impedance. */
export const weighInStep = (held: ScaleFrame | null, frame: ScaleFrame): WeighInDecision => {
  if (frame.loadRemoved) {
    if (!held || !sendsBodyMeasurement(frame)) return { kind: 'ignore' };
    const { stabilized, weightKg, impedanceOhm } = frame;
    const completes = stabilized && impedanceOhm !== null && weightKg === held.weightKg;
    return { kind: 'final', frame: completes ? { ...held, impedanceOhm } : held };
  }
  if (!isFinalReading(frame)) return { kind: 'live', frame };
  const waits = sendsBodyMeasurement(frame) && frame.impedanceOhm === null;
  return { kind: waits ? 'hold' : 'final', frame };
};

export const isFinalReading = (frame: ScaleFrame): boolean =>
  frame.stabilized && !frame.loadRemoved;

export const sendsBodyMeasurement = (frame: ScaleFrame): boolean =>
  frame.model === 'body_composition_2';

export const looksLikeSomeoneElse = (weightKg: number, referenceKg: number | null): boolean =>
  referenceKg !== null &&
  referenceKg > 0 &&
  Math.abs(weightKg - referenceKg) > referenceKg * SAME_PERSON_SHARE;

export const shortUuid = (serviceUuid: string): string =>
  serviceUuid
    .toLowerCase()
    .replace(/^0x/, '')
    .replace(/^0000([0-9a-f]{4})-0000-1000-8000-00805f9b34fb$/, '$1');

/** Hundredths of a kilogram, so that a half is exactly a half when it is rounded. */
const DECAGRAMS_PER_STEP = { kg: 0.5, lbs: KG_PER_LB, jin: 0.5 };

const POUNDS = 1;
const HAS_IMPEDANCE = 2;
const JIN = 16;
const STABILIZED = 32;
const LOAD_REMOVED = 128;
const KILOGRAMS_BYTE = 2;

const readWeight = (data: DataView): ScaleFrame => {
  const control = data.getUint8(0);
  return {
    model: 'smart_scale_2',
    ...weightOf(data.getUint16(1, true), otherUnitOf(control) ?? 'kg', control),
    impedanceOhm: null,
    scaleTime: readTime(data, 3),
  };
};

const readComposition = (data: DataView): ScaleFrame | null => {
  const unit = data.getUint8(0) === KILOGRAMS_BYTE ? 'kg' : otherUnitOf(data.getUint8(0));
  if (!unit) return null;
  const control = data.getUint8(1);
  const ohms = data.getUint16(9, true);
  const hasImpedance = control & HAS_IMPEDANCE && isValidMetricValue('impedance_ohm', ohms);
  return {
    model: 'body_composition_2',
    ...weightOf(data.getUint16(11, true), unit, control),
    impedanceOhm: hasImpedance ? ohms : null,
    scaleTime: readTime(data, 2),
  };
};

const otherUnitOf = (bits: number): ScaleFrame['unit'] | null => {
  if (bits & JIN) return 'jin';
  return bits & POUNDS ? 'lbs' : null;
};

const weightOf = (steps: number, unit: ScaleFrame['unit'], control: number) => ({
  unit,
  weightKg: Math.round(steps * DECAGRAMS_PER_STEP[unit]) / 100,
  stabilized: (control & STABILIZED) !== 0,
  loadRemoved: (control & LOAD_REMOVED) !== 0,
});

/** Month, day, hour, minute and second, in the order in which they follow the year. */
const TIME_BOUNDS = [
  [1, 12],
  [1, 31],
  [0, 23],
  [0, 59],
  [0, 59],
] as const;

const readTime = (data: DataView, offset: number): string | null => {
  const year = data.getUint16(offset, true);
  const parts = TIME_BOUNDS.map((_, index) => data.getUint8(offset + 2 + index));
  const isValid = TIME_BOUNDS.every(([min, max], index) => isWithin(parts[index], min, max));
  if (!isValid || !isWithin(year, 2000, 2099)) return null;
  const [month, day, ...time] = parts.map((part) => String(part).padStart(2, '0'));
  return `${year}-${month}-${day} ${time.join(':')}`;
};
