import type { I18nFormatModule } from 'i18next';
import { IntlMessageFormat } from 'intl-messageformat';
import { bidiIsolate, type DigitStyle, digitsOf, shapeDigits, toPersianDigits } from './digits';
import { usesArabicScript } from './languages';

type Values = Record<string, string | number>;

/**
 * Formats ICU messages and remembers those it has parsed. The words and numbers of a message come in
 * the given digits, by default in those of its language. A text that is put in keeps its own, for it
 * may be a name, an address or a code, and is isolated where it runs the other way.
 */
export const createMessageFormatter = (digitsNow?: () => DigitStyle | undefined) => {
  const parsed = new Map<string, IntlMessageFormat>();
  return (text: string, language: string, values: Values): string => {
    const digits = digitsNow?.() ?? digitsOf(language);
    // Most texts are plain; only a brace makes a message of them.
    if (!text.includes('{')) return wordsIn(digits, text, language);
    const id = `${language} ${digits} ${text}`;
    let message = parsed.get(id);
    if (!message) {
      message = parse(text, language, digits);
      parsed.set(id, message);
    }
    return String(message.format(values));
  };
};

/** The formatter as i18next wants it. */
export const createFormatModule = (digitsNow?: () => DigitStyle | undefined): I18nFormatModule => {
  const format = createMessageFormatter(digitsNow);
  const module = {
    type: 'i18nFormat',
    init: () => {},
    addLookupKeys: (keys: string[]) => keys,
    parse: (
      text: string,
      values: Values,
      language: string,
      _namespace: string,
      _key: string,
      info?: { resolved?: { usedLng?: string } },
    ): string => {
      try {
        // A text that fell back to English takes the plural forms of English.
        return format(text, info?.resolved?.usedLng ?? language, values);
      } catch {
        // A forgotten parameter must not take the whole screen down; the bare message shows where.
        return text;
      }
    },
  } as const;
  return module;
};

type Elements = ReturnType<IntlMessageFormat['getAst']>;

const ELEMENT = { literal: 0, argument: 1, number: 2, select: 5, plural: 6 } as const;

const parse = (text: string, language: string, digits: DigitStyle): IntlMessageFormat => {
  const write = { format: (value: string | number) => written(value, language, digits) };
  const message = new IntlMessageFormat(text, language, undefined, {
    ignoreTag: true,
    formatters: { ...formatters, getNumberFormat: () => write as unknown as Intl.NumberFormat },
  });
  prepare(message.getAst(), (words) => wordsIn(digits, words, language));
  return message;
};

/** Done once for each message. What is put in then takes the way of numbers, through `written`. */
const prepare = (elements: Elements, shape: (words: string) => string): void => {
  for (const element of elements) {
    if (element.type === ELEMENT.literal) element.value = shape(element.value);
    if (element.type === ELEMENT.argument) Object.assign(element, { type: ELEMENT.number });
    if (element.type === ELEMENT.select || element.type === ELEMENT.plural) {
      for (const { value } of Object.values(element.options)) prepare(value, shape);
    }
  }
};

/** Each language writes its texts in its own digits, and a Latin term ("GLP-1", "B12") in Latin ones. */
const wordsIn = (digits: DigitStyle, words: string, language: string): string => {
  if (digits === digitsOf(language)) return words;
  if (digits === 'latin') return shapeDigits(words, digits);
  return words.replace(/([A-Za-z]-?)?\d+/g, (run, term) => (term ? run : toPersianDigits(run)));
};

const written = (value: string | number, language: string, digits: DigitStyle): string => {
  if (typeof value === 'number') return shapeDigits(String(value), digits);
  // A forgotten value leaves its place empty.
  if (!value) return '';
  const isRightToLeft = usesArabicScript(language);
  const runsBack = isRightToLeft ? LEFT_TO_RIGHT : RIGHT_TO_LEFT;
  if (!runsBack.test(value) || IS_WHOLE.test(value)) return value;
  // A list that opens with a Latin name still runs as the language does.
  return bidiIsolate(isRightToLeft && RIGHT_TO_LEFT.test(value) ? `\u200F${value}` : value);
};

const RIGHT_TO_LEFT = /[\u0590-\u065F\u066E-\u06EF\u06FA-\u08FF\uFB1D-\uFDFD\uFE70-\uFEFC]/;
const LEFT_TO_RIGHT = /[A-Za-z\u00C0-\u02B8\u0370-\u058F]/;

// Isolated as it is, or an address that whoever makes a link of it would take a mark into.
const IS_WHOLE = /^\u2068[^\u2069]*\u2069$|^https?:/;

const pluralRules = new Map<string, Intl.PluralRules>();

const formatters = {
  getDateTimeFormat: () => new Intl.DateTimeFormat(),
  getPluralRules: (locale: string | string[] = 'en') => {
    const language = String(locale);
    let rules = pluralRules.get(language);
    if (!rules) {
      rules = new Intl.PluralRules(language);
      pluralRules.set(language, rules);
    }
    return rules;
  },
};
