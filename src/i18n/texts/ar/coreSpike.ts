import { translation } from '../translation';

export const coreSpike = translation('coreSpike', {
  heading: 'فحص النواة المشتركة',
  demoSchedule:
    '{count, plural, one {جدول تجريبي: يتكرر في يوم واحد من الأسبوع} two {جدول تجريبي: يتكرر في يومين من الأسبوع} few {جدول تجريبي: يتكرر في # أيام من الأسبوع} many {جدول تجريبي: يتكرر في # يومًا من الأسبوع} other {جدول تجريبي: يتكرر في # يوم من الأسبوع}}',
  nextDemoReminder: 'التذكير التجريبي التالي (UTC): {instant}',
  error: 'لم تتمكن النواة المشتركة من حساب الجدول التجريبي ({code}).',
});
