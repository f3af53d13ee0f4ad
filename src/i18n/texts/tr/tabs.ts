import { translation } from '../translation';

export const tabs = translation('tabs', {
  label: 'Ana menü',
  home: 'Ana sayfa',
  zizu: 'Kayıt',
  meds: 'İlaçlar',
  progress: 'İlerleme',
  gym: 'Spor',
  logHint: 'Kaydedebileceğin her şey tek yerde',
});
