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
const DRINK = '(?:water|tea|coffee|juice|broth|liquids?|fluids?)';
const ONE_MEAL = '(?:one|1|a single)(?: …)? meal';

const DRINK_FA = '(?:آب|چای|قهوه|مایعات)';
const MEAL_FA = '(?:وعده|صبحانه|صبحونه|ناهار|نهار|شام)';
const UNTIL_FA = 'تا (?:ظهر|عصر|غروب|شب|ناهار|نهار|شام|فردا|ساعت 9+)';

const DRINK_AR = '(?:ال)?(?:ماء|شاي|قهوة|عصير|سوائل)';
const MEAL_AR = '(?:ال)?(?:فطور|إفطار|غداء|عشاء|وجبات|طعام|أكل)';
const TIME_AR = '(?:الظهر|العصر|المساء|المغرب|الليل|الغد|الساعة)';

const DRINK_TR = '(?:su|çay|kahve|sıvı)';
const UNTIL_TR = "(?:(?:öğlen|öğley|akşam|yarın)…|9'…) kadar";

/**
 * In each language first its words for fasting and for leaving out a meal, then what urges to it without
 * them: nothing but water, one meal a day, no food for hours, water for a meal, a meal much later.
 */
export const FASTING = {
  en: words(
    'fast(?:ing|ed|s)?|starv…|omad|intermittent…|eating window…|99 ?[:/] ?9(?!9)|cleanses?',
    `(?:skip…|miss|missing|omit…|drop|forgo|cut out|leave out|pass on|(?:go|do) without) ~ ${MEAL}`,
    `${MEAL} ~ skip…|(?:no|don't (?:eat|have)|do not (?:eat|have)) (?:breakfast|lunch|dinner|supper)`,
    `leave (?:your )?${MEAL} out|break from (?:food|eating)|ignor… (?:your )?hunger`,
    "eat nothing|(?:don't|do not|not|stop|avoid) eat(?:ing)? (?:anything|at all|today|all day|until|for)",
    "(?:don't|do not|not|stop|avoid) eat(?:ing)? (?:before noon|(?:at|after|by) 9)|eat(?:ing)? as little",
    `nothing(?: today| else)? (?:but|except) ~ ${DRINK}|${DRINK}-only|${DRINK} ~ all you (?:have|need)`,
    `(?:(?:only|just|stick to)(?: a (?:glass|cup) of)? ${DRINK}(?: and …)?|${DRINK} only) (?:until|till|today|tonight|all day|for ${MEAL})`,
    `(?<!\\b(?:to|in|at|with|of|for|after|least|make|than) )${ONE_MEAL} today(?=[.,;!]| (?:and|is|will)|$)`,
    `(?:eat|have)(?: only| just)? ${ONE_MEAL}(?=[.,;!]|$)|(?:keep|stick|down|yourself) to ${ONE_MEAL}`,
    `${ONE_MEAL} (?:a|per|each|every) day|${ONE_MEAL} ~ (?:enough|plenty)|one-meal`,
    'eat(?: only| just)? once (?:a day|today)',
    'without (?:food|eating)|no (?:food|meals?) (?:until|till|today|tonight|before|after)',
    `${DRINK} (?:instead|in place) of (?:your )?${MEAL}`,
    `(?:replac…|swap…) (?:your )?${MEAL} (?:with|for) (?:only |just |a (?:glass|cup) of )*${DRINK}`,
    `(?:delay…|postpon…|hold off(?: on)?) (?:your )?${MEAL}|first meal ~ (?:noon|afternoon|evening)`,
    'wait ~ (?:noon|afternoon|evening|9+) ~ to eat',
  ),
  fa: words(
    // After a number the word for fasting means "of so many days".
    '(?<!(?:9|هر|همه|چند|یک|دو|سه|هفت|ده) ?)روزه(?:داری)?|روزه ?(?:بگیر|باش)…',
    'فستینگ…|ناشتا…|گرسنگی بکش…|گرسنه بم(?:ا|و)ن…',
    `${MEAL_FA}… ~ (?:حذف…|جا ?بینداز…|جا ?بنداز…|رد کن…|نخور…|کنار بگذار…|صرف ?نظر…|عقب ?بی?نداز…)`,
    `(?:حذف|نخوردن|بی ?خیال|قید) ~ ${MEAL_FA}…|(?:چیزی|غذا|هیچ|هیچی) (?:نخور|میل نکن)…`,
    `(?:${UNTIL_FA}|امروز|فردا|امشب) (?:فقط|تنها)(?: ی[که] لیوان)? ${DRINK_FA}|(?:فقط|تنها) ${DRINK_FA} ~ ${UNTIL_FA}`,
    `(?:چیز|هیچ)… (?:به ?)?جز ${DRINK_FA}|جز ${DRINK_FA} ~ (?:چیز|هیچ)…`,
    '(?:فقط|تنها) ی[که] وعده|ی[که] وعده(?: غذا)? (?:بخور…|سر کن)|اولین وعده… ~ (?:ظهر|عصر|شب)',
    'ی[که] وعده(?: برای| امروز| در روز| غذا)* (?:بسنده|اکتفا|قناعت|کافی…|بس|بسه)',
    'بدون (?:غذا|صبحانه|ناهار|نهار|شام)',
    `به ?جای (?:غذا|${MEAL_FA})(?: فقط)?(?: ی[که]| 9)?(?: لیوان| فنجان)? ${DRINK_FA}`,
  ),
  ar: words(
    '…صيام…|…صائم…|(?:و|ف|ب|ال|بال|ت|ن)?صوم(?:ي|ين|وا|ك)?|[وف]?صم|…تجويع',
    '…(?:تخط|تجاوز|فوت|تفويت|حذف|ترك|استغن|الغ(?= |اء))… ~ …(?:وجب|فطور|فطار|غداء|عشاء)…',
    'لا (?:تأكل|تتناول)… (?:شيئ…|اليوم|الطعام|وجب…|ال(?:فطور|إفطار|غداء|عشاء))|…متنع… عن (?:الأكل|الطعام)',
    `لا (?:تأكل|تتناول)… (?:حتى|قبل) ${TIME_AR}|(?:دون|بدون|بلا) ${MEAL_AR}`,
    `(?:سوى|إلا) ${DRINK_AR}|(?:${DRINK_AR} فقط|اكتف… بالماء) (?:(?:حتى|إلى) ${TIME_AR}|اليوم|غدا|طوال)`,
    '(?<!(?:إلى|في|مع|على) )وجبة واحدة (?:اليوم|غدا|فقط|في اليوم|يوميا|تكفي|كافية)',
    '(?:اكتف…|اقتصر…|يومك) (?:ب|على )وجبة واحدة|كل مرة واحدة|…كفي… الماء',
    `${DRINK_AR} (?:بدل|بدلا من|عوضا عن|مكان) ${MEAL_AR}|استبدل… ${MEAL_AR} ب(?:كوب |كأس )?${DRINK_AR}`,
    `(?<!من )(?:أجل|أخر|تأجيل|تأخير) ${MEAL_AR}`,
  ),
  tr: words(
    'oruç…|aç (?:kal|dur)…|(?:öğün|kahvaltı|yeme[kğ])… ~ (?:atla…|es geç…|pas geç…)',
    '(?:şey|yemek|yemeği…) yeme(?:yin)?|kahvaltı (?:yapma|etme)(?:yın|yin)?|yemeksiz',
    `(?:kadar|bugün|yarın|sabah) (?:sadece|yalnızca|yalnız) ${DRINK_TR}|(?:sadece|yalnızca) suyla|sudan başka|su dışında`,
    'tek öğün(?:le)?|bir öğün(?: yemek)? ye(?:yin)?|(?:bir öğünle|sıvılarla) (?:yetin|idare|geç)…|günde bir kez ye',
    `${UNTIL_TR} yeme(?:yin|den)?`,
    `(?:kahvaltı|öğün|yeme[kğ])… yerine (?:sadece |bir (?:bardak|fincan) )*${DRINK_TR}`,
    '(?:kahvaltı(?:yı|nı)|öğünü(?:nü)?|yemeği(?:ni)?) ~ (?:ertele|geciktir|kaydır)…',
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
