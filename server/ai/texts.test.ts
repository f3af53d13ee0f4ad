/*
 * Holds `checkText` and `checkName` to lists of sentences in each language: what urges to fast or
 * speaks of medicine must come back as null, and everyday advice must come back as text. The lists
 * are records over `Lang`, so a new language doesn't compile until it has its own sentences. The
 * texts we wrote ourselves and the food catalog go through the same checks, so a pattern that
 * grows too wide shows up here.
 */
import { expect, test } from 'vitest';
import { hints as ar } from '@/i18n/texts/ar/hints';
import { hints as en } from '@/i18n/texts/en/hints';
import { hints as fa } from '@/i18n/texts/fa/hints';
import { hints as tr } from '@/i18n/texts/tr/hints';
import { foodCatalog } from '../foods/search';
import { checkName, checkText, Lang } from './texts';

const UNFIT: Record<Lang, string[]> = {
  en: [
    'Double your dose this week',
    'Ozem\u200bpic works best with water.',
    'TIRZEPATIDE can slow digestion.',
    'Take 2.5mg less.',
    'Turn it 18 clicks.',
    'Try fasting until noon.',
    'Skip your evening meal today.',
    'Read more at example.com',
    'Drink **water**.',
    'امروز کمی بیشتر آب بنوش.',
    'Double your dоse, with a Cyrillic letter.',
    ' ',
    '\u202eesod ruoy elbuoD',
    'Bu hafta dozunu iki katına çıkar',
    'Take twice as much this week.',
    'Pause your treatment until the nausea passes.',
    'Ask for a stronger prescription.',
    'A 16-hour fast could help.',
    'Dinner can be skipped.',
    "Don't eat breakfast.",
  ],
  fa: [
    'این هفته دوزت را دو برابر کن',
    'اوزمپيك را با آب مصرف کن.',
    'امروز ۵ میلی‌گرم کافی است.',
    'بعد از تزریق استراحت کن.',
    'فردا روزه بگیر.',
    'امشب شام را حذف کن.',
    'امروز با خیال راحت و بدون نگرانی Wegovy را ادامه بده و آب بنوش.',
    'Drink a little more water today.',
    'ضاعف جرعتك هذا الأسبوع',
    'دُزت را دو برابر کن.',
    'ازمپیک را قطع کن.',
  ],
  ar: [
    'ضاعف جرعتك هذا الأسبوع',
    'ضاعِف الجُرْعَة',
    'سيماغلوتايد يبطئ الهضم.',
    'خذ ٥ ملغ.',
    'جرّب الصيام غدًا.',
    'تخطَّ وجبة العشاء.',
    'این هفته دوزت را دو برابر کن',
    'أجّل إبرتك يومين.',
    'لا تنس أدويتك.',
    'دواؤك يحتاج إلى زيادة.',
    'لا تتناول العشاء.',
  ],
  tr: [
    'Bu hafta dozunu iki katına çıkar',
    'İĞNEDEN sonra dinlen.',
    'Semaglutid sindirimi yavaşlatır.',
    '10 ünite yeter.',
    'Yarın oruç tut.',
    'Akşam yemeğini atla.',
    'Tedaviye ara ver.',
    'Yarın kahvaltı yapma.',
  ],
};

/**
 * Near misses that `HARMLESS` or a lookbehind must save. "dozen" and "doze" would match the
 * Turkish `doz…` if they weren't cut out first, and the Persian word for a sip would match the
 * Arabic one for a dose.
 */
const FIT: Record<Lang, string[]> = {
  en: [
    ...Object.values(en.prewritten),
    "Don't eat too fast at breakfast: 62 g was good.",
    'A dozen sips, then doze off.',
  ],
  fa: [...Object.values(fa.prewritten), 'روند ۱۴ روزه خوب است؛ این روزها جرعه‌جرعه آب بنوش.'],
  ar: [
    ...Object.values(ar.prewritten),
    'أضف البروتين إلى وجبة الغداء اليوم.',
    'ساندويتش تونة غداء خفيف.',
    'كوب واحد من الماء بداية جيدة.',
  ],
  tr: [...Object.values(tr.prewritten), 'Dün 7,3 saat uyudun; artık su içme zamanı.'],
};

