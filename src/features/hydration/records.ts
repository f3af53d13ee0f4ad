import type { WireFields } from '@/data/sync';
import type { TableSpec } from '@/data/sync/table-spec';
import { isInstant, isIsoDate, isOneOf, isWholeNumber } from '@/data/values';
import type { DayKey } from '@/platform/time';

export const WATER_LOG_ENTITY = 'water_log';
export const NUTRITION_SETTINGS_ENTITY = 'nutrition_settings';
export const NUTRITION_SETTINGS_ENTITY_ID = '00000000-0000-7000-8000-000000000002';
export const MEAL_REMINDERS_ENTITY = 'meal_reminders';
export const MEAL_REMINDERS_ENTITY_ID = '00000000-0000-7000-8000-000000000003';
export const HYDRATION_SCHEMA_VERSION = 1;

export const WATER_LOGS: TableSpec = {
  entity: WATER_LOG_ENTITY,
  table: 'water_logs',
  idColumn: 'id',
  schemaVersion: HYDRATION_SCHEMA_VERSION,
  columns: [
    { name: 'logged_at', type: 'text' },
    { name: 'local_date', type: 'text' },
    { name: 'amount_ml', type: 'integer' },
    { name: 'drink', type: 'text' },
  ],
};

export const NUTRITION_SETTINGS: TableSpec = {
  entity: NUTRITION_SETTINGS_ENTITY,
  table: 'nutrition_settings',
  idColumn: 'id',
  onlyId: NUTRITION_SETTINGS_ENTITY_ID,
  schemaVersion: HYDRATION_SCHEMA_VERSION,
  columns: [
    { name: 'water_goal_ml', type: 'integer' },
    { name: 'water_unit', type: 'text' },
    { name: 'energy_unit', type: 'text' },
    { name: 'profile', type: 'json' },
    { name: 'weekly_change_kg', type: 'real' },
    { name: 'targets_enabled', type: 'boolean' },
  ],
};

/** The whole list is one field: between devices the later list wins as a whole. */
export const MEAL_REMINDERS: TableSpec = {
  entity: MEAL_REMINDERS_ENTITY,
  table: 'meal_reminders',
  idColumn: 'id',
  onlyId: MEAL_REMINDERS_ENTITY_ID,
  schemaVersion: HYDRATION_SCHEMA_VERSION,
  columns: [{ name: 'items', type: 'json' }],
};

export const WATER_MIN_ML = 1;
export const WATER_MAX_ML = 5000;

/** In the order of the picker, which also breaks ties between totals. */
export const DRINKS = [
  'water',
  'tea',
  'coffee',
  'milk',
  'doogh',
  'juice',
  'soda',
  'sparkling',
  'other',
] as const;

export type Drink = (typeof DRINKS)[number];

export type WaterEntry = {
  id: string;
  loggedAt: string;
  /** Fixed when the drink is logged: it stays, whichever time zone the phone comes to. */
  localDate: DayKey;
  amountMl: number;
  drink: Drink;
};

export type WaterDraft = Omit<WaterEntry, 'id' | 'drink'> & { drink?: Drink };

export const isDrink = (value: unknown): value is Drink => isOneOf(DRINKS, value);

export const isValidAmountMl = (value: unknown): value is number =>
  isWholeNumber(value, WATER_MIN_ML, WATER_MAX_ML);

export const parseWaterEntry = (id: string, fields: Readonly<WireFields>): WaterEntry | null => {
  const { logged_at: loggedAt, local_date: localDate, amount_ml: amountMl, drink } = fields;
  if (!isInstant(loggedAt) || !isIsoDate(localDate) || !isValidAmountMl(amountMl)) return null;
  return { id, loggedAt, localDate, amountMl, drink: isDrink(drink) ? drink : 'water' };
};

export const waterFields = ({ loggedAt, localDate, amountMl, drink }: WaterDraft): WireFields => ({
  logged_at: loggedAt,
  local_date: localDate,
  amount_ml: amountMl,
  ...(drink && drink !== 'water' && { drink }),
});
