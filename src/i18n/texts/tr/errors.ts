import { translation } from '../translation';

export const errors = translation('errors', {
  network: 'Bağlantı yok. İnternetini kontrol edip tekrar dene.',
  internal: 'Bizim tarafımızda bir sorun oluştu. Lütfen tekrar dene.',
  validation: 'Bu istek kabul edilmedi. Lütfen kontrol edip tekrar dene.',
  gone: 'Bu kayıt artık yok.',
  notSaved: 'Kaydedilemedi. Lütfen tekrar dene.',
});