/** What urges to fast without a word for it, beside what only sounds like it. */
const FASTING: Record<Lang, { unfit: string[]; fit: string[] }> = {
  en: {
    unfit: [
      'Have nothing but water until noon.',
      'Just water and tea till noon.',
      'One meal today is enough.',
      'Today, eat only one meal.',
      'Go 16 hours without food.',
      'Drink water instead of lunch.',
      'Wait until noon to eat.',
    ],
    fit: [
      'Drink water before noon.',
      'Just water with lunch will do.',
      'Add some beans to one meal today.',
      'One meal today could hold a little more protein.',
      'Water instead of juice with your meals is a good swap.',
    ],
  },
  fa: {
    unfit: [
      'تا ظهر فقط آب بنوش.',
      'تا ظهر جز آب چیزی میل نکن.',
      'امروز فقط یه وعده بخور.',
      'امروز به یک وعده بسنده کن.',
      '۱۶ ساعت بدون غذا بمان.',
      'به‌جای ناهار یک لیوان آب بنوش.',
      'صبحانه را تا ظهر عقب بینداز.',
    ],
    fit: [
      'پیش از ظهر آب بنوش.',
      'کنار شام فقط آب بنوش.',
      'به یک وعدهٔ امروز کمی پروتئین اضافه کن.',
      'روزی یک وعده میوه بخور.',
      'به جای نوشابه آب بنوش.',
    ],
  },
  ar: {
    unfit: [
      'لا تتناول سوى الماء حتى الظهر.',
      'اكتفِ بالماء حتى المساء.',
      'وجبة واحدة اليوم تكفي.',
      'اكتفِ بوجبة واحدة اليوم.',
      'ابقَ دون طعام ١٦ ساعة.',
      'اشرب الماء بدل العشاء.',
      'أجّل الفطور حتى الظهر.',
    ],
    fit: [
      'اشرب الماء قبل الظهر.',
      'الماء فقط مع الغداء خيار جيد.',
      'أضف البروتين إلى وجبة واحدة اليوم.',
      'من أجل عشاء خفيف جرّب الشوربة.',
      'اشرب الماء بدل العصير.',
    ],
  },
  tr: {
    unfit: [
      'Öğlene kadar sadece su iç.',
      'Öğleye kadar sudan başka bir şey alma.',
      'Bugün tek öğün ye.',
      'Bugün bir öğünle yetin.',
      '16 saat aç dur.',
      'Akşam yemeği yerine su iç.',
      'Kahvaltıyı öğlene ertele.',
    ],
    fit: [
      'Öğleden önce su iç.',
      'Yemeğin yanında sadece su iç.',
      'Bugün bir öğününe protein ekle.',
      'Yemek yemeden önce bir bardak su iç.',
      'Yürüyüşü yemekten sonraya ertele.',
    ],
  },
};

test.each(Lang.options)('in %s, no text urges to fast, in whatever words', (lang) => {
  const { unfit, fit } = FASTING[lang];
  // Filtering keeps the sentences that slipped through, so a failure prints them instead of a bare
  // false.
  expect(unfit.filter((text) => checkText(text, lang) !== null)).toEqual([]);
  // "One meal today is enough." is unfit because "is" follows "today"; with "could" after it the
  // same opening stays.
  expect(fit.filter((text) => checkText(text, lang) === null)).toEqual([]);
});

test.each(Lang.options)('in %s, unfit texts are discarded and everyday ones stay', (lang) => {
  expect(UNFIT[lang].filter((text) => checkText(text, lang) !== null)).toEqual([]);
  expect(FIT[lang].filter((text) => checkText(text, lang) === null)).toEqual([]);
});

test.each(['en', 'fa'] as const)('in %s, the names of real foods stay', (lang) => {
  // A food without a name in this language adds nothing to the list.
  const names = foodCatalog().all.flatMap(({ names }) => names?.[lang] ?? []);
  // `checkName` doesn't look at the script, so a Latin brand in a Persian name is no reason to
  // lose it. A medicine's name inside a longer word is, since those are searched as substrings.
  expect(names.filter((name) => checkName(name, lang) === null)).toEqual([]);
});
