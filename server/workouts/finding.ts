/** Which exercises fit a search, a place, or the spot of another one. */
import { editDistance, typosAllowed } from '@/features/nutrition/foods/typos';
import type { Equipment } from '@/features/workouts/training/settings';
import { stemOf, tellingOf, wordsOf } from '../foods/words';
import { categoryOf, type Lang, MOVES, type Move } from './library';
import { splitWords, squeezed, TITLES, TRAINED } from './names';

export type Setting = { place: 'home' | 'gym'; equipment: readonly Equipment[] };
export type Filter = { q?: string; equipment?: string; muscle?: string; lang: Lang };

/** More tell no exercise from another. */
const MAX_WORDS = 8;

/** What a person's equipment is called on an exercise. */
const PIECES: Record<Equipment, readonly string[]> = {
  body_weight: [],
  dumbbell: ['dumbbell'],
  band: ['resistance_band', 'loop_band'],
  kettlebell: ['kettlebell'],
  pullup_bar: ['pull_up_bar'],
  bench: ['flat_bench'],
};

export const canDo = (move: Move, { place, equipment }: Setting): boolean =>
  place === 'gym' ||
  move.needs.every((piece) => equipment.some((owned) => PIECES[owned].includes(piece)));

/**
 * Every typed word must begin one of a title, in whatever number, or name what the exercise trains.
 * Those with all words in their titles come first, and all by the alphabet of the language.
 */
export const searchMoves = ({ q = '', equipment, muscle, lang }: Filter): Move[] => {
  const { compare } = new Intl.Collator(lang);
  const words = splitWords(q);
  const typed = words.filter((word) => !ANY_EXERCISE.has(word));
  // "Workout" tells no exercise from another.
  const telling = joinCompounds(
    tellingOf(typed.length > 0 ? typed : words).slice(0, MAX_WORDS),
  ).flatMap((word) =>
    MOVES.some((move) => isTitled(move, word) || trains(move, word)) ? word : withoutSlip(word),
  );
  if (telling.length === 0) return [];
  return MOVES.filter((move) => !equipment || piecesOf(move).includes(equipment))
    .filter((move) => !muscle || move.primaryMuscles.includes(muscle))
    .filter((move) => telling.every((word) => isTitled(move, word) || trains(move, word)))
    .map((move) => ({ move, isNamed: telling.every((word) => isTitled(move, word)) }))
    .sort(
      (a, b) =>
        Number(b.isNamed) - Number(a.isNamed) ||
        compare(a.move.texts[lang].title, b.move.texts[lang].title),
    )
    .map(({ move }) => move);
};

/** "Pushup" too is the beginning of what is left of "knee push-up". Of a plural the word is whole. */
const isTitled = (move: Move, typed: string): boolean => {
  const word = squeezed(typed);
  const singulars = singularsOf(word);
  return (TITLES.get(move) ?? []).some((words) =>
    words.some((_, at) => {
      const rest = words.slice(at);
      return (
        rest.join('').startsWith(word) ||
        rest.some((_, more) => singulars.includes(rest.slice(0, more + 1).join('')))
      );
    }),
  );
};

const trains = (move: Move, typed: string): boolean => {
  const words = wordsOf(typed);
  const known = TRAINED.get(move) ?? [];
  return words.length > 0 && words.every((word) => known.some((other) => isFormOf(other, word)));
};

/** Of two letters it is no long word's beginning: "ab" asks for no abductors. */
const isFormOf = (word: string, typed: string): boolean =>
  stemOf(word) === stemOf(typed) ||
  (word.startsWith(typed) && (typed.length > 2 || word.length <= typed.length + 1));

const WORDS = [...new Set([...[...TITLES.values()].flat(2), ...[...TRAINED.values()].flat()])];

/** The word of ours that was meant, if any. */
const withoutSlip = (typed: string): string[] => {
  const word = squeezed(typed);
  // Most short words are near another one.
  if (word.length < 5) return [];
  return WORDS.filter((known) => Math.abs(known.length - word.length) <= 2)
    .map((known) => ({ known, slips: editDistance(word, known) }))
    .filter(({ slips }) => slips <= typosAllowed(word))
    .sort((a, b) => a.slips - b.slips)
    .slice(0, 1)
    .map(({ known }) => known);
};

/** A Persian compound is often typed apart. */
const joinCompounds = (typed: readonly string[]): string[] => {
  const joined = typed.slice(1).map((word, at) => squeezed(typed[at] + word));
  const isOne = (at: number) => WORDS.includes(joined[at] ?? '');
  return typed.flatMap((word, at) => (isOne(at) ? joined[at] : isOne(at - 1) ? [] : word) ?? []);
};

export const listFacets = () => ({
  equipment: countKeys(piecesOf),
  muscles: countKeys((move) => move.primaryMuscles),
  categories: countKeys((move) => [categoryOf(move)]),
});

/** A swap keeps the amounts, so these are counted the same way. The nearest in muscles come first. */
export const alternativesOf = (move: Move, setting: Setting): Move[] => {
  const nearness = (other: Move) =>
    2 * other.primaryMuscles.filter((muscle) => move.primaryMuscles.includes(muscle)).length +
    Number(other.isOnFloor === move.isOnFloor);
  return MOVES.filter(
    (other) =>
      other !== move &&
      other.group === move.group &&
      other.level === move.level &&
      other.isHeld === move.isHeld &&
      other.isOneSided === move.isOneSided &&
      canDo(other, setting),
  ).sort((a, b) => nearness(b) - nearness(a));
};

const piecesOf = ({ needs }: Move): string[] => (needs.length > 0 ? needs : ['none']);

/** These are also in the titles of a few: a movement for the belly is not the boat's. */
const ANY_EXERCISE = new Set(['حرکت', 'حرکات']);

const singularsOf = (word: string): string[] =>
  PLURALS.map(([ending, singular]) => word.replace(ending, singular)).filter(
    (singular) => singular && singular !== word,
  );

/** Turkish speakers read the English titles. */
const PLURALS: readonly [RegExp, string][] = [
  [/ing$/, ''],
  [/s$/, ''],
  [/es$/, ''],
  [/ies$/, 'y'],
  [/ves$/, 'f'],
  [/l[ae]r$/, ''],
  [/ها(?:ی|یی)?$/, ''],
];

const countKeys = (keysOf: (move: Move) => string[]) => {
  const counts = new Map<string, number>();
  for (const key of MOVES.flatMap(keysOf)) counts.set(key, (counts.get(key) ?? 0) + 1);
  return [...counts].map(([id, count]) => ({ id, count })).sort((a, b) => b.count - a.count);
};
