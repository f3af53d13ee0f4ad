/*
 * Turns badges and their criteria into text: names and descriptions by content language, rules
 * through the translator, and separate texts into one for a screen reader.
 */
import { isOneOf } from '@/data/values';
import { contentLanguageOf, type Translator } from '@/i18n';
import { type BadgeCriterion, type BadgeRecord, CRITERION_KINDS } from './catalog';

export const badgeName = (badge: BadgeRecord, language: string): string =>
  badge.names[contentLanguageOf(language)];

export const badgeDescription = (badge: BadgeRecord, language: string): string =>
  badge.descriptions[contentLanguageOf(language)];

/** What earns a badge, as a sentence. */
export const criterionText = ({ kind, n, activity }: BadgeCriterion, t: Translator): string => {
  // The kind "kind_days" with the activity "water" gives the key "kind_days.water". An unknown
  // kind or a null activity gives null, which ends in the same general text as a missing n.
  const rule = () => {
    if (!isOneOf(CRITERION_KINDS, kind)) return null;
    return kind === 'kind_days' ? activity && (`kind_days.${activity}` as const) : kind;
  };
  const key = rule();
  if (key === null || n === null) return t('gamification.criterion.unknown');
  return t(`gamification.criterion.${key}`, { n });
};

/** Several texts as a screen reader says them in one go. */
export const spoken = (...parts: (string | false | null)[]): string =>
  parts.filter(Boolean).join('. ');
