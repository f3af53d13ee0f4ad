import { foldForSearch } from './lookup';

/** The catalog has no Arabic names, and in Arabic letters people write a brand as they hear it. */
const SPELLINGS: Readonly<Record<string, string>> = {
  ozempic: 'اوزمبيك اوزمبك اوزيمبيك اوزيمبك ازمبيك اوزمپک ازمپیک',
  wegovy: 'ويجوفي ويغوفي ويقوفي ویگوی وگووی',
  mounjaro: 'مونجارو مانجارو ماونجارو منجارو',
  zepbound: 'زيباوند زيبباوند زبباوند',
  saxenda: 'ساكسندا ساكسيندا',
  victoza: 'فيكتوزا فكتوزا',
  rybelsus: 'ريبلسوس ريبيلسوس رايبلسوس رايبيلسوس',
};

const BRANDS = new Map(
  Object.entries(SPELLINGS).flatMap(([brand, spellings]) =>
    spellings.split(' ').map((spelling) => [foldForSearch(spelling), brand] as const),
  ),
);

/** The brand whose name was written in Arabic letters. */
export const brandInArabicLetters = (name: string): string | undefined =>
  BRANDS.get(foldForSearch(name).replace(/[أإآ]/g, 'ا').replaceAll('ڤ', 'ف').replaceAll(' ', ''));
