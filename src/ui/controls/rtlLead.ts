const ARABIC_SCRIPT = /[\u0600-\u06FF\u0750-\u077F\uFB50-\uFDFF\uFE70-\uFEFF]/;
const LATIN_LETTER = /[A-Za-z]/;
const RIGHT_TO_LEFT_MARK = '\u200F';

/**
 * A mixed text that opens with a Latin word, unit or name would run left to right as a whole. A
 * leading mark makes its first strong character a right-to-left one.
 */
export const rtlLead = <Value>(text: Value): Value | string => {
  if (typeof text !== 'string') return text;
  const arabic = text.search(ARABIC_SCRIPT);
  const latin = text.search(LATIN_LETTER);
  return latin !== -1 && latin < arabic ? RIGHT_TO_LEFT_MARK + text : text;
};
