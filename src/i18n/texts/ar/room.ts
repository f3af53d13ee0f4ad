import { translation } from '../translation';

export const room = translation('room', {
  prop: {
    water_glass: 'كوب الماء: سجّل الماء',
    pill_tin: 'علبة الدواء: سجّل جرعة',
    scale: 'الميزان: سجّل وزنك',
    bed: 'السرير: سجّل نومك',
    bowl: 'الصحن: سجّل طعامك',
    journal: 'الدفتر: سجّل حالتك',
  },
});
