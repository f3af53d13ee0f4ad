import type { IconName } from './strokes';

/** The brand's 3D pictures, by file. Some also exist as loops, in the folder `motion`. */
export const VEMU_ICONS = {
  dose: 'dose-pen',
  schedule: 'dose-calendar',
  meal: 'meal',
  protein: 'protein',
  water: 'water',
  weight: 'weight',
  sleep: 'sleep',
  mood: 'mood',
  symptoms: 'symptoms',
  progress: 'progress',
  reminder: 'reminder',
  activity: 'activity',
  home: 'home',
  history: 'history',
  add: 'add',
  feeling: 'mood-zizu',
  pill: 'pill',
  profile: 'profile',
  badge: 'badge',
  share: 'share',
  streak: 'streak',
  chat: 'chat',
  shield: 'shield',
  doctor: 'doctor',
  twin: 'twin',
  tablet: 'tablet',
} as const;

export type VemuIconName = keyof typeof VEMU_ICONS;

/** The brand icon that takes a stroke icon's place in badges and settings rows. */
export const VEMU_ICON_FOR: Partial<Record<IconName, VemuIconName>> = {
  home: 'home',
  history: 'history',
  user: 'profile',
  medal: 'badge',
  syringe: 'dose',
  calendar: 'schedule',
  food: 'meal',
  droplet: 'water',
  weight: 'weight',
  moon: 'sleep',
  feeling: 'mood',
  heartPulse: 'symptoms',
  trend: 'progress',
  bell: 'reminder',
};
