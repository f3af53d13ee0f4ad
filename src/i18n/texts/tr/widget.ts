import { translation } from '../translation';

export const widget = translation('widget', {
  title: 'Sonraki doz',
  generic: 'İlacın',
  empty: 'Yaklaşan doz yok',
  emptyHint: 'Uygulamada bir doz planı ekle.',
  due: 'Doz zamanı',
});
