import { translation } from '../translation';

export const widget = translation('widget', {
  title: 'دوز بعدی',
  generic: 'داروت',
  empty: 'دوزی در پیش نیست',
  emptyHint: 'توی برنامه یه زمان‌بندی اضافه کن.',
  due: 'وقت دوز',
});
