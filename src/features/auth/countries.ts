import { toLatinDigits } from '@/i18n';
import { COUNTRY_TABLE } from './country-table';

export type Country = {
  /** Two capital letters, unique. */
  iso: string;
  /** The calling code without its plus; several countries can share one. */
  dial: string;
  en: string;
  fa: string;
};

/** The names exist in these two languages. */
export type NameLanguage = 'en' | 'fa';

export const DEFAULT_COUNTRY = 'IR';

export const COUNTRIES: readonly Country[] = COUNTRY_TABLE.trim()
  .split('\n')
  .map((line) => {
    const [iso = '', dial = '', en = '', fa = ''] = line.split('|');
    return { iso, dial, en, fa };
  });

const byCode = new Map(COUNTRIES.map((country) => [country.iso, country]));

/** An unknown code, or none, stands for the default country. */
export const countryOf = (code: string | null | undefined): Country =>
  byCode.get(code?.toUpperCase() ?? '') ?? (byCode.get(DEFAULT_COUNTRY) as Country);

export const dialText = ({ dial }: Country): string => `+${dial}`;

/** The two letters as the symbols that fonts join into a flag. */
export const flagOf = (code: string): string =>
  [...code.toUpperCase()]
    .map((letter) => String.fromCodePoint(127397 + letter.charCodeAt(0)))
    .join('');

/** Finds by calling code, by name in either language or by region code, sorted by name. */
export const searchCountries = (query: string, language: NameLanguage): Country[] => {
  const { compare } = new Intl.Collator(language);
  const sorted = COUNTRIES.toSorted((one, other) => compare(one[language], other[language]));
  const text = normalForm(query);
  if (text === '') return sorted;
  const digits = toLatinDigits(text).replace(/^(\+|00)/, '');
  if (/^[0-9]+$/.test(digits)) return sorted.filter(({ dial }) => dial.startsWith(digits));
  return sorted.filter(
    ({ iso, en, fa }) =>
      normalForm(fa).includes(text) || normalForm(en).includes(text) || iso.toLowerCase() === text,
  );
};

/** Makes alike what people type in more than one way: accents, Arabic letters, joiners. */
const normalForm = (text: string): string =>
  text
    .toLowerCase()
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .replace(/[\u064a\u0649]/g, '\u06cc')
    .replace(/\u0643/g, '\u06a9')
    .replace(/[\u200c\s]+/g, ' ')
    .trim();
