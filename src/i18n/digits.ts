import type { Language } from './languages';

/** Whose digits a person reads; any other value counts as Latin. */
export type DigitStyle = 'persian' | 'latin';

export const toLatinDigits = (text: string): string =>
  text.replace(/[\u0660-\u0669\u06F0-\u06F9]/g, (digit) => String(digitValue(digit)));

export const toPersianDigits = (text: string): string =>
  text.replace(/[0-9\u0660-\u0669]/g, (digit) =>
    String.fromCharCode(PERSIAN_ZERO + digitValue(digit)),
  );

export const shapeDigits = (text: string, style: DigitStyle | null | undefined): string =>
  style === 'persian' ? toPersianDigits(text) : toLatinDigits(text);

/** For amounts: their decimal sign goes with the digits. */
export const shapeNumbers = (text: string, style: DigitStyle): string =>
  shapeDigits(style === 'persian' ? text.replace(/([\d۰-۹])\.(?=[\d۰-۹])/g, '$1٫') : text, style);

/** The digits in which a language is written. */
export const digitsOf = (language: string): DigitStyle => (language === 'fa' ? 'persian' : 'latin');

/** For the few screens whose digits follow the language instead of the person's choice. */
export const localizeDigits = (text: string, language: Language): string =>
  shapeDigits(text, digitsOf(language));

/** Keeps a time, a name or an amount readable inside a message of the other direction. */
export const bidiIsolate = (text: string): string => `\u2068${text}\u2069`;

/** No line breaks between a number and its word, as in "7 h 40 min" or "26 December". */
export const keepNumbers = (text: string): string =>
  text.replace(/(\p{Nd}) (?=\p{L})/gu, '$1\u00A0');

const LATIN_ZERO = 0x30;
const ARABIC_ZERO = 0x660;
const PERSIAN_ZERO = 0x6f0;

const digitValue = (digit: string): number => {
  const code = digit.charCodeAt(0);
  if (code >= PERSIAN_ZERO) return code - PERSIAN_ZERO;
  return code >= ARABIC_ZERO ? code - ARABIC_ZERO : code - LATIN_ZERO;
};
