/** The programs and quick sessions. All are planned without equipment. */

import type { Focus, Intensity } from '@/features/workouts/plans/words';
import type { Lang, Words } from './library';

export type Session = { focus: Focus; minutes: number; intensity: Intensity };
export type QuickSession = Session & { id: string; title: Words; subtitle: Words; rounds: number };
export type Program = {
  id: string;
  title: Words;
  subtitle: Words;
  level: 'beginner' | 'intermediate';
  /** Null for a rest day. */
  days: (Session | null)[];
};

export const FOCUS_TITLES: Record<Focus, Words> = {
  core: { en: 'Core', fa: 'میان‌تنه' },
  chest: { en: 'Chest', fa: 'سینه' },
  back: { en: 'Back', fa: 'پشت' },
  arms: { en: 'Arms', fa: 'بازو' },
  shoulders: { en: 'Shoulders', fa: 'سرشانه' },
  legs: { en: 'Legs', fa: 'پا' },
  glutes: { en: 'Glutes', fa: 'باسن' },
  full_body: { en: 'Full body', fa: 'کل بدن' },
  mobility: { en: 'Stretch', fa: 'کششی' },
};

const REST = null;
const REST_TITLE: Words = { en: 'Rest day', fa: 'روز استراحت' };
/** Zizu's picture, for an application that has no cover of the program. */
const SCENE = 'gym';

const stage = (minutes: number, intensity: Intensity, days: (Focus | null)[]) =>
  days.map((focus) => focus && { focus, minutes, intensity });

export const PROGRAMS: readonly Program[] = [
  {
    id: 'first-steps-30',
    title: { en: 'First steps', fa: 'قدم‌های اول' },
    subtitle: {
      en: 'Thirty gentle days to make strength a habit',
      fa: 'سی روز ملایم تا تمرین قدرتی عادت شود',
    },
    level: 'beginner',
    days: [
      ...stage(12, 'easier', ['full_body', REST, 'full_body', 'mobility', REST, 'full_body', REST]),
      ...stage(15, 'easier', ['full_body', 'mobility', REST, 'legs', 'back', REST, REST]),
      ...stage(20, 'normal', ['full_body', REST, 'legs', 'chest', REST, 'full_body', REST]),
      ...stage(25, 'normal', ['full_body', REST, 'glutes', 'back', REST, 'full_body', 'core']),
      ...stage(30, 'normal', [REST, 'full_body']),
    ],
  },
  {
    id: 'gentle-stretch-14',
    title: { en: 'Gentle stretching', fa: 'کشش ملایم' },
    subtitle: { en: 'Two calm weeks for a looser body', fa: 'دو هفتهٔ آرام برای بدنی نرم‌تر' },
    level: 'beginner',
    days: [
      ...stage(10, 'easier', ['mobility', 'mobility', 'mobility', REST]),
      ...stage(12, 'normal', ['mobility', 'mobility', 'mobility', REST]),
      ...stage(15, 'normal', ['mobility', 'mobility', 'mobility', REST]),
      ...stage(20, 'normal', ['mobility', 'mobility']),
    ],
  },
  {
    id: 'legs-glutes-21',
    title: { en: 'Legs and glutes', fa: 'پا و باسن' },
    subtitle: { en: 'Three weeks for your largest muscles', fa: 'سه هفته برای بزرگ‌ترین عضلات بدن' },
    level: 'intermediate',
    days: [
      ...stage(15, 'normal', ['legs', REST, 'glutes', 'mobility', REST, 'legs', REST]),
      ...stage(20, 'normal', ['glutes', REST, 'legs', 'mobility', REST, 'glutes', REST]),
      ...stage(25, 'harder', ['legs', REST, 'glutes', REST, 'legs', REST, 'glutes']),
    ],
  },
  {
    id: 'core-30',
    title: { en: 'A strong core', fa: 'میان‌تنهٔ قوی' },
    subtitle: { en: 'Thirty days for belly, waist and back', fa: 'سی روز برای شکم، پهلو و کمر' },
    level: 'beginner',
    days: [
      ...stage(12, 'easier', ['core', 'mobility', REST, 'core', 'back', REST, REST]),
      ...stage(15, 'normal', ['core', 'glutes', REST, 'core', 'mobility', 'core', REST]),
      ...stage(20, 'normal', ['core', 'back', REST, 'core', 'mobility', 'core', REST]),
      ...stage(20, 'harder', ['core', 'glutes', REST, 'core', 'mobility', REST, 'core']),
      ...stage(25, 'harder', [REST, 'core']),
    ],
  },
];

export const QUICK_SESSIONS: readonly QuickSession[] = [
  {
    id: 'wake-up',
    title: { en: 'Morning wake-up', fa: 'بیدارباش صبح' },
    subtitle: { en: 'An easy start for the whole body', fa: 'شروعی سبک برای کل بدن' },
    focus: 'full_body',
    minutes: 10,
    intensity: 'easier',
    rounds: 2,
  },
  {
    id: 'full-body',
    title: { en: 'Full-body circuit', fa: 'چرخهٔ کل بدن' },
    subtitle: { en: 'All the big muscles in three rounds', fa: 'همهٔ عضلات بزرگ در سه دور' },
    focus: 'full_body',
    minutes: 15,
    intensity: 'normal',
    rounds: 3,
  },
  {
    id: 'core',
    title: { en: 'Quick core', fa: 'میان‌تنهٔ سریع' },
    subtitle: { en: 'Belly and waist in two rounds', fa: 'شکم و پهلو در دو دور' },
    focus: 'core',
    minutes: 10,
    intensity: 'normal',
    rounds: 2,
  },
  {
    id: 'legs',
    title: { en: 'Strong legs', fa: 'پاهای قوی' },
    subtitle: { en: 'Thighs, hips and calves', fa: 'ران، باسن و ساق' },
    focus: 'legs',
    minutes: 15,
    intensity: 'normal',
    rounds: 3,
  },
  {
    id: 'posture',
    title: { en: 'Desk break', fa: 'استراحت میان کار' },
    subtitle: { en: 'For a back that has sat too long', fa: 'برای پشتی که زیاد نشسته است' },
    focus: 'back',
    minutes: 10,
    intensity: 'normal',
    rounds: 2,
  },
  {
    id: 'wind-down',
    title: { en: 'Evening stretch', fa: 'کشش شبانه' },
    subtitle: { en: 'Slow stretches to end the day', fa: 'کشش‌های آرام برای پایان روز' },
    focus: 'mobility',
    minutes: 15,
    intensity: 'normal',
    rounds: 2,
  },
];

export const programJson = ({ id, title, subtitle, level, days }: Program, lang: Lang) => {
  const minutes = days.flatMap((day) => day?.minutes ?? []);
  return {
    id,
    title: title[lang],
    subtitle: subtitle[lang],
    level,
    days: days.length,
    minutes_min: Math.min(...minutes),
    minutes_max: Math.max(...minutes),
    place: 'home',
    equipment: ['body_weight'],
    scene: SCENE,
  };
};

export const scheduleJson = ({ days }: Program, lang: Lang) =>
  days.map((session, index) => ({
    day: index + 1,
    rest: !session,
    title: (session ? FOCUS_TITLES[session.focus] : REST_TITLE)[lang],
    ...session,
  }));

export const quickJson = ({ id, title, subtitle, minutes, focus }: QuickSession, lang: Lang) => ({
  id,
  title: title[lang],
  subtitle: subtitle[lang],
  minutes,
  focus,
  scene: SCENE,
});
