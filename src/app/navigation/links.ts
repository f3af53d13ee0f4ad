import { isOneOf } from '@/data/values';
import { FOCUSES } from '@/features/workouts/plans/words';
import {
  type AppLinkPath,
  linkWords,
  type OpenScreen,
  parseLinkUrl,
} from '@/platform/links/grammar';
import { isDayKey } from '@/platform/time';
import type { MealWord, RouteName, SessionSource } from '@/ui/navigation';

export type LinkTarget = { name: RouteName; params?: object };

/**
 * The screen that an address from outside asks for, or null when the address is not one of this
 * application's. Referral codes are taken by their own service.
 */
export const readLink = (url: string): LinkTarget | null => {
  const link = parseLinkUrl(url);
  switch (link?.kind) {
    case undefined:
      return null;
    case 'app':
      return readAppPath(link.path);
    case 'open':
      return { name: OPEN_ROUTES[link.screen] };
    default:
      return { name: 'Home' };
  }
};

export const OPEN_ROUTES: Record<OpenScreen, RouteName> = {
  home: 'Home',
  water: 'Water',
  dose: 'MedicationList',
  weight: 'WeightLog',
  sleep: 'SleepEntry',
  food: 'NutritionDiary',
  checkin: 'Checkin',
  badges: 'Badges',
  companion: 'CompanionSettings',
  breathing: 'Breathing',
  body_scan: 'BodyScan',
  body_report: 'BodyComposition',
  settings: 'Settings',
  gym: 'WorkoutHome',
};

/** Whatever cannot be read asks for today's session. */
export const parseSessionSource = (text: string): SessionSource => {
  const { kind, focus, programId, day, quickId } = parseRecord(text);
  if (kind === 'focus' && isOneOf(FOCUSES, focus)) return { kind, focus };
  if (kind === 'program' && typeof programId === 'string' && isPositive(day)) {
    return { kind, programId, day };
  }
  if (kind === 'quick' && typeof quickId === 'string') return { kind, quickId };
  return { kind: 'today' };
};

/** Gives a parameter its value, or undefined for a text that cannot be one. */
type Reader = (text: string) => unknown;

const match =
  (form: RegExp): Reader =>
  (text) =>
    form.test(text) ? text : undefined;

const ID = /^[\w-]{1,64}$/;
const INSTANT = /^\d{4}-\d\d-\d\dT\d\d:\d\d(:\d\d(\.\d+)?)?(Z|[+-]\d\d:\d\d)$/;
const MEALS: readonly string[] = ['breakfast', 'lunch', 'dinner', 'snack'] satisfies MealWord[];

/** Anybody can write a link, so a screen is given these parameters and no others. */
const APP_PATHS: Record<AppLinkPath, { name: RouteName; readers: Record<string, Reader> }> = {
  'medication/log': {
    name: 'DoseLog',
    readers: {
      // The screen always has an id to look for, and says when there is no such medication.
      medicationId: (text) => (ID.test(text) ? text : ''),
      scheduledFor: (text) =>
        INSTANT.test(text) && !Number.isNaN(Date.parse(text)) ? text : undefined,
      isLink: () => true,
    },
  },
  'nutrition/log': {
    name: 'NutritionDiary',
    readers: {
      meal: (text) => (MEALS.includes(text) ? text : undefined),
      date: (text) => (isDayKey(text) ? text : undefined),
    },
  },
  'workout/day': {
    name: 'WorkoutDay',
    readers: {
      source: parseSessionSource,
      // Shown as it is: no line breaks, nothing that turns the reading direction around.
      title: match(/^[^\p{Cc}\u202a-\u202e\u2066-\u2069]{1,80}$/u),
      regenerations: match(/^\d{1,4}$/),
      exclude: match(/^[\w-]{1,64}(,[\w-]{1,64}){0,99}$/),
    },
  },
};

const readAppPath = (path: string): LinkTarget => {
  const { name, readers } = APP_PATHS[linkWords(path).join('/') as AppLinkPath];
  const query = new URLSearchParams(/^[^?#]*\?([^#]*)/.exec(path)?.[1]);
  const values = Object.entries(readers).map(([key, read]) => [key, read(query.get(key) ?? '')]);
  return { name, params: Object.fromEntries(values.filter(([, value]) => value !== undefined)) };
};

const isPositive = (value: unknown): value is number =>
  Number.isInteger(value) && Number(value) > 0;

const parseRecord = (text: string): Record<string, unknown> => {
  try {
    return Object(JSON.parse(text));
  } catch {
    return {};
  }
};
