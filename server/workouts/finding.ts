/** Which exercises fit a search, a place, or the spot of another one. */
import type { Equipment } from '@/features/workouts/training/settings';
import { byFigures } from '../foods/order';
import { createWordIndex, SIMILAR } from '../foods/word-index';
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
  const typed = words.filter((word) => !ANY_EXERCISE.has(squeezed(word)));
  const telling = tellingOf(typed.length > 0 ? typed : words).slice(0, MAX_WORDS);
  // What finds nothing, as "workout", tells no exercise from another.
  const found = joinCompounds(telling)
    .map((word) => findMoves(word) ?? findWithSlip(word))
    .filter((moves) => moves !== null);
  if (found.length === 0) return [];
  return MOVES.filter((move) => !equipment || piecesOf(move).includes(equipment))
    .filter((move) => !muscle || move.primaryMuscles.includes(muscle))
    .filter((move) => found.every((moves) => moves.has(move)))
    .map((move) => ({ move, isNamed: found.every((moves) => moves.get(move) === 'title') }))
    .sort(
      (a, b) =>
        Number(b.isNamed) - Number(a.isNamed) ||
        compare(a.move.texts[lang].title, b.move.texts[lang].title),
    )
    .map(({ move }) => move);
};

/** Null for a word that no exercise has. */
const findMoves = (typed: string): Map<Move, 'title' | 'muscle'> | null => {
  const word = squeezed(typed);
  const forms = formsOf(word);
  const trained = wordsOf(typed).map((text) => ({ text, stem: stemOf(text) }));
  const found = new Map<Move, 'title' | 'muscle'>();
  for (const [move, { endings, stretches, muscles }] of KNOWN_BY) {
    const isTitled =
      endings.some((ending) => ending.startsWith(word)) ||
      forms.some((form) => stretches.has(form));
    if (isTitled) found.set(move, 'title');
    else if (trained.every((one) => muscles.some((muscle) => isFormOf(muscle, one)))) {
      found.set(move, 'muscle');
    }
  }
  return found.size > 0 ? found : null;
};

type Word = { text: string; stem: string };

/** Of two letters it is no long word's beginning: "ab" asks for no abductors. */
const isFormOf = (word: Word, typed: Word): boolean =>
  word.stem === typed.stem ||
  (word.text.startsWith(typed.text) &&
    (typed.text.length > 2 || word.text.length <= typed.text.length + 1));

/**
 * "Pushup" too is the beginning of an ending of "knee push-up". A plural, or what has an article, must
 * be a whole stretch of its words.
 */
const KNOWN_BY = new Map(
  MOVES.map((move) => {
    const endings = (TITLES.get(move) ?? []).flatMap((words) =>
      words.map((_, at) => words.slice(at)),
    );
    const stretches = endings.flatMap((rest) =>
      rest.map((_, at) => rest.slice(0, at + 1).join('')),
    );
    return [
      move,
      {
        endings: endings.map((rest) => rest.join('')),
        stretches: new Set(stretches),
        muscles: (TRAINED.get(move) ?? []).map((text) => ({ text, stem: stemOf(text) })),
      },
    ];
  }),
);

const WORDS = [...new Set([...[...TITLES.values()].flat(2), ...[...TRAINED.values()].flat()])];

const index = createWordIndex<string>();
for (const word of WORDS) index.add(word, [word]);

const findWithSlip = (typed: string) => {
  const word = squeezed(typed);
  // Most short words are near another one.
  if (word.length < 5) return null;
  const near = [...index.find(word, false)].filter(([, how]) => how < SIMILAR);
  const [meant] = byFigures(near, ([, how]) => [how]);
  return meant ? findMoves(meant[0]) : null;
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
const ANY_EXERCISE = new Set(['حرکت', 'حرکات', 'تمرین', 'تمرینات', 'تمارین']);

/** The word that a plural or an article was made of. */
const formsOf = (word: string): string[] =>
  FORMS.map(([part, left]) => word.replace(part, left)).filter((form) => form && form !== word);

/** Turkish speakers read the English titles. */
const FORMS: readonly [RegExp, string][] = [
  [/ing$/, ''],
  [/s$/, ''],
  [/es$/, ''],
  [/ies$/, 'y'],
  [/ves$/, 'f'],
  [/l[ae]r$/, ''],
  [/ها(?:ی|یی)?$/, ''],
  [/^ال/, ''],
];

const countKeys = (keysOf: (move: Move) => string[]) => {
  const counts = new Map<string, number>();
  for (const key of MOVES.flatMap(keysOf)) counts.set(key, (counts.get(key) ?? 0) + 1);
  return [...counts].map(([id, count]) => ({ id, count })).sort((a, b) => b.count - a.count);
};
