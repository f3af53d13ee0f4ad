/** Which exercises fit a search, a place, or the spot of another one. */
import { normalizeSearch } from '@native/gelto-core/search';
import { EXERCISE_VOCABULARY } from '@/features/workouts/exercises/labels';
import type { Equipment } from '@/features/workouts/training/settings';
import { stemOf, tellingOf, wordsOf } from '../foods/words';
import { categoryOf, type Lang, MOVES, type Move } from './library';

export type Setting = { place: 'home' | 'gym'; equipment: readonly Equipment[] };
export type Filter = { q?: string; equipment?: string; muscle?: string; lang: Lang };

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
 * Every typed word must be in a title, in whatever number, or name what the exercise trains. Those
 * with all words in their titles come first, and all by the alphabet of the language.
 */
export const searchMoves = ({ q = '', equipment, muscle, lang }: Filter): Move[] => {
  const typed = tellingOf(q.trim().toLowerCase().split(BETWEEN_WORDS));
  const { compare } = new Intl.Collator(lang);
  // "Workout" tells no exercise from another.
  const telling = typed.filter((word) =>
    MOVES.some((move) => isTitled(move, word) || trains(move, word)),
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

const isTitled = ({ texts }: Move, typed: string): boolean => {
  const word = squeezed(typed);
  return [texts.en.title, texts.fa.title].some((title) =>
    // A cable has "ab" too.
    word.length === 1 || word.length === 2
      ? wordsOf(title).some((other) => other.startsWith(word))
      : isIn(beginningsOf(title), word),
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

/** The words for the main muscles and the part of the body, in all languages. */
const TRAINED = new Map(
  MOVES.map((move) => {
    const { muscles, body_parts: parts } = EXERCISE_VOCABULARY;
    const labels: object[] = [
      ...move.primaryMuscles.map((key) => muscles[key as keyof typeof muscles]),
      parts[move.bodyPart as keyof typeof parts],
    ];
    return [move, labels.flatMap((label) => Object.values(label).flatMap(wordsOf))];
  }),
);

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

/** A title without blanks up to each of its words: "knee", "kneepush", "kneepushup". */
const beginningsOf = (title: string): string[] => {
  const words = title.split(BETWEEN_WORDS).map(squeezed);
  return words.map((_, at) => words.slice(0, at + 1).join(''));
};

/** Without its ending a word is short, so that it must be the end of a title's word. */
const isIn = (beginnings: readonly string[], typed: string): boolean =>
  beginnings.at(-1)?.includes(typed) ||
  singularsOf(typed).some((word) => beginnings.some((beginning) => beginning.endsWith(word)));

const singularsOf = (word: string): string[] =>
  PLURALS.map(([ending, singular]) => word.replace(ending, singular)).filter(
    (singular) => singular && singular !== word,
  );

/** Turkish speakers read the English titles. */
const PLURALS: readonly [RegExp, string][] = [
  [/s$/, ''],
  [/es$/, ''],
  [/ies$/, 'y'],
  [/ves$/, 'f'],
  [/l[ae]r$/, ''],
  [/ها(?:ی|یی)?$/, ''],
];

/** The Persian plural may stand apart from its word. */
const BETWEEN_WORDS = /[\s-]+(?!ها[یي]{0,2}(?:\s|$))/;

/** People write "push-up", "push up" and "pushup", and Persian with or without the half space. */
const squeezed = (text: string): string => normalizeSearch(text).replace(/[\s'’\u200c-]/g, '');

const countKeys = (keysOf: (move: Move) => string[]) => {
  const counts = new Map<string, number>();
  for (const key of MOVES.flatMap(keysOf)) counts.set(key, (counts.get(key) ?? 0) + 1);
  return [...counts].map(([id, count]) => ({ id, count })).sort((a, b) => b.count - a.count);
};
