import { translation } from '../translation';

export const breathing = translation('breathing', {
  title: 'التنفّس',
  intro: 'إيقاع هادئ: شهيق لمدة 4 ثوانٍ، ثم حبس النفَس 4 ثوانٍ، ثم زفير لمدة 6 ثوانٍ.',
  disclaimer: 'هذا تمرين للاسترخاء، وليس علاجًا.',
  duration: {
    label: 'المدة',
    value:
      '{minutes, plural, one {دقيقة واحدة} two {دقيقتان} few {# دقائق} many {# دقيقة} other {# دقيقة}}',
    shorter: 'أقصر',
    longer: 'أطول',
  },
  start: 'ابدأ',
  pause: 'إيقاف مؤقت',
  resume: 'استئناف',
  done: 'تم',
  close: 'إغلاق',
  paused: 'متوقف مؤقتًا',
  cue: {
    inhale: 'شهيق',
    hold: 'احبس نفَسك',
    exhale: 'زفير',
  },
  phaseCountdown: '{seconds}',
  remaining: 'المتبقي {time}',
  finished: {
    title: 'اكتملت الجلسة',
    body: 'حُفظت جلستك. عُد متى شئت.',
    home: 'العودة إلى الرئيسية',
  },
  kicker: 'نفَس عميق',
  calm: 'لحظة من الهدوء',
  steps: {
    inhale: 'شهيق {seconds}',
    hold: 'حبس {seconds}',
    exhale: 'زفير {seconds}',
  },
  round: 'الجولة {current} من {total}',
});
