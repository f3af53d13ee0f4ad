import type { ShareCaption } from '@design/companion/core';

export const LINE_HEIGHT = 1.2;

type Box = Pick<ShareCaption, 'rect' | 'maxLines' | 'fontSize'>;

/** Breaks a text into the lines of its box, and sets it smaller while they are too tall. */
export const layoutCaption = (
  text: string,
  box: Box,
  measure: (line: string, fontSize: number) => number,
): { lines: string[]; fontSize: number } => {
  for (let fontSize = box.fontSize; ; fontSize *= 0.92) {
    const lines = breakLines(text, box.maxLines, (line) => measure(line, fontSize) <= box.rect.w);
    const isTooTall = lines.length * fontSize * LINE_HEIGHT > box.rect.h;
    if (!isTooTall || fontSize <= 0.6 * box.fontSize) return { lines, fontSize };
  }
};

const breakLines = (text: string, maxLines: number, fits: (line: string) => boolean): string[] => {
  const lines: string[] = [];
  for (const word of text.split(' ')) {
    const longer = `${lines.at(-1)} ${word}`;
    const joins = lines.length === maxLines || (lines.length > 0 && fits(longer));
    if (joins) lines[lines.length - 1] = longer;
    else lines.push(word);
  }
  return lines.map((line) => (fits(line) ? line : cut(line, fits)));
};

const cut = (line: string, fits: (line: string) => boolean): string => {
  const letters = [...line];
  const shortened = () => `${letters.join('').trimEnd()}…`;
  while (letters.length > 0 && !fits(shortened())) letters.pop();
  return shortened();
};
