import { translation } from '../translation';

export const room = translation('room', {
  prop: {
    water_glass: 'لیوان آب: ثبت آب',
    pill_tin: 'قوطی قرص: ثبت دوز',
    scale: 'ترازو: ثبت وزن',
    bed: 'تخت: ثبت خواب',
    bowl: 'کاسه: ثبت غذا',
    journal: 'دفترچه: ثبت حال',
  },
});
