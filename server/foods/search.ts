import type { FoodCategory, FoodTier } from '@/features/nutrition/foods/detail';
import type { Food } from '@/features/nutrition/foods/food';
import { editDistance } from '@/features/nutrition/foods/typos';
import { type CatalogFood, readCatalog } from './catalog';
import { createMatch, type FoodMatch } from './match';
import { byFigures } from './order';
import { createWordIndex, SIMILAR, WHOLE } from './word-index';
import { beforeJoining, pairsOf, spellingsOf, stemOf, tellingOf, wordsOf } from './words';

export type FoodCatalog = {
  /** Everyday foods and dishes first. */
  all: readonly CatalogFood[];
  byId: (id: string) => Food | undefined;
  inCategory: (category: FoodCategory) => Food[];
  search: (query: string, category?: FoodCategory) => Food[];
  match: (name: string, tier?: FoodTier) => FoodMatch;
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
  /** Of a packaged food, the stems with which the parts of its description end: what it is. */
  kinds: string[];
};

type Found = { entry: Entry; how: number; distance: number };

/** More tell no food from another, and each costs a pass over all words of the catalog. */
const MAX_QUERY_WORDS = 8;
/** Names further from the query than this are all as far. */
const NEAR = 3;
/** "2 eggs" asks for eggs, and so does "100 g eggs"; "2% milk" and "7 up" are names. */
const FIGURE = /^\s*\p{N}[\p{N}.,/\s]*(?:\p{L}{1,2}\s+)?(?=\p{L}{3})/u;

const createCatalog = (all: readonly CatalogFood[]): FoodCatalog => {
  const index = createWordIndex<Entry>();
  const spellings = all.map(({ names }) => (names ? spellingsOf(names) : []));
  const entries = all.map((each, place) => entryOf(each, place, spellings[place] ?? []));
  entries.forEach((entry, place) => {
    index.add(entry, [...entry.ownWords, ...wordsOf(all[place]?.description ?? '')]);
  });
  entries.forEach((entry, place) => {
    const joined = (spellings[place] ?? []).flatMap((words) => [words.join(''), ...pairsOf(words)]);
    index.add(entry, joined, true);
  });
  const byName = new Map<string, Entry[]>();
  entries.forEach((entry, place) => {
    const heads = all[place]?.names?.en.map(headOf) ?? [];
    for (const name of new Set([...(spellings[place] ?? []), ...heads].map(joinStems))) {
      if (!byName.get(name)?.push(entry)) byName.set(name, [entry]);
    }
  });
  const byId = new Map(all.map(({ food }) => [food.id, food]));

  /** Foods that have all the words, each found as well as the worst of them. */
  const findAll = (typed: readonly string[], foundOf: FoundOf): Found[] => {
    const words = tellingOf(typed);
    const joined = typed.join('');
    // A compound that was typed apart.
    const compounds = new Set(index.holdersOf(joined));
    const [first = new Map<Entry, number>(), ...others] = words.map((word) => foundOf.get(word));
    const found: Found[] = [];
    for (const [entry, one] of first) {
      const worst = others.reduce(
        (how, other) => Math.max(how, other?.get(entry) ?? Infinity),
        one,
      );
      const how = compounds.has(entry) ? WHOLE : worst;
      if (how <= SIMILAR) found.push({ entry, how, distance: distanceOf(entry, joined) });
    }
    return byFigures(found, ({ entry, how, distance }) => [
      how,
      Number(!entry.isEveryday),
      distance,
      words.filter((word) => !entry.ownWords.has(word)).length,
      Number(!entry.names.some((name) => isKindOf(name, joined))),
      entry.isEveryday ? 0 : entry.ownWords.size,
      entry.place,
    ]);
  };

  const search = (query: string): Entry[] => {
    const typed = wordsOf(query.replace(FIGURE, '')).slice(0, MAX_QUERY_WORDS);
    // Only the last word may still be being typed: an egg, "بيض", is not the beginning of white.
    const isFinished = (word: string, at: number) =>
      at < typed.length - 1 && byName.has(stemOf(word));
    const foundOf: FoundOf = new Map(
      typed.map((word, at) => [word, index.find(word, isFinished(word, at))]),
    );
    const found = findAll(typed, foundOf);
    if (typed.length < 2) return found.map(toEntry);
    const findSure = (words: readonly string[]) =>
      findAll(words, foundOf).filter(isSure).map(toEntry);
    let listed = found.filter(isSure).map(toEntry);
    if (!listed[0]?.isEveryday) {
      // A pastry with the taste of a strawberry milkshake is none.
      const kind = stemOf(typed.at(-1) ?? '');
      const isOfKind = ({ kinds }: Entry) => kinds.some((word) => word.startsWith(kind));
      // What stands before "with" may have a slip, and is still what is meant.
      const main = beforeJoining(typed);
      const isMissed = main.length < typed.length && namedWithin(main, byName).length === 0;
      listed = [
        ...listed.filter(isOfKind),
        ...(isMissed ? findSure(main).slice(0, 1) : []),
        ...namedWithin(typed, byName),
        ...listed,
      ];
    }
    // An amount stands before its food or after it, and the food's name may be only begun.
    const figure = typed.findIndex((word, at) => at > 0 && /^\p{N}/u.test(word));
    if (listed.length === 0 && figure > 0) listed = findSure(typed.slice(0, figure));
    for (let at = 1; listed.length === 0 && at < typed.length; at += 1) {
      listed = findSure(typed.slice(at));
    }
    return listed.length > 0 ? [...new Set(listed)] : found.map(toEntry);
  };

  return {
    all,
    byId: (id) => byId.get(id),
    inCategory: (category) => all.flatMap(({ food }) => (food.category === category ? food : [])),
    search: (query, category) =>
      search(query).flatMap(({ food }) => (!category || food.category === category ? food : [])),
    match: createMatch(all),
  };
};

