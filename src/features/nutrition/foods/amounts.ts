/**
 * "2 glasses of milk" and "milk 200 ml" without the amount, unless a food `isNamed` so, as "7 up" is.
 * What names nothing but an amount stays as it is. All texts come normalised.
 */
export const withoutAmount = (query: string, isNamed: (words: string) => boolean): string => {
  const words = query.replace(CC, 'cc').split(' ');
  const kinds = words.map(kindOf).join('');
  const start = BEFORE.exec(kinds)?.[0].length ?? 0;
  const end = BEHIND.exec(kinds)?.index ?? words.length;
  const hasAmount = start > 0 || end < words.length;
  if (!hasAmount || start >= end) return query;
  const rests = words.slice(0, start + 1).map((_, at) => words.slice(at, end).join(' '));
  return [query, ...rests].find(isNamed) ?? rests.at(-1) ?? query;
};

/** One letter for each word of a query: a key of `AMOUNTS`, 1 for a figure, a dot for any other. */
const kindOf = (word: string): string => {
  const [, unit] = FIGURE.exec(word) ?? [];
  if (unit === undefined) return KINDS.get(plain(word)) ?? '.';
  return unit === '' || KINDS.get(plain(unit)) === 'u' ? '1' : '.';
};

/** Also "100g", but neither the "2%" of a milk nor "7up". */
const FIGURE = /^\p{N}[\p{N}.,/⁄]*(\p{L}*)$/u;

/** One "سی" alone is no unit: "سی‌باس" is a fish. */
const CC = /(?<!\p{L})سی ?سی(?!\p{L})/u;

const BEFORE = /^(?:[1nu]|o(?=u)|a(?=[1n]))*/;
const BEHIND = /(?:[1n]o?u+|1)+$/;

/** Turkish is often typed without its own letters. */
const plain = (word: string): string =>
  word
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .normalize()
    .replaceAll('ı', 'i');

const AMOUNTS = {
  /** Numbers. */
  n: `a an one two three four five half quarter some
    یک یه دو سه چهار پنج نصف نیم چند کمی واحد واحده ربع ونصف کم
    bir bi iki uc dort bes yarim bucuk ceyrek biraz`,
  /** What stands between two of them. */
  a: 'and و',
  /** What a spoon or glass is for; alone it is a food. */
  o: 'yemek tatli cay su غذا چای',
  /** Units. */
  u: `of x g gr gram grams kg ml cl cc l oz
    glass glasses cup cups mug bowl plate slice slices piece pieces spoon spoons tbsp tsp
    tablespoon tablespoons teaspoon teaspoons handful can cans tin bottle scoop scoops portion serving
    liter liters litres pint pints square squares rasher rashers bunch bag pack packet jar
    large medium small
    گرم کیلو لیتر میلی میلیلیتر
    لیوان فنجان استکان کاسه پیاله بشقاب قاشق تکه برش عدد تا دونه دانه مشت قوطی بطری پرس سیخ
    کفگیر خوری غذاخوری چایخوری قرص
    غ غم غرام جرام مل ملل ملی مللی ملیلتر مللیلتر میلیلتر میللیلتر لتر لترین لترات
    کوب کوبین کاس کاستین صحن صحنین طبق ملعقه ملعقتین ملاعق کبیره صغیره
    شریحه شریحتین شرائح قطعه قطعتین قطع حبه حبات حبتین علبه رغیف رغیفین حفنه
    lt litre bardak bardagi fincan kase tas tabak dilim kasik kasigi avuc adet tane parca porsiyon
    kutu sise buyuk kucuk`,
};

const KINDS = new Map(
  Object.entries(AMOUNTS).flatMap(([kind, words]) =>
    words.split(/\s+/).map((word) => [word, kind]),
  ),
);
