const ARABIC_SCRIPT = /[\u0600-\u06FF\u0750-\u077F\uFB50-\uFDFF\uFE70-\uFEFF]/;
const ARABIC_DIGIT = /[٠-٩]/;
const LATIN_START = /[A-Za-z\u200E]/;
// A mark between the digits of one number would show its second half first.
const SEPARATORS = '.,:/٫٬،–-';
const NUMBER = String.raw`\p{Nd}+(?:[${SEPARATORS}]\p{Nd}+)*`;
const END_OF_PART = new RegExp(
  String.raw`[A-Za-z]\)?(?=(?: ·|،) [A-Za-z\p{Nd}])|\p{Nd}[°%](?= ${NUMBER} ${ARABIC_SCRIPT.source})`,
  'gu',
);
const SIGNED_NUMBER = new RegExp(
  String.raw`(^|[\s(\u2068])([+\u2212]${NUMBER}(?:%|°(?![CF]))?)(?!\p{Nd}|\u2069|[ ${SEPARATORS}]\p{Nd})`,
  'gu',
);
const AMOUNT = new RegExp(
  String.raw`(?:[\u2066\u2068][+\u2212-]?${NUMBER}\u2069|(?:[~≈×] ?)?${NUMBER})(?=[°%]|[ \u00A0](?:[µmk]?g|mcg|m[lL]|c?m|in|lb|oz|kcal|kJ|MB)(?![A-Za-z]))`,
  'gu',
);
const PERCENTAGE = new RegExp(`${NUMBER}٪`, 'gu');
const RIGHT_TO_LEFT_MARK = '\u200F';
const LEFT_TO_RIGHT_MARK = '\u200E';
const ARABIC_LETTER_MARK = '\u061C';

/**
 * A mixed text that opens with a Latin word, unit or name would run left to right as a whole. A
 * leading mark makes its first strong character a right-to-left one.
 */
export const rtlLead = <Value>(text: Value): Value | string => {
  if (typeof text !== 'string') return text;
  const arabic = text.search(ARABIC_SCRIPT);
  const latin = text.search(LATIN_START);
  return latin !== -1 && latin < arabic ? RIGHT_TO_LEFT_MARK + text : text;
};

/**
 * Keeps the parts of a mixed text in their order. A Latin unit or a percentage would draw the next part's
 * number to itself ("216 kcal · 12 g" read as 216, g, 12, kcal), and a sign would stand behind its number.
 * After an Arabic word a number would stand behind its own unit, as in "mg 2.5". A Persian percent sign
 * stands left of its number, also where no letter before them says so. Arabic digits would follow a Latin
 * name to its other side.
 */
export const rtlParts = (text: string): string =>
  ARABIC_SCRIPT.test(text)
    ? text
        .replace(END_OF_PART, `$&${RIGHT_TO_LEFT_MARK}`)
        .replace(SIGNED_NUMBER, '$1\u2066$2\u2069')
        .replace(
          AMOUNT,
          (amount) =>
            (ARABIC_DIGIT.test(amount) ? ARABIC_LETTER_MARK : LEFT_TO_RIGHT_MARK) + amount,
        )
        .replace(PERCENTAGE, `${ARABIC_LETTER_MARK}$&`)
    : text;
