import { translation } from '../translation';

export const sync = translation('sync', {
  invalid_fields: 'Bazı ayarlar hesabına kaydedilemedi.',
  failed: 'Eşitleme tamamlanmadı. Otomatik olarak yeniden denenecek.',
  account_full:
    'Hesabın dolu. Yeni kayıtlar yalnızca bu telefonda kalıyor. Yer açmak için artık gerekmeyen kayıtları sil.',
});
