import { expect, test, vi } from 'vitest';
import { normalizeSearch } from './index';
import { normalizeSearchFallback } from './search-fallback';

test.each([
  ['white space of any kind', ' \t\n\u00a0\u0085\u3000', ''],
  ['runs of white space', '  two \u2003 words\r\n', 'two words'],
  ['Eastern digits', '۱۲۳ ٤٥', '123 45'],
  ['wide capitals and ligatures', 'ＡＢ ﬁ', 'ab fi'],
  ['Arabic kaf and yeh', '\u0643\u064a', '\u06a9\u06cc'],
  ['vowel marks and stretching', 'كِتَـــاب', 'کتاب'],
  ['marks alone', '\u064e\u0650', ''],
  ['alef with hamza or madda, teh marbuta', 'أإآة', 'اااه'],
  ['joiners part words', '\u200cمی\u200cروم', 'می روم'],
  ['letters that stay', '\u0647\u06cc\u0649', '\u0647\u06cc\u0649'],
  ['a dotted capital I', 'İI', 'i\u0307i'],
  ['a last sigma', 'ΟΔΟΣ', 'οδοσ'],
  ['a byte order mark and half a pair', '\ufeffa\ud83d', '\ufeffa\ufffd'],
])('search form: %s', (_, text, form) => {
  expect([normalizeSearch(text), normalizeSearchFallback(text)]).toEqual([form, form]);
});

test('both sides agree on random texts of the four languages and beyond', () => {
  const ranges: [from: number, to: number][] = [
    [0x0009, 0x0024f], // Latin with Turkish letters
    [0x0300, 0x003ff],
    [0x0600, 0x006ff], // Arabic and Persian
    [0x0600, 0x006ff],
    [0x0750, 0x0077f],
    [0x1e00, 0x02fff],
    [0xfb00, 0x0ffff], // presentation forms
    [0x0000, 0x10ffff],
  ];
  let state = 7;
  const below = (count: number) => {
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0;
    return Math.floor((state / 2 ** 32) * count);
  };
  for (let i = 0; i < 20_000; i++) {
    const letters = Array.from({ length: 1 + below(12) }, () => {
      const [from, to] = ranges[below(ranges.length)]!;
      return String.fromCodePoint(from + below(to - from + 1));
    });
    const text = letters.join('');
    const form = normalizeSearchFallback(text);
    if (normalizeSearch(text) !== form) expect(normalizeSearch(text)).toBe(form);
  }
});

test('a failing library is replaced without a word', () => {
  const library = globalThis.NativeGeltoCoreFfi!;
  const failing = vi.spyOn(library, 'gelto_core_ffi_normalize_search').mockImplementation(() => {
    throw new Error('broken');
  });
  expect(normalizeSearch('  Ça va ')).toBe('ça va');
  failing.mockRestore();
});
