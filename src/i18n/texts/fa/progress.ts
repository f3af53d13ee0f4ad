import { translation } from '../translation';

export const progress = translation('progress', {
  week: {
    title: 'این هفته',
    row: '{kind}: {count} روز از ۷ روز',
    note: 'تیک یعنی اون روز ثبتش کردی، همین. باغچهٔ زیزو هم با همین ثبت‌ها رشد می‌کنه.',
    kinds: {
      water: 'آب',
      food: 'غذا',
      checkin: 'حال',
      sleep: 'خواب',
      workout: 'تمرین',
      dose: 'دوز',
      weight: 'وزن',
    },
  },
});
