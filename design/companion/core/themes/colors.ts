import { parseHex } from '../display-list';

export type Scheme = 'light' | 'dark';

export const WHITE = '#FFFFFF';
export const BLACK = '#000000';

/** The colour that lies that share of the way from one colour to the other; alpha is left out. */
export const mixHex = (from: string, to: string, amount: number): string => {
  const pairs = [0, 2, 4].map((at) => {
    const [a, b] = [byteAt(from, at), byteAt(to, at)];
    return Math.round(a + (b - a) * amount)
      .toString(16)
      .padStart(2, '0');
  });
  return `#${pairs.join('').toUpperCase()}`;
};

/** Relative luminance by WCAG 2: 0 for black, 1 for white. */
export const luminance = (hex: string): number => {
  const [red, green, blue] = parseHex(hex);
  return 0.2126 * linear(red) + 0.7152 * linear(green) + 0.0722 * linear(blue);
};

/** The contrast ratio by WCAG 2, from 1 to 21. */
export const contrast = (a: string, b: string): number => {
  const both = [luminance(a), luminance(b)];
  return (Math.max(...both) + 0.05) / (Math.min(...both) + 0.05);
};

const byteAt = (hex: string, at: number) =>
  Number.parseInt(hex.replace('#', '').slice(at, at + 2), 16);

const linear = (c: number) => (c <= 0.04045 ? c / 12.92 : ((c + 0.055) / 1.055) ** 2.4);
