import { toLatinDigits } from '@/i18n';

/** The region of a number typed without a country, when nothing better is known. */
export const PHONE_REGION = 'IR';
export const PHONE_MIN_DIGITS = 7;

const EMAIL = /^[^\s@]+@[^\s@]+\.[^\s@]+$/;

/** Good enough to be worth a try; the server decides. */
export const isPlausibleEmail = (text: string): boolean => EMAIL.test(text.trim());

export const normalisePhone = (text: string): string => toLatinDigits(text).trim();

export const isPlausiblePhone = (text: string): boolean =>
  normalisePhone(text).replace(/[^0-9]/g, '').length >= PHONE_MIN_DIGITS;

/** Shows where a number begins and its last two digits, the rest as stars. */
export const maskPhone = (text: string): string => {
  const number = normalisePhone(text).replace(/[^0-9+]/g, '');
  const headLength = number.startsWith('+') ? 5 : 4;
  if (number.length <= headLength + 2) return number;
  const head = number.slice(0, headLength);
  const tail = '*'.repeat(number.length - headLength - 2) + number.slice(-2);
  return tail.length > 4 ? `${head} ${tail.slice(0, -4)} ${tail.slice(-4)}` : `${head} ${tail}`;
};
