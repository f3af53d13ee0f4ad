/**
 * The search form of a text for when the library cannot answer. Stored forms are compared with
 * queries that the other side may have normalised, so the two must agree on every text.
 */
export function normalizeSearchFallback(text: string): string {
  // Half of a surrogate pair cannot reach the library either; its place is taken the same way.
  const input = text.replace(/\p{Surrogate}/gu, '\ufffd').normalize('NFKC');
  let folded = '';
  for (const letter of input) {
    // One by one: within a word, lower-casing would give a last sigma a form of its own.
    for (const lower of letter.toLowerCase()) folded += fold(lower);
  }
  return collapseSpace(folded.normalize('NFKC'));
}

const LETTERS = new Map([
  [0x064a, '\u06cc'],
  [0x0643, '\u06a9'],
  [0x0629, '\u0647'],
  [0x0623, '\u0627'],
  [0x0625, '\u0627'],
  [0x0622, '\u0627'],
  [0x200c, ' '],
  [0x200d, ' '],
]);

function fold(letter: string): string {
  const code = letter.codePointAt(0)!;
  const replaced = LETTERS.get(code);
  if (replaced !== undefined) return replaced;
  if (code === 0x0640 || (code >= 0x064b && code <= 0x065f) || code === 0x0670) return '';
  if (code >= 0x06f0 && code <= 0x06f9) return String(code - 0x06f0);
  if (code >= 0x0660 && code <= 0x0669) return String(code - 0x0660);
  return letter;
}

function collapseSpace(text: string): string {
  let output = '';
  let pending = false;
  for (const letter of text) {
    if (/\p{White_Space}/u.test(letter)) {
      pending = true;
      continue;
    }
    if (pending && output !== '') output += ' ';
    pending = false;
    output += letter;
  }
  return output;
}
