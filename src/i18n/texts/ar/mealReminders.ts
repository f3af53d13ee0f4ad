import { translation } from '../translation';

export const mealReminders = translation('mealReminders', {
  notification: {
    title: 'وقت تدوين الوجبة',
    body: 'افتح التطبيق لتدوينها، إن أحببت.',
  },
  channel: {
    name: 'تذكيرات الوجبات',
    description: 'تذكيرات اختيارية في أوقات الوجبات التي تختارها.',
  },
  meals: {
    breakfast: 'الفطور',
    lunch: 'الغداء',
    dinner: 'العشاء',
    snack: 'الوجبة الخفيفة',
  },
  settings: {
    title: 'تذكيرات الوجبات',
    intro: 'حتى 5 تذكيرات. لا تُظهر أبدًا ما أكلته.',
    empty: 'لا توجد تذكيرات للوجبات.',
    add: 'إضافة تذكير',
    remove: 'إزالة',
    meal: 'الوجبة',
    limit: 'بلغت الحد الأقصى، وهو 5 تذكيرات للوجبات.',
    switchA11y: '{meal} الساعة {time}',
    timeFor: 'وقت {meal}',
    removeA11y: 'إزالة تذكير {meal} الساعة {time}',
    timeChange: 'تغيير وقت {meal} ({time})',
    timeSave: 'حفظ الوقت',
    timeCancel: 'إلغاء',
  },
});
