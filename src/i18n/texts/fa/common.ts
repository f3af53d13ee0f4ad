import { translation } from '../translation';

export const common = translation('common', {
  continue: 'ادامه',
  loading: 'در حال بارگذاری…',
  picker: {
    decrease: 'کمتر: {label}',
    increase: 'بیشتر: {label}',
    hours: '{label}: ساعت',
    minutes: '{label}: دقیقه',
    earlier: 'روز قبل: {label}',
    later: 'روز بعد: {label}',
    today: 'امروز',
    yesterday: 'دیروز',
    stillToCome: 'این ساعت هنوز نرسیده. دیروز بود؟',
  },
  back: 'بازگشت',
  stepOf: '{step} از {total}',
  listSeparator: '، ',
});
