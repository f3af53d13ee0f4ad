import { isOneOf } from '@/data/values';
import type { Checkin, Mood, SymptomKey } from '@/features/symptoms';

export const CARE_CALL_WHEN = ['soon', '09_12', '12_15', '15_18'] as const;

/** In the order in which they are shown. */
export const CARE_CALL_REASONS = [
  'nauseous',
  'anxious',
  'sad',
  'tired',
  'nausea',
  'heartburn',
  'constipation',
  'diarrhea',
  'fatigue',
  'headache',
  'hair_loss',
  'muscle_loss',
  'cravings',
  'food_noise',
  'mood',
  'energy',
  'shot_anxiety',
  'dizziness',
  'vomiting',
  'bloating',
  'stomach_pain',
  'appetite_loss',
  'injection_site_reaction',
  'other',
] as const satisfies readonly (Mood | SymptomKey | 'other')[];

export const CARE_CALL_REASONS_MAX = 14;
export const CARE_CALL_PHONE_MAX = 32;
/** In code points. */
export const CARE_CALL_NOTE_MAX = 200;
/** Names the consent text that the form shows; it changes with that text. */
export const CARE_CALL_CONSENT_VERSION = '2026-11-07';

export type CareCallWhen = (typeof CARE_CALL_WHEN)[number];

export type CareCallReason = (typeof CARE_CALL_REASONS)[number];

/** The team speaks these two. */
export type CareCallLanguage = 'fa' | 'en';

export type CareCallRequest = {
  /** In Latin digits. */
  phone: string;
  /** In the order in which they were picked. */
  reasons: readonly string[];
  when: CareCallWhen;
  note: string;
};

export const knownReasons = (words: readonly string[]): CareCallReason[] =>
  [...new Set(words)].filter((word) => isOneOf(CARE_CALL_REASONS, word));

/** A number copied from the contacts brings unseen marks and other blanks, which the server refuses. */
export const plainPhone = (text: string): string =>
  text
    .replace(/\p{Cf}/gu, '')
    .replace(/\s/g, ' ')
    .replace(/\p{Pd}/gu, '-');

/** Null for a time that the team does not offer. */
export const careCallBody = (
  { phone, reasons, when, note }: CareCallRequest,
  lang: CareCallLanguage,
) => {
  if (!isOneOf(CARE_CALL_WHEN, when)) return null;
  const text = [...note.trim()].slice(0, CARE_CALL_NOTE_MAX).join('');
  return {
    phone,
    reasons: knownReasons(reasons).slice(0, CARE_CALL_REASONS_MAX),
    when,
    ...(text && { note: text }),
    lang,
    consent_version: CARE_CALL_CONSENT_VERSION,
  };
};

/** What in a check-in is worth a call, the mood first. */
export const callTopics = ({ mood, scores }: Pick<Checkin, 'mood' | 'scores'>): CareCallReason[] =>
  CARE_CALL_REASONS.filter(
    (reason) =>
      !NO_TOPICS.includes(reason) && (reason === mood || (scores[reason as SymptomKey] ?? 0) > 0),
  );

const NO_TOPICS: readonly CareCallReason[] = ['tired', 'cravings', 'food_noise', 'mood', 'energy'];
