import { emitCareAction } from '@/data/care-actions';
import type { Database } from '@/data/database';
import { createSingletonSyncStore, createTableSyncStore, type SyncStore } from '@/data/sync';
import { createWriter, type Revised, type ServiceOptions } from '@/data/writer';
import { createObservableStore, type ObservableStore } from '@/platform/observable';
import { type Clock, type DayKey, dayOf } from '@/platform/time';
import type { MealReminderItem } from './meal-reminders';
import {
  type Drink,
  MEAL_REMINDERS,
  MEAL_REMINDERS_ENTITY_ID,
  NUTRITION_SETTINGS,
  NUTRITION_SETTINGS_ENTITY_ID,
  WATER_LOGS,
} from './records';
import type { NutritionSettingsPatch } from './settings';
import { emitMealRemindersChanged, emitNutritionSettingsChanged } from './signals';
import * as store from './store';

/**
 * The only writer of drinks, nutrition settings and meal reminders. A value that breaks a rule
 * throws before anything is stored; a write that changes nothing tells nobody.
 */
export type HydrationService = {
  readonly db: Database;
  readonly clock: Clock;
  readonly store: ObservableStore<Revised>;
  readonly syncStores: readonly SyncStore[];
  today: () => DayKey;
  /** Logs a drink now, and answers with its id. */
  addWater: (amountMl: number, drink?: Drink) => string;
  /** Deletes today's newest drink, and answers with its id; null when today has none. */
  undoLast: () => string | null;
  deleteWater: (id: string) => boolean;
  setSettings: (patch: NutritionSettingsPatch) => boolean;
  setMealReminders: (items: readonly MealReminderItem[]) => boolean;
};

export const createHydrationService = (options: ServiceOptions): HydrationService => {
  const { db, clock } = options;
  const state = createObservableStore<Revised>({ revision: 0 });
  const drinks = createWriter(options, state);
  const settings = createWriter(options, state, emitNutritionSettingsChanged);
  const meals = createWriter(options, state, emitMealRemindersChanged);
  const today = () => dayOf(clock());
  const add = drinks.write(store.addWaterEntry);
  const undo = drinks.writeIfChanged(store.undoLastWaterEntry);

  return {
    db,
    clock,
    store: state,
    syncStores: [
      createTableSyncStore(WATER_LOGS, drinks.changed),
      createSingletonSyncStore(NUTRITION_SETTINGS, NUTRITION_SETTINGS_ENTITY_ID, settings.changed),
      createSingletonSyncStore(MEAL_REMINDERS, MEAL_REMINDERS_ENTITY_ID, meals.changed),
    ],
    today,
    addWater: (amountMl, drink) => {
      const now = clock();
      const id = add({ loggedAt: now.toISOString(), localDate: dayOf(now), amountMl, drink });
      emitCareAction('water');
      return id;
    },
    undoLast: () => undo(today()),
    deleteWater: drinks.writeIfChanged(store.deleteWaterEntry),
    setSettings: settings.writeIfChanged(store.setNutritionSettings),
    setMealReminders: meals.writeIfChanged(store.setMealReminderItems),
  };
};
