import { translation } from '../translation';

export const quickLog = translation('quickLog', {
  food: {
    title: 'ثبت غذا',
    photo: 'عکس',
    search: 'جست‌وجو',
  },
  dose: {
    title: 'ثبت دوز',
    none: 'اول داروت رو اضافه کن',
  },
  feeling: {
    title: 'ثبت حال',
    subtitle: 'حال‌وهوا و علائمت',
  },
  weight: {
    title: 'ثبت وزن',
    subtitle: 'هر وقت دوست داری',
  },
  water: {
    title: 'ثبت آب',
    subtitle: 'یه لیوان با یه لمس',
  },
});
