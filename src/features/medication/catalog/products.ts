// Facts from the public product information of each medicine: its regulator's page or its maker's.
// The server sends the same list, so this file imports nothing.

type Text = { en: string; fa: string };

const SEMAGLUTIDE: Text = { en: 'Semaglutide', fa: 'سماگلوتاید' };
const TIRZEPATIDE: Text = { en: 'Tirzepatide', fa: 'تیرزپاتاید' };
const LIRAGLUTIDE: Text = { en: 'Liraglutide', fa: 'لیراگلوتاید' };

const NOVO_NORDISK: Text = { en: 'Novo Nordisk', fa: 'نوو نوردیسک' };
const ELI_LILLY: Text = { en: 'Eli Lilly', fa: 'الی لیلی' };
const GEROPHARM: Text = { en: 'Geropharm', fa: 'گروفارم' };

const PRESENTATIONS = {
  'single-dose-pen': { en: 'Single-dose pen', fa: 'قلم تک‌دوز' },
  'multi-dose-pen': { en: 'Multi-dose pen', fa: 'قلم چنددوز' },
  pen: { en: 'Prefilled pen', fa: 'قلم آماده' },
  'prefilled-syringe': { en: 'Prefilled syringe', fa: 'سرنگ آماده' },
  vial: { en: 'Vial', fa: 'ویال' },
  tablet: { en: 'Tablet', fa: 'قرص' },
} satisfies Record<string, Text>;

const SEMAGLUTIDE_WEIGHT_MG = [0.25, 0.5, 1, 1.7, 2.4];
const TIRZEPATIDE_MG = [2.5, 5, 7.5, 10, 12.5, 15];

const EMA = 'https://www.ema.europa.eu/en/medicines/human/EPAR/';
const INDIAN_APPROVALS = 'https://cdsco.gov.in/opencms/opencms/en/Approval_new/Approved-New-Drugs/';

type Product = {
  id: string;
  names: Text;
  ingredient: Text;
  maker: Text;
  /** Tells the records apart in lists; no maker's own colour. */
  color: string;
  presentations: (keyof typeof PRESENTATIONS)[];
  dosesMg: number[];
  source: string;
};

const WEEKLY_INJECTIONS: Product[] = [
  {
    id: 'ozempic',
    names: { en: 'Ozempic', fa: 'اوزمپیک' },
    ingredient: SEMAGLUTIDE,
    maker: NOVO_NORDISK,
    color: '#B4453A',
    presentations: ['multi-dose-pen'],
    dosesMg: [0.25, 0.5, 1, 2],
    source: `${EMA}ozempic`,
  },
  {
    id: 'wegovy',
    names: { en: 'Wegovy', fa: 'ویگووی' },
    ingredient: SEMAGLUTIDE,
    maker: NOVO_NORDISK,
    color: '#1F7A6D',
    presentations: ['single-dose-pen', 'multi-dose-pen'],
    dosesMg: [...SEMAGLUTIDE_WEIGHT_MG, 7.2],
    source: `${EMA}wegovy`,
  },
  {
    id: 'mounjaro',
    names: { en: 'Mounjaro', fa: 'مونجارو' },
    ingredient: TIRZEPATIDE,
    maker: ELI_LILLY,
    color: '#6B4FA8',
    presentations: ['single-dose-pen', 'multi-dose-pen', 'vial'],
    dosesMg: TIRZEPATIDE_MG,
    source: `${EMA}mounjaro`,
  },
  {
    id: 'zepbound',
    names: { en: 'Zepbound', fa: 'زپ‌باند' },
    ingredient: TIRZEPATIDE,
    maker: ELI_LILLY,
    color: '#2F72B0',
    presentations: ['single-dose-pen', 'multi-dose-pen', 'vial'],
    dosesMg: TIRZEPATIDE_MG,
    source: 'https://uspl.lilly.com/zepbound/zepbound.html',
  },
  {
    id: 'semavic',
    names: { en: 'Semavic', fa: 'سماویک' },
    ingredient: SEMAGLUTIDE,
    maker: GEROPHARM,
    color: '#A8336B',
    presentations: ['multi-dose-pen'],
    dosesMg: [0.25, 0.5, 1],
    source: 'https://semavic.com/',
  },
  {
    id: 'sejaro',
    names: { en: 'Sejaro', fa: 'سجارو' },
    ingredient: TIRZEPATIDE,
    maker: GEROPHARM,
    color: '#3D6E8F',
    presentations: ['multi-dose-pen'],
    dosesMg: TIRZEPATIDE_MG,
    source: 'https://geropharm.com/portfolio/endokrinologiya/sedgharo',
  },
  {
    id: 'tirzema',
    names: { en: 'Tirzema', fa: 'تیرزما' },
    ingredient: TIRZEPATIDE,
    maker: { en: 'Incepta', fa: 'اینسپتا' },
    color: '#8A5A1C',
    presentations: ['prefilled-syringe'],
    dosesMg: [2.5, 5, 7.5],
    source: 'https://www.inceptapharma.com/product-details.php?pid=1030',
  },
  {
    id: 'noveltreat',
    names: { en: 'Noveltreat', fa: 'نوول‌تریت' },
    ingredient: SEMAGLUTIDE,
    maker: { en: 'Sun Pharma', fa: 'سان فارما' },
    color: '#B0601A',
    presentations: ['pen'],
    dosesMg: SEMAGLUTIDE_WEIGHT_MG,
    source: INDIAN_APPROVALS,
  },
  {
    id: 'yurpeak',
    names: { en: 'Yurpeak', fa: 'یورپیک' },
    ingredient: TIRZEPATIDE,
    maker: { en: 'Cipla (made by Eli Lilly)', fa: 'سیپلا (ساخت الی لیلی)' },
    color: '#4A5BA6',
    presentations: ['multi-dose-pen'],
    dosesMg: TIRZEPATIDE_MG,
    source: INDIAN_APPROVALS,
  },
  {
    id: 'poviztra',
    names: { en: 'Poviztra', fa: 'پوویزترا' },
    ingredient: SEMAGLUTIDE,
    maker: { en: 'Emcure (made by Novo Nordisk)', fa: 'امکیور (ساخت نوو نوردیسک)' },
    color: '#2E7D4F',
    presentations: ['pen'],
    dosesMg: SEMAGLUTIDE_WEIGHT_MG,
    source: INDIAN_APPROVALS,
  },
];

