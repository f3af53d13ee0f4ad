import { translation } from '../translation';

export const zizuTab = translation('zizuTab', {
  title: 'چی ثبت کنیم؟',
  subtitle: 'همه‌چیز با یه لمس؛ امروزت هم همین‌جاست.',
  sleep: {
    title: 'ثبت خواب',
    subtitle: 'کِی خوابیدی و چطور بود',
  },
  room: {
    title: 'باغچهٔ زیزو',
    subtitle: 'زیزو، گیاه‌ها و برگ‌هایی که جمع کردی',
  },
  waterOf: '{glasses} لیوان از {goal} لیوان',
  addGlass: 'یه لیوان آب خوردم',
  glass: 'یه لیوان',
  notYet: 'امروز ثبت نشده',
  feeling: 'حال من',
  weightHint: 'هر وقت دوست داری',
  workout: 'تمرین',
  workoutHint: 'باشگاه و برنامه‌ها',
  tools: 'ابزارها',
  breatheHint: 'یه تمرین کوتاه تنفس با زیزو',
  night: {
    title: 'خواب و صداهای شب',
    subtitle: 'خواب این هفته‌ت و گوش دادن به خروپف',
  },
  feelingHistory: {
    title: 'حال من تا امروز',
    subtitle: 'تقویم، خط زمانی و علائم',
  },
});
