/**
 * Writes the application's font files and their style sheet: the six weights of both families, cut
 * to the letters of its languages. Run it after changing a range: npx tsx scripts/fonts/subset.ts
 */
import { mkdir, readFile, rm, writeFile } from 'node:fs/promises';
import { createRequire } from 'node:module';
import { dirname, join } from 'node:path';
import subsetFont from 'subset-font';

const OUT = join(import.meta.dirname, '../../src/ui/fonts');

const WEIGHTS = {
  Regular: 400,
  Medium: 500,
  SemiBold: 600,
  Bold: 700,
  ExtraBold: 800,
  Black: 900,
} as const;

type Range = readonly [first: number, last: number];

const LATIN: Range[] = [
  [0x20, 0x7e],
  [0xa0, 0xff],
  [0x131, 0x131],
  [0x152, 0x153],
  [0x2002, 0x200b],
  [0x2010, 0x2015],
  [0x2018, 0x201e],
  [0x2020, 0x2022],
  [0x2026, 0x2026],
  [0x202f, 0x202f],
  [0x2030, 0x2030],
  [0x2032, 0x2033],
  [0x2039, 0x203a],
  [0x2044, 0x2044],
  [0x20ac, 0x20ac],
  [0x2122, 0x2122],
  [0x2191, 0x2191],
  [0x2193, 0x2193],
  [0x2212, 0x2212],
];

/** Turkish, and the names of the rest of Europe. */
const LATIN_EXTENDED: Range[] = [
  [0x100, 0x130],
  [0x132, 0x151],
  [0x154, 0x17f],
  [0x218, 0x21b],
  [0x20ba, 0x20ba],
];

/** Persian and Arabic, and the letters that names in neighbouring languages need. */
const ARABIC: Range[] = [
  [0x60c, 0x60c],
  [0x61b, 0x61b],
  [0x61f, 0x61f],
  [0x621, 0x63a],
  [0x640, 0x65f],
  [0x660, 0x66d],
  [0x670, 0x671],
  [0x67e, 0x67e],
  [0x686, 0x686],
  [0x691, 0x695],
  [0x698, 0x698],
  [0x6a4, 0x6af],
  [0x6b5, 0x6b5],
  [0x6c0, 0x6d5],
  [0x6f0, 0x6f9],
  [0x200c, 0x200f],
];

const FAMILIES = [
  { name: 'Figtree', pieces: { latin: LATIN, 'latin-ext': LATIN_EXTENDED }, metrics: '' },
  {
    name: 'Vazirmatn',
    pieces: { arabic: ARABIC, latin: LATIN, 'latin-ext': LATIN_EXTENDED },
    // Made for letters that reach far below the line, it sets digits and Latin words too high in a
    // button or a row. Half a pixel lower suits both.
    metrics: '\n  ascent-override: 106%;\n  descent-override: 50%;',
  },
] as const;

/** Joining letters, marks and kerning; digits of equal width for figures that change in place. */
const FEATURES = [
  ...['ccmp', 'locl', 'isol', 'init', 'medi', 'fina', 'rlig', 'calt', 'liga', 'curs'],
  ...['kern', 'mark', 'mkmk', 'lnum', 'tnum'],
];

const require = createRequire(import.meta.url);
const rules: string[] = [];
let total = 0;

await rm(join(OUT, 'files'), { recursive: true, force: true });
await mkdir(join(OUT, 'files'), { recursive: true });

for (const { name, pieces, metrics } of FAMILIES) {
  const family = name.toLowerCase();
  const source = dirname(require.resolve(`@fontsource/${family}/package.json`));
  for (const [face, weight] of Object.entries(WEIGHTS)) {
    for (const [piece, ranges] of Object.entries(pieces)) {
      const original = await readFile(
        join(source, 'files', `${family}-${piece}-${weight}-normal.woff2`),
      );
      // WebKit loses the letter after a half-space in a font without a space.
      const font = await subsetFont(original, ` ${textOf(ranges)}`, {
        targetFormat: 'woff2',
        keepFeatures: FEATURES,
        noHinting: true,
      });
      const file = `${family}-${face.toLowerCase()}-${piece}.woff2`;
      await writeFile(join(OUT, 'files', file), font);
      total += font.byteLength;
      rules.push(fontFace(`${name}-${face}`, file, ranges, metrics));
      // A Persian name on an English screen keeps the weight of the words around it.
      if (piece === 'arabic') rules.push(fontFace(`Figtree-${face}`, file, ranges, metrics));
      console.log(file, original.byteLength, '->', font.byteLength);
    }
  }
  await writeFile(
    join(OUT, `${family.toUpperCase()}-LICENSE.txt`),
    await readFile(join(source, 'LICENSE')),
  );
}

await writeFile(
  join(OUT, 'fonts.css'),
  `/* Written by scripts/fonts/subset.ts. */\n${rules.join('\n')}\n`,
);
console.log('total', total);

function textOf(ranges: readonly Range[]): string {
  return ranges
    .flatMap(([first, last]) =>
      Array.from({ length: last - first + 1 }, (_, i) => String.fromCodePoint(first + i)),
    )
    .join('');
}

// Blocked display keeps a text unseen for the moment until its letters are there; otherwise it
// would show in other letters first and jump.
function fontFace(family: string, file: string, ranges: readonly Range[], metrics: string): string {
  const hex = (code: number) => code.toString(16).toUpperCase();
  const range = ranges
    .map(([first, last]) => (first === last ? `U+${hex(first)}` : `U+${hex(first)}-${hex(last)}`))
    .join(', ');
  return `@font-face {
  font-family: "${family}";
  font-display: block;
  src: url("./files/${file}") format("woff2");
  unicode-range: ${range};${metrics}
}`;
}
