import { translation } from '../translation';

export const home = translation('home', {
  title: 'خانه',
  openSettings: 'تنظیمات',
  // The hour stays with its word in narrow tiles.
  when: {
    today: 'امروز، ساعت\u00a0{time}',
    tomorrow: 'فردا، ساعت\u00a0{time}',
    other: '{weekday}، ساعت\u00a0{time}',
    date: '{date}، ساعت\u00a0{time}',
  },
  heroDate: '{date} · {medication}',
  cycleDay: 'روز {day} از {length}',
  week: 'هفتهٔ {week} درمان',
  companion: {
    open: 'سر زدن به زیزو',
  },
  breathe: {
    kicker: 'یه نفس عمیق',
    title: 'یک دقیقه آرامش',
    rhythm: 'دم {inhale}، مکث {hold}، بازدم {exhale}',
    cta: 'تنفس با زیزو',
  },
  more: 'بیشتر',
  rows: {
    history: {
      title: 'تاریخچهٔ دوزها',
      subtitle: 'همهٔ دوزهایی که ثبت کردی',
    },
    badges: {
      subtitle: 'نشان‌هایی که گرفتی',
    },
    share: {
      subtitle: 'فقط همراهت، بدون اطلاعات سلامتی',
    },
  },
  disclaimer: 'زلمو برای ثبت و یادآوریه، نه توصیهٔ پزشکی. داروت رو همیشه طبق تجویز پزشکت مصرف کن.',
  greetings: {
    morning: 'صبح بخیر',
    noon: 'ظهر بخیر',
    evening: 'عصر بخیر',
    night: 'شب بخیر',
  },
  dateWeek: '{date} · هفتهٔ {week}',
  zizu: {
    label: 'زیزو · الان',
    water: {
      title: 'وقت یه لیوان آبه؟',
      drank: 'یه لیوان خوردم',
      since: '{hours, plural, other {# ساعت}} از آخرین لیوانت گذشته.',
      first: 'اولین لیوان امروز رو بخوریم؟',
    },
    later: 'بعداً',
    hello: {
      title: 'من اینجام، کنارت.',
      body: 'امروز یه چیز کوچیک ثبت کن، یا بیا به باغچه‌م سر بزن.',
    },
    drank: {
      title: 'آخیش، چه چسبید!',
      body: 'امروز {count, plural, other {# لیوان}}. نوش جان!',
      goal: 'امروز {glasses} لیوان از {goal} لیوان. نوش جان!',
      cta: 'صفحهٔ آب',
    },
    hungry: {
      breakfast: 'وقت صبحانه‌ست؟',
      lunch: 'وقت ناهاره؟',
      dinner: 'وقت شامه؟',
      snack: 'وقت میان‌وعده‌ست؟',
      body: 'شکم زیزو به قاروقور افتاده. چیزی می‌خوری؟ بیا ثبتش کنیم.',
      log: 'ثبت غذا',
    },
    rest: {
      title: 'یک دقیقه نفس تازه کنیم؟',
      body: 'آروم دم، آروم بازدم. زیزو هم با تو نفس می‌کشه.',
      cta: 'تنفس',
    },
    bedtime: {
      title: 'کم‌کم وقت خوابه',
      body: 'زیزو داره آروم می‌گیره. وقت خواب: {time}.',
      asleepTitle: 'خوب بخوابی',
      asleepBody: 'زیزو داره استراحت می‌کنه. بیدار که شدی می‌بینیمت.',
      cta: 'خواب',
    },
  },
  glance: {
    title: 'امروزت در یک نگاه',
    water: 'آب',
    protein: 'پروتئین',
    sleep: 'خواب',
    glasses: '{count, plural, other {# لیوان}}',
    of: 'از {goal}',
    noGoal: 'بدون هدف',
    grams: '{grams} گرم',
    eaten: 'مصرف امروز',
    none: 'ثبت نشده',
    lastNight: 'دیشب',
    mealCount: '{count, plural, other {# وعده}}',
    today: 'امروز',
    food: 'غذا',
  },
  left: {
    hours: 'ساعت مونده',
    days: '{count, plural, other {روز مونده}}',
    now: 'الان',
  },
  mood: {
    title: 'امروز حالت چطوره؟',
    history: 'تاریخچه',
    historyLabel: 'دیدن همهٔ ثبت‌های حال',
  },
  thisWeek: {
    title: 'این هفته',
    today: 'امروز',
    logged: '{day}: چیزی ثبت شده',
    empty: '{day}: چیزی ثبت نشده',
    waterGoal: 'رسیدن به هدف آب',
    dose: 'ثبت دوز',
  },
  gym: {
    title: 'وقت تحرکه؟',
    chip: 'باشگاه',
    body: 'یه تمرین کوتاه که با روزت جوره.',
    week: '{count, plural, other {# تمرین در این هفته}}',
  },
  garden: {
    open: 'باغچهٔ زیزو',
    waiting: '{count, plural, other {# برگ در باغچه}}',
    thirsty: '{count, plural, other {# گوشهٔ باغچه تشنه‌ست}}',
  },
  firstSteps: {
    title: 'اولین قدم‌هات با زیزو',
    close: 'بستن اولین قدم‌ها',
    water: 'یه لیوان آب ثبت کن',
    feeling: 'به زیزو بگو حالت چطوره',
    garden: 'به باغچهٔ زیزو سر بزن',
  },
});
