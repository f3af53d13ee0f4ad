import type { FoodCategory, FoodTier } from '@/features/nutrition/foods/detail';
import type { Food } from '@/features/nutrition/foods/food';
import { editDistance, wordMatches } from '@/features/nutrition/foods/typos';
import { type CatalogFood, readCatalog } from './catalog';
import { spellingsOf, wordsOf } from './words';

export type FoodCatalog = {
  /** Everyday foods and dishes first. */
  all: readonly CatalogFood[];
  byId: (id: string) => Food | undefined;
  inCategory: (category: FoodCategory) => Food[];
  search: (query: string, category?: FoodCategory) => Food[];
  /** The food that a name means. It is exact only for a whole name. */
  match: (name: string, tier?: FoodTier) => { food: Food | null; exact: boolean };
};

let catalog: FoodCatalog | undefined;

/** Read when it is first asked for, so that the server is ready without it. */
export const foodCatalog = (): FoodCatalog => {
  catalog ??= createCatalog(readCatalog());
  return catalog;
};

type Entry = {
  food: Food;
  place: number;
  isEveryday: boolean;
  /** Its names without blanks, whole and up to their first comma. */
  names: string[];
  heads: string[];
  /** The words of its own names, without those that only its source's description has. */
  ownWords: Set<string>;
};

/** How a word of the query was found; the lower, the better. */
const WHOLE = 0;
const BEGINNING = 1;
const OTHER = 2;

/** More tell no food from another, and each costs a pass over all words of the catalog. */
const MAX_QUERY_WORDS = 8;
/** Names further from the query than this are all as far. */
const NEAR = 3;
/** "2 eggs" asks for eggs. */
const COUNT = /^\s*\p{Nd}+\s+(?=\p{L}{3})/u;
const FILLERS = new Set(wordsOf('a and in of or the with و با مع ve ile'));

const createCatalog = (all: readonly CatalogFood[]): FoodCatalog => {
  const entriesWith = new Map<string, Entry[]>();
  const entries = all.map((each, place) => {
    const entry = entryOf(each, place);
    for (const word of new Set([...entry.ownWords, ...wordsOf(each.description)])) {
      if (!entriesWith.get(word)?.push(entry)) entriesWith.set(word, [entry]);
    }
    return entry;
  });
  const byId = new Map(all.map(({ food }) => [food.id, food]));

  const findWord = (word: string): Map<Entry, number> => {
    const found = new Map<Entry, number>();
    for (const [other, holders] of entriesWith) {
      const how = howFound(other, word);
      if (how === null) continue;
      for (const entry of holders) found.set(entry, Math.min(how, found.get(entry) ?? how));
    }
    return found;
  };

  /** Each food is found as well as the worst of the words. */
  const findAll = (words: readonly string[]): Map<Entry, number> => {
    const [found = new Map<Entry, number>(), ...others] = words.map(findWord);
    for (const [entry, how] of found) {
      const worst = Math.max(how, ...others.map((other) => other.get(entry) ?? Infinity));
      if (worst > OTHER) found.delete(entry);
      else found.set(entry, worst);
    }
    return found;
  };

  return {
    all,
    byId: (id) => byId.get(id),
    inCategory: (category) => all.flatMap(({ food }) => (food.category === category ? food : [])),

    search: (query, category) => {
      const words = wordsOf(query.replace(COUNT, '')).slice(0, MAX_QUERY_WORDS);
      const joined = words.join('');
      const found = findAll(words);
      // A compound that was typed apart.
      for (const entry of entriesWith.get(joined) ?? []) found.set(entry, WHOLE);
      const wanted = [...found.keys()].filter(
        ({ food }) => !category || food.category === category,
      );
      return ranked(wanted, (entry) => [
        found.get(entry) ?? OTHER,
        Number(!entry.isEveryday),
        distanceOf(entry, joined),
        words.filter((word) => !entry.ownWords.has(word)).length,
        Number(!entry.names.some((name) => name.startsWith(joined))),
        entry.isEveryday ? 0 : entry.ownWords.size,
      ]);
    },

    match: (name, tier) => {
      const words = wordsOf(name);
      const joined = words.join('');
      const preference = ({ food, isEveryday }: Entry) => [
        Number(tier !== undefined && food.tier !== tier),
        Number(!isEveryday),
      ];
      const [exact] = ranked(
        entries.filter(({ names }) => names.includes(joined)),
        preference,
      );
      if (exact) return { food: exact, exact: true };

      const telling = [...new Set(words)].filter((word) => !FILLERS.has(word));
      const shared = (entry: Entry) => telling.filter((word) => entry.ownWords.has(word)).length;
      const sharing = new Set(telling.flatMap((word) => entriesWith.get(word) ?? []));
      const [closest = null] = ranked(
        [...sharing].filter((entry) => shared(entry) > 0),
        (entry) => [
          -shared(entry),
          ...preference(entry),
          Number(!entry.heads.some((head) => joined.includes(head))),
          entry.isEveryday ? 0 : entry.ownWords.size,
        ],
      );
      return { food: closest, exact: false };
    },
  };
};

const entryOf = ({ food, names, description }: CatalogFood, place: number): Entry => {
  const spellings = names ? spellingsOf(names) : [wordsOf(description)];
  const whole = [...new Set(spellings.map((words) => words.join('')))];
  const heads = (names?.en ?? [description]).map((name) =>
    wordsOf(name.split(',')[0] ?? '').join(''),
  );
  return {
    food,
    place,
    isEveryday: names !== null,
    names: whole,
    heads: names ? [...new Set([...whole, ...heads])] : heads,
    ownWords: new Set(spellings.flat()),
  };
};

const howFound = (word: string, typed: string): number | null => {
  if (word === typed) return WHOLE;
  if (word.startsWith(typed)) return BEGINNING;
  return wordMatches(word, typed) ? OTHER : null;
};

const distanceOf = ({ heads }: Entry, typed: string): number =>
  Math.min(
    NEAR,
    ...heads
      .filter((head) => Math.abs(head.length - typed.length) < NEAR)
      .map((head) => editDistance(typed, head)),
  );

/** By the first figure that differs, the lower first; at last by the order of the catalog. */
const ranked = (entries: readonly Entry[], figuresOf: (entry: Entry) => number[]): Food[] =>
  entries
    .map((entry) => ({ food: entry.food, figures: [...figuresOf(entry), entry.place] }))
    .sort((a, b) => {
      const at = a.figures.findIndex((figure, index) => figure !== b.figures[index]);
      return (a.figures[at] ?? 0) - (b.figures[at] ?? 0);
    })
    .map(({ food }) => food);
