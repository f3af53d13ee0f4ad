import { translation } from '../translation';

export const sync = translation('sync', {
  invalid_fields: 'برخی تنظیمات در حساب تو ذخیره نشد.',
  failed: 'همگام‌سازی کامل نشد. به‌طور خودکار دوباره تلاش می‌شه.',
});
