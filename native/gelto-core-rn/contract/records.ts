import {
  boolean,
  enumeration,
  list,
  optional,
  real,
  record,
  text,
  u32,
  union,
  type ValueOf,
} from './kinds';

// The order of fields and variants is the order of the bytes on the boundary: to change one is to
// change the interface.

export const Sex = enumeration('Sex', ['Male', 'Female']);
export type Sex = ValueOf<typeof Sex>;

export const ActivityLevel = enumeration('ActivityLevel', [
  'Sedentary',
  'Light',
  'Moderate',
  'Active',
  'VeryActive',
]);
export type ActivityLevel = ValueOf<typeof ActivityLevel>;

export const CareKind = enumeration('CareKind', [
  'Water',
  'Food',
  'Dose',
  'Checkin',
  'Sleep',
  'Breathing',
  'Weight',
  'Measurement',
  'AppOpen',
]);
export type CareKind = ValueOf<typeof CareKind>;

export const CareMood = enumeration('CareMood', ['Sleepy', 'Cozy', 'Happy', 'Idle']);
export type CareMood = ValueOf<typeof CareMood>;

export const LogStatus = enumeration('LogStatus', ['Taken', 'Skipped', 'Missed']);
export type LogStatus = ValueOf<typeof LogStatus>;

export const SlotState = enumeration('SlotState', [
  'Taken',
  'Skipped',
  'Missed',
  'Upcoming',
  'Open',
]);
export type SlotState = ValueOf<typeof SlotState>;

export const ProgressStatus = enumeration('ProgressStatus', [
  'NotStarted',
  'InProgress',
  'Reached',
  'Maintaining',
]);
export type ProgressStatus = ValueOf<typeof ProgressStatus>;

// Dose schedule

export const CustomTime = record('CustomTime', { weekday: text, time: text });
export type CustomTime = ValueOf<typeof CustomTime>;

export const Recurrence = union('Recurrence', {
  Daily: {},
  Weekly: { weekdays: list(text) },
  EveryNDays: { n: u32 },
  Custom: { times: list(CustomTime) },
});
export type Recurrence = ValueOf<typeof Recurrence>;

export const DoseRegimen = record('DoseRegimen', {
  recurrence: Recurrence,
  timeOfDay: text,
  timeZone: text,
  startDate: text,
});
export type DoseRegimen = ValueOf<typeof DoseRegimen>;

export const LogRef = record('LogRef', {
  id: text,
  scheduledFor: optional(text),
  status: LogStatus,
  takenAt: optional(text),
});
export type LogRef = ValueOf<typeof LogRef>;

export const Slot = record('Slot', {
  scheduledFor: text,
  state: SlotState,
  logId: optional(text),
});
export type Slot = ValueOf<typeof Slot>;

export const MatchedLogs = record('MatchedLogs', { slots: list(Slot), unscheduled: list(text) });
export type MatchedLogs = ValueOf<typeof MatchedLogs>;

// Medication level

export const PkDose = record('PkDose', { at: text, amount: real });
export type PkDose = ValueOf<typeof PkDose>;

export const PkParams = record('PkParams', {
  absorptionHalfLifeH: real,
  eliminationHalfLifeH: real,
});
export type PkParams = ValueOf<typeof PkParams>;

export const LevelPoint = record('LevelPoint', { t: text, amount: real });
export type LevelPoint = ValueOf<typeof LevelPoint>;

// Body tracking

export const WeightPoint = record('WeightPoint', { t: text, kg: real });
export type WeightPoint = ValueOf<typeof WeightPoint>;

export const TrendPoint = record('TrendPoint', { t: text, kgTrend: real });
export type TrendPoint = ValueOf<typeof TrendPoint>;

export const TakenDose = record('TakenDose', {
  at: text,
  amount: real,
  unit: text,
  medicationId: text,
});
export type TakenDose = ValueOf<typeof TakenDose>;

export const DosePeriod = record('DosePeriod', {
  medicationId: text,
  amount: real,
  unit: text,
  from: text,
  to: text,
  firstWeight: optional(WeightPoint),
  lastWeight: optional(WeightPoint),
  changeKg: optional(real),
  weeks: real,
  weighIns: u32,
});
export type DosePeriod = ValueOf<typeof DosePeriod>;

export const BodyMeasurements = record('BodyMeasurements', {
  waistCm: real,
  neckCm: real,
  hipCm: optional(real),
});
export type BodyMeasurements = ValueOf<typeof BodyMeasurements>;

export const NavyCoefficients = record('NavyCoefficients', {
  a: real,
  b: real,
  c: real,
  d: real,
  e: real,
});
export type NavyCoefficients = ValueOf<typeof NavyCoefficients>;

export const NavyLinearInchCoefficients = record('NavyLinearInchCoefficients', {
  a: real,
  b: real,
  c: real,
});
export type NavyLinearInchCoefficients = ValueOf<typeof NavyLinearInchCoefficients>;

export const BodyFatMethod = union('BodyFatMethod', {
  NavyReciprocal: { male: NavyCoefficients, female: NavyCoefficients },
  NavyLinearInch: { male: NavyLinearInchCoefficients, female: NavyLinearInchCoefficients },
});
export type BodyFatMethod = ValueOf<typeof BodyFatMethod>;

