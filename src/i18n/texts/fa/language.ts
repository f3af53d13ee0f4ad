import { translation } from '../translation';

export const language = translation('language', {
  label: 'زبان',
  restartRequired: 'برای کامل شدن تغییر جهت صفحه، برنامه رو ببند و دوباره باز کن.',
  names: { en: 'English', fa: 'فارسی', ar: 'العربية', tr: 'Türkçe' },
});
