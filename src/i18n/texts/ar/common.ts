import { translation } from '../translation';

export const common = translation('common', {
  continue: 'تابع',
  loading: 'جارٍ التحميل…',
  picker: {
    decrease: 'أقل: {label}',
    increase: 'أكثر: {label}',
    hours: '{label}: الساعات',
    minutes: '{label}: الدقائق',
    earlier: 'اليوم السابق: {label}',
    later: 'اليوم التالي: {label}',
    today: 'اليوم',
    yesterday: 'أمس',
  },
  back: 'رجوع',
  stepOf: '{step} من {total}',
  listSeparator: '، ',
});