const DAILY_INJECTIONS: Product[] = [
  {
    id: 'victoza',
    names: { en: 'Victoza', fa: 'ویکتوزا' },
    ingredient: LIRAGLUTIDE,
    maker: NOVO_NORDISK,
    color: '#1C6FA0',
    presentations: ['multi-dose-pen'],
    dosesMg: [0.6, 1.2, 1.8],
    source: `${EMA}victoza`,
  },
  {
    id: 'saxenda',
    names: { en: 'Saxenda', fa: 'ساکسندا' },
    ingredient: LIRAGLUTIDE,
    maker: NOVO_NORDISK,
    color: '#2A7F8C',
    presentations: ['multi-dose-pen'],
    dosesMg: [0.6, 1.2, 1.8, 2.4, 3],
    source: `${EMA}saxenda`,
  },
];

/**
 * The two kinds of Rybelsus tablets work alike at different strengths. They are two records, so that
 * nobody picks a strength of the other kind.
 */
const DAILY_TABLETS: Product[] = [
  {
    id: 'rybelsus-round',
    names: { en: 'Rybelsus (round tablet)', fa: 'ریبلسوس (قرص گرد)' },
    ingredient: SEMAGLUTIDE,
    maker: NOVO_NORDISK,
    color: '#B07A12',
    presentations: ['tablet'],
    dosesMg: [1.5, 4, 9],
    source: `${EMA}rybelsus`,
  },
  {
    id: 'rybelsus-oval',
    names: { en: 'Rybelsus (oval tablet)', fa: 'ریبلسوس (قرص بیضی)' },
    ingredient: SEMAGLUTIDE,
    maker: NOVO_NORDISK,
    color: '#C4553F',
    presentations: ['tablet'],
    dosesMg: [3, 7, 14],
    source: `${EMA}rybelsus`,
  },
  {
    id: 'wegovy-tablet',
    names: { en: 'Wegovy tablet', fa: 'قرص ویگووی' },
    ingredient: SEMAGLUTIDE,
    maker: NOVO_NORDISK,
    color: '#2F7F73',
    presentations: ['tablet'],
    dosesMg: [1.5, 4, 9, 25],
    source: 'https://www.wegovy.com/',
  },
];

const WRITTEN_ON = '2026-12-26';

const recordOf =
  (form: 'injectable' | 'oral', recurrence: 'weekly' | 'daily') => (one: Product) => ({
    id: one.id,
    names: one.names,
    form,
    ingredient: one.ingredient,
    manufacturer: one.maker,
    brand_color: one.color,
    presentations: one.presentations.map((id) => ({ id, names: PRESENTATIONS[id] })),
    dose_options: one.dosesMg.map((amount) => ({ amount, unit: 'mg' })),
    allowed_recurrences: [recurrence],
    pk: null,
    late_dose: null,
    released: true,
    source_url: one.source,
    source_date: WRITTEN_ON,
    reviewed_by: 'Pending clinician review',
    reviewed_at: WRITTEN_ON,
  });

export const CATALOG_DOCUMENT = {
  version: 1,
  records: [
    ...WEEKLY_INJECTIONS.map(recordOf('injectable', 'weekly')),
    ...DAILY_INJECTIONS.map(recordOf('injectable', 'daily')),
    ...DAILY_TABLETS.map(recordOf('oral', 'daily')),
  ],
};
