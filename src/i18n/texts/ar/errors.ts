import { translation } from '../translation';

export const errors = translation('errors', {
  network: 'لا يوجد اتصال. تحقّق من الإنترنت وحاول مرة أخرى.',
  internal: 'حدث خطأ من جهتنا. يُرجى المحاولة مرة أخرى.',
  validation: 'لم يُقبل هذا الطلب. يُرجى التحقق والمحاولة مرة أخرى.',
  gone: 'لم يعد هذا الإدخال موجودًا.',
  notSaved: 'تعذّر الحفظ. يُرجى المحاولة مرة أخرى.',
});
