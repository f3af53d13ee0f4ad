import { isObject } from '@/data/json';
import { FOCUSES, type Focus, INTENSITIES, type Intensity } from '../plans/words';
import type { Place } from '../training/settings';
import { listOf, textOrNull, trimmed, wholeOrNull, wordOrNull } from '../wire';
import { PROGRAM_MAX_DAYS } from './progress';

/** `scene` names Zizu's picture that stands in where there is no cover. */
type Offer = { id: string; title: string; subtitle: string; scene: string };

export type ProgramSummary = Offer & {
  level: string;
  days: number;
  minutesMin: number;
  minutesMax: number;
  place: Place;
  equipment: string[];
};

export type ProgramDay = {
  day: number;
  rest: boolean;
  title: string | null;
  focus: Focus | null;
  minutes: number | null;
  intensity: Intensity | null;
};

export type ProgramDetail = ProgramSummary & { schedule: ProgramDay[] };

export type QuickSession = Offer & { minutes: number; focus: Focus | null };

export const parseProgramSummary = (value: unknown): ProgramSummary | null => {
  if (!isObject(value)) return null;
  const offer = parseOffer(value);
  const days = wholeOrNull(value.days, 1, PROGRAM_MAX_DAYS);
  if (!offer || !days) return null;
  const minutesMin = minutesOf(value.minutes_min) ?? 0;
  return {
    ...offer,
    level: trimmed(value.level) || 'beginner',
    days,
    minutesMin,
    minutesMax: Math.max(minutesMin, minutesOf(value.minutes_max) ?? 0),
    place: value.place === 'gym' ? 'gym' : 'home',
    equipment: listOf(value.equipment, textOrNull),
  };
};

export const parseProgramDetail = (value: unknown): ProgramDetail | null => {
  const summary = parseProgramSummary(value);
  const schedule = listOf(isObject(value) && value.schedule, parseDay);
  return summary && { ...summary, schedule: schedule.sort((a, b) => a.day - b.day) };
};

export const parseDay = (value: unknown): ProgramDay | null => {
  if (!isObject(value)) return null;
  const day = wholeOrNull(value.day, 1, PROGRAM_MAX_DAYS);
  if (!day) return null;
  return {
    day,
    rest: value.rest === true,
    title: trimmed(value.title) || null,
    focus: wordOrNull(FOCUSES, value.focus),
    minutes: minutesOf(value.minutes),
    intensity: wordOrNull(INTENSITIES, value.intensity),
  };
};

export const parseQuickSession = (value: unknown): QuickSession | null => {
  if (!isObject(value)) return null;
  const offer = parseOffer(value);
  const focus = wordOrNull(FOCUSES, value.focus);
  return offer && { ...offer, minutes: minutesOf(value.minutes) ?? 0, focus };
};

/** A program need not list every day. */
export const scheduleDay = ({ schedule }: ProgramDetail, day: number): ProgramDay | null =>
  schedule.find((entry) => entry.day === day) ?? null;

const parseOffer = (value: Record<string, unknown>): Offer | null => {
  const id = trimmed(value.id);
  const title = trimmed(value.title);
  if (!id || !title) return null;
  return { id, title, subtitle: trimmed(value.subtitle), scene: trimmed(value.scene) };
};

const minutesOf = (value: unknown) => wholeOrNull(value, 1, 240);
