import type { FoodCategory, FoodTier } from '@/features/nutrition/foods/detail';
import type { Food } from '@/features/nutrition/foods/food';
import { editDistance } from '@/features/nutrition/foods/typos';
import { type CatalogFood, readCatalog } from './catalog';
import { createMatch, type FoodMatch } from './match';
import { byFigures } from './order';
import { BEGINNING, createWordIndex, SIMILAR, WHOLE } from './word-index';
import {
  beforeJoining,
  isJoining,
  isPair,
  pairsOf,
  stemOf,
  tellingOf,
  wordingsOf,
  wordsOf,
} from './words';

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
  /** The ways to type its names, or the words of its source's description. */
  spellings: readonly string[][];
  /** Its names without blanks, whole and up to their first comma. */
  names: string[];
  heads: string[];
  ownWords: Set<string>;
  /** Of a food without own names, the stems with which the parts of its description end. */
  kinds: string[];
  /** Of a packaged food, the stems of its brand. */
  brand: string[];
};

/** What a food is called in one language: no query takes its words from two. */
type Wording = { entry: Entry };

type Found = { entry: Entry; how: number; distance: number };

/** More tell no food from another, and each costs a pass over all words of the catalog. */
const MAX_QUERY_WORDS = 8;
/** Names further from the query than this are all as far. */
const NEAR = 3;
/** "2 eggs" asks for eggs, and so does "100 g eggs"; "2% milk" and "7 up" are names. */
const FIGURE = /^\s*\p{N}[\p{N}.,/\s]*(?:\p{L}{1,2}\s+)?(?=\p{L}{3})/u;

