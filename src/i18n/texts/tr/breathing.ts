import { translation } from '../translation';

export const breathing = translation('breathing', {
  title: 'Nefes',
  intro: 'Sakin bir 4-4-6 ritmi: 4 saniye nefes al, 4 saniye tut, 6 saniyede ver.',
  disclaimer: 'Bu bir rahatlama egzersizidir, tedavi değildir.',
  duration: {
    label: 'Süre',
    value: '{minutes, plural, one {# dakika} other {# dakika}}',
    shorter: 'Daha kısa',
    longer: 'Daha uzun',
  },
  start: 'Başla',
  pause: 'Duraklat',
  resume: 'Devam et',
  done: 'Bitir',
  close: 'Kapat',
  paused: 'Duraklatıldı',
  cue: {
    inhale: 'Nefes al',
    hold: 'Tut',
    exhale: 'Nefes ver',
  },
  phaseCountdown: '{seconds}',
  remaining: '{time} kaldı',
  finished: {
    title: 'Bitti',
    body: 'Egzersizin kaydedildi. Ne zaman istersen yine gel.',
    home: 'Ana sayfaya dön',
  },
  kicker: 'Derin bir nefes',
  calm: 'Sakin bir an',
  steps: {
    inhale: 'Al {seconds}',
    hold: 'Tut {seconds}',
    exhale: 'Ver {seconds}',
  },
  round: 'Tur {current} / {total}',
});
