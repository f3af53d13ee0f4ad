import { translation } from '../translation';

export const progress = translation('progress', {
  week: {
    title: 'Bu hafta',
    row: '{kind}: {count} / 7 gün',
    note: 'Onay işareti o gün kaydettiğini gösterir, başka bir şey değil. Zizu’nun bahçesi de aynı kayıtlarla büyür.',
    kinds: {
      water: 'Su',
      food: 'Yemek',
      checkin: 'Durum',
      sleep: 'Uyku',
      workout: 'Antrenman',
      dose: 'Doz',
      weight: 'Kilo',
    },
  },
});
