import type { FoodTier } from '@/features/nutrition/foods/detail';
import type { Food } from '@/features/nutrition/foods/food';
import type { CatalogFood } from './catalog';
import { PORTION_WORDS } from './catalog/portions';
import { byFigures } from './order';
import { beforeJoining, isPair, readingsOf, stemOf, tellingOf, wordsOf } from './words';

export type FoodMatch = { food: Food | null; exact: boolean };

/** A name as it is compared. All words are kept by their stems. */
type Name = {
  /** All of them joined. */
  whole: string;
  /** Those that tell foods apart, and the `category` words. */
  words: Set<string>;
  /** Those before the first comma and before "with": what the food itself is. */
  main: readonly string[];
  /** The one of `main` that says what it is: "cake" of a chocolate cake. */
  kind: string | undefined;
  /** What its category calls it: a fattoush is also a salad, and naan a bread. */
  category: readonly string[];
};

type Entry = { food: Food; place: number; isEveryday: boolean; names: Name[] };

/**
 * The food that a name means, such as a model gives to what it sees on a photo:
 *
 * 1. A food that is called just so. Only this match is exact.
 * 2. Else the nearest one of the same kind: coffee with milk is no chocolate with coffee and milk. It must
 *    either have all the words of the name ("coffee with milk" for "milk coffee"), or be an everyday food
 *    without any other word ("salmon" for "poached salmon with dill").
 * 3. Else none.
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

    // Rice and beans are not rice.
    const isOfTwo = isPair(wordsOf(text));
    const near = entries.flatMap((entry) => {
      const differences = entry.names
        .filter((name) => isSameKind(wanted, name))
        .map((name) => ({
          missing: wanted.main.filter((word) => !name.words.has(word)).length,
          // Milk chocolate stands among the cakes, and is still no chocolate cake.
          otherKind: Number(name.kind !== wanted.kind),
          more: name.main.filter((word) => !wanted.words.has(word)).length,
          missingInAll: [...wanted.words].filter((word) => !name.words.has(word)).length,
        }))
        .filter(
          ({ more, missingInAll }) =>
            missingInAll === 0 || (more === 0 && entry.isEveryday && !isOfTwo),
        );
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
  const categories = category.split('_').filter(Boolean).map(stemOf);
  return {
    whole: words.map(stemOf).join(''),
    words: new Set([...tellingOf(words).filter(isNoPortion).map(stemOf), ...categories]),
    main,
    category: categories,
    // Persian and Arabic begin with what it is; English and Turkish end with it.
    kind: main.at(/\p{Script=Arabic}/u.test(main[0] ?? '') ? 0 : -1),
  };
};

/** "Fattoush salad" is the kind of food that a fattoush is, whose category is salad. */
const isSameKind = (wanted: Name, { kind = '', category }: Name): boolean =>
  kind === wanted.kind || (wanted.main.includes(kind) && category.includes(wanted.kind ?? ''));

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
