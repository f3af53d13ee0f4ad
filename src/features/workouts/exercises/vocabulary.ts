/*
 * Turns vocabulary keys into words, trying the exact language, then its content language, then the
 * key itself; a null equipment reads as NO_EQUIPMENT.
 */
import { contentLanguageOf } from '@/i18n';
import { EXERCISE_VOCABULARY } from './labels';
import { type Exercise, NO_EQUIPMENT } from './records';

type Labels = Readonly<Record<string, Readonly<Record<string, string>>>>;

export type VocabularyKind = keyof typeof EXERCISE_VOCABULARY;

/** A key that the table does not know reads as its plain words. */
export const vocabLabel = (kind: VocabularyKind, key: string, language: string): string => {
  const table: Labels = EXERCISE_VOCABULARY[kind];
  // Object.hasOwn keeps a key such as "constructor" from finding an inherited member of the table.
  const labels = Object.hasOwn(table, key) ? table[key] : undefined;
  return labels?.[language] ?? labels?.[contentLanguageOf(language)] ?? key.replaceAll('_', ' ');
};

export const equipmentLabel = ({ equipment }: Exercise, language: string): string =>
  vocabLabel('equipment', equipment ?? NO_EQUIPMENT, language);
