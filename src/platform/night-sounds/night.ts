import { createDetector, type Sound } from './detector';
import { LEVEL_MS, type Level } from './types';

export const MAX_NIGHT_MS = 14 * 3_600_000;
/** A longer gap ends the night: nobody can say what happened in it. */
export const MAX_GAP_MS = 60_000;
/** Levels never come quite evenly. */
const MIN_GAP_MS = 1000;

export type NightRecord = {
  id: string;
  startedAt: number;
  /** The last moment heard. */
  endedAt: number;
  interruptions: number;
  sounds: Sound[];
};

export type Night = {
  readonly id: string;
  readonly startedAt: number;
  /** False when the night was over before this level. */
  hear: (level: Level) => boolean;
  isOverAt: (time: number) => boolean;
  /** From its start to the last moment heard. */
  lengthMs: () => number;
  /** Null while nothing was heard. */
  record: () => NightRecord | null;
};

export const createNight = (startedAt: number): Night => {
  const id = String(startedAt);
  const detector = createDetector();
  let heardUntil: number | null = null;
  let interruptions = 0;
  // When the phone's clock is set back, the night goes on by the clock with which it began.
  let setBackMs = 0;

  const latest = () => heardUntil ?? startedAt;
  const isOverAt = (time: number) =>
    time + setBackMs - latest() > MAX_GAP_MS + LEVEL_MS ||
    time + setBackMs - startedAt > MAX_NIGHT_MS;

  return {
    id,
    startedAt,
    isOverAt,
    hear: ({ at, db }) => {
      if (isOverAt(at)) return false;
      if (db === null) return true;
      setBackMs = Math.max(setBackMs, latest() - at);
      const time = at + setBackMs;
      if (heardUntil !== null && time - heardUntil >= MIN_GAP_MS) interruptions += 1;
      heardUntil = time;
      detector.hear(time, db);
      return true;
    },
    lengthMs: () => latest() - startedAt,
    record: () =>
      heardUntil === null
        ? null
        : { id, startedAt, endedAt: heardUntil, interruptions, sounds: detector.sounds() },
  };
};
