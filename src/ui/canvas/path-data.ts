const ARGUMENT_COUNTS: Readonly<Record<string, number>> = {
  m: 2,
  l: 2,
  h: 1,
  v: 1,
  c: 6,
  s: 4,
  q: 4,
  t: 2,
  a: 7,
  z: 0,
};

/** Browsers draw a faulty path up to its fault without a word, so it has to be read beforehand. */
export const isPathData = (text: string): boolean => {
  let at = 0;
  const take = (pattern: RegExp): string | undefined => {
    pattern.lastIndex = at;
    const found = pattern.exec(text)?.[0];
    at += found?.length ?? 0;
    return found;
  };

  take(SPACE);
  for (let command = take(COMMAND), first = true; command; command = take(COMMAND), first = false) {
    const kind = command.toLowerCase();
    if (first && kind !== 'm') return false;
    const count = ARGUMENT_COUNTS[kind]!;
    take(SPACE);
    if (count === 0) continue;
    do {
      for (let index = 0; index < count; index += 1) {
        const isFlag = kind === 'a' && (index === 3 || index === 4);
        if (!take(isFlag ? FLAG : NUMBER)) return false;
        take(SEPARATOR);
      }
    } while (startsNumber(text[at]));
  }
  return at === text.length;
};

const COMMAND = /[mlhvcsqtaz]/iy;
const NUMBER = /[+-]?(?:\d+\.?\d*|\.\d+)(?:e[+-]?\d+)?/iy;
const FLAG = /[01]/y;
const SPACE = /\s*/y;
const SEPARATOR = /\s*,?\s*/y;

const startsNumber = (character: string | undefined): boolean =>
  character !== undefined && /[\d.+-]/.test(character);
