/*
 * Turns the phone's readings into the coarse, bounded facts that are sent, and decides whether
 * they are worth sending. Null means unknown throughout and passes through the rounding untouched,
 * while zero is a real value. Numbers out of range are held at the nearest limit, except for the
 * age of a dose, where the whole dose is left out. The daily hint and the chart insight each have
 * their own shape and their own test for emptiness, but share the rounding.
 */
import type { Recurrence } from '@/features/medication/records';
import { type DayKey, dayOf, daysBetween } from '@/platform/time';
import { NOT_SYMPTOMS } from './keys';
import { FACT_RANGES, INSIGHT_RANGES, type MED_TYPES, type Range } from './ranges';

export type MedType = (typeof MED_TYPES)[number];

/** The phone's readings, of yesterday unless their name says otherwise. They never leave it. */
export type FactsInput = {
  today: DayKey;
  /**
   * A null recurrence, or a form outside the table below, still counts as a dose; its type is then
   * told as "other".
   */
  lastDose: { localDate: DayKey; form: string | null; recurrence: Recurrence | null } | null;
  waterGlasses: number | null;
  food: { meals: number; proteinG: number; fiberG: number; lastLoggedAt: number | null } | null;
  symptoms: readonly { key: string; score: number }[];
  sleepMinutes: number | null;
  nightSounds: number | null;
  /**
   * The instant in milliseconds from which a meal counts as late, or null when no bedtime is
   * known.
   */
  lateDinnerFrom: number | null;
  /**
   * False says that there was no workout yesterday; null says that it is unknown.
   */
  workout: boolean | null;
};

/** What is sent, under these names. `y` is yesterday. */
export type HintFacts = {
  days_since_dose: number | null;
  med_type: MedType | null;
  y_water_glasses: number | null;
  y_meals_count: number | null;
  y_protein_g: number | null;
  y_fiber_g: number | null;
  y_top_symptoms: string[];
  y_sleep_hrs: number | null;
  y_late_dinner: boolean | null;
  y_snore: boolean | null;
  y_workout: boolean | null;
};

/** Rejects when one of the phone's readers fails. */
export type ReadFacts = (now: Date) => Promise<HintFacts>;

export type TrendFacts = {
  weight_delta_14d_kg: number | null;
  muscle_delta_14d_kg: number | null;
  fat_delta_14d_pct: number | null;
  avg_protein_g: number | null;
  avg_water_glasses: number | null;
};

/**
 * The days since the dose only accompany the trends and do not make an insight worth asking for.
 */
export type InsightFacts = TrendFacts & { days_since_dose: number | null };

export const buildFacts = (input: FactsInput): HintFacts => {
  const { today, lastDose, waterGlasses, food, sleepMinutes, nightSounds } = input;
  // Without a dose this is NaN, which fails both comparisons on the next line, so no separate null
  // check is needed there.
  const days = lastDose ? daysBetween(lastDose.localDate, today) : Number.NaN;
  // A dose dated after today or more than 60 days ago is dropped, not clamped, since 60 would be a
  // false statement about a dose 90 days old.
  const dose = days >= 0 && days <= FACT_RANGES.daysSinceDose[1] ? lastDose : null;
  // Sleep is told in tenths of an hour: 445 minutes give 74.17, rounded to 74, so 7.4 hours. Zero
  // minutes stay 0 and null stays null.
  return {
    days_since_dose: dose && days,
    med_type: dose && medTypeOf(dose.form, dose.recurrence),
    y_water_glasses: bounded(waterGlasses, FACT_RANGES.waterGlasses),
    y_meals_count: bounded(food?.meals, FACT_RANGES.mealsCount),
    y_protein_g: bounded(food?.proteinG, FACT_RANGES.proteinG),
    y_fiber_g: bounded(food?.fiberG, FACT_RANGES.fiberG),
    y_top_symptoms: topSymptoms(input.symptoms),
    y_sleep_hrs: bounded(
      sleepMinutes && Math.round(sleepMinutes / 6) / 10,
      FACT_RANGES.sleepHrs,
      10,
    ),
    y_late_dinner: wasDinnerLate(input),
    y_snore: nightSounds === null ? null : nightSounds > 0,
    y_workout: input.workout,
  };
};

