import { translation } from '../translation';

export const catalog = translation('catalog', {
  unavailable: 'تعذّر تحميل قائمة الأدوية. ما زال بإمكانك إضافة دوائك بنفسك.',
});
