import { translation } from '../translation';

export const sync = translation('sync', {
  invalid_fields: 'تعذّر حفظ بعض الإعدادات في حسابك.',
  failed: 'لم تكتمل المزامنة. ستُعاد المحاولة تلقائيًا.',
  account_full:
    'حسابك ممتلئ. ستبقى التسجيلات الجديدة على هذا الهاتف فقط. احذف ما لم تعد تحتاج إليه لتوفير مساحة.',
});