/**
 * Looks up form and interval as one string: an oral dose taken daily gives "oral 1", the daily
 * tablet. An injection every 7 days and one on a single weekday both give "injectable 7". Any pair
 * without an entry, nulls included, becomes "other".
 */
export const medTypeOf = (form: string | null, recurrence: Recurrence | null): MedType =>
  MED_TYPE_OF[`${form} ${recurrence && intervalDaysOf(recurrence)}`] ?? 'other';

/**
 * Scores are rounded before they are sorted, so 7.6 and 8 tie at 8 and the key decides, which
 * makes the result independent of the input order. Words that do not fit the pattern go before the
 * cut to three, so they take no place from a valid one.
 */
export const topSymptoms = (scores: FactsInput['symptoms']): string[] =>
  scores
    .filter(({ key, score }) => score > 0 && !NOT_SYMPTOMS.includes(key))
    .map(({ key, score }) => ({ key, score: Math.min(10, Math.round(score)) }))
    .sort((a, b) => b.score - a.score || (a.key < b.key ? -1 : 1))
    .map(({ key, score }) => `${key}:${score}`)
    .filter((word) => /^[a-z_]{1,32}:(\d|10)$/.test(word))
    .slice(0, FACT_RANGES.topSymptoms);

/** That there was no workout is not worth a request by itself. */
export const isEmptyFacts = ({ y_top_symptoms, y_workout, ...others }: HintFacts): boolean =>
  y_top_symptoms.length === 0 && !y_workout && Object.values(others).every((fact) => fact === null);

/**
 * Accepts missing fields, which become null, so the result has the full set of keys. A fat change
 * of 41 is held at 40, and a weight change of -0.04 rounds to 0.
 */
export const clampInsightFacts = (facts: Partial<InsightFacts>): InsightFacts => ({
  weight_delta_14d_kg: bounded(facts.weight_delta_14d_kg, INSIGHT_RANGES.weightDeltaKg, 10),
  muscle_delta_14d_kg: bounded(facts.muscle_delta_14d_kg, INSIGHT_RANGES.muscleDeltaKg, 10),
  fat_delta_14d_pct: bounded(facts.fat_delta_14d_pct, INSIGHT_RANGES.fatDeltaPct, 10),
  avg_protein_g: bounded(facts.avg_protein_g, INSIGHT_RANGES.proteinG),
  avg_water_glasses: bounded(facts.avg_water_glasses, INSIGHT_RANGES.waterGlasses, 10),
  days_since_dose: bounded(facts.days_since_dose, INSIGHT_RANGES.daysSinceDose),
});

export const isEmptyInsight = ({ days_since_dose: _, ...trends }: InsightFacts): boolean =>
  Object.values(trends).every((trend) => trend === null);

/** By the form and the days between two doses. */
const MED_TYPE_OF: Record<string, MedType> = {
  'injectable 7': 'weekly_injection',
  'injectable 1': 'daily_injection',
  'oral 1': 'daily_tablet',
};

const intervalDaysOf = (recurrence: Recurrence): number | null => {
  switch (recurrence.kind) {
    case 'daily':
      return 1;
    case 'weekly':
      // Several weekdays have no single interval, so they give null and end as "other".
      return recurrence.weekdays.length === 1 ? 7 : null;
    case 'every_n_days':
      return recurrence.n;
    default:
      return null;
  }
};

/** A meal of yesterday that was entered today tells nothing about when it was eaten. */
const wasDinnerLate = ({ food, lateDinnerFrom, today }: FactsInput): boolean | null => {
  const last = food?.lastLoggedAt ?? null;
  // Day keys compare as text in date order. Without a meal, a time limit or a trustworthy entry
  // time the answer stays unknown, not false.
  if (last === null || lateDinnerFrom === null || dayOf(new Date(last)) >= today) return null;
  return last >= lateDinnerFrom;
};

/** Rounded to one part in `parts`, then held within the range. Adding 0 turns -0 into 0. */
const bounded = (value: number | null | undefined, [min, max]: Range, parts = 1): number | null =>
  typeof value === 'number' && Number.isFinite(value)
    ? Math.min(max, Math.max(min, Math.round(value * parts) / parts)) + 0
    : null;
