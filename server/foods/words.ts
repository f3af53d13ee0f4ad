import { normalizeSearch } from '@native/gelto-core/search';
import type { Names } from './catalog/rows';

/** The words of a name or query, as they are compared: a keyboard may lack any of these letters. */
export const wordsOf = (text: string): string[] =>
  normalizeSearch(text.normalize('NFD').replace(/[\u0300-\u036f]/g, ''))
    .replaceAll('ı', 'i')
    .replaceAll('ى', 'ی')
    .replace(/['’]/g, '')
    .split(/[^\p{L}\p{N}]+/u)
    .filter(Boolean);

/** Every way in which a food's names may be typed, each as its words. */
export const spellingsOf = ({ en, fa, ar, tr }: Names): string[][] => [
  ...[...en, ...tr].map(wordsOf),
  ...fa.map(wordsOf).flatMap(withJoinedWords),
  ...ar.map(wordsOf).flatMap(withArticles),
];

/** For the phone, which folds fewer letters: each word as it is written and as it is compared here. */
export const foundByOf = (names: Names): string => {
  const written = normalizeSearch(Object.values(names).flat().join(' ')).split(' ');
  return [...new Set([...written, ...spellingsOf(names).flat()])].join(' ');
};

/** Persian compounds are written with a blank, half a blank or none. */
const withJoinedWords = (words: string[]): string[][] => [
  words,
  ...words.slice(1).map((next, at) => words.toSpliced(at, 2, words[at] + next)),
];

const ARTICLE = 'ال';

/** The names take it on, since it cannot be cut from a query: "آلو" begins with the same letters. */
const withArticles = (words: string[]): string[][] => {
  const bare = words.map((word) => (word.startsWith(ARTICLE) ? word.slice(2) : word));
  const definite = bare.map((word) => (word.length > 1 ? ARTICLE + word : word));
  return [words, bare, definite, [...bare.slice(0, -1), ...definite.slice(-1)]];
};
