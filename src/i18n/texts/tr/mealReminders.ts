import { translation } from '../translation';

export const mealReminders = translation('mealReminders', {
  notification: {
    title: 'Öğününü kaydetme vakti',
    body: 'İstersen uygulamayı açıp not et.',
  },
  channel: {
    name: 'Öğün hatırlatıcıları',
    description: 'Seçtiğin öğün saatlerinde, isteğe bağlı hatırlatıcılar.',
  },
  meals: {
    breakfast: 'Kahvaltı',
    lunch: 'Öğle yemeği',
    dinner: 'Akşam yemeği',
    snack: 'Ara öğün',
  },
  settings: {
    title: 'Öğün hatırlatıcıları',
    intro: 'En fazla 5 hatırlatıcı. Ne yediğini asla göstermezler.',
    empty: 'Öğün hatırlatıcısı yok.',
    add: 'Hatırlatıcı ekle',
    remove: 'Kaldır',
    meal: 'Öğün',
    limit: 'En fazla 5 öğün hatırlatıcısı olabilir, hepsini kullandın.',
    switchA11y: '{meal}, saat {time}',
    timeFor: '{meal} saati',
    removeA11y: '{meal} hatırlatıcısını kaldır, saat {time}',
    timeChange: '{meal} saatini değiştir ({time})',
    timeSave: 'Saati kaydet',
    timeCancel: 'Vazgeç',
  },
});
