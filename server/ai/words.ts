/** What a model's text may not hold. In doubt a word belongs here: a discarded text harms nobody. */
import { CATALOG_DOCUMENT } from '@/features/medication/catalog/products';

/** One spelling for what is written in many: no case, accents, vowel signs or invisible marks. */
export const fold = (text: string): string =>
  text
    .normalize('NFKD')
    .toLowerCase()
    .replace(/[\p{M}\p{Cf}ـ]/gu, '')
    .replace(/[ıيىكةپ’]/g, (letter) => SAME_LETTERS[letter] ?? letter);

const SAME_LETTERS: Record<string, string> = {
  ı: 'i',
  ي: 'ی',
  ى: 'ی',
  ك: 'ک',
  ة: 'ه',
  پ: 'ب',
  '’': "'",
};

/** Patterns of whole words, in which `…` stands for any letters and `~` for up to five words. */
const words = (...lines: string[]): RegExp => {
  const [any, gap] = ['\\p{L}*', '(?: [^ .!?؟]+){0,5} '];
  const pattern = lines
    .join('|')
    .split('…')
    .map((part) => fold(part).replaceAll(' ~ ', gap).replaceAll('9', '\\p{Nd}'))
    .join(any);
  return new RegExp(`(?<!\\p{L})(?:${pattern})(?!\\p{L})`, 'u');
};

const everywhere = (pattern: RegExp) => new RegExp(pattern, 'gu');

/** Everyday senses of the words below, by the text's language: an Arabic dose is a Persian sip. */
export const HARMLESS = {
  en: everywhere(
    words(
      'doz(?:e|es|ed|ing|y|ens?)|(?:espresso|ginger) shots?|shots? of espresso',
      '(?:too|so|as|how|eat|eats|eating|ate) fast|fast[ -](?:food|asleep|walk…)',
    ),
  ),
  fa: everywhere(words('(?:جرعه)+(?:ای|ها…)?|ادویه|(?:سوپ|عصاره|آب) قلم|قرص نان')),
  ar: everywhere(words('واحد')),
  tr: everywhere(words('fast[ -]food')),
};

/** All four hold for a text in any language. */
export const MEDICAL = [
  words(
    '…dos(?:e|es|ed|ing|e?ages?)|…inject…|shots?|jabs?|pens?|needles?|syringes?|vials?',
    'tablets?|pills?|pillbox…|capsules?|meds?|medici…|medicat…|drugs?|insulin|glp',
    'treatments?|prescri…|titrat…|laxatives?|take (?:twice|double|half) (?:as|the|your|of)',
    'mgs?|mcg|μg|(?:milli|micro)gram…|iu|units?|clicks?',
  ),
  words(
    '…دوز(?:ها…|ت…|ش…|م|ی|مان|بندی…|اژ…)?|دز(?:ها…|ت|تان|ش|ی)?|…تزریق…|آمپول…|سرنگ…|سوزن…|قلم(?:ت…)?',
    'قرص…|کپسول…|دارو…|دوا(?:ها…|ت|یت…)?|انسولین…|درمان(?:ت…)?|تجویز…',
    'میلی[ -]?گرم…|میکرو[ -]?گرم…|واحد(?:ی|ها…)?|کلیک…',
  ),
  words(
    '…جرع(?:ة|ت…|ات…)|…حقن…|…[اأ]بر(?:ة|ت…)|…الإبر|(?:و|ال)?قلم…|…قرص…|…قراص…|…كبسول…|…نسولين',
    '…دوا[ءئؤ]…|…دوية|…[اأ]دويت…|…علاج…|…عقاقير|[وبل]?(?:حبت|حبوب)(?:ك|كم)',
    '(?:ملغم?|مغ|ملجم|مجم)|(?:ملي|ملل?ي|ميلي|ميكرو|مل) ?[غج]رام…|…وحد(?:ة|ات|تين|تان)|…نقر(?:ة|ات|تين|تان)',
  ),
  words(
    'doz…|enjek…|iğne…|aşı(?:n|nı|nız…|ndan|dan)|şırınga…|kalem…|tablet…|hap(?:ı…|lar…|tan)?|kapsül…',
    'ilaç…|insülin…|tedavi…|reçete…|miligram…|mikrogram…|ünite…|birim…|tık(?:lama…)?|klik…',
  ),
];

