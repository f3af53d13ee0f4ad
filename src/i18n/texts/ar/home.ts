import { translation } from '../translation';

export const home = translation('home', {
  title: 'الرئيسية',
  openSettings: 'الإعدادات',
  when: {
    today: 'اليوم، {time}',
    tomorrow: 'غدًا، {time}',
    other: '{weekday}، {time}',
    date: '{date}، {time}',
  },
  heroDate: '{date} · {medication}',
  cycleDay: 'اليوم {day} من {length}',
  week: 'الأسبوع {week} من العلاج',
  companion: {
    open: 'زيارة زيزو',
  },
  breathe: {
    kicker: 'نفَس عميق',
    title: 'دقيقة من الهدوء',
    rhythm: 'شهيق {inhale}، حبس {hold}، زفير {exhale}',
    cta: 'تنفّس مع زيزو',
  },
  more: 'المزيد',
  rows: {
    history: {
      title: 'سجل الجرعات',
      subtitle: 'كل جرعة سجّلتها',
    },
    badges: {
      subtitle: 'ما كسبته حتى الآن',
    },
    share: {
      subtitle: 'رفيقك، من دون بيانات صحية',
    },
  },
  disclaimer: 'زيلمو للتسجيل والتذكير، وليس نصيحة طبية. خذ دواءك دائمًا كما وصفه طبيبك.',
  greetings: {
    morning: 'صباح الخير',
    noon: 'نهارك سعيد',
    evening: 'مساء الخير',
    night: 'مساء الخير',
  },
  dateWeek: '{date} · الأسبوع {week}',
  zizu: {
    label: 'زيزو · الآن',
    water: {
      title: 'ما رأيك بكوب ماء؟',
      drank: 'شربت كوبًا',
      since:
        '{hours, plural, one {مرّت ساعة واحدة} two {مرّت ساعتان} few {مرّت # ساعات} many {مرّت # ساعة} other {مرّت # ساعة}} على آخر كوب شربته.',
      first: 'ما رأيك بأول كوب لك اليوم؟',
    },
    later: 'لاحقًا',
    hello: {
      title: 'أنا هنا معك.',
      body: 'سجّل شيئًا بسيطًا اليوم، أو تعالَ لزيارة حديقتي.',
    },
    drank: {
      title: 'آه، ما أطيب الماء!',
      body: '{count, plural, one {كوب واحد} two {كوبان} few {# أكواب} many {# كوبًا} other {# كوب}} اليوم. هنيئًا!',
      goal: 'أكوابك اليوم: {glasses} من {goal}. هنيئًا!',
      cta: 'تفاصيل الماء',
    },
    hungry: {
      breakfast: 'وقت الفطور؟',
      lunch: 'وقت الغداء؟',
      dinner: 'وقت العشاء؟',
      snack: 'وقت الوجبة الخفيفة؟',
      body: 'بطن زيزو يقرقر. هل تأكل شيئًا؟ هيا نسجّله.',
      log: 'سجّل الوجبة',
    },
    rest: {
      title: 'دقيقة للتنفّس؟',
      body: 'شهيق بطيء، زفير بطيء. زيزو يتنفّس معك.',
      cta: 'تنفّس',
    },
    bedtime: {
      title: 'اقترب وقت النوم',
      body: 'زيزو يستعد للنوم. موعد النوم {time}.',
      asleepTitle: 'نومًا هنيئًا',
      asleepBody: 'زيزو يستريح. نلتقي عندما تستيقظ.',
      cta: 'النوم',
    },
  },
  glance: {
    title: 'يومك في لمحة',
    water: 'الماء',
    protein: 'البروتين',
    sleep: 'النوم',
    glasses:
      '{count, plural, one {كوب واحد} two {كوبان} few {# أكواب} many {# كوبًا} other {# كوب}}',
    of: 'من {goal}',
    noGoal: 'لا هدف محدّد',
    grams: '{grams} g',
    eaten: 'ما أكلته اليوم',
    none: 'غير مسجّل',
    lastNight: 'الليلة الماضية',
    mealCount:
      '{count, plural, one {وجبة واحدة} two {وجبتان} few {# وجبات} many {# وجبة} other {# وجبة}}',
    today: 'اليوم',
    food: 'الطعام',
  },
  left: {
    hours: 'الساعات المتبقية',
    days: '{count, plural, other {الأيام المتبقية}}',
    now: 'الآن',
  },
  mood: {
    title: 'كيف حالك اليوم؟',
    history: 'السجل',
    historyLabel: 'عرض كل تسجيلات الحالة',
  },
  thisWeek: {
    title: 'هذا الأسبوع',
    today: 'اليوم',
    logged: '{day}: سجّلت شيئًا',
    empty: '{day}: لم يُسجّل شيء',
    waterGoal: 'تحقّق هدف الماء',
    dose: 'سُجّلت الجرعة',
  },
  gym: {
    title: 'وقت الحركة؟',
    chip: 'التدريب',
    body: 'جلسة تدريب قصيرة تناسب يومك.',
    week: '{count, plural, one {جلسة تدريب واحدة هذا الأسبوع} two {جلستا تدريب هذا الأسبوع} few {# جلسات تدريب هذا الأسبوع} many {# جلسة تدريب هذا الأسبوع} other {# جلسة تدريب هذا الأسبوع}}',
  },
  garden: {
    open: 'حديقة زيزو',
    waiting:
      '{count, plural, one {ورقة واحدة في الحديقة} two {ورقتان في الحديقة} few {# أوراق في الحديقة} many {# ورقة في الحديقة} other {# ورقة في الحديقة}}',
    thirsty:
      '{count, plural, one {مكان واحد في الحديقة ينتظر السقي} two {مكانان في الحديقة ينتظران السقي} few {# أماكن في الحديقة تنتظر السقي} many {# مكانًا في الحديقة ينتظر السقي} other {# مكان في الحديقة ينتظر السقي}}',
  },
  firstSteps: {
    title: 'خطواتك الأولى مع زيزو',
    close: 'إغلاق الخطوات الأولى',
    water: 'سجّل كوب ماء',
    feeling: 'أخبر زيزو بما تشعر به',
    garden: 'زُر حديقة زيزو',
  },
});
