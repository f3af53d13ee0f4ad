import { parseJson } from '@/data/json';
import { addDays, type DayKey, daysBetween } from '@/platform/time';
import type { GardenDay } from './days';
import {
  type DayPart,
  GARDEN_KINDS,
  type GardenKind,
  type GardenLeaf,
  GIFTS,
  type GiftId,
  type PerKind,
  perKind,
  STAGE_DAYS,
  type WiltLevel,
} from './vocabulary';

/** Days without a log that a place bears. Doses follow their own schedule, so theirs never wilts. */
export const WILT_GRACE: PerKind<number | null> = {
  water: 3,
  food: 3,
  dose: null,
  checkin: 3,
  sleep: 3,
  workout: 7,
  weight: 14,
};

export const NO_WILT = perKind<WiltLevel>(() => 0);

export type GardenLeaves = { waiting: GardenLeaf[]; total: number };

export type GiftProgress = {
  opened: GiftId[];
  next: { id: GiftId; leaves: number; missing: number } | null;
};

export const stageOf = (dayCount: number): number =>
  STAGE_DAYS.filter((days) => days <= dayCount).length;

/** Null when it is fully grown. */
export const daysToNextStage = (dayCount: number): number | null => {
  const next = STAGE_DAYS.find((days) => days > dayCount);
  return next === undefined ? null : next - dayCount;
};

/** A wilted place is drawn one stage lower, but never empty. */
export const shownStage = (stage: number, wilt: WiltLevel): number =>
  wilt === 2 && stage > 1 ? stage - 1 : stage;

export const wiltOf = (days: readonly GardenDay[], today: DayKey): PerKind<WiltLevel> =>
  perKind((kind) => {
    const grace = WILT_GRACE[kind];
    const last = days.findLast(({ localDate, kinds }) => localDate <= today && kinds.has(kind));
    if (grace === null || !last) return 0;
    const gap = daysBetween(last.localDate, today);
    if (gap > 2 * grace) return 2;
    return gap > grace ? 1 : 0;
  });

/** The most wilted first. */
export const needsCare = (wilt: PerKind<WiltLevel>): GardenKind[] =>
  GARDEN_KINDS.filter((kind) => wilt[kind] > 0).sort((a, b) => wilt[b] - wilt[a]);

export const dayBefore = (date: DayKey): DayKey => addDays(date, -1);

/** Each kind of a day drops a leaf. It waits that day and the next, and is then gathered by itself. */
export const leavesOf = (
  days: readonly GardenDay[],
  today: DayKey,
  picked: ReadonlySet<string>,
): GardenLeaves => {
  // After a flight west, yesterday's have been gathered already: it was tomorrow before.
  const wasTomorrow = days.some(({ localDate }) => localDate === addDays(today, 1));
  const oldest = wasTomorrow ? today : dayBefore(today);
  const isOld = ({ localDate }: GardenDay) => localDate < oldest;
  const leaves = days
    .filter((day) => !isOld(day))
    .flatMap(({ localDate, kinds }) =>
      GARDEN_KINDS.filter((kind) => kinds.has(kind)).map((kind) => ({
        id: `${localDate}|${kind}`,
        kind,
        localDate,
      })),
    );
  const waiting = leaves.filter(({ id, localDate }) => localDate <= today && !picked.has(id));
  // Those of tomorrow among them, or a flight west would close the gift that they opened.
  const pickedCount = leaves.filter(({ id }) => picked.has(id)).length;
  const total = days.filter(isOld).reduce((sum, { kinds }) => sum + kinds.size, pickedCount);
  return { waiting, total };
};

export const parsePicked = (text: string | null | undefined): string[] => {
  const list = parseJson(text);
  return Array.isArray(list) ? list.filter((id) => typeof id === 'string') : [];
};

/** After a flight west, tomorrow's leaves can have been picked already. */
export const prunePicked = (ids: readonly string[], today: DayKey): string[] =>
  [...new Set(ids)].filter((id) => id >= dayBefore(today));

export const giftsFor = (total: number): GiftProgress => {
  const next = GIFTS.find(({ leaves }) => leaves > total);
  return {
    opened: GIFTS.filter(({ leaves }) => leaves <= total).map(({ id }) => id),
    next: next ? { ...next, missing: next.leaves - total } : null,
  };
};

export const dayPart = (hour: number): DayPart =>
  PARTS_FROM_HOUR.findLast(([from]) => hour >= from)?.[1] ?? 'night';

const PARTS_FROM_HOUR = [
  [5, 'dawn'],
  [8, 'day'],
  [17, 'dusk'],
  [20, 'night'],
] as const;
