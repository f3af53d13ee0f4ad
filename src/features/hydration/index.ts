/** Drinks, the nutrition settings and the meal reminders. Nothing here draws. */
export {
  type AmountPick,
  amountGrid,
  dayGlasses,
  fromDisplayAmount,
  GLASS_ML,
  glassMlOf,
  nearestOnGrid,
  reachesGoal,
  shownPick,
} from './amounts';
export { formatWater } from './format';
export {
  useDrinkGlass,
  useHydrationService,
  useMealReminderItems,
  useNutritionSettings,
  useWaterGlance,
  useWaterGoalDays,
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
  suggestMealReminder,
  timeToMinutes,
} from './meal-reminders';
export type { HydrationService } from './service';
export {
  DEFAULT_NUTRITION_SETTINGS,
  ENERGY_UNITS,
  type EnergyUnit,
  type NutritionProfile,
  type NutritionSettings,
  WATER_GOAL_MAX_ML,
  WATER_GOAL_MIN_ML,
  WATER_UNITS,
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
