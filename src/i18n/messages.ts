import type { I18nFormatModule } from 'i18next';
import { IntlMessageFormat } from 'intl-messageformat';

/**
 * Formats every text as an ICU message. Numbers are written as plain digits without group
 * separators, also for `#`: which digits a person reads is decided later, by their own setting.
 */
export const createMessageFormat = (): I18nFormatModule => {
  const parsed = new Map<string, IntlMessageFormat>();

  const parse = (
    text: string,
    params: Record<string, unknown>,
    language: string,
    _namespace: string,
    _key: string,
    info?: { resolved?: { usedLng?: string } },
  ): string => {
    // Most texts are plain; only a brace makes a message of them.
    if (!text.includes('{')) return text;
    // A text that fell back to English takes the plural forms of English.
    const locale = info?.resolved?.usedLng ?? language;
    const id = `${locale} ${text}`;
    try {
      let message = parsed.get(id);
      if (!message) {
        message = new IntlMessageFormat(text, locale, undefined, { ignoreTag: true, formatters });
        parsed.set(id, message);
      }
      return String(message.format(params as Record<string, string>));
    } catch {
      // A forgotten parameter must not take the whole screen down; the bare message shows where.
      return text;
    }
  };

  return {
    type: 'i18nFormat',
    init: () => {},
    parse,
    addLookupKeys: (keys: string[]) => keys,
  } as I18nFormatModule;
};

const pluralRules = new Map<string, Intl.PluralRules>();

const formatters = {
  getNumberFormat: () => ({ format: (value: number) => String(value) }) as Intl.NumberFormat,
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
