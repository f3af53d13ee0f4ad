import { editDistance, typosAllowed, wordMatches } from '@/features/nutrition/foods/typos';
import { stemOf } from './words';

/** How a word was found; the lower, the better. */
export const WHOLE = 0;
export const BEGINNING = 1;
const WITH_A_SLIP = 2;
const WITH_TWO_SLIPS = 3;
export const SIMILAR = 4;

type Word = { text: string; stem: string; letters: number };

type Indexed<Holder> = Word & { isJoined: boolean; holders: Holder[] };

type Typed = Record<'isKnown' | 'isFinished', boolean>;

/** Whatever has words is found by them, by their forms and beginnings, and by words like them. */
export const createWordIndex = <Holder>() => {
  const index = new Map<string, Indexed<Holder>>();
  return {
    /** Typing errors are forgiven in real words, not in two that were joined. */
    add: (holder: Holder, words: Iterable<string>, isJoined = false) => {
      for (const text of new Set(words)) {
        const known = index.get(text);
        if (known) known.holders.push(holder);
        else index.set(text, { ...wordOf(text), isJoined, holders: [holder] });
      }
    },
    holdersOf: (text: string): readonly Holder[] => index.get(text)?.holders ?? [],
    /** A word that is known is no other one with a slip: sushi is no sunshine. */
    find: (text: string, { isKnown, isFinished }: Typed): Map<Holder, number> => {
      const found = new Map<Holder, number>();
      const typed = wordOf(text);
      for (const word of index.values()) {
        const how = howFound(word, typed, isKnown);
        if (how === null || (isFinished && how === BEGINNING)) continue;
        for (const holder of word.holders) {
          found.set(holder, Math.min(how, found.get(holder) ?? how));
        }
      }
      return found;
    },
  };
};

const wordOf = (text: string): Word => {
  let letters = 0;
  for (let at = 0; at < text.length; at += 1) letters |= 1 << (text.charCodeAt(at) & 31);
  return { text, stem: stemOf(text), letters };
};

const howFound = (
  word: Word & { isJoined: boolean },
  typed: Word,
  isKnown: boolean,
): number | null => {
  if (word.stem === typed.stem) return WHOLE;
  if (word.text.startsWith(typed.text)) return BEGINNING;
  if (word.isJoined || lacksLetters(word, typed)) return null;
  // Most words have one or two letters somewhere; "رز" is still rice, "أرز".
  if (typed.text.length < 3 && word.text.length > typed.text.length + 1) return null;
  if (isKnown) return word.text.includes(typed.text) ? SIMILAR : null;
  if (!wordMatches(word.text, typed.text)) return null;
  const isLong = typed.text.length > 4;
  const slips = Math.min(
    editDistance(word.text, typed.text),
    isLong ? editDistance(word.stem, typed.stem) : Infinity,
  );
  if (slips <= typosAllowed(typed.text)) {
    if (!isLong) return SIMILAR;
    return slips === 1 ? WITH_A_SLIP : WITH_TWO_SLIPS;
  }
  const isBegun = isLong && beginsAlmostWith(word.text, typed.text);
  return isBegun || word.text.includes(typed.text) ? SIMILAR : null;
};

/** A word that is still being typed has one slip at most: "carbonara" is no carbonated drink. */
const beginsAlmostWith = (text: string, typed: string): boolean =>
  [-1, 0, 1].some((more) => editDistance(text.slice(0, typed.length + more), typed) <= 1);

/** More of them than typing errors explain. It tells most words apart without comparing them. */
const lacksLetters = (word: Word, typed: Word): boolean => {
  let missing = typed.letters & ~word.letters;
  for (let typos = typosAllowed(typed.text); typos > 0; typos -= 1) missing &= missing - 1;
  return missing !== 0;
};
