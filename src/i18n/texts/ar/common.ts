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
    stillToCome: 'لم يحن هذا الوقت بعد. هل كان ذلك أمس؟',
  },
  back: 'رجوع',
  stepOf: '{step} من {total}',
  listSeparator: '، ',
});
