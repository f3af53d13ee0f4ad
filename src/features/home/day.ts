import { useGardenGlance } from '@/features/garden';
import { GLASS_ML, useHydrationService, useWaterGlance } from '@/features/hydration';
import { type MomentKind, useZizuMoment, type ZizuMoment } from '@/features/nudges';
import { type Mood, useTodaysMood } from '@/features/symptoms';
import type { WaterGlance } from './moment';

/** All that the companion's card is told and may ask for. */
export type CompanionDay = {
  moment: ZizuMoment;
  /** Hides a moment of this kind for an hour. */
  snooze: (kind: MomentKind) => void;
  water: WaterGlance;
  drinkGlass: () => void;
  garden: { thirsty: number; waiting: number };
};

export const useCompanionDay = (): CompanionDay => ({
  ...useZizuMoment(REST_MOODS.includes(useTodaysMood())),
  water: useWaterGlance(),
  drinkGlass: useQuietGlass(),
  garden: useGardenGlance(),
});

const REST_MOODS: readonly (Mood | null)[] = ['tired', 'anxious', 'sad'];

/** Without a sound: the card plays it when Zizu has drunk. */
const useQuietGlass = () => {
  const { addWater } = useHydrationService();
  return () => void addWater(GLASS_ML);
};
