/**
 * The food diary. Its rooms:
 * - `diary`: the logs, a day's sums, the one meal being put together, and the cards of a day.
 * - `foods`: what a food is, its portions, and those remembered on the phone.
 * - `online`: the server's catalog and Open Food Facts.
 * - `add`: searching, speaking and typing foods into a meal.
 * - `analysis`: vitamins and minerals of a plate. `targets`: the daily estimates.
 * - `photo`: the estimate of a meal from its photo. `suggestions`: Zizu's picks for today.
 * - `charts` and `components`: what the screens of all rooms draw with.
 *
 * Other features take what is exported here. It draws nothing: screens are reached
 * by the names of their routes. The readers answer for the `revision` of `services.nutrition`, so a
 * screen follows them with `useReading(nutrition, readDayIntake, day)`.
 */
export { displayGrams } from './diary/day';
export {
  type DailyProtein,
  type DayIntake,
  type FoodLogMoment,
  type MealMoment,
  readDailyProtein,
  readDayIntake,
  readFoodLogMoments,
  readMealMomentsOn,
} from './diary/store';
export { type Food, foodToJson, parseFood } from './foods/food';
export { useFoodToday, useQuickFoodLog } from './hooks';
export { type FoodLogItem, MEALS, type Meal, mealForHour } from './records';
export type { NutritionService } from './service';
