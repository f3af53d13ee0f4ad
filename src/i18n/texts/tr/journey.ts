import { translation } from '../translation';

export const journey = translation('journey', {
  title: 'Zizu ile yürüdüğün yol',
  intro:
    'Sudan uykuya, kaydettiğin her şey bu yolda günde bir adımdır. Zizu, senin temponla yanında yürür.',
  open: {
    title: 'Zizu ile yürüdüğün yol',
    subtitle: 'Adımlarının seni nereye getirdiğini gör',
  },
  goal: {
    label: 'Yolun nereye?',
    note: 'Senin için önemli olanı seç, istediğin zaman değiştir. Adımlar aynı kalır.',
    sign: 'Hedefim',
    none: 'Henüz seçilmedi',
    options: {
      feel_good: 'Vücudumda kendimi iyi hissetmek',
      weight: 'Kilo hedefim',
      steady: 'Tedavimi düzenli sürdürmek',
      habits: 'Küçük sağlıklı alışkanlıklar',
    },
  },
  steps:
    '{count, plural, =0 {Henüz adım yok} one {Şimdiye kadar # adım} other {Şimdiye kadar # adım}}',
  left: '{count, plural, one {Yolun sonuna # adım kaldı, toplam {total}} other {Yolun sonuna # adım kaldı, toplam {total}}}',
  arrived: 'Zizu bütün yolu seninle birlikte yürüdü. 🌱',
  sceneTitle: 'Adım adım',
  start: 'Başlangıç',
  zizuHere: 'Zizu burada: adımlarının seni getirdiği yerde.',
  station:
    '{kind}: {count, plural, =0 {henüz kayıtlı gün yok} one {# kayıtlı gün} other {# kayıtlı gün}}',
  daysLogged: '{count, plural, =0 {henüz gün yok} one {kayıtlı gün} other {kayıtlı gün}}',
  kinds: {
    water: 'Su',
    food: 'Yemek',
    dose: 'Doz',
    checkin: 'Durum',
    sleep: 'Uyku',
    workout: 'Antrenman',
    weight: 'Kilo',
  },
  note: 'Adımlar kaydettiklerinden sayılır, kilondan asla. Ara vermek onları eksiltmez.',
});
