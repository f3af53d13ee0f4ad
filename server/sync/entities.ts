import { BOOLEAN_PREFERENCES, PREFERENCE_FIELDS } from '@/data/preferences/model';
import {
  PREFERENCES_ENTITY,
  PREFERENCES_ENTITY_ID,
  PREFERENCES_SCHEMA_VERSION,
} from '@/data/preferences/records';
import type { ColumnType, TableSpec } from '@/data/sync/table-spec';
import { BODY_MEASUREMENTS, BODY_SETTINGS, WEIGHT_ENTRIES } from '@/features/body/records';
import { BREATHING_SESSIONS } from '@/features/breathing/records';
import { ACTIVITY_DAYS, BADGE_AWARDS } from '@/features/gamification/records';
import { MEAL_REMINDERS, NUTRITION_SETTINGS, WATER_LOGS } from '@/features/hydration/records';
import { MEDICATION_TABLES } from '@/features/medication/records';
import { FOOD_LOGS } from '@/features/nutrition/records';
import { SLEEP_ENTRIES } from '@/features/sleep/records';
import { SYMPTOM_TABLES } from '@/features/symptoms/records';

/** What the server accepts of an entity. */
export type Entity = {
  schemaVersion: number;
  fields: ReadonlyMap<string, ColumnType>;
  /** The one id of an entity that has a single row. */
  onlyId: string | null;
};

export const SYNCED_TABLES: readonly TableSpec[] = [
  ...MEDICATION_TABLES,
  ...SYMPTOM_TABLES,
  BREATHING_SESSIONS,
  SLEEP_ENTRIES,
  WATER_LOGS,
  NUTRITION_SETTINGS,
  MEAL_REMINDERS,
  FOOD_LOGS,
  WEIGHT_ENTRIES,
  BODY_MEASUREMENTS,
  BODY_SETTINGS,
  ACTIVITY_DAYS,
  BADGE_AWARDS,
];

/** A new device earns its first badges before it signs in; the account's dates are the true ones. */
export const EARLIEST_DAY_FIELDS: ReadonlyMap<string, string> = new Map([
  [BADGE_AWARDS.entity, 'awarded_on'],
]);

const PREFERENCES: Entity = {
  schemaVersion: PREFERENCES_SCHEMA_VERSION,
  fields: new Map(
    PREFERENCE_FIELDS.map((name) => [name, BOOLEAN_PREFERENCES.has(name) ? 'boolean' : 'text']),
  ),
  onlyId: PREFERENCES_ENTITY_ID,
};

export const ENTITIES: ReadonlyMap<string, Entity> = new Map([
  [PREFERENCES_ENTITY, PREFERENCES],
  ...SYNCED_TABLES.map((table): [string, Entity] => [
    table.entity,
    {
      schemaVersion: table.schemaVersion,
      fields: new Map(table.columns.map(({ name, type }) => [name, type])),
      onlyId: table.onlyId ?? null,
    },
  ]),
]);
