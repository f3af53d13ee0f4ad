/**
 * Finds the foods that somebody means, whatever is typed in any of the four languages:
 *
 * 1. The amount is cut off: "2 cups of milk" asks for milk.
 * 2. Each word is looked up among the words of all foods: whole, begun or with typing errors.
 * 3. A food is found when it has all the words. First come those that have them best, `sortFound`.
 * 4. Some of these may only happen to have the words. So the list begins with those that are called so,
 *    `isMeant`. Then come the foods that are named among the words: a bagel with cream cheese is a
 *    bagel, and a green apple an apple. The others follow.
 * 5. When no food has all the words, those with the last of them close the list.
 */
import { normalizeSearch } from '@native/gelto-core/search';
import { withoutAmount } from '@/features/nutrition/foods/amounts';
import type { FoodCategory, FoodTier } from '@/features/nutrition/foods/detail';
import type { Food } from '@/features/nutrition/foods/food';
import { editDistance } from '@/features/nutrition/foods/typos';
import { type CatalogFood, readCatalog } from './catalog';
import { createMatch, type FoodMatch } from './match';
import { byFigures } from './order';
import { BEGINNING, createWordIndex, SIMILAR, WHOLE } from './word-index';
import { beforeJoining, isPair, partsOf, stemOf, tellingOf, wordingsOf, wordsOf } from './words';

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

const createCatalog = (all: readonly CatalogFood[]): FoodCatalog => {
  const search = createSearch(all);
  const byId = new Map(all.map(({ food }) => [food.id, food]));
  return {
    all,
    byId: (id) => byId.get(id),
    inCategory: (category) => all.flatMap(({ food }) => (food.category === category ? food : [])),
    search: (query, category) =>
      search(query).filter((food) => !category || food.category === category),
    match: createMatch(all),
  };
};

type Entry = {
  food: Food;
  place: number;
  /** It has names of its own, and not only the description of its source. */
  isEveryday: boolean;
  isBranded: boolean;
  /** The ways to type its names, or its description. */
  spellings: readonly string[][];
  /** The same without blanks, and up to the first comma. */
  names: readonly string[];
  heads: readonly string[];
  words: ReadonlySet<string>;
  /** The words with which its names end, in languages that say there what it is. */
  ends: ReadonlySet<string | undefined>;
  /** The stems with which the parts of its description end: they say what it is. */
  kinds: readonly string[];
};

/** What a food is called in one language: no query takes its words from two. */
type Wording = { entry: Entry };

/** `how` its worst word was found, and how many letters its nearest name differs from the query. */
type Found = { entry: Entry; how: number; distance: number };

/** More tell no food from another. */
const MAX_QUERY_WORDS = 10;
/** Names further from the query than this are all as far. */
const FAR = 3;

