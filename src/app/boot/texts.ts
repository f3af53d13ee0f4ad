import type { Language } from '@/i18n';

/**
 * What must be said when the data cannot be opened or kept. These stand apart from the text tables,
 * since a language's table may be just what could not be loaded.
 */
type StartTexts = {
  busy: { title: string; body: string; action: string };
  elsewhere: { title: string; body: string; action: string };
  failed: { title: string; body: string; action: string };
  failing: { title: string; body: string; action: string };
  notKept: string;
  close: string;
};

export const startTexts: Record<Language, StartTexts> = {
  en: {
    busy: {
      title: 'Already open',
      body: 'The app is open in another window. Use it there, or continue here.',
      action: 'Continue here',
    },
    elsewhere: {
      title: 'Continued in another window',
      body: 'Everything you saved here is there, too.',
      action: 'Come back here',
    },
    failed: {
      title: 'Your data could not be opened',
      body: 'Nothing was deleted. Please try again. If it happens again, close every window of the app and reopen it.',
      action: 'Try again',
    },
    failing: {
      title: 'Your last entries are not saved yet',
      body: 'This device has no room left. Free some space, then try again. Keep the app open until then.',
      action: 'Try again',
    },
    notKept: 'This is a private window: nothing you enter here will be kept.',
    close: 'Close',
  },
  fa: {
    busy: {
      title: 'برنامه باز است',
      body: 'برنامه در پنجرهٔ دیگری باز است. همان‌جا ادامه بدهید یا به این پنجره بیایید.',
      action: 'ادامه در این پنجره',
    },
    elsewhere: {
      title: 'در پنجرهٔ دیگری ادامه دارد',
      body: 'هر چه اینجا ذخیره کرده‌اید آنجا هم هست.',
      action: 'برگشت به این پنجره',
    },
    failed: {
      title: 'داده‌های شما باز نشد',
      body: 'چیزی پاک نشده است. دوباره امتحان کنید. اگر باز هم نشد، همهٔ پنجره‌های برنامه را ببندید و دوباره بازش کنید.',
      action: 'دوباره امتحان کنید',
    },
    failing: {
      title: 'آخرین موارد هنوز ذخیره نشده‌اند',
      body: 'حافظهٔ دستگاه پر است. کمی جا باز کنید و دوباره امتحان کنید. تا آن موقع برنامه را نبندید.',
      action: 'دوباره امتحان کنید',
    },
    notKept: 'این پنجره خصوصی است و چیزی که اینجا وارد کنید نگه داشته نمی‌شود.',
    close: 'بستن',
  },
  ar: {
    busy: {
      title: 'التطبيق مفتوح بالفعل',
      body: 'التطبيق مفتوح في نافذة أخرى. استخدمه هناك أو تابع هنا.',
      action: 'المتابعة هنا',
    },
    elsewhere: {
      title: 'تتم المتابعة في نافذة أخرى',
      body: 'كل ما حفظته هنا موجود هناك أيضًا.',
      action: 'العودة إلى هنا',
    },
    failed: {
      title: 'تعذّر فتح بياناتك',
      body: 'لم يُحذف شيء. حاول مرة أخرى. إذا تكرر ذلك، فأغلق كل نوافذ التطبيق ثم افتحه من جديد.',
      action: 'إعادة المحاولة',
    },
    failing: {
      title: 'لم تُحفظ إدخالاتك الأخيرة بعد',
      body: 'لم تعد هناك مساحة على هذا الجهاز. أفرغ بعض المساحة ثم حاول مرة أخرى، وأبقِ التطبيق مفتوحًا حتى ذلك الحين.',
      action: 'إعادة المحاولة',
    },
    notKept: 'هذه نافذة خاصة: لن يُحتفظ بأي شيء تدخله هنا.',
    close: 'إغلاق',
  },
  tr: {
    busy: {
      title: 'Uygulama zaten açık',
      body: 'Uygulama başka bir pencerede açık. Orada kullanın ya da burada devam edin.',
      action: 'Burada devam et',
    },
    elsewhere: {
      title: 'Başka bir pencerede devam ediyor',
      body: 'Burada kaydettiğiniz her şey orada da var.',
      action: 'Buraya dön',
    },
    failed: {
      title: 'Verileriniz açılamadı',
      body: 'Hiçbir şey silinmedi. Lütfen yeniden deneyin. Yine olursa uygulamanın tüm pencerelerini kapatıp yeniden açın.',
      action: 'Yeniden dene',
    },
    failing: {
      title: 'Son kayıtlarınız henüz saklanmadı',
      body: 'Bu cihazda yer kalmadı. Biraz yer açıp yeniden deneyin. O zamana kadar uygulamayı açık tutun.',
      action: 'Yeniden dene',
    },
    notKept: 'Bu gizli bir pencere: buraya girdikleriniz saklanmayacak.',
    close: 'Kapat',
  },
};
