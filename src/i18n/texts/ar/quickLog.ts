import { translation } from '../translation';

export const quickLog = translation('quickLog', {
  food: {
    title: 'سجّل الطعام',
    photo: 'صورة',
    search: 'بحث',
  },
  dose: {
    title: 'سجّل الجرعة',
    none: 'أضف دواءك أولًا',
  },
  feeling: {
    title: 'سجّل ما تشعر به',
    subtitle: 'مزاجك وأعراضك',
  },
  weight: {
    title: 'سجّل الوزن',
    subtitle: 'متى شئت',
  },
  water: {
    title: 'سجّل الماء',
    subtitle: 'كوب بضغطة واحدة',
  },
});
