import { translation } from '../translation';

export const hydration = translation('hydration', {
  home: {
    open: 'الماء',
  },
  title: 'الماء والمشروبات',
  intro: 'حتى الرشفات الصغيرة تُحتسب.',
  amount: {
    ml: '{amount} mL',
    oz: '{amount} oz',
  },
  unitName: {
    ml: 'mL',
    oz: 'oz',
  },
  today: {
    total: '{amount} اليوم',
    ringLabel: 'اليوم: {amount}. هدفك: {goal}.',
    goal: 'هدفك: {goal}',
    glasses: 'متابعة الأكواب: {amount} اليوم',
    ofGlasses:
      '{count, plural, one {من كوب واحد} two {من كوبين} few {من # أكواب} many {من # كوبًا} other {من # كوب}}',
    glassUnit:
      '{count, plural, one {كوب اليوم} two {أكواب اليوم} few {أكواب اليوم} other {من الأكواب اليوم}}',
  },
  quick: {
    title: 'إضافة سريعة',
    sip: 'رشفة',
    glass: 'كوب',
    bottle: 'زجاجة',
    large: 'كبيرة',
    a11y: 'إضافة {name}، {amount}',
  },
  custom: {
    title: 'كمية أخرى',
    addAmount: 'إضافة {amount}',
  },
  undo: {
    action: 'تراجع عن الأخير',
    done: 'أُزيل آخر إدخال.',
  },
  entries: {
    title: 'إدخالات اليوم',
    empty: 'لم يُسجّل شيء اليوم بعد.',
    row: '{time} · ماء · {amount}',
    rowDrink: '{time} · {drink} · {amount}',
  },
  history: {
    title: 'حسب اليوم',
    empty: 'لا توجد أيام أخرى بعد.',
    onlyEarlier: 'لا مشروبات في الأيام الـ30 قبل اليوم. الأيام الأقدم محفوظة.',
    row: '{date}: {amount}',
  },
  settings: {
    title: 'التغذية والماء',
    waterUnit: 'وحدة الماء',
    ml: 'مليلتر (mL)',
    oz: 'أونصة (oz)',
    energyUnit: 'وحدة الطاقة',
    kcal: 'كيلوكالوري (kcal)',
    kj: 'كيلوجول (kJ)',
    goalPicker: 'هدف الماء اليومي',
    goalHint:
      'هدف تختاره بنفسك. تمتلئ الحلقة في شاشة الماء كلما سجّلت؛ ولا يحدث شيء إن سجّلت أقل أو أكثر.',
    goalSave: 'حفظ الهدف',
    goalClear: 'إزالة الهدف',
    goalCurrent: 'الهدف الحالي: {goal}',
    goalNone: 'لا هدف محدّد.',
  },
  drankGlass: 'شربت كوبًا',
  drinkLabel: 'ماذا شربت؟',
  drankGlassOf: 'شربت كوب {drink}',
  percent: '{percent}%',
  drinks: {
    water: 'ماء',
    tea: 'شاي',
    coffee: 'قهوة',
    milk: 'حليب',
    doogh: 'عيران',
    juice: 'عصير',
    soda: 'مشروب غازي',
    sparkling: 'مياه فوّارة',
    other: 'مشروب آخر',
  },
  stats: {
    today: 'اليوم',
    noGoal: 'لا هدف محدّد',
    last: 'آخر مشروب',
    none: '—',
    lastNote: '{drink} · {amount}',
    lastEmpty: 'لم يُسجّل شيء اليوم بعد',
  },
  week: {
    title: 'هذا الأسبوع',
  },
  trend: {
    title: 'الاتجاه خلال 7 أيام',
    average: 'متوسط الأيام المسجّلة: {amount}',
    goalDays: 'تحقّق الهدف في {count} من 7 أيام',
    a11y: 'آخر سبعة أيام. متوسط الأيام المسجّلة {average}.',
  },
  mix: {
    title: 'المشروبات في 7 أيام',
    empty: 'لم يُسجّل شيء هذا الأسبوع بعد.',
    total: 'في 7 أيام',
    note: 'يُحسب كل مشروب بحجمه كاملًا.',
    a11y: '{drink}: {amount}، {percent}%',
  },
  heat: {
    title: 'آخر خمسة أسابيع',
    a11y: 'آخر خمسة أسابيع، يومًا بيوم',
    note: 'كلما كان لون المربع أقوى، كان ما شربته في ذلك اليوم أكثر.',
    noteGoal: 'كلما كان لون المربع أقوى، كنت أقرب إلى هدفك؛ وعلامة الصح تعني أنك بلغته.',
  },
});