export const BodyFatParams = record('BodyFatParams', {
  method: BodyFatMethod,
  standardErrorPct: real,
});
export type BodyFatParams = ValueOf<typeof BodyFatParams>;

export const FatEstimate = record('FatEstimate', {
  fatPct: real,
  lowPct: real,
  highPct: real,
  leanMassKg: optional(real),
  fatMassKg: optional(real),
});
export type FatEstimate = ValueOf<typeof FatEstimate>;

export const BmiCategoryRange = record('BmiCategoryRange', {
  id: text,
  min: real,
  maxExclusive: optional(real),
});
export type BmiCategoryRange = ValueOf<typeof BmiCategoryRange>;

export const Progress = record('Progress', {
  percent: real,
  rawPercent: real,
  status: ProgressStatus,
});
export type Progress = ValueOf<typeof Progress>;

// Nutrition targets

export const PerSex = record('PerSex', { male: real, female: real });
export type PerSex = ValueOf<typeof PerSex>;

export const Band = record('Band', { min: real, max: real });
export type Band = ValueOf<typeof Band>;

export const NutritionProfile = record('NutritionProfile', {
  sex: Sex,
  ageYears: real,
  heightCm: real,
  weightKg: real,
  activity: ActivityLevel,
});
export type NutritionProfile = ValueOf<typeof NutritionProfile>;

export const NutritionGoal = record('NutritionGoal', { weeklyChangeKg: real });
export type NutritionGoal = ValueOf<typeof NutritionGoal>;

export const BmrParams = record('BmrParams', {
  weightCoef: real,
  heightCoef: real,
  ageCoef: real,
  sexOffset: PerSex,
});
export type BmrParams = ValueOf<typeof BmrParams>;

export const ActivityMultipliers = record('ActivityMultipliers', {
  sedentary: real,
  light: real,
  moderate: real,
  active: real,
  veryActive: real,
});
export type ActivityMultipliers = ValueOf<typeof ActivityMultipliers>;

export const WeeklyChangeRange = record('WeeklyChangeRange', {
  min: real,
  max: real,
  aggressiveFrom: real,
});
export type WeeklyChangeRange = ValueOf<typeof WeeklyChangeRange>;

export const MacroSplitPct = record('MacroSplitPct', { carbs: real, fat: real });
export type MacroSplitPct = ValueOf<typeof MacroSplitPct>;

export const EnergyPerGram = record('EnergyPerGram', { protein: real, carbs: real, fat: real });
export type EnergyPerGram = ValueOf<typeof EnergyPerGram>;

export const NutritionParams = record('NutritionParams', {
  bmr: BmrParams,
  activityMultipliers: ActivityMultipliers,
  energyPerKgChangeKcal: real,
  weeklyChangeKg: WeeklyChangeRange,
  calorieFloorKcal: PerSex,
  proteinGPerKg: Band,
  macroSplitPct: MacroSplitPct,
  fiberG: PerSex,
  energyPerG: EnergyPerGram,
});
export type NutritionParams = ValueOf<typeof NutritionParams>;

export const NutritionTargets = record('NutritionTargets', {
  bmrKcal: real,
  tdeeKcal: real,
  targetKcal: real,
  floorApplied: boolean,
  aggressive: boolean,
  proteinG: Band,
  carbsG: real,
  fatG: real,
  fiberG: real,
});
export type NutritionTargets = ValueOf<typeof NutritionTargets>;

// Rewards

export const ActivityDay = record('ActivityDay', {
  localDate: text,
  water: boolean,
  food: boolean,
  dose: boolean,
  checkin: boolean,
  sleep: boolean,
  breathing: boolean,
  weight: boolean,
  measurement: boolean,
  early: boolean,
  waterGoal: boolean,
});
export type ActivityDay = ValueOf<typeof ActivityDay>;

export const BadgeCriterion = record('BadgeCriterion', {
  kind: text,
  n: optional(u32),
  activity: optional(text),
});
export type BadgeCriterion = ValueOf<typeof BadgeCriterion>;

export const BadgeDefinition = record('BadgeDefinition', { id: text, criterion: BadgeCriterion });
export type BadgeDefinition = ValueOf<typeof BadgeDefinition>;

export const StreakParams = record('StreakParams', {
  initialFreezes: u32,
  earnEvery: u32,
  maxFreezes: u32,
});
export type StreakParams = ValueOf<typeof StreakParams>;

export const Streaks = record('Streaks', {
  current: u32,
  longest: u32,
  freezesLeft: u32,
  freezesUsedDates: list(text),
  resting: boolean,
  weeklyCurrent: u32,
  weeklyLongest: u32,
});
export type Streaks = ValueOf<typeof Streaks>;

// Companion

export const CareEvent = record('CareEvent', { at: text, kind: CareKind });
export type CareEvent = ValueOf<typeof CareEvent>;

export const CareState = record('CareState', {
  rest: real,
  hydration: real,
  energy: real,
  joy: real,
  mood: CareMood,
});
export type CareState = ValueOf<typeof CareState>;
