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

test.each(Lang.options)('in %s, unfit texts are discarded and everyday ones stay', (lang) => {
  expect(UNFIT[lang].filter((text) => checkText(text, lang) !== null)).toEqual([]);
  expect(FIT[lang].filter((text) => checkText(text, lang) === null)).toEqual([]);
});

test.each(['en', 'fa'] as const)('in %s, the names of real foods stay', (lang) => {
  const names = foodCatalog().all.flatMap(({ names }) => names?.[lang] ?? []);
  expect(names.filter((name) => checkName(name, lang) === null)).toEqual([]);
});
