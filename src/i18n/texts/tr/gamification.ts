import { translation } from '../translation';

export const gamification = translation('gamification', {
  badges: {
    title: 'Rozetler',
    open: 'Rozetler',
    earned: '{n, plural, =0 {Kazanılan} other {Kazanılan (#)}}',
    comingUp: 'Sıradakiler',
    earnedOn: 'Kazanıldı: {date}',
    noneEarned: 'İlk rozetin, kaydettiğin küçük şeylerle gelir.',
    emptyTitle: 'Rozetler yolda',
    emptyBody:
      'Telefonun internete bağlandıktan sonra burada görünürler. Bugünden itibaren kaydettiğin her şey sayılır.',
    longest: '{n, plural, one {En uzun seri: # gün} other {En uzun seri: # gün}}',
    streakLabel: '{n, plural, one {günlük seri} other {gün üst üste}}',
    summary:
      '{n, plural, =0 {Kendine iyi baktığın için küçük rozetler} one {# rozet kazanıldı} other {# rozet kazanıldı}}',
  },
  streak: {
    days: '{n, plural, one {# gün} other {# gün}}',
    resting: 'Bugün dinlenme günü',
    start: 'Her kayıt bir seri başlatır',
    restDays: '{n, plural, one {# yedek dinlenme günü} other {# yedek dinlenme günü}}',
    hint: 'Rozetlerini açar',
  },
  celebrate: {
    title: '{count, plural, one {Yeni rozet} other {Yeni rozetler}}',
    body: 'Küçük adımlarla kendine iyi baktığın için.',
    sticker: 'Rozet kazanıldı',
    see: 'Rozetlerimi gör',
    close: '{count, plural, one {Yeni rozeti kapat} other {Yeni rozetleri kapat}}',
  },
  criterion: {
    streak_days: '{n, plural, one {Bugün bir şey kaydet} other {# gün üst üste bir şey kaydet}}',
    weekly_streak_weeks:
      '{n, plural, one {Bu hafta bir şey kaydet} other {# hafta üst üste bir şey kaydet}}',
    active_days: '{n, plural, one {İlk kaydını yap} other {# ayrı gün bir şey kaydet}}',
    distinct_kinds_day:
      '{n, plural, one {Bir günde # tür kayıt yap} other {Bir günde # farklı tür kayıt yap}}',
    kind_days: {
      water: '{n, plural, one {İlk kez su kaydet} other {# gün su kaydet}}',
      food: '{n, plural, one {İlk kez öğün kaydet} other {# gün öğün kaydet}}',
      dose: '{n, plural, one {İlk kez doz kaydet} other {# gün doz kaydet}}',
      checkin: '{n, plural, one {İlk durum kaydını yap} other {# gün durum kaydı yap}}',
      sleep: '{n, plural, one {İlk kez uykunu kaydet} other {# gün uykunu kaydet}}',
      breathing: '{n, plural, one {İlk nefes egzersizini yap} other {# gün nefes egzersizi yap}}',
      weight: '{n, plural, one {İlk kez kilonu kaydet} other {# gün kilonu kaydet}}',
      measurement:
        '{n, plural, one {İlk kez vücut ölçünü kaydet} other {# gün vücut ölçünü kaydet}}',
      early:
        '{n, plural, one {Bir sabah saat 8.00’den önce bir şey kaydet} other {# gün saat 8.00’den önce bir şey kaydet}}',
      water_goal:
        '{n, plural, one {Bir gün kendi su hedefine ulaş} other {# gün kendi su hedefine ulaş}}',
    },
    unknown: 'Sonrası için küçük bir sürpriz',
  },
  accessory: {
    label: 'Zizu’nun aksesuarı',
    body: 'Bazı rozetler Zizu’ya takacağı bir aksesuar kazandırır.',
    none: 'Hiçbiri',
    scarf: 'Atkı',
    beanie: 'Bere',
    glasses: 'Gözlük',
    flower: 'Çiçek',
    locked: 'Henüz kazanılmadı',
    noneUnlocked: 'Henüz kazanılan aksesuar yok. İlki bir rozetle gelir.',
  },
  dev: {
    previewDrafts: 'Taslak rozetleri göster',
  },
});
