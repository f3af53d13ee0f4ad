import { translation } from '../translation';

export const language = translation('language', {
  label: 'اللغة',
  restartRequired: 'أغلق التطبيق وافتحه من جديد لإكمال تبديل اتجاه العرض.',
  names: { en: 'English', fa: 'فارسی', ar: 'العربية', tr: 'Türkçe' },
});
