// The server holds what it is sent against these, so this file imports nothing.

export type Range = readonly [min: number, max: number];

export const MED_TYPES = ['weekly_injection', 'daily_injection', 'daily_tablet', 'other'] as const;

export const FACT_RANGES = {
  daysSinceDose: [0, 60],
  waterGlasses: [0, 60],
  mealsCount: [0, 20],
  proteinG: [0, 1000],
  fiberG: [0, 500],
  sleepHrs: [0, 24],
  topSymptoms: 3,
} as const;

export const INSIGHT_RANGES = {
  weightDeltaKg: [-50, 50],
  muscleDeltaKg: [-30, 30],
  fatDeltaPct: [-40, 40],
  proteinG: FACT_RANGES.proteinG,
  waterGlasses: FACT_RANGES.waterGlasses,
  daysSinceDose: FACT_RANGES.daysSinceDose,
} as const;
