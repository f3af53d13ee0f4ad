import { translation } from '../translation';

export const sync = translation('sync', {
  invalid_fields: 'Bazı ayarlar hesabına kaydedilemedi.',
  failed: 'Eşitleme tamamlanmadı. Otomatik olarak yeniden denenecek.',
});