const createSearch = (all: readonly CatalogFood[]) => {
  const entries = all.map(entryOf);
  const index = indexOf(entries, all);
  const byName = new Map<string, Entry[]>();
  for (const entry of entries.filter(({ isEveryday }) => isEveryday)) {
    const heads = all[entry.place]?.names?.en.map(headOf) ?? [];
    for (const name of new Set([...entry.spellings, ...heads].map(joinStems))) {
      if (!byName.get(name)?.push(entry)) byName.set(name, [entry]);
    }
  }
  const isNamed = (text: string): boolean => byName.has(joinStems(wordsOf(text)));
  const everyday = new Set(
    entries.flatMap(({ isEveryday, words }) => (isEveryday ? [...words].map(stemOf) : [])),
  );
  const isKnown = (word: string): boolean => everyday.has(stemOf(word));

  const findAll = (words: readonly string[], foundOf: FoundOf): Found[] => {
    const typed = words.join('');
    // A letter alone is in thousands of names, so the rarest word goes first.
    const [rarest = [], ...others] = tellingOf(words)
      .map((word) => foundOf.get(word) ?? new Map<Wording, number>())
      .sort((a, b) => a.size - b.size);
    const best = new Map<Entry, number>();
    for (const [wording, one] of rarest) {
      const how = others.reduce(
        (worst, other) => Math.max(worst, other.get(wording) ?? Infinity),
        one,
      );
      const { entry } = wording;
      if (how <= SIMILAR) best.set(entry, Math.min(how, best.get(entry) ?? how));
    }
    // A compound that was typed apart.
    for (const { entry } of index.holdersOf(typed)) best.set(entry, WHOLE);
    const named = new Set(byName.get(joinStems(words)));
    const areKnown = words.every(isKnown);
    const found = [...best].map(([entry, how]) => ({
      entry,
      // "Butt" is butter only begun, though a cut of pork is called so, and "chick" though a brand is.
      how: entry.isEveryday || (areKnown && !entry.isBranded) ? how : Math.max(how, BEGINNING),
      distance: named.has(entry) ? 0 : distanceOf(entry, typed),
    }));
    return sortFound(found, words);
  };

  return (query: string): Food[] => {
    const typed = wordsOf(withoutAmount(normalizeSearch(query), isNamed)).slice(0, MAX_QUERY_WORDS);
    const foundOf: FoundOf = new Map(typed.map((word) => [word, index.find(word, isKnown(word))]));
    let forgiving: FoundOf | undefined;
    const find = (words: readonly string[]): Found[] => {
      const found = findAll(words, foundOf);
      if (found.length > 0 || !words.some(isKnown)) return found;
      // A word with a slip can be one of another language.
      forgiving ??= new Map(
        [...foundOf].map(([word, found]) => [
          word,
          isKnown(word) ? index.find(word, false) : found,
        ]),
      );
      return findAll(words, forgiving);
    };
    const list = (words: readonly string[]): Entry[] => {
      const found = find(words);
      if (words.length < 2) return found.map(toEntry);
      const parts = partsOf(words);
      const named =
        parts.length > 1
          ? parts.flatMap((part) => list(part).slice(0, 1))
          : namedWithin(words, byName);
      const listed = [
        ...found.filter(isMeant(words)).map(toEntry),
        ...named,
        ...found.map(toEntry),
      ];
      for (let at = 1, last = found; last.length === 0 && at < words.length; at += 1) {
        last = find(words.slice(at));
        listed.push(...last.map(toEntry));
      }
      return [...new Set(listed)];
    };
    return list(typed).map(({ food }) => food);
  };
};

/** For each word of a query the foods that have it. */
type FoundOf = ReadonlyMap<string, ReadonlyMap<Wording, number>>;

const sortFound = (found: readonly Found[], words: readonly string[]): Found[] => {
  const typed = words.join('');
  const telling = tellingOf(words);
  return byFigures(found, ({ entry, how, distance }) => [
    how,
    Number(!entry.isEveryday),
    distance,
    // "Goat" is the meat, before the goat's milk.
    telling.filter((word) => !entry.words.has(word)).length,
    // "Gr" begins a Greek yogurt, and only the "grams" in the description of a plain one. A green
    // pepper is as near to "pepper" as a pepper dip.
    Number(!beginsWith(entry, typed) && !entry.ends.has(typed)),
    // Raw beet greens have a shorter description than those cooked with salt.
    entry.isEveryday ? 0 : entry.words.size,
    entry.place,
  ]);
};

const isMeant = (words: readonly string[]) => {
  const typed = words.join('');
  const kind = stemOf(words.at(-1) ?? '');
  const isJoined = partsOf(words).length > 1;
  // Rice and beans are two foods, though a dish has both. Milk with honey, "عسل", is not yet the
  // sweetened milk that begins so, "عسلی".
  const worst = isPair(words) ? -1 : isJoined ? WHOLE : BEGINNING;
  return ({ entry, how, distance }: Found): boolean =>
    entry.isEveryday
      ? how <= worst || distance <= 1 || beginsWith(entry, typed)
      : !isJoined && how <= BEGINNING && entry.kinds.some((word) => word.startsWith(kind));
};

