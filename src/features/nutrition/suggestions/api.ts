import { ApiError } from '@/data/http';
import { isObject } from '@/data/json';
import type { SessionManager } from '@/data/session';
import { HINT_PATHS, type HintFacts, tidyText, withoutUnknown } from '@/features/hints';
import type { Language } from '@/i18n/languages';
import type { DayKey } from '@/platform/time';
import { MEALS, type Meal } from '../records';

export const REASON_MAX = 300;

export type MealFacts = Pick<
  HintFacts,
  'days_since_dose' | 'med_type' | 'y_protein_g' | 'y_fiber_g' | 'y_top_symptoms'
>;

export type MealSuggestion = { meal: Meal; foodId: string };

/** `reason` is there with "ai" alone, and `meals` is empty with "none" alone. */
export type Picks = {
  source: 'ai' | 'rules' | 'none';
  reason: string | null;
  meals: MealSuggestion[];
};

export const NO_PICKS: Picks = { source: 'none', reason: null, meals: [] };

export type MealsApi = {
  /** Never rejects: any other refusal than a 403 gives no picks. */
  meals: (
    day: DayKey,
    lang: Language,
    facts: MealFacts,
  ) => Promise<Picks | 'consent_required' | 'offline'>;
};

export const createMealsApi = (session: Pick<SessionManager, 'authorized'>): MealsApi => ({
  meals: async (local_date, lang, facts) => {
    try {
      const body = { local_date, lang, facts: withoutUnknown(facts) };
      const reply = await session.authorized({ method: 'POST', path: HINT_PATHS.meals, body });
      return (isObject(reply) && parsePicks(reply, 'food_id')) || NO_PICKS;
    } catch (error) {
      const status = error instanceof ApiError ? error.status : undefined;
      if (status === 403) return 'consent_required';
      return status === null ? 'offline' : NO_PICKS;
    }
  },
});

/** Only what the consent names for meal ideas. Without facts, nothing. */
export const mealFactsOf = (facts: HintFacts | null): MealFacts => ({
  days_since_dose: facts?.days_since_dose ?? null,
  med_type: facts?.med_type ?? null,
  y_protein_g: facts?.y_protein_g ?? null,
  y_fiber_g: facts?.y_fiber_g ?? null,
  y_top_symptoms: facts?.y_top_symptoms ?? [],
});

/** Of a reply or of what was kept. Null for an unknown source. */
export const parsePicks = (json: Record<string, unknown>, idField: string): Picks | null => {
  if (json.source === 'none') return NO_PICKS;
  if (json.source !== 'ai' && json.source !== 'rules') return null;
  const meals = parseMeals(json.meals, idField);
  const reason = json.source === 'ai' ? tidyText(json.reason, REASON_MAX) : null;
  return meals.length > 0 ? { source: reason ? 'ai' : 'rules', reason, meals } : NO_PICKS;
};

/** The first of each meal, in the order of the day. */
export const parseMeals = (list: unknown, idField: string): MealSuggestion[] => {
  const entries = Array.isArray(list) ? list.filter(isObject) : [];
  return MEALS.flatMap((meal) => {
    const foodId = entries
      .filter((entry) => entry.meal === meal)
      .map((entry) => entry[idField])
      .find((id): id is string => typeof id === 'string' && id.trim() !== '' && id.length <= 200);
    return foodId ? [{ meal, foodId }] : [];
  });
};
