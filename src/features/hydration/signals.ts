import { createSignal } from '@/data/signal';

// Both also come when the server confirms a change: read again, do not assume a difference.

export const { on: onNutritionSettingsChanged, emit: emitNutritionSettingsChanged } =
  createSignal();

export const { on: onMealRemindersChanged, emit: emitMealRemindersChanged } = createSignal();
