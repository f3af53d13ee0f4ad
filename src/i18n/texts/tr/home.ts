import { translation } from '../translation';

export const home = translation('home', {
  title: 'Ana sayfa',
  openSettings: 'Ayarlar',
  when: {
    today: 'Bugün, {time}',
    tomorrow: 'Yarın, {time}',
    other: '{weekday}, {time}',
    date: '{date}, {time}',
  },
  heroDate: '{date} · {medication}',
  cycleDay: 'Gün {day} / {length}',
  week: 'Tedavinin {week}. haftası',
  companion: {
    open: 'Zizu’yu ziyaret et',
  },
  breathe: {
    kicker: 'Derin bir nefes',
    title: 'Bir dakikalık huzur',
    rhythm: '{inhale} al, {hold} tut, {exhale} ver',
    cta: 'Zizu ile nefes al',
  },
  more: 'Diğer',
  rows: {
    history: {
      title: 'Doz geçmişi',
      subtitle: 'Kaydettiğin tüm dozlar',
    },
    badges: {
      subtitle: 'Kazandıkların',
    },
    share: {
      subtitle: 'Yalnızca yol arkadaşın, sağlık verisi yok',
    },
  },
  disclaimer:
    'Zelmo takip ve hatırlatma içindir, tıbbi tavsiye vermez. İlacını her zaman doktorunun yazdığı şekilde kullan.',
  greetings: {
    morning: 'Günaydın',
    noon: 'İyi günler',
    evening: 'İyi akşamlar',
    night: 'İyi akşamlar',
  },
  dateWeek: '{date} · {week}. hafta',
  zizu: {
    label: 'Zizu · şimdi',
    water: {
      title: 'Bir bardak su içsek mi?',
      drank: 'Bir bardak içtim',
      since: 'Son bardağının üzerinden {hours, plural, one {# saat} other {# saat}} geçti.',
      first: 'Bugünün ilk bardağına ne dersin?',
    },
    later: 'Daha sonra',
    hello: {
      title: 'Yanındayım.',
      body: 'Bugün küçük bir şey kaydet ya da bahçeme uğra.',
    },
    drank: {
      title: 'Oh, mis gibi!',
      body: 'Bugün {count, plural, one {# bardak} other {# bardak}} oldu. Afiyet olsun!',
      goal: 'Bugün {glasses} bardak oldu, hedefin {goal}. Afiyet olsun!',
      cta: 'Su kayıtları',
    },
    hungry: {
      breakfast: 'Kahvaltı vakti mi?',
      lunch: 'Öğle yemeği vakti mi?',
      dinner: 'Akşam yemeği vakti mi?',
      snack: 'Ara öğün vakti mi?',
      body: 'Zizu’nun karnı gurulduyor. Sen de bir şey yiyor musun? Hadi kaydedelim.',
      log: 'Kaydet',
    },
    rest: {
      title: 'Bir dakika nefeslenelim mi?',
      body: 'Yavaşça al, yavaşça ver. Zizu seninle nefes alıyor.',
      cta: 'Nefes al',
    },
    bedtime: {
      title: 'Yatma vakti yaklaşıyor',
      body: 'Zizu uykuya hazırlanıyor. Yatma saatin {time}.',
      asleepTitle: 'İyi uykular',
      asleepBody: 'Zizu dinleniyor. Uyandığında görüşürüz.',
      cta: 'Uyku',
    },
  },
  glance: {
    title: 'Bir bakışta günün',
    water: 'Su',
    protein: 'Protein',
    sleep: 'Uyku',
    glasses: '{count, plural, one {# bardak} other {# bardak}}',
    of: 'Hedef: {goal}',
    noGoal: 'Hedef yok',
    grams: '{grams} g',
    eaten: 'Bugün yediğin',
    none: 'Kayıt yok',
    lastNight: 'Dün gece',
    mealCount: '{count, plural, one {# öğün} other {# öğün}}',
    today: 'Bugün',
    food: 'Yemek',
  },
  left: {
    hours: 'saat kaldı',
    days: '{count, plural, one {gün kaldı} other {gün kaldı}}',
    now: 'Şimdi',
  },
  mood: {
    title: 'Bugün nasılsın?',
    history: 'Geçmiş',
    historyLabel: 'Tüm durum kayıtlarını gör',
  },
  thisWeek: {
    title: 'Bu hafta',
    today: 'Bugün',
    logged: '{day}: kayıt var',
    empty: '{day}: kayıt yok',
    waterGoal: 'Su hedefine ulaşıldı',
    dose: 'Doz kaydedildi',
  },
  gym: {
    title: 'Biraz hareket edelim mi?',
    chip: 'Spor',
    body: 'Gününe uyan kısa bir antrenman.',
    week: '{count, plural, one {Bu hafta # antrenman} other {Bu hafta # antrenman}}',
  },
  garden: {
    open: 'Zizu’nun bahçesi',
    waiting: '{count, plural, one {Bahçede # yaprak var} other {Bahçede # yaprak var}}',
    thirsty: '{count, plural, one {Bahçede # köşe susadı} other {Bahçede # köşe susadı}}',
  },
  firstSteps: {
    title: 'Zizu ile ilk adımların',
    close: 'İlk adımları kapat',
    water: 'Bir bardak su kaydet',
    feeling: 'Zizu’ya nasıl hissettiğini söyle',
    garden: 'Zizu’nun bahçesini ziyaret et',
  },
});
