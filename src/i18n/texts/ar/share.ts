import { translation } from '../translation';

export const share = translation('share', {
  title: 'مشاركة',
  homeEntry: 'مشاركة رفيقي',
  previewLabel: 'معاينة بطاقتك: زيزو مع العبارة «{caption}».',
  previewExtras: 'على البطاقة أيضًا: {extras}.',
  listSeparator: '، ',
  preparing: 'جارٍ تجهيز بطاقتك…',
  format: 'الشكل',
  formatPortrait: 'عمودي',
  formatSquare: 'مربع',
  caption: 'العبارة على البطاقة',
  captions: {
    oneStep: 'خطوة صغيرة اليوم',
    kindToMe: 'قليل من اللطف مع نفسي',
    cozyDay: 'يوم دافئ مع زيزو',
    sayHi: 'زيزو يسلّم عليك!',
    smallHabits: 'عادات صغيرة، كل يوم',
    together: 'معًا أجمل',
    goodVibes: 'مزاج جميل، شاركه مع غيرك',
    littleHelp: 'بمساعدة صغيرة من زيزو',
  },
  extras: 'إضافات إلى البطاقة',
  showStreak: 'إظهار سلسلة أيامي',
  showBadge: 'إظهار شارة',
  badgePicker: 'أي شارة؟',
  extrasEmpty: 'حين تصبح لديك سلسلة أيام أو شارة، يمكنك إضافتها هنا.',
  privacyNote: 'لا تُظهر البطاقة أبدًا أدويتك أو جرعاتك أو وزنك أو أعراضك أو اسمك.',
  share: 'مشاركة',
  sheetTitle: 'مشاركة رفيقي',
  failed: 'لم تنجح المشاركة هذه المرة. يُرجى المحاولة مرة أخرى.',
  sticker: {
    streak:
      '{count, plural, one {يوم واحد} two {يومان متتاليان} few {# أيام متتالية} many {# يومًا متتاليًا} other {# يوم متتالٍ}}',
  },
  lead: 'رفيقك على بطاقة، من دون بيانات صحية.',
});
