import type { RulesFeed } from '@/features/push/rules';

/** Phones plan anew only for another `version`. Weekdays count from 1 for Monday. */
export const RULES: RulesFeed = {
  version: '1',
  rules: [
    {
      id: 'water-pause',
      kind: 'water',
      days: 5,
      time: '12:10',
      weekdays: [2, 6],
      title: { en: 'A glass of water?', fa: 'یه لیوان آب؟' },
      body: {
        en: 'No water logged for a few days. One glass is a fine new start.',
        fa: 'چند روزه آبی ثبت نشده. یه لیوان برای شروع دوباره کافیه.',
      },
      screen: 'water',
    },
    {
      id: 'sleep-pause',
      kind: 'sleep',
      days: 7,
      time: '11:40',
      weekdays: [4],
      title: { en: 'How have you been sleeping?', fa: 'این روزها چطور می‌خوابی؟' },
      body: {
        en: 'If you like, tell Zizu about last night.',
        fa: 'اگه دوست داری، از خواب دیشبت به زیزو بگو.',
      },
      screen: 'sleep',
    },
    {
      id: 'away',
      kind: 'app_open',
      days: 5,
      time: '18:10',
      weekdays: [3, 7],
      title: { en: 'Zizu says hello', fa: 'زیزو سلام می‌رسونه' },
      body: {
        en: 'Nothing to catch up on. Drop by whenever it suits you.',
        fa: 'لازم نیست چیزی رو جبران کنی. هر وقت دوست داشتی سر بزن.',
      },
      screen: 'home',
    },
  ],
};
