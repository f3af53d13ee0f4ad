import { normalizeSearch } from '../facade';

/** "A glass of milk" is looked for as milk. What names nothing but an amount stays as it is. */
export const withoutAmount = (query: string): string => {
  const words = query.trim().split(/\s+/);
  const start = words.findIndex((word) => !FIGURE.test(word) && !AMOUNTS.has(plain(word)));
  return start > 0 ? words.slice(start).join(' ') : query;
};

/** Also "100g", but not the "2%" of a milk. */
const FIGURE = /^\p{N}[\p{N}.,/]*\p{L}*$/u;

const plain = (word: string): string => normalizeSearch(word).replace(/[^\p{L}]+/gu, '');

const AMOUNTS = new Set(
  `a an one two three four five half quarter some of g gr gram grams kg ml l oz
  glass glasses cup cups mug bowl plate slice slices piece pieces spoon spoons tbsp tsp tablespoon
  tablespoons teaspoon teaspoons handful can cans tin bottle scoop scoops portion serving
  یک یه دو سه چهار پنج نصف نیم چند کمی گرم کیلو لیوان فنجان استکان کاسه پیاله بشقاب قاشق تکه برش
  عدد تا دونه دانه مشت قوطی بطری پرس سیخ کفگیر
  واحد واحدة نصف ربع كم غرام جرام غم مل كيلو كوب كأس كاس كاسة فنجان صحن طبق ملعقة ملاعق شريحة شرائح
  قطعة قطع حبة حبات حبتين علبة رغيف حفنة سيخ
  bir bi iki üç dört beş yarım çeyrek biraz lt litre su bardak bardağı fincan kase tas tabak dilim
  kaşık kaşığı yemek tatlı avuç adet tane parça porsiyon kutu şişe`
    .split(/\s+/)
    .map((word) => normalizeSearch(word)),
);
