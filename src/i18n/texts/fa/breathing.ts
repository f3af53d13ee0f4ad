import { translation } from '../translation';

export const breathing = translation('breathing', {
  title: 'تنفس',
  intro: 'یه ریتم آروم: ۴ ثانیه دم، ۴ ثانیه مکث و ۶ ثانیه بازدم.',
  disclaimer: 'این یه تمرین آرامشه، نه درمان.',
  duration: {
    label: 'مدت',
    value: '{minutes, plural, one {# دقیقه} other {# دقیقه}}',
    shorter: 'کوتاه‌تر',
    longer: 'طولانی‌تر',
  },
  start: 'شروع',
  pause: 'توقف',
  resume: 'ادامه',
  done: 'تمام',
  close: 'بستن',
  paused: 'متوقف شده',
  cue: {
    inhale: 'نفس بکش',
    hold: 'نگه دار',
    exhale: 'بده بیرون',
  },
  phaseCountdown: '{seconds}',
  remaining: '{time} مونده',
  finished: {
    title: 'تمام شد',
    body: 'تمرینت ذخیره شد. هر وقت خواستی دوباره بیا.',
    home: 'بازگشت به خانه',
  },
  kicker: 'یه نفس عمیق',
  calm: 'یه لحظه آرامش',
  steps: {
    inhale: 'دم {seconds}',
    hold: 'مکث {seconds}',
    exhale: 'بازدم {seconds}',
  },
  round: 'دور {current} از {total}',
});
