import { translation } from '../translation';

export const account = translation('account', {
  label: 'حساب کاربری',
  signedOutBody:
    'وارد شو تا از ثبت‌هات روی سرور زلمو نسخهٔ پشتیبان داشته باشی و بین دستگاه‌هات همگام بشن.',
  signIn: 'ورود یا ثبت‌نام',
  signedInAs: 'با {email} وارد شدی',
  signedInAsPhone: 'با {phone} وارد شدی',
  signedInWith: 'با {provider} وارد شدی',
  providers: {
    email: 'ایمیل',
    apple: 'اپل',
    google: 'گوگل',
    phone: 'شمارهٔ موبایل',
  },
  platforms: {
    ios: 'آیفون یا آیپد',
    android: 'اندروید',
    other: 'کامپیوتر یا دستگاه دیگه',
  },
  sessions: {
    label: 'دستگاه‌های فعال',
    thisDevice: 'همین دستگاه',
    device: '{platform}، نسخهٔ {version}',
    lastSeen: 'آخرین فعالیت: {date}',
    revoke: 'خروج',
    revokeA11y: 'خروج از {device}',
    error: 'فهرست دستگاه‌هات بارگذاری نشد.',
    phoneOnly:
      'تمرین‌ها، صداهای شب، گزارش‌های اسکن و داده‌های ترکیب بدن فقط روی همین گوشی می‌مونن و نسخهٔ پشتیبان ندارن.',
  },
  signOut: 'خروج از این دستگاه',
  delete: {
    open: 'حذف حساب من',
    openHint: 'حسابت و هر چی توش هست پاک می‌شه',
    title: 'حسابت حذف بشه؟',
    body: 'حسابت و هر چیزی که ثبت کردی (دوزها، وزن، غذا، آب، خواب، حال و احوالت) بلافاصله از سرور زلمو و از این دستگاه پاک می‌شه.',
    final: 'این کار برگشت‌پذیر نیست.',
    confirm: 'بله، همه‌چیز رو پاک کن',
    cancel: 'حسابم بمونه',
    deleting: 'در حال حذف…',
    failed: 'حسابت حذف نشد. اتصالت رو بررسی کن و دوباره امتحان کن. چیزی پاک نشده.',
    note: 'هر وقت بخوای می‌تونی حساب تازه بسازی.',
  },
  revoked: 'از حسابت خارج شدی. هر چیزی که روی این گوشی بود سر جاشه.',
  sync: {
    idle: 'از ثبت‌هات نسخهٔ پشتیبان گرفته شده.',
    never: 'هنوز همگام نشده.',
    syncing: 'در حال همگام‌سازی…',
    error: 'همگام‌سازی متوقف شد: {reason}',
  },
  guest: 'فقط روی همین گوشی',
  signInHint: 'با گوگل یا شمارهٔ موبایل',
  signInHintNoPhone: 'با حساب اپل یا گوگل',
  signInHintOnly: 'با حساب {provider}',
});
