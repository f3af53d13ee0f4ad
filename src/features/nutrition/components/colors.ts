import { useMemo } from 'react';
import { type ColorScheme, useResolvedColorScheme } from '@/ui';
import type { Meal, NutrientKey } from '../records';

/** `ground` carries `ON_HUE` ink; `solid` is for strokes and dots; `soft` is a light surface. */
export type HueSwatch = { ground: string; solid: string; soft: string };

export type FoodHue = keyof typeof FOOD_HUES;

export type FoodColors = {
  hue: (name: FoodHue) => HueSwatch;
  nutrient: (key: NutrientKey) => HueSwatch;
  meal: (meal: Meal) => HueSwatch;
};

export const ON_HUE = '#1C1B22';

/** Ground, solid and soft. */
export const FOOD_HUES = {
  yellow: { light: ['#F7D54A', '#D9A908', '#FDF3C4'], dark: ['#F2CD3F', '#F2CD3F', '#3A3214'] },
  purple: { light: ['#CDB4F6', '#8257E5', '#EFE6FD'], dark: ['#C3A8F2', '#B79AF0', '#2E2545'] },
  lime: { light: ['#CDE77A', '#6FA112', '#EEF7D0'], dark: ['#C2DE6C', '#B4D45A', '#2B3416'] },
  coral: { light: ['#FFB38A', '#EE6A3C', '#FFE6D8'], dark: ['#FAA87D', '#F58A5C', '#3F271B'] },
  blue: { light: ['#A9D8F5', '#2F86C6', '#E0F1FC'], dark: ['#9CCFEF', '#6BB5E6', '#18303F'] },
  green: { light: ['#A6E3C0', '#2E9E68', '#DFF5E8'], dark: ['#98DBB5', '#62C992', '#173325'] },
  indigo: { light: ['#B9BEF7', '#5A62D8', '#E6E8FD'], dark: ['#AEB4F2', '#9097EE', '#232645'] },
  pink: { light: ['#F7B7D2', '#D8528C', '#FDE4EE'], dark: ['#F0AAC8', '#EC86B4', '#3D1F2D'] },
} as const;

export const NUTRIENT_HUE: Record<NutrientKey, FoodHue> = {
  energyKcal: 'yellow',
  proteinG: 'purple',
  carbsG: 'lime',
  fatG: 'coral',
  fiberG: 'blue',
};

export const MEAL_HUE: Record<Meal, FoodHue> = {
  breakfast: 'yellow',
  lunch: 'green',
  dinner: 'indigo',
  snack: 'coral',
};

export const useFoodColors = (): FoodColors => COLORS[useResolvedColorScheme()];

/** The solid colours of the three slices of a pie. */
export const useMacroColors = () => {
  const { nutrient } = useFoodColors();
  return useMemo(
    () => ({
      proteinG: nutrient('proteinG').solid,
      carbsG: nutrient('carbsG').solid,
      fatG: nutrient('fatG').solid,
    }),
    [nutrient],
  );
};

const colorsOf = (scheme: ColorScheme): FoodColors => {
  const hue = (name: FoodHue) => {
    const [ground, solid, soft] = FOOD_HUES[name][scheme];
    return { ground, solid, soft };
  };
  return { hue, nutrient: (key) => hue(NUTRIENT_HUE[key]), meal: (meal) => hue(MEAL_HUE[meal]) };
};

const COLORS = { light: colorsOf('light'), dark: colorsOf('dark') };
