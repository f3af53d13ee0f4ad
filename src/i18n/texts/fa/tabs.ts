import { translation } from '../translation';

export const tabs = translation('tabs', {
  label: 'منوی اصلی',
  home: 'خانه',
  zizu: 'ثبت',
  meds: 'دارو',
  progress: 'پیشرفت',
  gym: 'باشگاه',
  logHint: 'هر چیزی که می‌شه ثبت کرد، یک‌جا',
});
