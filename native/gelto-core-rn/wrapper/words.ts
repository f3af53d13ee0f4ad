import type {
  ActivityLevel,
  CareKind,
  CareMood,
  LogStatus,
  ProgressStatus,
  Sex,
  SlotState,
} from '../core';

// The application's words for the variants of the library's enums. Maps, not objects: a word such as
// "constructor" must not be found.

export const SEXES: ReadonlyMap<string, Sex> = new Map([
  ['male', 'Male'],
  ['female', 'Female'],
]);

export const ACTIVITY_LEVELS: ReadonlyMap<string, ActivityLevel> = new Map([
  ['sedentary', 'Sedentary'],
  ['light', 'Light'],
  ['moderate', 'Moderate'],
  ['active', 'Active'],
  ['very_active', 'VeryActive'],
]);

export const CARE_KINDS: ReadonlyMap<string, CareKind> = new Map([
  ['water', 'Water'],
  ['food', 'Food'],
  ['dose', 'Dose'],
  ['checkin', 'Checkin'],
  ['sleep', 'Sleep'],
  ['breathing', 'Breathing'],
  ['weight', 'Weight'],
  ['measurement', 'Measurement'],
  ['app_open', 'AppOpen'],
]);

export const LOG_STATUSES: ReadonlyMap<string, LogStatus> = new Map([
  ['taken', 'Taken'],
  ['skipped', 'Skipped'],
  ['missed', 'Missed'],
]);

export const MOOD_WORDS = {
  Sleepy: 'sleepy',
  Cozy: 'cozy',
  Happy: 'happy',
  Idle: 'idle',
} as const satisfies Record<CareMood, string>;

export const SLOT_STATE_WORDS = {
  Taken: 'taken',
  Skipped: 'skipped',
  Missed: 'missed',
  Upcoming: 'upcoming',
  Open: 'open',
} as const satisfies Record<SlotState, string>;

export const PROGRESS_WORDS = {
  NotStarted: 'not_started',
  InProgress: 'in_progress',
  Reached: 'reached',
  Maintaining: 'maintaining',
} as const satisfies Record<ProgressStatus, string>;
