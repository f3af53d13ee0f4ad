/** Drinks, the nutrition settings and the meal reminders. Nothing here draws. */
export { GLASS_ML } from './amounts';
export { formatWater } from './format';
export {
  useHydrationService,
  useMealReminderItems,
  useNutritionSettings,
  useWaterGlance,
  useWaterToday,
  type WaterGlance,
} from './hooks';
export {
  MAX_MEAL_REMINDERS,
  MEALS,
  type Meal,
  type MealReminderItem,
  minutesToTime,
  snapMinutes,
  timeToMinutes,
} from './meal-reminders';
export type { HydrationService } from './service';
export {
  DEFAULT_NUTRITION_SETTINGS,
  type EnergyUnit,
  type NutritionProfile,
  type NutritionSettings,
  type WaterUnit,
} from './settings';
export { onMealRemindersChanged, onNutritionSettingsChanged } from './signals';
export {
  readMealReminders,
  readNutritionSettings,
  readWaterDays,
  readWaterMoments,
  readWaterTotalForDay,
  type WaterDay,
  type WaterMoment,
} from './store';
