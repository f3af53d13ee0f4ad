import { translation } from '../translation';

export const push = translation('push', {
  settings: {
    title: 'پیام‌های زلمو',
    messages: 'نکته‌ها و یادآورها',
    messagesHint: 'گاهی پیامی از تیم زلمو، یا تلنگری وقتی چیزی هنوز ثبت نشده، مثل آب امروز.',
    deviceId: 'شناسهٔ دستگاه (برای پشتیبانی)',
  },
  channel: {
    name: 'پیام‌های زلمو',
    description: 'نکته‌ها و یادآورهای تیم زلمو.',
  },
});
