import type { Database } from '@/data/database';
import { isObject, parseJson } from '@/data/json';
import { getLocal, setLocal } from '@/data/local-keys';
import { isTimeOfDay } from '@/data/values';
import { showsOtherTime } from '@/platform/time-zone';

/** Each can be switched off by itself. */
export const NUDGE_KINDS = ['water', 'meals', 'rest', 'bedtime', 'checkin', 'weight'] as const;

export type NudgeKind = (typeof NUDGE_KINDS)[number];

/** When Zizu may nudge. Times are HH:MM in Latin digits. */
export type NudgeSettings = Record<NudgeKind, boolean> & {
  wake: string;
  /** Null while the bedtime follows from the sleep log or the wake time. */
  bed: string | null;
};

export const DEFAULT_WAKE = '07:00';

export const DEFAULT_NUDGE_SETTINGS: NudgeSettings = {
  water: true,
  meals: true,
  rest: true,
  bedtime: true,
  checkin: true,
  weight: true,
  wake: DEFAULT_WAKE,
  bed: null,
};

const KEY = 'nudges.settings';
const ZONE_KEY = 'nudges.zone';

export const readNudgeSettings = (db: Database): NudgeSettings =>
  parseNudgeSettings(getLocal(db, KEY));

export const writeNudgeSettings = (db: Database, settings: NudgeSettings): void =>
  setLocal(db, KEY, JSON.stringify(settings));

/**
 * Since when the phone has been in this time zone, in milliseconds; 0 when it was never seen in another.
 * What was done before says nothing of the times of day here.
 */
export const readZoneSince = (db: Database, zone: string, now: Date): number => {
  const known = parseJson(getLocal(db, ZONE_KEY));
  if (isObject(known) && typeof known.since === 'number') {
    // Across many a border the clocks show the same.
    if (known.zone === zone || !showsOtherTime(`${known.zone}`, now)) return known.since;
  }
  const since = known === undefined ? 0 : now.getTime();
  setLocal(db, ZONE_KEY, JSON.stringify({ zone, since }));
  return since;
};

/** A member that cannot be read falls back to its default; the others stay. */
export const parseNudgeSettings = (stored: string | null): NudgeSettings => {
  const parsed = parseJson(stored);
  const given = isObject(parsed) ? parsed : {};
  const settings = { ...DEFAULT_NUDGE_SETTINGS };
  for (const kind of NUDGE_KINDS) {
    const isOn = given[kind];
    if (typeof isOn === 'boolean') settings[kind] = isOn;
  }
  if (isTimeOfDay(given.wake)) settings.wake = given.wake;
  if (isTimeOfDay(given.bed)) settings.bed = given.bed;
  return settings;
};
