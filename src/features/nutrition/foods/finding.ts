import { normalizeSearch } from '../facade';
import { withoutAmount } from './amounts';
import type { Food } from './food';
import { matchesQuery } from './typos';

/** How a text has what was typed; the lower, the better. */
const VERY_WORDS = 0;
export const BEGINNINGS = 1;
export const SIMILAR = 2;

export const searchTextOf = (...texts: (string | null)[]): string =>
  normalizeSearch(texts.filter(Boolean).join(' '));

/** The names that are shown and, on a second line, those that are not. */
export const foodSearchText = (food: Food): string => {
  const { nameEn, nameFa, brand, foundBy = '' } = food;
  const text =
    knownTexts.get(food) ?? `${searchTextOf(nameEn, nameFa, brand)}\n${searchTextOf(foundBy)}`;
  knownTexts.set(food, text);
  return text;
};

/** The same foods are searched again with each letter that is typed. */
const knownTexts = new WeakMap<Food, string>();

/** What of a query is looked for in these texts: all of it where one has just these words. */
export const wantedOf = (query: string, texts: readonly string[]): string =>
  withoutAmount(normalizeSearch(query), (words) => {
    const find = createFinder(words);
    return texts.some((text) => find(text) === VERY_WORDS);
  });

/** For many texts and one query. Null is for a text that has nothing like it. */
export const createFinder = (query: string): ((searchText: string) => number | null) => {
  const words = plainWords(query).split(' ').filter(Boolean);
  if (words.length === 0) return () => null;
  // One or many of it, in English; elsewhere a word rarely ends like this.
  const stems = words.map((word) => word.replace(/(?<=..)e?s$/, ''));
  const whole = stems.map((stem) => new RegExp(` ${stem}(?:e?s|e)? `));
  // A compound is often typed apart.
  const joined = words.length > 1 ? words.join('') : null;
  return (searchText) => {
    if (joined && searchText.includes(joined)) {
      if (plainWords(` ${searchText} `).includes(` ${joined} `)) return VERY_WORDS;
    }
    if (stems.every((stem) => searchText.includes(stem))) {
      const text = plainWords(` ${searchText} `);
      if (whole.every((word) => word.test(text))) return VERY_WORDS;
      if (words.every((word) => text.includes(` ${word}`))) return BEGINNINGS;
    }
    // Not in names that are not shown: "pie" would find rice by "pirinç".
    return matchesQuery(searchText.split('\n')[0] ?? '', query) ? SIMILAR : null;
  };
};

/** Whether a text has any of the words as it was typed, and not by chance as a short one may be. */
export const createWordFinder = (query: string): ((searchText: string) => boolean) => {
  const words = plainWords(query)
    .split(' ')
    .filter((word) => word.length > 2);
  return (searchText) => {
    const text = plainWords(` ${searchText} `);
    return words.some((word) => text.includes(` ${word} `));
  };
};

/** Persian writes a compound with half spaces: "سیب" is a part of "سیب‌زمینی", and another food. */
export const hasOnlyPart = (name: string, query: string): boolean => {
  const typed = query.split(' ');
  const compounds = name.split(/\s+/).map((word) => word.split('\u200c').map(normalizeSearch));
  return typed.some((word) => {
    const holding = compounds.filter((parts) => parts.includes(word));
    const isWhole = holding.some((parts) => parts.every((part) => typed.includes(part)));
    return holding.length > 0 && !isWhole;
  });
};

const plainWords = (text: string): string => text.replace(/[^\p{L}\p{N}]+/gu, ' ');
