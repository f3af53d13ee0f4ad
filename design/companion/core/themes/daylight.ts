/*
 * Turns an hour into one of four times of day and tells how the room looks then. The result of
 * timeOfDayAt is the key to everything else here: the sky in SKIES, the veil in TINTS and the lamp
 * in LAMP. The scheme matters only for the veil, which is weaker in the dark scheme.
 */
import type { AnimalTheme } from './animals';
import { mixHex, type Scheme } from './colors';

export const TIMES_OF_DAY = ['morning', 'day', 'evening', 'night'] as const;

export type TimeOfDay = (typeof TIMES_OF_DAY)[number];

/** The view through the window. */
export type Sky = Readonly<{
  top: string;
  horizon: string;
  hills: string;
  /** The sun or the moon. */
  light: string;
  /** Its centre, as shares of the window's width and height. */
  lightAt: readonly [x: number, y: number];
  /**
   * A length, not a share of the window as lightAt is.
   */
  lightR: number;
  extras: 'clouds' | 'stars' | 'none';
}>;

/** A veil over the whole room. */
export type RoomTint = Readonly<{ color: string; alpha: number }>;

export const SKIES: Readonly<Record<TimeOfDay, Sky>> = {
  morning: {
    top: '#BCD8F0',
    horizon: '#FFE3C9',
    hills: '#B4D3B0',
    light: '#FFD98E',
    lightAt: [0.28, 0.66],
    lightR: 15,
    extras: 'clouds',
  },
  day: {
    top: '#93C8EE',
    horizon: '#D9EEFA',
    hills: '#A3CF9C',
    light: '#FFF0B0',
    lightAt: [0.74, 0.24],
    lightR: 12,
    extras: 'clouds',
  },
  evening: {
    top: '#A898D6',
    horizon: '#FFC296',
    hills: '#9D8CB4',
    light: '#FFC07A',
    lightAt: [0.66, 0.7],
    lightR: 16,
    extras: 'none',
  },
  night: {
    top: '#1F2752',
    horizon: '#3B4277',
    hills: '#2A3062',
    light: '#F5EDCB',
    lightAt: [0.7, 0.28],
    lightR: 11,
    extras: 'stars',
  },
};

export const STARLIGHT = '#FFF6D8';

/**
 * Expects an hour from 0 up to 24, fractions included. Each span includes its start and leaves out
 * its end, so 11 is already day and 21 is night. Nothing wraps around: 30 gives night, not
 * morning.
 */
export const timeOfDayAt = (hour: number): TimeOfDay => {
  if (hour >= 6 && hour < 11) return 'morning';
  if (hour >= 11 && hour < 17) return 'day';
  return hour >= 17 && hour < 21 ? 'evening' : 'night';
};

export const roomTint = (scheme: Scheme, timeOfDay: TimeOfDay): RoomTint => {
  const { color, light, dark } = TINTS[timeOfDay] ?? TINTS.day;
  return { color, alpha: scheme === 'light' ? light : dark };
};

/** The wall's colour under the veil of that hour. */
export const roomWallAt = (theme: AnimalTheme, timeOfDay: TimeOfDay): string => {
  const { color, alpha } = roomTint(theme.scheme, timeOfDay);
  // The light panda in the evening: #EEF4E6 moves 0.12 of the way to #FFB86E and becomes #F0EDD8.
  return mixHex(theme.roomWall, color, alpha);
};

/**
 * LAMP has no entry for morning and day, so the fallback is what keeps the lamp off then.
 */
export const lampStrength = (timeOfDay: TimeOfDay): number => LAMP[timeOfDay] ?? 0;

/**
 * An alpha of 0 leaves the room as it is by day, whatever the colour.
 */
const TINTS = {
  morning: { color: '#FFD7B0', light: 0.1, dark: 0.04 },
  day: { color: '#FFFFFF', light: 0, dark: 0 },
  evening: { color: '#FFB86E', light: 0.12, dark: 0.06 },
  night: { color: '#3A3F7A', light: 0.1, dark: 0.08 },
};

const LAMP: Partial<Record<TimeOfDay, number>> = { evening: 0.3, night: 0.55 };
