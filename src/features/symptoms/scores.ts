/** In the order in which they are shown. */
export const SYMPTOM_KEYS = [
  'nausea',
  'vomiting',
  'heartburn',
  'bloating',
  'stomach_pain',
  'constipation',
  'diarrhea',
  'appetite_loss',
  'fatigue',
  'headache',
  'dizziness',
  'hair_loss',
  'muscle_loss',
  'cravings',
  'food_noise',
  'mood',
  'energy',
  'shot_anxiety',
  'injection_site_reaction',
] as const;

export type SymptomKey = (typeof SYMPTOM_KEYS)[number];

/** Every score is a whole number between these. */
export const SCORE_MIN = 0;
export const SCORE_MAX = 10;

const STEPS = SCORE_MAX - SCORE_MIN + 1;

/** The score under a finger; `fraction` counts from the left edge of the track. */
export const stepAtFraction = (fraction: number, isRightToLeft: boolean): number => {
  const along = isRightToLeft ? 1 - fraction : fraction;
  return Math.min(SCORE_MAX, Math.max(SCORE_MIN, Math.floor(along * STEPS) + SCORE_MIN));
};

/** The score after a step by key; lowering what is not set leaves it so. */
export const stepScore = (value: number | null, steps: number): number | null => {
  if (value === null) return steps > 0 ? SCORE_MIN : null;
  return Math.min(SCORE_MAX, Math.max(SCORE_MIN, value + steps));
};
