/*
 * Holds the digits of two scripts as drawn strokes and sets a number out of them, so that a count
 * can be drawn without a font. `layoutDigits` looks up each decimal digit by its position in the
 * script's list and gives it an x; the caller strokes the lines and fills the dots. All measures
 * are in glyph units, which the caller scales.
 */
import { type Commands, ellipseCommands, parseCommands } from '../drawing/commands';

export const DIGIT_SCRIPTS = ['latin', 'persian'] as const;

export type DigitScript = (typeof DIGIT_SCRIPTS)[number];

/**
 * The centre lines run from about y 5 to 95, and the stroke's half width carries the ink some 2.5
 * units past either end of this height.
 */
export const DIGIT_HEIGHT = 100;
export const DIGIT_STROKE = 15;
/**
 * Counted between advances. The ink may jut out of its advance, as the Latin zero does by 1.5
 * units at each side, so the visible gap can be smaller.
 */
export const DIGIT_GAP = 10;

export type DigitGlyph = Readonly<{
  char: string;
  advance: number;
  /** Centre lines, to be stroked `DIGIT_STROKE` wide. */
  strokes: readonly Commands[];
  dots: readonly Readonly<{ x: number; y: number; r: number }>[];
}>;

export type DigitLayout = Readonly<{
  glyphs: readonly Readonly<{ glyph: DigitGlyph; x: number }>[];
  width: number;
}>;

/** Numbers run from left to right in both scripts. */
export const layoutDigits = (n: number, script: DigitScript): DigitLayout => {
  // NaN, infinities and fractions fail here as well as negative numbers. Zero passes and gives one
  // glyph.
  if (!Number.isInteger(n) || n < 0) {
    throw new Error(`layoutDigits needs a non-negative integer, got ${n}`);
  }
  let next = 0;
  const glyphs = [...String(n)].map((digit) => {
    const glyph = DIGIT_GLYPHS[script][Number(digit)];
    // Also catches numbers from 1e21 up, which `String` writes with an exponent: the "e" has no
    // glyph.
    if (!glyph) throw new Error(`No glyph for digit ${digit}`);
    const x = next;
    next += glyph.advance + DIGIT_GAP;
    return { glyph, x };
  });
  // Takes off the gap after the last digit. For 10 in Latin the glyphs start at 0 and 54, the
  // running place ends at 122, and the width is 112.
  return { glyphs, width: next - DIGIT_GAP };
};

/**
 * Must stand above the table, which calls it while the module loads. Path texts are parsed once,
 * there, and ready commands are taken as they are.
 */
const glyph = (char: string, advance: number, ...strokes: (string | Commands)[]): DigitGlyph => ({
  char,
  advance,
  strokes: strokes.map((stroke) => (typeof stroke === 'string' ? parseCommands(stroke) : stroke)),
  dots: [],
});

/**
 * The order is the lookup: the glyph at index n must show the digit n, so a glyph that is moved or
 * left out makes wrong numbers. The Persian zero is a filled dot without strokes, so a caller that
 * skips `dots` would draw nothing for it.
 */
export const DIGIT_GLYPHS: Readonly<Record<DigitScript, readonly DigitGlyph[]>> = {
  latin: [
    glyph('0', 58, ellipseCommands(29, 50, 23, 44)),
    glyph('1', 44, 'M6 22 L26 6 L26 94'),
    glyph('2', 58, 'M6 26 C7 12 17 5 29 5 C42 5 51 13 51 26 C51 42 38 54 7 94 L53 94'),
    glyph(
      '3',
      58,
      'M7 15 C13 8 21 5 29 5 C42 5 50 13 50 25 C50 38 40 46 26 46 C42 46 52 56 52 70 C52 85 41 95 28 95 C18 95 10 91 6 84',
    ),
    glyph('4', 60, 'M42 94 L42 6 L6 66 L55 66'),
    glyph(
      '5',
      58,
      'M49 6 L15 6 L10 45 C16 40 22 38 30 38 C43 38 52 49 52 65 C52 83 41 95 27 95 C18 95 11 91 6 85',
    ),
    glyph(
      '6',
      58,
      'M47 10 C41 6 35 5 30 5 C15 5 6 22 6 52 C6 80 16 95 30 95 C43 95 52 85 52 70 C52 55 43 45 30 45 C18 45 9 53 7 62',
    ),
    glyph('7', 56, 'M6 6 L50 6 L20 94'),
    glyph('8', 58, ellipseCommands(29, 27, 19, 21), ellipseCommands(29, 71, 23, 24)),
    glyph(
      '9',
      58,
      'M11 90 C17 94 23 95 28 95 C43 95 52 78 52 48 C52 20 43 5 28 5 C15 5 6 15 6 30 C6 45 15 55 28 55 C40 55 49 47 51 38',
    ),
  ],
  persian: [
    { ...glyph('۰', 40), dots: [{ x: 20, y: 56, r: 13 }] },
    glyph('۱', 40, 'M12 6 C18 30 21 60 21 94'),
    glyph('۲', 58, 'M8 5 C12 18 20 25 32 25 C42 25 48 19 52 6', 'M11 14 C17 40 20 68 20 94'),
    glyph(
      '۳',
      64,
      'M7 5 C10 17 15 23 22 23 C28 23 31 17 32 9 C34 18 38 23 45 23 C51 23 55 17 57 6',
      'M10 14 C16 40 19 68 19 94',
    ),
    // Only one small bow stands on the arm: at this weight of line, two would run together.
    glyph(
      '۴',
      58,
      'M51 7 C43 3 32 7 32 18 C32 28 37 35 43 40',
      'M15 35 C24 43 42 44 53 38',
      'M9 6 C15 34 19 64 20 94',
    ),
    glyph(
      '۵',
      62,
      'M31 8 C18 26 7 48 7 70 C7 86 15 94 23 94 C28 94 30 90 31 85 C32 90 34 94 39 94 C47 94 55 86 55 70 C55 48 44 26 31 8 Z',
    ),
    // The upper end stops early: with its loop closed by the stroke, a six reads as a nine.
    glyph(
      '۶',
      60,
      'M40 7 C35 5 29 6 24 9 C12 15 12 30 24 34 C34 37 44 33 52 26',
      'M44 31 C34 48 22 70 12 94',
    ),
    glyph('۷', 60, 'M7 6 C14 34 22 64 30 94 C38 64 46 34 53 6'),
    glyph('۸', 60, 'M7 94 C14 66 22 36 30 6 C38 36 46 66 53 94'),
    glyph(
      '۹',
      58,
      'M46 28 C46 14 38 6 28 6 C17 6 9 14 9 25 C9 36 17 43 28 43 C37 43 44 38 46 30',
      'M46 24 C46 50 46 74 52 94',
    ),
  ],
};
