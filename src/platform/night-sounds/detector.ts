import { LEVEL_MS } from './types';

export const MAX_SOUNDS = 2000;

/** The room's floor is what a fifth of the last minute's levels stay below. */
const FLOOR_LEVELS = 60_000 / LEVEL_MS;
const FLOOR_SHARE = 0.2;
const MEASURING_LEVELS = 3000 / LEVEL_MS;
const ABOVE_FLOOR_DB = 10;
const MIN_LOUD_MS = 300;
const OVER_AFTER_MS = 2000;

export type Sound = { start: number; end: number; peakDb: number; floorDb: number };

/** Its sounds follow from the levels alone: it asks no clock and no device. */
export type Detector = {
  hear: (at: number, db: number) => void;
  /** Earliest first, with the one that still goes on. */
  sounds: () => Sound[];
};

export const createDetector = (): Detector => {
  const floor = createFloor();
  const over: Sound[] = [];
  let open: Sound | null = null;
  let loudMs = 0;

  const withOpen = (sounds: Sound[]): Sound[] => {
    if (open && loudMs >= MIN_LOUD_MS) sounds.push({ ...open });
    if (sounds.length > MAX_SOUNDS) joinClosest(sounds);
    return sounds;
  };

  return {
    hear: (at, db) => {
      const floorDb = floor(db);
      const start = at - LEVEL_MS;
      if (open && start - open.end >= OVER_AFTER_MS) {
        withOpen(over);
        open = null;
        loudMs = 0;
      }
      if (floorDb === null || db < floorDb + ABOVE_FLOOR_DB) return;
      open ??= { start, end: at, peakDb: tenths(db), floorDb: tenths(floorDb) };
      open.end = at;
      open.peakDb = Math.max(open.peakDb, tenths(db));
      loudMs += LEVEL_MS;
    },
    sounds: () => withOpen([...over]),
  };
};

/** Takes each level, and answers with the floor before it; null while that is being measured. */
const createFloor = () => {
  const recent: number[] = [];
  const sorted: number[] = [];
  return (db: number): number | null => {
    const isKnown = recent.length >= MEASURING_LEVELS;
    const floorDb = isKnown ? (sorted[Math.floor(sorted.length * FLOOR_SHARE)] ?? null) : null;
    recent.push(db);
    sorted.splice(placeOf(sorted, db), 0, db);
    const oldest = recent.length > FLOOR_LEVELS ? recent.shift() : undefined;
    if (oldest !== undefined) sorted.splice(placeOf(sorted, oldest), 1);
    return floorDb;
  };
};

const placeOf = (sorted: readonly number[], value: number): number => {
  let [low, high] = [0, sorted.length];
  while (low < high) {
    const middle = (low + high) >> 1;
    if ((sorted[middle] as number) < value) low = middle + 1;
    else high = middle;
  }
  return low;
};

/** The joined one is as long as both together: their minutes are added up, and the pause was quiet. */
const joinClosest = (sounds: Sound[]): void => {
  const pair = (index: number) => [sounds[index], sounds[index + 1]] as [Sound, Sound];
  const pauseAfter = (index: number) => pair(index)[1].start - pair(index)[0].end;
  let closest = 0;
  for (let index = 1; index < sounds.length - 1; index += 1) {
    if (pauseAfter(index) < pauseAfter(closest)) closest = index;
  }
  const [first, second] = pair(closest);
  const end = first.end + second.end - second.start;
  const peakDb = Math.max(first.peakDb, second.peakDb);
  sounds.splice(closest, 2, { ...first, end, peakDb });
};

const tenths = (db: number): number => Math.round(db * 10) / 10;
