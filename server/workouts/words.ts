/** The words of requests and plans. */
export const DAY_TYPES = ['push', 'pull', 'legs', 'full_body'] as const;
export const FOCUSES = [
  'core',
  'chest',
  'back',
  'arms',
  'shoulders',
  'legs',
  'glutes',
  'full_body',
  'mobility',
] as const;
export const INTENSITIES = ['easier', 'normal', 'harder'] as const;
export const EQUIPMENT = [
  'body_weight',
  'dumbbell',
  'band',
  'kettlebell',
  'pullup_bar',
  'bench',
] as const;

export type DayType = (typeof DAY_TYPES)[number];
export type Focus = (typeof FOCUSES)[number];
export type Intensity = (typeof INTENSITIES)[number];
export type Equipment = (typeof EQUIPMENT)[number];
