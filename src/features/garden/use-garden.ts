/*
 * Gathers in one hook what the garden screen draws and lets a waiting leaf be picked. The logged
 * days give the counts and, with the wilt, the stages; days and picked ids give the waiting leaves
 * and the total, and the total alone opens the gifts. `pick` stores the id under the key that
 * `readPicked` reads.
 */
import { useMemo } from 'react';
import { useNow, useReading, useServices } from '@/app/services';
import { useFeedback } from '@/features/feedback';
import { type Mood, useTodaysMood } from '@/features/symptoms';
import { dayOf } from '@/platform/time';
import { kindDays } from './days';
import { useGardenDays, useWilt } from './hooks';
import {
  dayPart,
  type GiftProgress,
  giftsFor,
  leavesOf,
  needsCare,
  shownStage,
  stageOf,
} from './rules';
import type { GardenView } from './stage';
import { addPicked, readPicked } from './store';
import { type GardenKind, type GardenLeaf, type PerKind, perKind } from './vocabulary';

/** All that the garden's screen shows. */
export type Garden = {
  view: GardenView;
  dayCounts: PerKind;
  care: readonly GardenKind[];
  /** The leaves gathered. */
  total: number;
  nextGift: GiftProgress['next'];
  /** Does nothing for a leaf that is not waiting. */
  pick: (leaf: Pick<GardenLeaf, 'id'>) => void;
};

export const useGarden = (): Garden => {
  const { localTexts, clock } = useServices();
  const play = useFeedback();
  const now = useNow();
  const today = dayOf(now);
  const mood = useTodaysMood();
  const days = useGardenDays();
  const wilt = useWilt(days, today);
  const picked = useReading(localTexts, readPicked);

  const dayCounts = useMemo(() => kindDays(days), [days]);
  const stages = useMemo(
    () => perKind((kind) => shownStage(stageOf(dayCounts[kind]), wilt[kind])),
    [dayCounts, wilt],
  );
  const { waiting, total } = useMemo(
    () => leavesOf(days, today, new Set(picked)),
    [days, today, picked],
  );
  const { opened: gifts, next: nextGift } = useMemo(() => giftsFor(total), [total]);
  const care = needsCare(wilt);
  // Without a low mood it still takes three kinds at wilt 2: two wilted and four drooping leave
  // `low` false.
  const low = LOW_MOODS.includes(mood) || care.filter((kind) => wilt[kind] === 2).length >= 3;

  return {
    view: { part: dayPart(now.getHours()), stages, wilt, gifts, waiting, mood, low },
    dayCounts,
    care,
    total,
    nextGift,
    pick: ({ id }) => {
      if (!waiting.some((leaf) => leaf.id === id)) return;
      // Takes the day from the clock at the press, since `today` dates from the last render.
      addPicked(localTexts, id, dayOf(clock()));
      play('celebrate');
    },
  };
};

/**
 * The `null` in the type lets `includes` take a missing mood, which does not count as low.
 */
const LOW_MOODS: readonly (Mood | null)[] = ['tired', 'sad', 'nauseous', 'anxious'];
