const ARABIC_SCRIPT = /[\u0600-\u06FF\u0750-\u077F\uFB50-\uFDFF\uFE70-\uFEFF]/;
const LATIN_LETTER = /[A-Za-z]/;
const LATIN_END_OF_PART = /[A-Za-z]\)?(?=(?: ·|،) [A-Za-z\p{Nd}])/gu;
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

/**
 * A Latin unit would draw the number of the next part to itself: "216 kcal · 12 g" would be read as
 * 216, g, 12, kcal. A mark at the end of its part keeps the parts of a mixed text in their order.
 */
export const rtlParts = (text: string): string =>
  ARABIC_SCRIPT.test(text) ? text.replace(LATIN_END_OF_PART, `$&${RIGHT_TO_LEFT_MARK}`) : text;
