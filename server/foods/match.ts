import type { FoodTier } from '@/features/nutrition/foods/detail';
import type { Food } from '@/features/nutrition/foods/food';
import type { CatalogFood } from './catalog';
import { PORTION_WORDS } from './catalog/portions';
import { byFigures } from './order';
import { beforeJoining, isPair, readingsOf, stemOf, tellingOf, wordsOf } from './words';

export type FoodMatch = { food: Food | null; exact: boolean };

/** Words are kept by their stems. */
type Name = {
  whole: string;
  words: Set<string>;
  /** Up to its first comma. */
  main: readonly string[];
  kind: string | undefined;
  /** What its category calls it: a fattoush is also a salad, and naan a bread. */
  also: readonly string[];
};

type Entry = { food: Food; place: number; isEveryday: boolean; names: Name[] };

/**
 * The food that a name means. It is exact only for a whole name; else both must be called by the
 * same word for what they are: coffee with milk is no chocolate with coffee and milk.
 */
export const createMatch = (all: readonly CatalogFood[]) => {
  const entries = all.map(entryOf);
  return (text: string, tier?: FoodTier): FoodMatch => {
    const wanted = nameOf(text);
    const preference = ({ food, isEveryday }: Entry) => [
      Number(tier !== undefined && food.tier !== tier),
      Number(!isEveryday),
    ];
    const [exact] = byFigures(
      entries.filter(({ names }) => names.some(({ whole }) => whole === wanted.whole)),
      (entry) => [...preference(entry), entry.place],
    );
    if (exact) return { food: exact.food, exact: true };

    const isOfTwo = isPair(wordsOf(text));
    const near = entries.flatMap((entry) => {
      // Of a Greek and a potato salad each says what the other is not, and rice and beans are both.
      const mayMiss = entry.isEveryday && !isOfTwo;
      const differences = entry.names
        .filter((name) => isSameKind(wanted, name))
        .map((name) => ({
          missing: wanted.main.filter((word) => !name.words.has(word)).length,
          more: name.main.filter((word) => !wanted.words.has(word)).length,
          besides: [...wanted.words].filter((word) => !name.words.has(word)).length,
        }))
        .filter(({ more, besides }) => besides === 0 || (more === 0 && mayMiss));
      const [best] = byFigures(differences, Object.values);
      return best ? [{ entry, figures: Object.values(best) }] : [];
    });
    const [closest] = byFigures(near, ({ entry, figures: [missing = 0, ...others] }) => [
      Number(!entry.isEveryday),
      missing,
      ...preference(entry),
      ...others,
      entry.place,
    ]);
    return { food: closest?.entry.food ?? null, exact: false };
  };
};

const entryOf = ({ food, names, description }: CatalogFood, place: number): Entry => {
  const { en = [], ...others } = names ?? {};
  // "Ghormeh sabzi, herb stew" is whole without its explanation; a milk is whole, low-fat or dried.
  const dishes = description === '' ? en.map((name) => name.split(',')[0] ?? '') : [];
  return {
    food,
    place,
    isEveryday: names !== null,
    names: (names
      ? [...en.flatMap(readingsOf), ...dishes, ...Object.values(others).flat()]
      : [description]
    ).map((name) => nameOf(name, food.category)),
  };
};

const nameOf = (name: string, category = ''): Name => {
  const words = wordsOf(name);
  const main = mainWordsOf(name.split(',')[0] ?? '');
  const also = category.split('_').filter(Boolean).map(stemOf);
  return {
    whole: words.map(stemOf).join(''),
    words: new Set([...tellingOf(words).filter(isNoPortion).map(stemOf), ...also]),
    main,
    also,
    // Persian and Arabic begin with what it is; English and Turkish end with it.
    kind: main.at(/\p{Script=Arabic}/u.test(main[0] ?? '') ? 0 : -1),
  };
};

const isSameKind = (wanted: Name, { kind = '', also }: Name): boolean =>
  kind === wanted.kind || (wanted.main.includes(kind) && also.includes(wanted.kind ?? ''));

/** Of "a bowl of chicken soup with noodles" the chicken soup. */
const mainWordsOf = (name: string): string[] => {
  const words = wordsOf(name);
  const main = words.slice(words.indexOf('of') + 1);
  const telling = tellingOf(beforeJoining(main));
  const named = telling.filter(isNoPortion);
  return (named.length > 0 ? named : telling).map(stemOf);
};

const PORTIONS = new Set(PORTION_WORDS.flatMap(wordsOf).map(stemOf));
const isNoPortion = (word: string): boolean => !PORTIONS.has(stemOf(word));
