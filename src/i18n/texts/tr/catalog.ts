import { translation } from '../translation';

export const catalog = translation('catalog', {
  unavailable: 'İlaç listesi yüklenemedi. İlacını yine de kendin ekleyebilirsin.',
});
