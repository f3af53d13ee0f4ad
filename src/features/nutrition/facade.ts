// All that the diary takes from its neighbours stands here, so that one look tells it.
export { normalizeSearch, nutritionTargets } from '@native/gelto-core-rn';
export {
  displayToKg,
  kgToDisplay,
  readBodySettings,
  readLatestWeight,
  roundTo,
  type Sex,
  useLatestWeight,
  type WeightUnit,
} from '@/features/body';
export {
  type EnergyUnit,
  formatWater,
  GLASS_ML,
  type NutritionProfile,
  type NutritionSettings,
  readNutritionSettings,
  useHydrationService,
  useNutritionSettings,
  useWaterGlance,
  useWaterToday,
} from '@/features/hydration';
