import { translation } from '../translation';

export const widget = translation('widget', {
  title: 'الجرعة التالية',
  generic: 'دواؤك',
  empty: 'لا جرعات قادمة',
  emptyHint: 'أضف جدولًا في التطبيق.',
  due: 'وقت الجرعة',
});
