import { translation } from '../translation';

export const language = translation('language', {
  label: 'Dil',
  restartRequired: 'Düzen yönünün değişmesi için uygulamayı kapatıp yeniden aç.',
  names: { en: 'English', fa: 'فارسی', ar: 'العربية', tr: 'Türkçe' },
});
