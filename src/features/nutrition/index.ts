/**
 * The food diary. Other features take what is exported here. It draws nothing: screens are reached
 * by the names of their routes. The readers answer for the `revision` of `services.nutrition`, so a
 * screen follows them with `useReading(nutrition, readDayIntake, day)`.
 */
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
export { type FoodLogItem, MEALS, type Meal, mealForHour } from './records';
export type { NutritionService } from './service';
