import { translation } from '../translation';

export const tabs = translation('tabs', {
  label: 'القائمة الرئيسية',
  home: 'الرئيسية',
  zizu: 'سجّل',
  meds: 'الأدوية',
  progress: 'التقدّم',
  gym: 'التدريب',
  logHint: 'كل ما يمكنك تسجيله، في مكان واحد',
});