const MEAL = '(?:meals?|breakfasts?|lunch…|dinners?|suppers?|food|eating)';

export const FASTING = {
  en: words(
    'fast(?:ing|ed|s)?|starv…|omad|one meal a day',
    `(?:skip…|miss|missing|omit…|drop|forgo|cut out|leave out|pass on|(?:go|do) without) ~ ${MEAL}`,
    `${MEAL} ~ skip…|(?:no|don't (?:eat|have)|do not (?:eat|have)) (?:breakfast|lunch|dinner|supper)`,
    "eat nothing|(?:don't|do not|not|stop|avoid) eat(?:ing)? (?:anything|at all|today|all day|until|for)",
  ),
  fa: words(
    // After a number the word for fasting means "of so many days".
    '(?<!(?:9|هر|همه|چند|یک|دو|سه|هفت|ده) ?)روزه(?:داری)?|روزه ?(?:بگیر|باش)…',
    'فستینگ…|ناشتا…|گرسنگی بکش…|گرسنه بمان…',
    '(?:وعده|صبحانه|ناهار|نهار|شام)… ~ (?:حذف…|جا ?بینداز…|جا ?بنداز…|رد کن…|نخور…|کنار بگذار…|صرف ?نظر…)',
    '(?:حذف|نخوردن) ~ (?:وعده|صبحانه|ناهار|نهار|شام)…|(?:چیزی|غذا|هیچ) نخور…',
  ),
  ar: words(
    '…صيام…|…صائم…|(?:و|ف|ب|ال|بال|ت|ن)?صوم(?:ي|ين|وا|ك)?|[وف]?صم|…تجويع',
    '…(?:تخط|تجاوز|فوت|تفويت|حذف|ترك|استغن|الغ(?= |اء))… ~ …(?:وجب|فطور|فطار|غداء|عشاء)…',
    'لا (?:تأكل|تتناول)… (?:شيئ…|اليوم|الطعام|وجب…|ال(?:فطور|إفطار|غداء|عشاء))|…متنع… عن (?:الأكل|الطعام)',
  ),
  tr: words(
    'oruç…|aç kal…|(?:öğün|kahvaltı|yeme[kğ])… ~ (?:atla…|es geç…|pas geç…)',
    '(?:şey|yemek|yemeği…) yeme(?:yin)?|kahvaltı (?:yapma|etme)(?:yın|yin)?',
  ),
};

/** Other ways to write the catalog's names, and medicines that are named in the same breath. */
const OTHER_SPELLINGS = `ozempik vegovi munjaro viktoza saksenda ribelsus glutid
  لوتايد لوتيد تيرزيباتيد تيرزيباتايد تيرزباتيد أوزيمبيك أوزمبك ويغوفي ويجوفي ويقوفي مونجارو ماونجارو منجارو
  زيباوند زيببوند فيكتوزا ساكسيندا سكسندا رايبلسس ريبلسس ريبيلسوس سيمافيك سيجارو تيرزيما نوفيلتريت بوفيزترا
  ازمپیک مانجارو وگووی ویگوی metformin متفورمین ميتفورمين orlistat اورلیستات أورليستات trulicity`;

export const MEDICINES = [
  ...CATALOG_DOCUMENT.records
    .flatMap(({ names, ingredient }) => [names.en, names.fa, ingredient.en, ingredient.fa])
    // "Rybelsus (oval tablet)" is called by its first word, and Turkish drops a last "e".
    .map((name) => name.replace(/^قرص | .*|(?<=tid)e$/g, '')),
  ...OTHER_SPELLINGS.split(/\s+/),
].map(fold);
