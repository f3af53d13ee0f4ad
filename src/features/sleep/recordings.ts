import { isObject, parseJson } from '@/data/json';
import type { NightSoundsDevice } from '@/platform/night-sounds';

// Times are milliseconds since the epoch.

export type NightSound = { start: number; end: number; peakDb: number; floorDb: number };

export type NightRecording = {
  id: string;
  startedAt: number;
  endedAt: number | null;
  interruptions: number;
  /** Earliest first. */
  sounds: NightSound[];
};

export type ListenedNight = { startedAt: number; sounds: number };

/** Newest first. What cannot be read is left out. */
export const parseNights = (text: string): NightRecording[] =>
  objectsOf(parseJson(text))
    .flatMap(({ id, startedAt, endedAt, interruptions, sounds }) => {
      if (typeof id !== 'string' || !isTime(startedAt)) return [];
      return {
        id,
        startedAt,
        endedAt: isTime(endedAt) ? endedAt : null,
        interruptions: isNumber(interruptions) ? interruptions : 0,
        sounds: objectsOf(sounds)
          .flatMap(parseSound)
          .sort((a, b) => a.start - b.start),
      };
    })
    .sort((a, b) => b.startedAt - a.startedAt);

/** Any sound counts as a minute begun. */
export const summarize = ({ startedAt, endedAt, sounds }: NightRecording) => ({
  endedAt: Math.max(startedAt, endedAt ?? sounds.at(-1)?.end ?? startedAt),
  count: sounds.length,
  soundMinutes: Math.ceil(sounds.reduce((sum, { start, end }) => sum + end - start, 0) / 60_000),
});

/** Where each sound lies, in fractions of the night. */
export const timeline = (night: NightRecording): { start: number; width: number }[] => {
  const lengthMs = Math.max(1, summarize(night).endedAt - night.startedAt);
  const placeOf = (time: number) => Math.min(1, Math.max(0, (time - night.startedAt) / lengthMs));
  return night.sounds.map(({ start, end }) => ({
    start: placeOf(start),
    width: placeOf(end) - placeOf(start),
  }));
};

/** Newest first; null without a recorder, or when it does not answer. */
export const readListenedNights = async (
  recorder: Pick<NightSoundsDevice, 'nights'> | null | undefined,
): Promise<ListenedNight[] | null> => {
  if (!recorder) return null;
  try {
    return parseNights(await recorder.nights()).map(({ startedAt, sounds }) => ({
      startedAt,
      sounds: sounds.length,
    }));
  } catch {
    return null;
  }
};

const parseSound = ({ start, end, peakDb, floorDb }: Record<string, unknown>): NightSound[] =>
  isTime(start) && isTime(end) && isNumber(peakDb) && isNumber(floorDb) && end >= start
    ? [{ start, end, peakDb, floorDb }]
    : [];

const objectsOf = (value: unknown) => (Array.isArray(value) ? value.filter(isObject) : []);

const isNumber = (value: unknown): value is number => Number.isFinite(value);

/** A number beyond all dates could not be shown. */
const isTime = (value: unknown): value is number =>
  isNumber(value) && !Number.isNaN(new Date(value).getTime());
