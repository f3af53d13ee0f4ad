import type { TableSpec } from '@/data/sync/table-spec';

export const ACTIVITY_DAY_ENTITY = 'activity_day';
export const BADGE_AWARD_ENTITY = 'badge_award';
export const GAMIFICATION_SCHEMA_VERSION = 1;

export const ACTIVITY_DAYS: TableSpec = {
  entity: ACTIVITY_DAY_ENTITY,
  table: 'activity_days',
  idColumn: 'id',
  schemaVersion: GAMIFICATION_SCHEMA_VERSION,
  columns: [
    { name: 'local_date', type: 'text' },
    { name: 'water', type: 'boolean' },
    { name: 'food', type: 'boolean' },
    { name: 'dose', type: 'boolean' },
    { name: 'checkin', type: 'boolean' },
    { name: 'sleep', type: 'boolean' },
    { name: 'breathing', type: 'boolean' },
    { name: 'weight', type: 'boolean' },
    { name: 'measurement', type: 'boolean' },
    { name: 'early', type: 'boolean' },
    { name: 'water_goal', type: 'boolean' },
  ],
};

export const BADGE_AWARDS: TableSpec = {
  entity: BADGE_AWARD_ENTITY,
  table: 'badge_awards',
  idColumn: 'id',
  schemaVersion: GAMIFICATION_SCHEMA_VERSION,
  columns: [
    { name: 'badge_id', type: 'text' },
    { name: 'awarded_on', type: 'text' },
  ],
};
