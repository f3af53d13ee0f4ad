import type { I18nFormatModule } from 'i18next';
import { IntlMessageFormat } from 'intl-messageformat';

type Values = Record<string, string | number>;

/**
 * Formats ICU messages and remembers those it has parsed. Numbers are written as plain digits
 * without group separators, also for `#`: which digits a person reads is decided later, by their own
 * setting.
 */
export const createMessageFormatter = () => {
  const parsed = new Map<string, IntlMessageFormat>();
  return (text: string, language: string, values: Values): string => {
    // Most texts are plain; only a brace makes a message of them.
    if (!text.includes('{')) return text;
    const id = `${language} ${text}`;
    let message = parsed.get(id);
    if (!message) {
      message = new IntlMessageFormat(text, language, undefined, { ignoreTag: true, formatters });
      parsed.set(id, message);
    }
    return String(message.format(values));
  };
};

/** The formatter as i18next wants it. */
export const createFormatModule = (): I18nFormatModule => {
  const format = createMessageFormatter();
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

const pluralRules = new Map<string, Intl.PluralRules>();

const formatters = {
  getNumberFormat: () => ({ format: String }) as unknown as Intl.NumberFormat,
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
