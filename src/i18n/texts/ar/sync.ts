import { translation } from '../translation';

export const sync = translation('sync', {
  invalid_fields: 'تعذّر حفظ بعض الإعدادات في حسابك.',
  failed: 'لم تكتمل المزامنة. ستُعاد المحاولة تلقائيًا.',
});