const createCatalog = (all: readonly CatalogFood[]): FoodCatalog => {
  const entries = all.map(entryOf);
  const index = createWordIndex<Wording>();
  const joinings = entries.flatMap((entry, place) => {
    const { names, description } = all[place] as CatalogFood;
    if (!names) {
      index.add({ entry }, entry.spellings.flat());
      return [];
    }
    return wordingsOf(names).map((spellings, at) => {
      const wording = { entry };
      // A smoothie made with yogurt is none.
      const described = at === 0 ? beforeJoining(wordsOf(description)) : [];
      index.add(wording, [...spellings.flat(), ...described]);
      return { wording, spellings };
    });
  });
  for (const { wording, spellings } of joinings) {
    const joined = spellings.flatMap((words) => [words.join(''), ...pairsOf(words)]);
    index.add(wording, joined, true);
  }
  const byName = new Map<string, Entry[]>();
  entries.forEach((entry, place) => {
    if (!entry.isEveryday) return;
    const heads = all[place]?.names?.en.map(headOf) ?? [];
    for (const name of new Set([...entry.spellings, ...heads].map(joinStems))) {
      if (!byName.get(name)?.push(entry)) byName.set(name, [entry]);
    }
  });
  const known = new Set(
    entries.flatMap(({ isEveryday, ownWords }) => (isEveryday ? [...ownWords].map(stemOf) : [])),
  );
  const byId = new Map(all.map(({ food }) => [food.id, food]));

  /** Foods that have all the words, each found as well as the worst of them. */
  const findAll = (typed: readonly string[], foundOf: FoundOf): Found[] => {
    const words = tellingOf(typed);
    const joined = typed.join('');
    const [first = new Map<Wording, number>(), ...others] = words.map((word) => foundOf.get(word));
    const best = new Map<Entry, number>();
    for (const [wording, one] of first) {
      const how = others.reduce(
        (worst, other) => Math.max(worst, other?.get(wording) ?? Infinity),
        one,
      );
      const { entry } = wording;
      if (how <= SIMILAR) best.set(entry, Math.min(how, best.get(entry) ?? how));
    }
    // A compound that was typed apart.
    for (const { entry } of index.holdersOf(joined)) best.set(entry, WHOLE);
    const named = new Set(byName.get(joinStems(typed)));
    const found = [...best].map(([entry, how]) => ({
      entry,
      // "Chick" is a word only begun, though a brand is called so.
      how: entry.brand.length > 0 ? Math.max(how, BEGINNING) : how,
      distance: named.has(entry) ? 0 : distanceOf(entry, joined),
    }));
    return byFigures(found, ({ entry, how, distance }) => [
      how,
      Number(!entry.isEveryday),
      Number(entry.brand.length > 0),
      distance,
      words.filter((word) => !entry.ownWords.has(word)).length,
      Number(!entry.names.some((name) => isKindOf(name, joined))),
      entry.isEveryday ? 0 : entry.ownWords.size,
      entry.place,
    ]);
  };

  /** "ولبن" is two words, and yogurt the second, unless a food is called just so. */
  const withoutPrefix = (word: string, at: number, words: readonly string[]): string => {
    const bare = word.slice(1);
    const names = [word, (words[at - 1] ?? '') + word];
    const isJoined = at > 0 && /^[وب]/.test(word) && byName.has(stemOf(bare)) && !isJoining(word);
    return isJoined && !names.some((name) => byName.has(stemOf(name))) ? bare : word;
  };

  const search = (query: string): Entry[] => {
    const typed = wordsOf(query.replace(FIGURE, '')).slice(0, MAX_QUERY_WORDS).map(withoutPrefix);
    // Only the last word may still be being typed: an egg, "بيض", is not the beginning of white.
    const isFinished = (word: string, at: number) =>
      at < typed.length - 1 && byName.has(stemOf(word));
    const findWords = (isKnown: (word: string) => boolean): FoundOf =>
      new Map(
        typed.map((word, at) => [
          word,
          index.find(word, { isKnown: isKnown(word), isFinished: isFinished(word, at) }),
        ]),
      );
    const isKnown = (word: string) => known.has(stemOf(word));
    let foundOf = findWords(isKnown);
    let found = findAll(typed, foundOf);
    if (found.length === 0 && typed.some(isKnown)) {
      // A slip can be a word of another language.
      foundOf = findWords(() => false);
      found = findAll(typed, foundOf);
    }
    if (typed.length < 2) return found.map(toEntry);
    const findSure = (words: readonly string[]) =>
      findAll(words, foundOf).filter(isSure).map(toEntry);
    let listed = found.filter(isSure).map(toEntry);
    const [best] = found;
    const main = beforeJoining(typed);
    // Milk with honey, "عسل", is not yet the sweetened milk that begins so, "عسلی".
    const isWhole = main.length < typed.length && byName.has(stemOf(typed.at(-1) ?? ''));
    const isFar = best && best.how > (isWhole ? WHOLE : BEGINNING) && best.distance > 1;
    // Of chicken and rice each is a food, and a dish that has both is another one.
    const areFoods = isPair(typed) && tellingOf(typed).every((word) => byName.has(stemOf(word)));
    if (!best?.entry.isEveryday || isFar || (areFoods && best.distance >= NEAR)) {
      // A pastry with the taste of a strawberry milkshake is none.
      const kind = stemOf(typed.at(-1) ?? '');
      const isOfKind = ({ kinds, brand }: Entry) =>
        kinds.some((word) => word.startsWith(kind)) &&
        (brand.length === 0 || typed.some((word) => brand.includes(stemOf(word))));
      // What stands before "with" may have a slip, and is still what is meant.
      const isMissed = main.length < typed.length && namedWithin(main, byName).length === 0;
      listed = [
        ...(isPair(typed) || main.length < typed.length ? [] : listed.filter(isOfKind)),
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
type FoundOf = ReadonlyMap<string, ReadonlyMap<Wording, number>>;

/** A whole name with one slip is surer than one word of it: "سیب زمنی" asks for no apple. */
const isSure = ({ how, distance }: Found): boolean => how < SIMILAR || distance <= 1;
const toEntry = ({ entry }: Found): Entry => entry;

const entryOf = ({ food, names, description }: CatalogFood, place: number): Entry => {
  const spellings = names ? wordingsOf(names).flat() : [wordsOf(description)];
  const whole = spellings.map((words) => words.join(''));
  const heads = (names?.en ?? [description]).map((name) => headOf(name).join(''));
  return {
    food,
    place,
    isEveryday: names !== null,
    spellings,
    names: [...new Set(whole)],
    heads: [...new Set(names ? [...whole, ...heads] : heads)],
    ownWords: new Set(spellings.flat()),
    kinds: names ? [] : kindsOf(description),
    brand: names ? [] : wordsOf(description.match(BRAND)?.join(' ') ?? '').map(stemOf),
  };
};

/** The source writes them in capitals. */
const BRAND = /\b(?:Mc)?[A-Z][A-Z'-]{2,}/g;

/** English and Turkish end with what it is: a cheese sandwich is one, a sandwich cookie is none. */
const endsWithKind = (text: string): boolean => !/\p{Script=Arabic}/u.test(text);

const isKindOf = (name: string, typed: string): boolean =>
  name.startsWith(typed) || (endsWithKind(typed) && name.endsWith(typed));

/** What is only said to be in it comes after "with". */
const kindsOf = (description: string): string[] =>
  (description.split(' with ')[0] ?? '')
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
  const find = (typed: readonly string[]): readonly Entry[] | null => {
    const named = byName.get(joinStems(typed));
    const exact = named?.filter(({ heads }) => heads.includes(typed.join(''))) ?? [];
    // Labneh, "لبنة", has the stem of yogurt.
    return exact.length > 0 ? exact : (named ?? null);
  };
  const isOne = beforeJoining(words).length === words.length && !isPair(words);
  const isFromEnd = isOne && endsWithKind(words[0] ?? '');
  for (let length = words.length; length > 0; length -= 1) {
    for (let step = 0; step + length <= words.length; step += 1) {
      const at = isFromEnd ? words.length - length - step : step;
      if (isTaken.slice(at, at + length).includes(true)) continue;
      const named = find(words.slice(at, at + length));
      if (!named) continue;
      isTaken.fill(true, at, at + length);
      found.push(named);
    }
  }
  // A chicken salad sandwich is a chicken sandwich, and no salad.
  const kind = isFromEnd ? words.length - 1 : 0;
  if (isOne && !isTaken[kind]) {
    const pairs = words.map((_, at) =>
      find(words.filter((_, other) => other === at || other === kind)),
    );
    found.unshift(...pairs.filter((named) => named !== null).slice(0, 1));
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
