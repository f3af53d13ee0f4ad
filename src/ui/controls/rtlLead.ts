const ARABIC_SCRIPT = /[\u0600-\u06FF\u0750-\u077F\uFB50-\uFDFF\uFE70-\uFEFF]/;
const LATIN_LETTER = /[A-Za-z]/;
const LATIN_END_OF_PART = /[A-Za-z]\)?(?=(?: ·|،) [A-Za-z\p{Nd}])/gu;
const SIGNED_NUMBER = /(^|[\s(\u2068])([+\u2212]\p{Nd}+(?:[.٫]\p{Nd}+)?)(?!\p{Nd}|[ .٫]\p{Nd})/gu;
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
 * Keeps the parts of a mixed text in their order. A Latin unit would draw the next part's number to
 * itself ("216 kcal · 12 g" read as 216, g, 12, kcal), and a sign would stand behind its number.
 */
export const rtlParts = (text: string): string =>
  ARABIC_SCRIPT.test(text)
    ? text
        .replace(LATIN_END_OF_PART, `$&${RIGHT_TO_LEFT_MARK}`)
        .replace(SIGNED_NUMBER, '$1\u2066$2\u2069')
    : text;
