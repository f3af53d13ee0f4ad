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
/** How somebody feels before a session. */
export const DAY_FEELS = ['tired', 'good', 'energetic'] as const;
/** In the order in which they are done. */
export const ROLES = ['warmup', 'main', 'cooldown'] as const;

export type DayType = (typeof DAY_TYPES)[number];
export type Focus = (typeof FOCUSES)[number];
export type Intensity = (typeof INTENSITIES)[number];
export type DayFeel = (typeof DAY_FEELS)[number];
export type Role = (typeof ROLES)[number];
