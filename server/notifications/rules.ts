import type { RulesFeed } from '@/features/push/rules';

/**
 * Phones plan anew only for another `version`. Weekdays count from 1 for Monday. The times lie between
 * those of the phone's own nudges, or both would ask for a glass of water.
 */
export const RULES: RulesFeed = {
  version: '3',
  rules: [
    {
      id: 'water-pause',
      kind: 'water',
      days: 5,
      time: '14:50',
      weekdays: [2, 6],
      title: {
        en: 'A glass of water?',
        fa: 'یه لیوان آب؟',
        ar: 'كوب ماء؟',
        tr: 'Bir bardak su?',
      },
      body: {
        en: 'No water logged for a few days. One glass is a fine new start.',
        fa: 'چند روزه آبی ثبت نشده. یه لیوان برای شروع دوباره کافیه.',
        ar: 'لم يُسجَّل ماء منذ بضعة أيام. كوب واحد يكفي لبداية جديدة.',
        tr: 'Birkaç gündür su kaydı yok. Yeni bir başlangıç için bir bardak yeter.',
      },
      screen: 'water',
    },
    {
      id: 'sleep-pause',
      kind: 'sleep',
      days: 7,
      time: '14:50',
      weekdays: [4],
      title: {
        en: 'How have you been sleeping?',
        fa: 'این روزها چطور می‌خوابی؟',
        ar: 'كيف نومك هذه الأيام؟',
        tr: 'Bu aralar uykun nasıl?',
      },
      body: {
        en: 'If you like, tell Zizu about last night.',
        fa: 'اگه دوست داری، از خواب دیشبت به زیزو بگو.',
        ar: 'إن أحببت، أخبر زيزو كيف نمت الليلة الماضية.',
        tr: 'İstersen dün gece nasıl uyuduğunu Zizu’ya anlat.',
      },
      screen: 'sleep',
    },
    {
      id: 'away',
      kind: 'app_open',
      days: 5,
      time: '18:10',
      weekdays: [3, 7],
      title: {
        en: 'Zizu says hello',
        fa: 'زیزو سلام می‌رسونه',
        ar: 'زيزو يسلّم عليك',
        tr: 'Zizu’dan selam var',
      },
      body: {
        en: 'Nothing to catch up on. Drop by whenever it suits you.',
        fa: 'لازم نیست چیزی رو جبران کنی. هر وقت دوست داشتی سر بزن.',
        ar: 'لا داعي لتعويض أي شيء. زُر زيزو متى شئت.',
        tr: 'Telafi etmen gereken bir şey yok. Ne zaman istersen uğra.',
      },
      screen: 'home',
    },
  ],
};
