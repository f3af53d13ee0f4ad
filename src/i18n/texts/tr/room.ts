import { translation } from '../translation';

export const room = translation('room', {
  prop: {
    water_glass: 'Su bardağı: su kaydet',
    pill_tin: 'İlaç kutusu: doz kaydet',
    scale: 'Tartı: kilo kaydet',
    bed: 'Yatak: uyku kaydet',
    bowl: 'Kâse: yemek kaydet',
    journal: 'Defter: durumunu kaydet',
  },
});
