import { isObject, parseJson } from '@/data/json';

/** Seconds between sets; null rests as long as the plan says. */
export const REST_CHOICES = [null, 30, 45, 60, 90] as const;

export type RestChoice = (typeof REST_CHOICES)[number];

export type PlayerPrefs = { sound: boolean; restS: RestChoice };

export const parsePlayerPrefs = (text: string | null): PlayerPrefs => {
  const stored = parseJson(text);
  const { sound, restS } = isObject(stored) ? stored : {};
  return { sound: sound !== false, restS: REST_CHOICES.find((choice) => choice === restS) ?? null };
};
