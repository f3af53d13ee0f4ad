import { normalizeSearch } from '@native/gelto-core/search';
import type { Names } from './catalog/rows';

/** The words of a name or query, as they are compared: a keyboard may lack any of these letters. */
export const wordsOf = (text: string): string[] =>
  normalizeSearch(text.normalize('NFD').replace(/[\u0300-\u036f]/g, ''))
    .replaceAll('ı', 'i')
    .replaceAll('ى', 'ی')
    .replace(/['’]/g, '')
    .replace(/&| n /g, ' and ')
    // What a food is without is one word: "no sugar" and "sugar-free" are no sugar.
    .replace(/\b(?:no|without) (\w+)/g, '$1free')
    .replace(/(?<=\w)[ -]free\b/g, 'free')
    .replace(/(?<=(?:^| )بدون) /g, '')
    .split(/[^\p{L}\p{N}]+/u)
    .filter(Boolean);

/**
 * What the forms of a word have in common: one and many, with an article or an ending of possession,
 * as it is written and as it is spoken. It is compared, never shown, so it need be no word itself.
 */
export const stemOf = (word: string): string =>
  ENDINGS.reduce((left, [ending, root]) => {
    const shorter = left.replace(ending, root);
    return shorter.length < MIN_STEM ? left : shorter;
  }, word);

const MIN_STEM = 3;

const ENDINGS: readonly [RegExp, string][] = [
  // yumurtalar, dilimleri, eggs, glasses
  [/l[ae]ri?$/, ''],
  [/(?<!s)s$/, ''],
  [/(?<=ss|sh|ch|x|o|i)e$/, ''],
  // çorbası, ekmeği, berry
  [/(?<=[aeiou])s[iu]$/, ''],
  [/(?<=[^aeiou])[iuy]$/, ''],
  [/(?<=[aeiou])g$/, 'k'],
  // بالحليب، الأرز
  [/^(ب|و)?ال/, ''],
  // بيضات، بيضتين، بيضة
  [/(ات|ت[یا]ن|ه)$/, ''],
  // حساء is شوربة
  [/^حساء?$/, 'شورب'],
  // سیبها
  [/ها$/, ''],
  // خورشت
  [/(?<=ش)ت$/, ''],
  // فسنجون، بادوم
  [/و(?=[نم]$)/, 'ا'],
  // ولبن
  [/^و/, ''],
];

/** For each language, English first, every way in which a food's names may be typed, as words. */
export const wordingsOf = ({ en, fa, ar, tr }: Names): string[][][] => [
  en.flatMap(readingsOf).map(wordsOf),
  tr.map(wordsOf),
  fa.map(wordsOf),
  ar.map(wordsOf).flatMap(withArticles),
];

/** "Coffee, black" is also read "black coffee". */
export const readingsOf = (name: string): string[] => {
  const [head, ...rest] = name.split(',');
  return [name, ...rest.map((part) => `${part} ${head}`)];
};

/** Two words are often typed as one, and in Persian also written so. */
const pairsOf = (words: readonly string[]): string[] =>
  words.slice(1).map((next, at) => words[at] + next);

/** For the phone, which folds fewer letters: each word as it is written and as it is compared here. */
export const foundByOf = (names: Names): string => {
  const written = normalizeSearch(Object.values(names).flat().join(' ')).split(' ');
  const spellings = wordingsOf(names).flat();
  return [...new Set([...written, ...spellings.flat(), ...spellings.flatMap(pairsOf)])].join(' ');
};

/** Without those that tell no food from another, unless there are no others. */
export const tellingOf = (words: readonly string[]): readonly string[] => {
  const telling = words.filter((word) => !FILLERS.has(word));
  return telling.length > 0 ? telling : words;
};

/** Of "chicken soup with noodles" the chicken soup. */
export const beforeJoining = (words: readonly string[]): readonly string[] => {
  const end = words.findIndex((word, at) => at > 0 && (JOINING.has(word) || LACKING.test(word)));
  return words.slice(0, end < 0 ? undefined : end);
};

/** Of "tea with milk and sugar" the tea with milk and the sugar, of "tea with milk" both. */
export const partsOf = (words: readonly string[]): string[][] => {
  const ends = isPair(words) ? PAIRING : JOINING;
  const parts: string[][] = [[]];
  for (const word of words) {
    if (ends.has(word)) parts.push([]);
    else parts.at(-1)?.push(word);
  }
  return parts;
};

/** Of "eggs and bacon" each is a food of its own. */
export const isPair = (words: readonly string[]): boolean =>
  words.some((word) => PAIRING.has(word));

/** What `wordsOf` makes of "no sugar". */
const LACKING = /.free$|^بدون./;
const PAIRING = new Set(wordsOf('and و ve'));
const JOINING = new Set(wordsOf('with w in on for با مع ile'));
const FILLERS = new Set(
  wordsOf('a an and for in of on or the w with و با ها های ای برای مع من ve ile için'),
);

const ARTICLE = 'ال';

/** The names take it on, since it cannot be cut from a query: "آلو" begins with the same letters. */
const withArticles = (words: string[]): string[][] => {
  const bare = words.map((word) => (word.startsWith(ARTICLE) ? word.slice(2) : word));
  const definite = bare.map((word) => (word.length > 1 ? ARTICLE + word : word));
  return [words, bare, definite, [...bare.slice(0, -1), ...definite.slice(-1)]];
};