/** For each word of a query the foods that have it. */
type FoundOf = ReadonlyMap<string, ReadonlyMap<Entry, number>>;

/** A whole name with one slip is surer than one word of it: "سیب زمنی" asks for no apple. */
const isSure = ({ how, distance }: Found): boolean => how < SIMILAR || distance <= 1;
const toEntry = ({ entry }: Found): Entry => entry;

const entryOf = (
  { food, names, description }: CatalogFood,
  place: number,
  spellings: readonly string[][],
): Entry => {
  const whole = (names ? spellings : [wordsOf(description)]).map((words) => words.join(''));
  const heads = (names?.en ?? [description]).map((name) => headOf(name).join(''));
  return {
    food,
    place,
    isEveryday: names !== null,
    names: [...new Set(whole)],
    heads: [...new Set(names ? [...whole, ...heads] : heads)],
    ownWords: new Set(names ? spellings.flat() : wordsOf(description)),
    kinds: names ? [] : kindsOf(description),
  };
};

/** English and Turkish end with what it is: a cheese sandwich is one, a sandwich cookie is none. */
const endsWithKind = (text: string): boolean => !/\p{Script=Arabic}/u.test(text);

const isKindOf = (name: string, typed: string): boolean =>
  name.startsWith(typed) || (endsWithKind(typed) && name.endsWith(typed));

/** What is only said to be in it comes after "with". */
const kindsOf = (description: string): string[] =>
  description
    .split(',')
    .map((part) => stemOf(beforeJoining(['', ...wordsOf(part)]).at(-1) ?? ''))
    .filter(Boolean);

const headOf = (name: string): string[] => wordsOf(name.split(',')[0] ?? '');
const joinStems = (words: readonly string[]): string => words.map(stemOf).join('');

/**
 * The foods whose whole name stands among the words, as in "a glass of milk" or "green apple". The
 * longest name comes first, and none that is part of a longer one: cream cheese is no cream.
 */
const namedWithin = (
  words: readonly string[],
  byName: ReadonlyMap<string, readonly Entry[]>,
): Entry[] => {
  const found: (readonly Entry[])[] = [];
  const isTaken = words.map(() => false);
  const isFromEnd = endsWithKind(words[0] ?? '') && beforeJoining(words).length === words.length;
  for (let length = words.length; length > 0; length -= 1) {
    for (let step = 0; step + length <= words.length; step += 1) {
      const at = isFromEnd ? words.length - length - step : step;
      if (isTaken.slice(at, at + length).includes(true)) continue;
      const named = byName.get(joinStems(words.slice(at, at + length)));
      if (!named) continue;
      isTaken.fill(true, at, at + length);
      found.push(named);
    }
  }
  // Of each food one before the second of any: "bagel with cream cheese" names two.
  const firsts = found.map(([first]) => first as Entry);
  return [...firsts, ...found.flat()];
};

const distanceOf = ({ heads }: Entry, typed: string): number => {
  let least = NEAR;
  for (const head of heads) {
    if (Math.abs(head.length - typed.length) < least) {
      const distance = editDistance(typed, head);
      // Of two letters any short name is near.
      if (2 * distance < typed.length) least = Math.min(least, distance);
    }
  }
  return least;
};
