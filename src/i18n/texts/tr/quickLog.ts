import { translation } from '../translation';

export const quickLog = translation('quickLog', {
  food: {
    title: 'Yemek kaydet',
    photo: 'Fotoğraf',
    search: 'Ara',
  },
  dose: {
    title: 'Doz kaydet',
    none: 'Önce ilacını ekle',
  },
  feeling: {
    title: 'Nasıl hissettiğini kaydet',
    subtitle: 'Ruh hâlin ve belirtilerin',
  },
  weight: {
    title: 'Kilo kaydet',
    subtitle: 'Ne zaman istersen',
  },
  water: {
    title: 'Su kaydet',
    subtitle: 'Tek dokunuşla bir bardak',
  },
});
