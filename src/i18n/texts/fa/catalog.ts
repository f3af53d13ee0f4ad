import { translation } from '../translation';

export const catalog = translation('catalog', {
  unavailable: 'فهرست داروها بارگذاری نشد. باز هم می‌تونی داروت رو خودت اضافه کنی.',
});
