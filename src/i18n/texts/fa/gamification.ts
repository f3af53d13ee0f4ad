import { translation } from '../translation';

export const gamification = translation('gamification', {
  badges: {
    title: 'نشان‌ها',
    open: 'نشان‌ها',
    earned: '{n, plural, =0 {نشان‌های من} other {نشان‌های من (#)}}',
    comingUp: 'توی راه',
    earnedOn: 'گرفته‌شده در {date}',
    noneEarned: 'اولین نشانت با همین چیزهای کوچیکی که ثبت می‌کنی می‌رسه.',
    emptyTitle: 'نشان‌ها توی راه هستن',
    emptyBody:
      'وقتی گوشیت یه بار به اینترنت وصل بشه، اینجا دیده می‌شن. هر چی ثبت می‌کنی از همین امروز حسابه.',
    longest: '{n, plural, other {بیشترین روزهای پشت سر هم: # روز}}',
    streakLabel: '{n, plural, one {روز} other {روز پشت سر هم}}',
    summary:
      '{n, plural, =0 {نشان‌های کوچیک برای مراقبت از خودت} one {# نشان گرفتی} other {# نشان گرفتی}}',
  },
  streak: {
    days: '{n, plural, one {# روز} other {# روز}}',
    resting: 'امروز استراحت',
    start: 'یه چیزی ثبت کن تا شمارش روزهات شروع بشه',
    restDays: '{n, plural, one {# روز استراحت ذخیره داری} other {# روز استراحت ذخیره داری}}',
    hint: 'نشان‌هات رو باز می‌کنه',
  },
  celebrate: {
    title: '{count, plural, one {نشان تازه} other {نشان‌های تازه}}',
    body: 'برای مراقبت از خودت، قدم به قدم.',
    sticker: 'نشان تازه گرفتی',
    see: 'دیدن نشان‌هام',
    close: '{count, plural, one {بستن نشان تازه} other {بستن نشان‌های تازه}}',
  },
  criterion: {
    streak_days: '{n, plural, one {امروز چیزی ثبت کن} other {# روز پشت سر هم چیزی ثبت کن}}',
    weekly_streak_weeks:
      '{n, plural, one {این هفته چیزی ثبت کن} other {# هفته پشت سر هم چیزی ثبت کن}}',
    active_days: '{n, plural, one {# روز چیزی ثبت کن} other {# روز چیزی ثبت کن}}',
    distinct_kinds_day:
      '{n, plural, one {در یک روز # جور مراقبت ثبت کن} other {در یک روز # جور مراقبت مختلف ثبت کن}}',
    kind_days: {
      water: '{n, plural, one {برای اولین بار آب ثبت کن} other {# روز آب ثبت کن}}',
      food: '{n, plural, one {برای اولین بار یه وعده ثبت کن} other {# روز وعده ثبت کن}}',
      dose: '{n, plural, one {برای اولین بار یه دوز ثبت کن} other {# روز دوز ثبت کن}}',
      checkin: '{n, plural, one {برای اولین بار حالت رو ثبت کن} other {# روز حالت رو ثبت کن}}',
      sleep: '{n, plural, one {برای اولین بار خوابت رو ثبت کن} other {# روز خوابت رو ثبت کن}}',
      breathing:
        '{n, plural, one {برای اولین بار تمرین تنفس انجام بده} other {# روز تمرین تنفس انجام بده}}',
      weight: '{n, plural, one {برای اولین بار وزنت رو ثبت کن} other {# روز وزنت رو ثبت کن}}',
      measurement:
        '{n, plural, one {برای اولین بار اندازه‌هات رو ثبت کن} other {# روز اندازه‌هات رو ثبت کن}}',
      early:
        '{n, plural, one {یه روز صبح، قبل از ساعت ۸ چیزی ثبت کن} other {# روز قبل از ساعت ۸ صبح چیزی ثبت کن}}',
      water_goal: '{n, plural, one {یه روز به هدف آب خودت برس} other {# روز به هدف آب خودت برس}}',
    },
    unknown: 'یه غافلگیری کوچیک برای بعد',
  },
  accessory: {
    label: 'پوشیدنی زیزو',
    body: 'زیزو با بعضی نشان‌ها یه چیز پوشیدنی می‌گیره.',
    none: 'هیچ‌کدوم',
    scarf: 'شال‌گردن',
    beanie: 'کلاه بافتنی',
    glasses: 'عینک',
    flower: 'گل',
    locked: 'هنوز نگرفتی',
    noneUnlocked: 'هنوز چیزی نگرفتی. اولین پوشیدنی با یه نشان می‌رسه.',
  },
  dev: {
    previewDrafts: 'نمایش نشان‌های پیش‌نویس',
  },
});
