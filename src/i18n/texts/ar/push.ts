import { translation } from '../translation';

export const push = translation('push', {
  settings: {
    title: 'رسائل من زيلمو',
    messages: 'نصائح وتذكيرات',
    messagesHint:
      'من حين إلى آخر، رسالة من فريق زيلمو، أو تنبيه إذا بقي شيء لم يُسجّل، مثل ماء اليوم.',
    deviceId: 'معرّف الجهاز (للدعم)',
  },
  channel: {
    name: 'رسائل من زيلمو',
    description: 'نصائح وتذكيرات من فريق زيلمو.',
  },
});
