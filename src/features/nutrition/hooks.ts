import { useStore } from 'zustand';
import { useNow, useReading, useServices } from '@/app/services';
import type { Database } from '@/data/database';
import { type DayKey, dayOf } from '@/platform/time';
import { type DayDiary, dayDiary } from './diary/day';
import type { MealDraft } from './diary/draft';
import { listFoodLogs, listLoggedDates } from './diary/store';
import { mealForHour } from './records';
import type { NutritionService } from './service';

/** `meals` counts the kinds of meal that have a log, so it is at most 4. */
export type FoodToday = { proteinG: number; meals: number };

export const useNutritionService = (): NutritionService => useServices().nutrition;

export const useDiary = (localDate: DayKey): DayDiary =>
  useReading(useNutritionService(), readDiary, localDate);

/** The 60 newest days that have a log. */
export const useLoggedDates = (): DayKey[] => useReading(useNutritionService(), listLoggedDates);

export const useDraft = (): MealDraft => useStore(useNutritionService().draftStore);

export const useFoodToday = (): FoodToday => {
  const diary = useDiary(dayOf(useNow()));
  return { proteinG: diary.totals.proteinG, meals: mealsLogged(diary) };
};

/** `start` opens the meal of this hour, today unless told otherwise, and names the route to open. */
export const useQuickFoodLog = () => {
  const { clock, openDraft } = useNutritionService();
  return {
    start: (localDate?: DayKey): 'FoodAdd' => {
      const now = clock();
      openDraft(mealForHour(now.getHours()), localDate ?? dayOf(now), true);
      return 'FoodAdd';
    },
  };
};

export const mealsLogged = ({ meals }: DayDiary): number =>
  meals.filter(({ logs }) => logs.length > 0).length;

const readDiary = (db: Database, localDate: DayKey): DayDiary =>
  dayDiary(localDate, listFoodLogs(db, [localDate]));
