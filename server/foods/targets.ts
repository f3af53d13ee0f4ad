import { NUTRITION_SETTINGS, NUTRITION_SETTINGS_ENTITY_ID } from '@/features/hydration/records';
import type { Context } from '../context';
import { pushOperations } from '../sync/changes';

export const NUTRITION_PARAMS = {
  released: true,
  // Mifflin et al., Am J Clin Nutr 1990;51:241–247.
  bmr: {
    method: 'mifflin_st_jeor',
    weight_coef: 10,
    height_coef: 6.25,
    age_coef: -5,
    sex_offset: { male: 5, female: -161 },
  },
  // The customary figures.
  activity_multipliers: {
    sedentary: 1.2,
    light: 1.375,
    moderate: 1.55,
    active: 1.725,
    very_active: 1.9,
  },
  energy_per_kg_change_kcal: 7700,
  // AHA/ACC/TOS guideline 2013: its floors, and 0.7 kg a week is past its deficit of 750 kcal a day.
  weekly_change_kg: { min: -1, max: 0, aggressive_from: -0.7 },
  calorie_floor_kcal: { male: 1500, female: 1200 },
  // doi 10.1016/j.ajcnut.2025.04.023
  protein_g_per_kg: { min: 1.2, max: 1.6 },
  // Within the ranges of the Institute of Medicine (2002), and its fibre.
  macro_split_pct: { carbs: 45, fat: 30 },
  fiber_g: { male: 38, female: 25 },
  energy_per_g: { protein: 4, carbs: 4, fat: 9 },
  source_url: 'https://doi.org/10.1093/ajcn/51.2.241',
  source_date: '1990',
  reviewed_by: 'Pending clinician review',
};

/** No phone writes this switch. It reaches them as an ordinary change of the account. */
export const switchTargetsOn = (context: Context, userId: string): void => {
  const { db, newId, clock } = context;
  const { entity, schemaVersion } = NUTRITION_SETTINGS;
  const held = db.all(
    `SELECT 1 FROM sync_changes WHERE user_id = ? AND entity = ? AND entity_id = ?
     AND json_extract(fields, '$.targets_enabled') IS NOT NULL`,
    [userId, entity, NUTRITION_SETTINGS_ENTITY_ID],
  );
  if (held.length > 0) return;
  pushOperations(context, userId, [
    {
      op_id: newId(),
      entity,
      entity_id: NUTRITION_SETTINGS_ENTITY_ID,
      kind: 'upsert',
      fields: { targets_enabled: true },
      client_ts: clock().toISOString(),
      schema_version: schemaVersion,
    },
  ]);
};
