import type { IconName } from './strokes';

type BrandIcon = {
  file: string;
  hasMotion?: true;
  /** The stroke icon shown while the picture is missing. */
  standIn: IconName;
};

/** The brand's 3D pictures. Some also exist as loops of the same name in the folder `motion`. */
export const VEMU_ICONS = {
  dose: { file: 'dose-pen', standIn: 'syringe' },
  schedule: { file: 'dose-calendar', hasMotion: true, standIn: 'calendar' },
  meal: { file: 'meal', standIn: 'food' },
  protein: { file: 'protein', standIn: 'food' },
  water: { file: 'water', standIn: 'droplet' },
  weight: { file: 'weight', standIn: 'weight' },
  sleep: { file: 'sleep', standIn: 'moon' },
  mood: { file: 'mood', standIn: 'feeling' },
  symptoms: { file: 'symptoms', standIn: 'heartPulse' },
  progress: { file: 'progress', standIn: 'trend' },
  reminder: { file: 'reminder', standIn: 'bell' },
  activity: { file: 'activity', standIn: 'flame' },
  home: { file: 'home', hasMotion: true, standIn: 'home' },
  history: { file: 'history', hasMotion: true, standIn: 'history' },
  add: { file: 'add', hasMotion: true, standIn: 'plus' },
  feeling: { file: 'mood-zizu', hasMotion: true, standIn: 'feeling' },
  pill: { file: 'pill', standIn: 'syringe' },
  profile: { file: 'profile', standIn: 'user' },
  badge: { file: 'badge', standIn: 'medal' },
  share: { file: 'share', standIn: 'share' },
  streak: { file: 'streak', standIn: 'flame' },
  chat: { file: 'chat', standIn: 'mail' },
  shield: { file: 'shield', standIn: 'shield' },
  doctor: { file: 'doctor', standIn: 'heartPulse' },
  twin: { file: 'twin', standIn: 'body' },
  tablet: { file: 'tablet', standIn: 'phone' },
} as const satisfies Record<string, BrandIcon>;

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
