import { translation } from '../translation';

export const push = translation('push', {
  settings: {
    title: 'Zelmo’dan mesajlar',
    messages: 'İpuçları ve hatırlatmalar',
    messagesHint:
      'Ara sıra Zelmo ekibinden bir mesaj ya da henüz kaydedilmemiş bir şey (örneğin bugünkü su) için küçük bir hatırlatma.',
    deviceId: 'Cihaz kimliği (destek için)',
  },
  channel: {
    name: 'Zelmo’dan mesajlar',
    description: 'Zelmo ekibinden ipuçları ve hatırlatmalar.',
  },
});
