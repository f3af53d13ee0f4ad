export {
  type CalendarKind,
  calendarDate,
  type DatePreferences,
  formatDate,
  formatDateParts,
  formatDateTime,
  formatDayMonth,
  formatLongDate,
  formatTime,
  monthKey,
} from './dates';
export {
  bidiIsolate,
  type DigitStyle,
  keepNumbers,
  localizeDigits,
  shapeDigits,
  shapeNumbers,
  toLatinDigits,
  toPersianDigits,
} from './digits';
export type { CalendarDate } from './jalali';
export {
  applyLayoutDirection,
  contentLanguageOf,
  detectDefaultLanguage,
  directionOf,
  FALLBACK_LANGUAGE,
  isSupportedLanguage,
  type Language,
  type LayoutDirection,
  nextLanguage,
  SUPPORTED_LANGUAGES,
  usesArabicScript,
} from './languages';
export { monthDays, monthLayout, weekOf, weekStart } from './months';
export { loadLanguage, resources } from './resources';
export type { PlainKey, TextKey, TextParams, TextTable, Translator } from './texts/types';
export {
  createI18n,
  switchDigits,
  switchLanguage,
  translatorFor,
  useLanguage,
  useTranslator,
} from './translator';
