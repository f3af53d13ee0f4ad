import { z } from 'zod';
import { REFRESH_KEY_MAX } from '@/features/hints/keys';
import { FACT_RANGES, INSIGHT_RANGES, MED_TYPES, type Range } from '@/features/hints/ranges';
import { SYMPTOM_KEYS } from '@/features/symptoms/scores';
import { Lang } from '../ai/texts';

// Only numbers and words of our own pass, so nothing that a person wrote can reach the model.

const whole = ([min, max]: Range) => z.int().min(min).max(max).optional();
const decimal = ([min, max]: Range) => z.number().min(min).max(max).optional();
const flag = z.boolean().optional();

const Symptom = z.string().regex(new RegExp(`^(${SYMPTOM_KEYS.join('|')}):(\\d|10)$`));

const HintFacts = z.object({
  days_since_dose: whole(FACT_RANGES.daysSinceDose),
  med_type: z.enum(MED_TYPES).optional(),
  y_water_glasses: whole(FACT_RANGES.waterGlasses),
  y_meals_count: whole(FACT_RANGES.mealsCount),
  y_protein_g: whole(FACT_RANGES.proteinG),
  y_fiber_g: whole(FACT_RANGES.fiberG),
  y_top_symptoms: z.array(Symptom).max(FACT_RANGES.topSymptoms).optional(),
  y_sleep_hrs: decimal(FACT_RANGES.sleepHrs),
  y_late_dinner: flag,
  y_snore: flag,
  y_workout: flag,
});

const Asked = z.object({ local_date: z.iso.date(), lang: Lang });

export const DailyRequest = Asked.extend({ facts: HintFacts });

export const InsightRequest = Asked.extend({
  refresh_key: z.string().max(REFRESH_KEY_MAX),
  facts: z.object({
    weight_delta_14d_kg: decimal(INSIGHT_RANGES.weightDeltaKg),
    muscle_delta_14d_kg: decimal(INSIGHT_RANGES.muscleDeltaKg),
    fat_delta_14d_pct: decimal(INSIGHT_RANGES.fatDeltaPct),
    avg_protein_g: whole(INSIGHT_RANGES.proteinG),
    avg_water_glasses: decimal(INSIGHT_RANGES.waterGlasses),
    days_since_dose: whole(INSIGHT_RANGES.daysSinceDose),
  }),
});

export const MealsRequest = Asked.extend({
  facts: HintFacts.pick({
    days_since_dose: true,
    med_type: true,
    y_protein_g: true,
    y_fiber_g: true,
    y_top_symptoms: true,
  }),
});
export type MealsRequest = z.infer<typeof MealsRequest>;
