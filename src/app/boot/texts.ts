import type { Language } from '@/i18n';

/** Why the application is not there: another window has the data, or something went wrong. */
export type StartNoticeName = 'busy' | 'unsaved' | 'elsewhere' | 'unloaded' | 'failed' | 'broken';

type StartTexts = Record<
  StartNoticeName | 'failing',
  { title: string; body: string; action: string }
> & { notKept: string; insecure: string; close: string };

/**
 * What must be said when the data cannot be opened or kept. These stand apart from the text tables,
 * since a language's table may be just what could not be loaded.
 */
export const startTexts: Record<Language, StartTexts> = {
  en: {
    busy: {
      title: 'Already open',
      body: 'The app is open in another window. Use it there, or continue here.',
      action: 'Continue here',
    },
    unsaved: {
      title: 'The other window has unsaved entries',
      body: 'This device has no room left. Free some space, then continue here.',
      action: 'Continue here',
    },
    elsewhere: {
      title: 'Continued in another window',
      body: 'Everything you saved here is there, too.',
      action: 'Come back here',
    },
    unloaded: {
      title: 'The app did not load completely',
      body: 'Check your connection, then try again.',
      action: 'Try again',
    },
    failed: {
      title: 'Your data could not be opened',
      body: 'Nothing was deleted. Please try again. If it happens again, free some space on this device, close every window of the app and reopen it.',
      action: 'Try again',
    },
    broken: {
      title: 'Something went wrong',
      body: 'What you saved is still there. Please try again.',
      action: 'Try again',
    },
    failing: {
      title: 'Your last entries are not saved yet',
      body: 'This device has no room left. Free some space, then try again. Keep the app open until then.',
      action: 'Try again',
    },
    notKept: 'Nothing you enter here will be kept. This may be a private window.',
    insecure:
      'Nothing you enter here will be kept, because this address is not secure. Open the app at an https address or at localhost.',
    close: 'Close',
  },
  fa: {
    busy: {
      title: 'برنامه جای دیگه‌ای بازه',
      body: 'برنامه توی یه پنجرهٔ دیگه بازه. همون‌جا ازش استفاده کن یا اینجا ادامه بده.',
      action: 'ادامه در این پنجره',
    },
    unsaved: {
      title: 'پنجرهٔ دیگه چیزهای ذخیره‌نشده داره',
      body: 'حافظهٔ این دستگاه پره. یه کم جا خالی کن و بعد اینجا ادامه بده.',
      action: 'ادامه در این پنجره',
    },
    elsewhere: {
      title: 'توی یه پنجرهٔ دیگه ادامه داره',
      body: 'هر چی اینجا ذخیره کردی، اونجا هم هست.',
      action: 'برگشت به این پنجره',
    },
    unloaded: {
      title: 'برنامه کامل بارگذاری نشد',
      body: 'اتصالت رو بررسی کن و دوباره امتحان کن.',
      action: 'تلاش دوباره',
    },
    failed: {
      title: 'اطلاعاتت باز نشد',
      body: 'چیزی پاک نشده. دوباره امتحان کن. اگه باز هم نشد، یه کم از حافظهٔ دستگاه رو خالی کن، همهٔ پنجره‌های برنامه رو ببند و دوباره بازش کن.',
      action: 'تلاش دوباره',
    },
    broken: {
      title: 'یه مشکلی پیش اومد',
      body: 'هر چی ذخیره کردی سر جاشه. دوباره امتحان کن.',
      action: 'تلاش دوباره',
    },
    failing: {
      title: 'آخرین ثبت‌هات هنوز ذخیره نشدن',
      body: 'حافظهٔ این دستگاه پره. یه کم جا خالی کن و دوباره امتحان کن. تا اون موقع برنامه رو نبند.',
      action: 'تلاش دوباره',
    },
    notKept: 'چیزی که اینجا وارد می‌کنی نمی‌مونه. شاید این یه پنجرهٔ خصوصیه.',
    insecure:
      'این نشانی امن نیست، برای همین چیزی که اینجا وارد می‌کنی نمی‌مونه. برنامه رو با یه نشانی https یا با localhost باز کن.',
    close: 'بستن',
  },
  ar: {
    busy: {
      title: 'التطبيق مفتوح بالفعل',
      body: 'التطبيق مفتوح في نافذة أخرى. استخدمه هناك أو تابع هنا.',
      action: 'تابع هنا',
    },
    unsaved: {
      title: 'في النافذة الأخرى إدخالات لم تُحفظ بعد',
      body: 'لم تعد هناك مساحة على هذا الجهاز. حرّر بعض المساحة ثم تابع هنا.',
      action: 'تابع هنا',
    },
    elsewhere: {
      title: 'انتقل التطبيق إلى نافذة أخرى',
      body: 'كل ما حفظته هنا موجود هناك أيضًا.',
      action: 'عُد إلى هنا',
    },
    unloaded: {
      title: 'لم يكتمل تحميل التطبيق',
      body: 'تحقّق من اتصالك ثم حاول مرة أخرى.',
      action: 'حاول مجددًا',
    },
    failed: {
      title: 'تعذّر فتح بياناتك',
      body: 'لم يُحذف شيء. حاول مرة أخرى. إذا تكرر ذلك، فحرّر بعض المساحة على هذا الجهاز، وأغلق كل نوافذ التطبيق ثم افتحه من جديد.',
      action: 'حاول مجددًا',
    },
    broken: {
      title: 'حدث خطأ ما',
      body: 'ما حفظته ما زال موجودًا. حاول مرة أخرى.',
      action: 'حاول مجددًا',
    },
    failing: {
      title: 'لم تُحفظ إدخالاتك الأخيرة بعد',
      body: 'لم تعد هناك مساحة على هذا الجهاز. حرّر بعض المساحة ثم حاول مرة أخرى، وأبقِ التطبيق مفتوحًا حتى ذلك الحين.',
      action: 'حاول مجددًا',
    },
    notKept: 'لن يُحفظ ما تدخله هنا. قد تكون هذه نافذة خاصة.',
    insecure:
      'لن يُحفظ ما تدخله هنا لأن هذا العنوان غير آمن. افتح التطبيق من عنوان https أو من localhost.',
    close: 'إغلاق',
  },
  tr: {
    busy: {
      title: 'Uygulama zaten açık',
      body: 'Uygulama başka bir pencerede açık. Orada kullan ya da burada devam et.',
      action: 'Burada devam et',
    },
    unsaved: {
      title: 'Diğer pencerede kaydedilmemiş girişler var',
      body: 'Bu cihazda yer kalmadı. Biraz yer aç, sonra burada devam et.',
      action: 'Burada devam et',
    },
    elsewhere: {
      title: 'Başka bir pencerede devam ediyor',
      body: 'Burada kaydettiğin her şey orada da var.',
      action: 'Buraya dön',
    },
    unloaded: {
      title: 'Uygulama tam olarak yüklenmedi',
      body: 'Bağlantını kontrol edip tekrar dene.',
      action: 'Tekrar dene',
    },
    failed: {
      title: 'Verilerin açılamadı',
      body: 'Hiçbir şey silinmedi. Tekrar dene. Yine olmazsa cihazda biraz yer aç, uygulamanın tüm pencerelerini kapatıp yeniden aç.',
      action: 'Tekrar dene',
    },
    broken: {
      title: 'Bir şeyler ters gitti',
      body: 'Kaydettiklerin duruyor. Tekrar dene.',
      action: 'Tekrar dene',
    },
    failing: {
      title: 'Son girdiklerin henüz kaydedilmedi',
      body: 'Bu cihazda yer kalmadı. Biraz yer açıp tekrar dene. O zamana kadar uygulamayı açık tut.',
      action: 'Tekrar dene',
    },
    notKept: 'Buraya girdiklerin saklanmayacak. Bu gizli bir pencere olabilir.',
    insecure:
      'Bu adres güvenli olmadığı için buraya girdiklerin saklanmayacak. Uygulamayı bir https adresinden ya da localhost üzerinden aç.',
    close: 'Kapat',
  },
};
