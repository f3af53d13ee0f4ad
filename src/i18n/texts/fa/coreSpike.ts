import { translation } from '../translation';

export const coreSpike = translation('coreSpike', {
  heading: 'بررسی هستهٔ مشترک',
  demoSchedule:
    '{count, plural, one {زمان‌بندی نمونه: # روز در هفته تکرار می‌شه} other {زمان‌بندی نمونه: # روز در هفته تکرار می‌شه}}',
  nextDemoReminder: 'یادآور نمونهٔ بعدی (UTC): {instant}',
  error: 'هستهٔ مشترک نتونست زمان‌بندی نمونه رو محاسبه کنه ({code}).',
});
