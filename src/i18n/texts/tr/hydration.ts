import { translation } from '../translation';

export const hydration = translation('hydration', {
  home: {
    open: 'Su',
  },
  title: 'Su ve içecekler',
  intro: 'Küçük yudumlar da sayılır.',
  amount: {
    ml: '{amount} mL',
    oz: '{amount} oz',
  },
  unitName: {
    ml: 'mL',
    oz: 'oz',
  },
  today: {
    total: 'Bugün {amount}',
    ringLabel: 'Bugün: {amount}. Hedefin: {goal}.',
    goal: 'Hedefin: {goal}',
    glasses: 'Bardak takibi: bugün {amount}',
    ofGlasses: '{count, plural, one {/ # bardak} other {/ # bardak}}',
    glassUnit: '{count, plural, one {bugün içilen bardak} other {bugün içilen bardak}}',
  },
  quick: {
    title: 'Hızlı ekle',
    sip: 'Yudum',
    glass: 'Bardak',
    bottle: 'Şişe',
    large: 'Büyük',
    a11y: '{name}: {amount} ekle',
  },
  custom: {
    title: 'Özel miktar',
    addAmount: '{amount} ekle',
  },
  undo: {
    action: 'Sonuncuyu geri al',
    done: 'Son kayıt kaldırıldı.',
  },
  entries: {
    title: 'Bugünün kayıtları',
    empty: 'Bugün henüz kayıt yok.',
    row: '{time} · {amount}',
    rowDrink: '{time} · {drink} · {amount}',
  },
  history: {
    title: 'Gün gün',
    empty: 'Henüz başka gün yok.',
    row: '{date}: {amount}',
  },
  settings: {
    title: 'Beslenme ve su',
    waterUnit: 'Su birimi',
    ml: 'Mililitre (mL)',
    oz: 'Ons (oz)',
    energyUnit: 'Enerji birimi',
    kcal: 'Kilokalori (kcal)',
    kj: 'Kilojul (kJ)',
    goalPicker: 'Günlük su hedefi',
    goalHint:
      'Kendi seçtiğin bir hedef. Su sayfasındaki halka, kaydettikçe dolar; daha az ya da daha çok kaydedersen hiçbir şey olmaz.',
    goalSave: 'Hedefi kaydet',
    goalClear: 'Hedefi kaldır',
    goalCurrent: 'Şu anki hedef: {goal}',
    goalNone: 'Hedef belirlenmedi.',
  },
  drankGlass: 'Bir bardak içtim',
  drinkLabel: 'Ne içtin?',
  drankGlassOf: 'Bir bardak {drink} içtim',
  percent: '%{percent}',
  drinks: {
    water: 'Su',
    tea: 'Çay',
    coffee: 'Kahve',
    milk: 'Süt',
    doogh: 'Ayran',
    juice: 'Meyve suyu',
    soda: 'Gazlı içecek',
    sparkling: 'Maden suyu',
    other: 'Başka bir içecek',
  },
  stats: {
    today: 'Bugün',
    noGoal: 'Hedef yok',
    last: 'Son içtiğin',
    none: '—',
    lastNote: '{drink} · {amount}',
    lastEmpty: 'Bugün henüz kayıt yok',
  },
  week: {
    title: 'Bu hafta',
  },
  trend: {
    title: '7 günlük eğilim',
    average: 'Kayıtlı günlerin ortalaması: {amount}',
    goalDays: 'Hedefe ulaşılan gün: {count} / 7',
    a11y: 'Son yedi gün. Kayıtlı günlerin ortalaması: {average}.',
  },
  mix: {
    title: '7 günde içtiklerin',
    empty: 'Bu hafta henüz kayıt yok.',
    total: '7 günde',
    note: 'Her içecek kendi hacmiyle sayılır.',
    a11y: '{drink}: {amount}, %{percent}',
  },
  heat: {
    title: 'Son beş hafta',
    a11y: 'Son beş hafta, gün gün',
    note: 'Karenin rengi ne kadar yoğunsa o gün o kadar çok içmişsin demektir.',
    noteGoal:
      'Karenin rengi ne kadar yoğunsa hedefine o kadar yakınsın demektir; onay işareti hedefe ulaştığını gösterir.',
  },
});
