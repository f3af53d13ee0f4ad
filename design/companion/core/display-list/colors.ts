import type { Color } from './types';

/** Reads "#RRGGBB" or "#RRGGBBAA"; the text's own alpha is multiplied by the given one. */
export const parseHex = (text: string, alpha = 1): Color => {
  const digits = text.replace('#', '');
  const channel = (index: number) =>
    Number.parseInt(digits.slice(index * 2, index * 2 + 2), 16) / 255;
  return [channel(0), channel(1), channel(2), (digits.length === 8 ? channel(3) : 1) * alpha];
};