const beginsWith = ({ names }: Entry, typed: string): boolean =>
  names.some((name) => name.startsWith(typed));

const toEntry = ({ entry }: Found): Entry => entry;

const indexOf = (entries: readonly Entry[], all: readonly CatalogFood[]) => {
  const index = createWordIndex<Wording>();
  for (const entry of entries) {
    const { names, description } = all[entry.place] as CatalogFood;
    if (!names) index.add({ entry }, entry.spellings.flat());
    else {
      wordingsOf(names).forEach((spellings, at) => {
        const wording = { entry };
        // A smoothie made with yogurt is none.
        const described = at === 0 ? beforeJoining(wordsOf(description)) : [];
        index.add(wording, [...spellings.flat(), ...described]);
        const joined = spellings.map((words) => words.join(''));
        index.addJoined(wording, joined);
      });
    }
  }
  return index;
};

const entryOf = ({ food, names, description }: CatalogFood, place: number): Entry => {
  const spellings = names ? wordingsOf(names).flat() : [wordsOf(description)];
  const whole = spellings.map((words) => words.join(''));
  const heads = (names?.en ?? [description]).map((name) => headOf(name).join(''));
  return {
    food,
    place,
    isEveryday: names !== null,
    isBranded: names === null && BRAND.test(description),
    spellings,
    names: [...new Set(whole)],
    heads: [...new Set(names ? [...whole, ...heads] : heads)],
    words: new Set(spellings.flat()),
    ends: new Set(
      spellings
        .filter(([first = '']) => names && endsWithKind(first))
        .map((name) => beforeJoining(name).at(-1)),
    ),
    kinds: names ? [] : kindsOf(description),
  };
};

/** The source writes them in capitals. */
const BRAND = /\b(?:Mc)?[A-Z][A-Z'-]{2,}/;

/** English and Turkish end with what it is: a cheese sandwich is one, a sandwich cookie is none. */
const endsWithKind = (text: string): boolean => !/\p{Script=Arabic}/u.test(text);

/** What is only said to be in it comes after "with". */
const kindsOf = (description: string): string[] =>
  (description.split(' with ')[0] ?? '')
    .split(',')
    .map((part) => stemOf(beforeJoining(['', ...wordsOf(part)]).at(-1) ?? ''))
    .filter(Boolean);

const headOf = (name: string): string[] => wordsOf(name.split(',')[0] ?? '');
const joinStems = (words: readonly string[]): string => words.map(stemOf).join('');

/**
 * The foods whose whole name stands among the words. The longest name comes first, and none that is
 * part of a longer one: cream cheese is no cream.
 */
const namedWithin = (
  words: readonly string[],
  byName: ReadonlyMap<string, readonly Entry[]>,
): Entry[] => {
  const found: Entry[] = [];
  const isTaken = words.map(() => false);
  const isFromEnd = endsWithKind(words[0] ?? '');
  for (let length = words.length; length > 0; length -= 1) {
    for (let step = 0; step + length <= words.length; step += 1) {
      const at = isFromEnd ? words.length - length - step : step;
      if (isTaken.slice(at, at + length).includes(true)) continue;
      const typed = words.slice(at, at + length);
      const named = byName.get(joinStems(typed));
      if (!named) continue;
      isTaken.fill(true, at, at + length);
      // Labneh, "لبنة", has the stem of yogurt.
      const exact = named.filter(({ heads }) => heads.includes(typed.join('')));
      found.push(...(exact.length > 0 ? exact : named));
    }
  }
  return found;
};

const distanceOf = ({ heads }: Entry, typed: string): number => {
  let least = FAR;
  for (const head of heads) {
    if (Math.abs(head.length - typed.length) < least) {
      const distance = editDistance(typed, head);
      // Of two letters any short name is near.
      if (2 * distance < typed.length) least = Math.min(least, distance);
    }
  }
  return least;
};
