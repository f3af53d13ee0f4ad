import type { ConsentPurpose } from '@/data/ai/purposes';

type Rules = {
  purpose: ConsentPurpose;
  /** For one person, by the UTC day. */
  dailyCalls: number;
  timeoutMs: number;
};

/** Everything that a model is asked for. */
export const FEATURES = {
  hint: { purpose: 'ai_daily_hint', dailyCalls: 12, timeoutMs: 15_000 },
  insight: { purpose: 'ai_daily_hint', dailyCalls: 12, timeoutMs: 15_000 },
  meals: { purpose: 'ai_daily_hint', dailyCalls: 12, timeoutMs: 15_000 },
  photo: { purpose: 'ai_food_scan', dailyCalls: 20, timeoutMs: 150_000 },
  coach: { purpose: 'ai_workout_coach', dailyCalls: 12, timeoutMs: 40_000 },
} as const satisfies Record<string, Rules>;

export type Feature = keyof typeof FEATURES;
