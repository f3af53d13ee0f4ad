import { translation } from '../translation';

export const mealReminders = translation('mealReminders', {
  notification: {
    title: 'وقت ثبت وعده‌ست',
    body: 'اگه دوست داری، برنامه رو باز کن و یادداشتش کن.',
  },
  channel: {
    name: 'یادآور وعده‌ها',
    description: 'یادآورهای اختیاری، سر ساعت وعده‌هایی که خودت انتخاب می‌کنی.',
  },
  meals: {
    breakfast: 'صبحانه',
    lunch: 'ناهار',
    dinner: 'شام',
    snack: 'میان‌وعده',
  },
  settings: {
    title: 'یادآور وعده‌ها',
    intro: 'حداکثر ۵ یادآور. هیچ‌وقت نشون نمی‌دن چی خوردی.',
    empty: 'هنوز یادآوری برای وعده‌ها نداری.',
    add: 'افزودن یادآور',
    remove: 'حذف',
    meal: 'وعده',
    limit: 'به سقف ۵ یادآور وعده رسیدی.',
    switchA11y: '{meal}، ساعت {time}',
    timeFor: 'ساعت {meal}',
    removeA11y: 'حذف یادآور {meal}، ساعت {time}',
    timeChange: 'تغییر ساعت {meal} ({time})',
    timeSave: 'ذخیرهٔ ساعت',
    timeCancel: 'انصراف',
  },
});
