import { distancesToPrefixes, editDistance, typosAllowed } from '@/features/nutrition/foods/typos';
import { stemOf } from './words';

/** How a word was found; the lower, the better. */
export const WHOLE = 0;
export const BEGINNING = 1;
const WITH_A_SLIP = 2;
const WITH_TWO_SLIPS = 3;
export const SIMILAR = 4;

/** `letters` has a bit for each letter of the word, `twice` one for each that it has more than once. */
type Word = { text: string; stem: string; letters: number; twice: number };

/**
 * Finds whatever has a word that is typed: in any of its forms, as the beginning of another word, or in
 * one that is like it. The first two are looked up; only for the third all words are compared.
 */
export const createWordIndex = <Holder>() => {
  const holders = new Map<string, Holder[]>();
  const byStem = new Map<string, string[]>();
  const real = new Map<string, Word>();
  let sorted: string[] = [];

  const add = (holder: Holder, words: readonly string[]) => {
    for (const text of new Set(words)) {
      if (holders.get(text)?.push(holder)) continue;
      holders.set(text, [holder]);
      const stem = stemOf(text);
      if (!byStem.get(stem)?.push(text)) byStem.set(stem, [text]);
    }
  };

  return {
    add: (holder: Holder, words: readonly string[]) => {
      add(holder, words);
      for (const text of words) if (!real.has(text)) real.set(text, wordOf(text));
    },
    /** Two words typed as one: in these no typing errors are forgiven. */
    addJoined: add,
    holdersOf: (text: string): readonly Holder[] => holders.get(text) ?? [],
    /** A word that `isKnown` is no other one with a slip: sushi is no sunshine. */
    find: (text: string, isKnown: boolean): Map<Holder, number> => {
      const found = new Map<Holder, number>();
      const collect = (word: string, how: number) => {
        for (const holder of holders.get(word) ?? []) {
          const before = found.get(holder);
          if (before === undefined || how < before) found.set(holder, how);
        }
      };
      const typed = wordOf(text);
      for (const word of byStem.get(typed.stem) ?? []) collect(word, WHOLE);
      if (sorted.length !== holders.size) sorted = [...holders.keys()].sort();
      for (let at = placeOf(text, sorted); sorted[at]?.startsWith(text); at += 1) {
        collect(sorted[at] as string, BEGINNING);
      }
      for (const word of real.values()) {
        const how = lacksLetters(word, typed) ? null : likenessOf(word, typed, isKnown);
        if (how !== null) collect(word.text, how);
      }
      return found;
    },
  };
};

/** Where it stands, or would stand, in a sorted list. */
const placeOf = (text: string, sorted: readonly string[]): number => {
  let [from, to] = [0, sorted.length];
  while (from < to) {
    const middle = (from + to) >> 1;
    if ((sorted[middle] as string) < text) from = middle + 1;
    else to = middle;
  }
  return from;
};

const wordOf = (text: string): Word => {
  let [letters, twice] = [0, 0];
  for (let at = 0; at < text.length; at += 1) {
    const letter = 1 << (text.charCodeAt(at) & 31);
    twice |= letters & letter;
    letters |= letter;
  }
  return { text, stem: stemOf(text), letters, twice };
};

/** More than typing errors explain. This tells most words apart without comparing them. */
const lacksLetters = (word: Word, typed: Word): boolean => {
  const typos = typosAllowed(typed.text);
  if (word.text.length + typos < typed.stem.length) return true;
  let letters = typed.letters & ~word.letters;
  let twice = typed.twice & ~word.twice;
  for (let left = typos; left > 0; left -= 1) {
    if (letters !== 0) letters &= letters - 1;
    else twice &= twice - 1;
  }
  return (letters | twice) !== 0;
};

const likenessOf = (word: Word, typed: Word, isKnown: boolean): number | null => {
  const { length } = typed.text;
  // Most words have one or two letters somewhere; "رز" is still rice, "أرز".
  if (length < 3 && word.text.length > length + 1) return null;
  const within = word.text.includes(typed.text) ? SIMILAR : null;
  if (isKnown) return within;

  const typos = typosAllowed(typed.text);
  const distances = distancesToPrefixes(typed.text, word.text.slice(0, length + typos + 1));
  const slips = distances[word.text.length] ?? Infinity;
  // Most short words are near another one.
  if (length <= 4) return slips <= typos ? SIMILAR : within;
  const fewest = Math.min(slips, editDistance(typed.stem, word.stem));
  if (fewest <= typos) return fewest <= 1 ? WITH_A_SLIP : WITH_TWO_SLIPS;
  // A word that is still being typed has one slip at most: "carbonara" is no carbonated drink.
  const isBegun = distances.slice(length - 1, length + 2).some((distance) => distance <= 1);
  return isBegun ? SIMILAR : within;
};
