/**
 * The form in which names and queries are compared and stored. It works on the text as a whole; the
 * bridge has the same rules letter by letter for when the library cannot answer, and both must
 * always agree, because stored forms outlive the side that made them.
 */
export function normalizeSearch(text: string): string {
  return (
    text
      .normalize('NFKC')
      // Lower-casing a whole text would give the last sigma of a word a form of its own.
      .replaceAll('Σ', 'σ')
      .toLowerCase()
      .replace(REMOVED, '')
      .replace(FOLDED, fold)
      .normalize('NFKC')
      .replace(WHITE_SPACE, ' ')
      .replace(OUTER_SPACE, '')
  );
}

const LETTERS: Readonly<Record<string, string>> = {
  '\u064a': '\u06cc',
  '\u0643': '\u06a9',
  '\u0629': '\u0647',
  '\u0623': '\u0627',
  '\u0625': '\u0627',
  '\u0622': '\u0627',
  '\u200c': ' ',
  '\u200d': ' ',
};

const REMOVED = /[\u0640\u064b-\u065f\u0670]+/g;
const FOLDED = /[\u064a\u0643\u0629\u0623\u0625\u0622\u200c-\u200d\u0660-\u0669\u06f0-\u06f9]/g;
const WHITE_SPACE = /\p{White_Space}+/gu;
const OUTER_SPACE = /^ | $/g;

function fold(letter: string): string {
  // Both rows of Eastern digits begin at a multiple of 16.
  return LETTERS[letter] ?? String(letter.charCodeAt(0) % 16);
}
