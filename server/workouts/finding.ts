/** Which exercises fit a search, a place, or the spot of another one. */
import { normalizeSearch } from '@native/gelto-core/search';
import type { Equipment } from '@/features/workouts/training/settings';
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

/** By the alphabet of the language. Every typed word must be in a title, in whatever number. */
export const searchMoves = ({ q = '', equipment, muscle, lang }: Filter): Move[] => {
  const typed = q.split(BETWEEN_WORDS).map(squeezed);
  const { compare } = new Intl.Collator(lang);
  return MOVES.filter((move) => !equipment || piecesOf(move).includes(equipment))
    .filter((move) => !muscle || move.primaryMuscles.includes(muscle))
    .filter(({ texts }) => {
      const titles = [texts.en.title, texts.fa.title].map(beginningsOf);
      return typed.every((word) => titles.some((title) => isIn(title, word)));
    })
    .sort((a, b) => compare(a.texts[lang].title, b.texts[lang].title));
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
