// The server reads this file too, so it imports nothing.

/** What a server's models can do. Without a model, nothing that needs it is offered or asked for. */
export type AiOffers = { text: boolean; vision: boolean };

/** What a person can agree to. A new text gets a new version, and everybody is asked again. */
export const CONSENT_PURPOSES = {
  ai_daily_hint: { version: '2026-11-16', needs: 'text', key: 'hints.ai_consent' },
  ai_food_scan: { version: '2026-11-12', needs: 'vision', key: 'nutrition.ai_scan_consent' },
  ai_workout_coach: { version: '2026-11-16', needs: 'text', key: 'workouts.ai_coach_consent' },
} as const satisfies Record<string, { version: string; needs: keyof AiOffers; key: string }>;

export type ConsentPurpose = keyof typeof CONSENT_PURPOSES;

export const PURPOSES = Object.keys(CONSENT_PURPOSES) as ConsentPurpose[];
