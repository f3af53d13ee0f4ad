import { translation } from '../translation';

export const progress = translation('progress', {
  week: {
    title: 'هذا الأسبوع',
    row: '{kind}: {count} من 7 أيام',
    note: 'علامة الصح تعني أنك سجّلت في ذلك اليوم، لا أكثر. والتسجيلات نفسها تنمّي حديقة زيزو.',
    kinds: {
      water: 'الماء',
      food: 'الطعام',
      checkin: 'الحالة',
      sleep: 'النوم',
      workout: 'التدريب',
      dose: 'الجرعة',
      weight: 'الوزن',
    },
  },
});
