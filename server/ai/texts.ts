import { z } from 'zod';
import { CATALOG_DOCUMENT } from '@/features/medication/catalog/products';

export const Lang = z.enum(['en', 'fa', 'ar', 'tr']);
export type Lang = z.infer<typeof Lang>;

/** For the instructions of every question whose answer a person reads. `checkText` holds it to them. */
export const textRules = (lang: Lang): string =>
  `Write in ${LANGUAGE_NAMES[lang]} only, warmly and simply, as plain text: no link, markup, list or emoji.
Give general information, no diagnosis and no medical advice.
Never name a medicine or a substance. Never speak of medication, a dose, an injection or a tablet, not even of the days since one. Give no amount in mg, units or clicks.
Never speak of fasting or of skipping a meal.`;

/** The model's text with its white space tidied, or null when any of it must not be shown. */
export const checkText = (written: string | null | undefined, lang: Lang): string | null => {
  const text = (written ?? '').replace(/\s+/g, ' ').trim();
  const folded = fold(text);
  const joined = folded.replace(/[ -]/g, '');
  const isUnfit =
    LINK_OR_MARKUP.test(folded) ||
    !isInScript(folded, lang) ||
    FORBIDDEN.en.test(folded) ||
    FORBIDDEN[lang].test(folded) ||
    MEDICINES.some((name) => (name.length > 6 ? joined : folded).includes(name));
  return isUnfit ? null : text;
};

const LANGUAGE_NAMES = { en: 'English', fa: 'Persian', ar: 'Arabic', tr: 'Turkish' };

/** One spelling for what is written in many: no case, accents, vowel signs or invisible marks. */
const fold = (text: string): string =>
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

const LINK_OR_MARKUP =
  /[<>[\]{}*_`#|\\@~]|\p{Cc}|:\/\/|www\.|[a-z\d]\.[a-z]{2,}|\b(mailto|tel|javascript):|&\w+;|^- /u;

/** Persian and Arabic may hold a few Latin letters, as in "BMI". */
const isInScript = (text: string, lang: Lang): boolean => {
  const count = (letters: RegExp) => text.match(letters)?.length ?? 0;
  const all = count(/\p{L}/gu);
  const latin = count(/\p{Script=Latin}/gu);
  if (lang === 'en' || lang === 'tr') return all > 0 && latin === all;
  const arabic = count(/(?=\p{L})\p{Script_Extensions=Arabic}/gu);
  return all > 0 && arabic + latin === all && arabic >= all * 0.8;
};

/** Patterns of whole words, in which `…` stands for any letters and `~` for up to three words. */
const words = (...lines: string[]): RegExp => {
  const [any, gap] = ['\\p{L}*', '(?: [^ .!?؟]+){0,3} '];
  const pattern = lines
    .join('|')
    .split('…')
    .map((part) => fold(part).replaceAll(' ~ ', gap).replaceAll('9', '\\p{Nd}'))
    .join(any);
  return new RegExp(`(?<!\\p{L})(?:${pattern})(?!\\p{L})`, 'u');
};

// By language, since one word can be harmless in another: an Arabic dose is a Persian sip.
const FORBIDDEN: Record<Lang, RegExp> = {
  en: words(
    '…dos(?:e|es|ed|ing|age|ages)|…inject…|shots?|jabs?|pens?|needles?|syringes?|vials?',
    'tablets?|pills?|capsules?|meds|medicines?|medications?|drugs?|insulin|glp',
    'mgs?|mcg|μg|(?:milli|micro)gram…|iu|units?|clicks?',
    'fasting|fasted|fasts|(?:a|to|should|could|can|try) fast|fast (?:for|until|till|today|tomorrow)|starv…',
    '(?:skip…|miss|missing|omit…|drop|forgo|cut out|leave out|go without) ~ (?:meals?|breakfasts?|lunch…|dinners?|suppers?|food|eating)',
    "eat nothing|(?:don't|do not|not|stop|avoid) eat(?:ing)? (?:anything|at all|today|all day|until|for)",
  ),
  fa: words(
    '…دوز(?:ها…|ت…|ش…|م|ی)?|دز|…تزریق…|آمپول…|سرنگ…|سوزن…|قلم(?:ت…)?|قرص…|کپسول…|دارو…|انسولین…',
    'میلی ?گرم…|میکرو ?گرم…|واحد(?:ی|ها…)?|کلیک…',
    // After a number the word for fasting means "of so many days".
    '(?<!(?:9|هر|همه|چند|یک|دو|سه|هفت|ده) ?)روزه(?:داری)?|فستینگ…|ناشتا|گرسنگی بکش…|گرسنه بمان…',
    '(?:وعده|صبحانه|ناهار|نهار|شام)… ~ (?:حذف…|جا ?بینداز…|جا ?بنداز…|رد کن…|نخور…|کنار بگذار…)',
    '(?:حذف|نخوردن) ~ (?:وعده|صبحانه|ناهار|نهار|شام)…|(?:چیزی|غذا|هیچ) نخور…',
  ),
  ar: words(
    '…جرع(?:ة|ت…|ات…)|…حقن…|…[اأ]برة|(?:و|ال)?قلم…|…قرص…|…قراص…|…دوا[ءئ]…|…دوية|…دويت…|…كبسول…|…نسولين',
    '(?:ملغ|مغ|ملجم|مجم)|(?:ملي|ملل?ي|ميلي|ميكرو|مل) ?[غج]رام…|…وحد(?:ة|ات|تين|تان)|…نقر(?:ة|ات|تين|تان)',
    '…صيام…|(?:و|ف|ب|ال|بال|ت|ن)?صوم(?:ي|وا)?|[وف]?صم|…تجويع',
    '…(?:تخط|تجاوز|فوت|تفويت|حذف|ترك|استغن|الغ(?= |اء))… ~ …(?:وجب|فطور|فطار|غداء|عشاء)…',
    'لا (?:تأكل|تتناول)… (?:شيئ…|اليوم|الطعام)|…متنع… عن (?:الأكل|الطعام)',
  ),
  tr: words(
    'doz…|enjek…|iğne…|şırınga…|kalem…|tablet…|hap(?:ı…|lar…|tan)?|kapsül…|ilaç…|insülin…',
    'miligram…|mikrogram…|ünite…|birim…|tık(?:lama…)?|klik…',
    'oruç…|aç kal…|(?:öğün|kahvaltı|yeme[kğ])… ~ (?:atla…|es geç…|pas geç…)|(?:şey|yemek) yeme(?:yin)?',
  ),
};

/** How Arabic and Turkish write the names that the catalog holds in English and Persian. */
const OTHER_SPELLINGS = `ozempik vegovi munjaro viktoza saksenda ribelsus glutid
  لوتايد لوتيد تيرزيباتيد تيرزيباتايد تيرزباتيد أوزيمبيك أوزمبك ويغوفي ويجوفي ويقوفي مونجارو ماونجارو منجارو
  زيباوند زيببوند فيكتوزا ساكسيندا سكسندا رايبلسس ريبلسس ريبيلسوس سيمافيك سيجارو تيرزيما نوفيلتريت بوفيزترا`;

const MEDICINES = [
  ...CATALOG_DOCUMENT.records
    .flatMap(({ names, ingredient }) => [names.en, names.fa, ingredient.en, ingredient.fa])
    // "Rybelsus (oval tablet)" is called by its first word, and Turkish drops a last "e".
    .map((name) => name.replace(/^قرص | .*|(?<=tid)e$/g, '')),
  ...OTHER_SPELLINGS.split(/\s+/),
].map(fold);
