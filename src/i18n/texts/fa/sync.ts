import { translation } from '../translation';

export const sync = translation('sync', {
  invalid_fields: 'برخی تنظیمات در حساب تو ذخیره نشد.',
  failed: 'همگام‌سازی کامل نشد. به‌طور خودکار دوباره تلاش می‌شه.',
  account_full:
    'حسابت پر شده. ثبت‌های جدید فقط روی همین گوشی می‌مونن. برای باز شدن جا، چند ثبتی رو که دیگه لازم نداری پاک کن.',
});
