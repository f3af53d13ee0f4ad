import type { HouseholdMeasure, HouseholdUnit } from '@/features/nutrition/foods/detail';
import type { ServingOption } from '@/features/nutrition/foods/food';

type Measure = [english: string, persian: string, unit?: HouseholdUnit];

const MEASURES: Readonly<Record<string, Measure>> = {
  bowl: ['bowl', 'کاسه'],
  cake_slice: ['slice', 'برش', 'slice'],
  can: ['can', 'قوطی'],
  clove: ['clove', 'حبه'],
  cup: ['cup', 'پیمانه'],
  fillet: ['fillet', 'فیله'],
  glass: ['glass', 'لیوان', 'glass'],
  handful: ['handful', 'مشت'],
  kafgir: ['rice spatula', 'کفگیر', 'kafgir'],
  ladle: ['ladle', 'ملاقه', 'ladle'],
  matchbox: ['matchbox-sized piece', 'قوطی‌کبریت', 'matchbox'],
  palm: ['palm-sized piece', 'کف دست', 'palm'],
  piece: ['piece', 'تکه'],
  plate: ['plate', 'بشقاب'],
  pump: ['pump', 'پمپ', 'pump'],
  scoop: ['scoop', 'اسکوپ'],
  serving: ['serving', 'سهم'],
  shot: ['small cup', 'فنجان'],
  skewer: ['skewer', 'سیخ'],
  slice: ['slice', 'برش'],
  square: ['square', 'تکه'],
  stalk: ['stalk', 'ساقه'],
  tbsp: ['tbsp', 'قاشق غذاخوری'],
  tsp: ['tsp', 'قاشق چای‌خوری'],
};

/** What a name may say of the amount: a glass, a slice, a fillet. */
export const PORTION_WORDS: readonly string[] = [
  ...Object.values(MEASURES)
    .flatMap(([english, persian]) => [persian, english])
    .filter((word) => !word.includes(' ')),
  ...['ball', 'bottle', 'chunk', 'cube', 'floret', 'garnish', 'half', 'halves', 'leaf', 'leaves'],
  ...['mug', 'portion', 'segment', 'spear', 'stick', 'strip', 'wedge'],
  ...['قاشق', 'عدد', 'نصف'],
  ...['حبة', 'شرائح', 'شريحة', 'صحن', 'طبق', 'قطع', 'قطعة', 'كوب', 'كأس'],
  ...['adet', 'bardak', 'dilim', 'kase', 'parça', 'tabak'],
];

/** One of a measure; any other word counts pieces, as in "1 banana". */
export const portionOf = (word: string, grams: number): ServingOption => {
  const [english, persian] = MEASURES[word] ?? [word, 'عدد'];
  return { labelEn: `1 ${english}`, labelFa: `1 ${persian}`, grams };
};

/** A food that is served in no unit of the meal analysis is counted there by weight. */
export const householdOf = (word: string, grams: number): HouseholdMeasure => {
  const unit = MEASURES[word]?.[2];
  return { unit: unit ?? 'grams', unitG: unit ? grams : null, hiddenFatG: 0, basis: null };
};
