import { translation } from '../translation';

export const sleep = translation('sleep', {
  home: {
    open: 'Uyku',
  },
  title: 'Uyku',
  intro:
    'Hafta boyunca uyku süreni ve düzenini takip etmek için uyku saatlerini kaydet. Bu bölüm yalnızca uykunu kaydetmek ve izlemek içindir.',
  add: 'Uyku ekle',
  listTitle: 'Son kayıtlar',
  empty: 'Henüz uyku kaydı yok.',
  sources: {
    manual: 'Sen ekledin',
    healthkit: 'Apple Health’ten',
    health_connect: 'Health Connect’ten',
  },
  format: {
    date: '{day} {month}',
    dateTime: '{date}, {time}',
    range: '{start} – {end}',
    duration: '{hours} {minutes}',
    hours: '{hours, plural, other {# sa}}',
    minutes: '{minutes, plural, other {# dk}}',
    quality: 'Puanın: 5 üzerinden {quality}',
  },
  row: {
    label: '{range}. {duration}. {source}',
    editHint: 'Düzenlemek için kaydı açar',
  },
  week: {
    title: 'Hafta',
    rangeInMonth: '{from} – {to} {month} {year}',
    rangeAcross: '{from} – {to} {year}',
    previous: 'Önceki hafta',
    next: 'Sonraki hafta',
    summary:
      '{count, plural, =0 {Bu 7 günde uyku kaydı yok.} other {7 günün # gecesinde uyku kaydedildi.}}',
    day: '{day}: {duration}',
    dayEmpty: '{day}: kayıt yok',
  },
  weekdays: {
    sun: 'Paz',
    mon: 'Pzt',
    tue: 'Sal',
    wed: 'Çar',
    thu: 'Per',
    fri: 'Cum',
    sat: 'Cmt',
  },
  entry: {
    title: 'Uyku ekle',
    editTitle: 'Uykuyu düzenle',
    start: 'Yatma saati',
    end: 'Uyanma saati',
    now: 'Şimdi',
    quality: 'Nasıl geçti? (isteğe bağlı)',
    qualityHint: '1 ile 5 arasında kendi puanın.',
    qualityNone: 'Puan yok',
    notes: 'Notlar (isteğe bağlı)',
    save: 'Kaydet',
    delete: 'Kaydı sil',
    deleteTitle: 'Bu kayıt silinsin mi?',
    deleteBody: 'Tüm cihazlarında bu uygulamadan silinir.',
    cancel: 'Vazgeç',
    deleteConfirm: 'Sil',
    notFound: 'Bu kayıt artık yok.',
    setStart: 'Yatma saatini seç',
    startUnset: 'Henüz seçilmedi',
    lead: 'Uyandığın sabahı seç, sonra yatma ve uyanma saatini kaydırarak ayarla.',
    morning: 'Uyandığın gün',
    length: 'Uyku süresi: {duration}',
    likeLast: 'Öncekiyle aynı: {bed} → {wake}',
  },
  errors: {
    start: 'Yatma saatini seç.',
    end: 'Uyanma saatini seç.',
    order: 'Uyanma saati, uykuya daldığın saatten sonra olmalı.',
    span: 'Bir uyku kaydı en fazla 24 saat olabilir.',
    quality: '1 ile 5 arasında bir puan seç ya da puansız bırak.',
    notes: 'Notlar en fazla 500 karakter olabilir.',
  },
  health: {
    rationale:
      'Uygulama, uyku saatlerini {platform} üzerinden okuyup burada kendi kayıtlarının yanında gösterebilir. Yalnızca uykuyu okur, hiçbir şey yazmaz. Aktarılan geceler hesabınla eşitlenmez. Zizu’nun yapay zekâ ipuçları ya da yapay zekâ koçu için izin verirsen yalnızca uyku süren gönderilir.',
    connect: '{platform} bağlantısı kur',
    toggle: 'Uykuyu {platform} üzerinden aktar',
    toggleHint:
      'Bunu kapatırsan aktarılan geceler bu uygulamadan silinir. {platform} içinde hiçbir şey değişmez.',
    refreshing: 'Uyku okunuyor: {platform}…',
    denied: '{platform} erişimine izin verilmedi. Sorun değil: uykunu kendin ekleyebilirsin.',
    revoked: '{platform} erişimi kapatıldığı için aktarılan geceler bu uygulamadan silindi.',
    failed: '{platform} şu anda okunamadı. Uygulamayı bir sonraki açışında yeniden denenecek.',
    unavailable: 'Zelmo bu cihazda {platform} verilerini okuyamıyor. Uykunu kendin ekleyebilirsin.',
    needsUpdate:
      'Uykuyu aktarmak için Health Connect’i yükle veya güncelle. Bu arada uykunu kendin ekleyebilirsin.',
    manage: 'Erişimi yönet: {platform}',
    iosAccess: 'Erişimi istediğin zaman Health uygulamasından değiştirebilirsin.',
    platforms: {
      healthkit: 'Apple Health',
      health_connect: 'Health Connect',
    },
  },
  sounds: {
    title: 'Gece sesleri',
    beta: 'Beta',
    intro:
      'Zelmo sen uyurken bu telefonla odayı dinleyip horlama veya konuşma gibi öne çıkan sesleri not edebilir.',
    points: {
      times: 'Ses kaydı tutulmaz: yalnızca her sesin ne zaman başlayıp bittiği saklanır.',
      phone:
        'Hiçbir şey bu telefondan çıkmaz; Zizu’nun yapay zekâ ipuçlarını açarsan yalnızca ses olup olmadığı gönderilir.',
      others: 'Odadaki diğer kişilerin sesi de duyulur.',
      charge: 'Telefonu yatağının yakınında, şarjda tut.',
    },
    start: 'Dinlemeyi başlat',
    stop: 'Dinlemeyi durdur',
    listening: 'Dinliyor',
    listeningSince: '{time} saatinden beri dinliyor',
    listeningHint:
      'Zelmo’yu açık tut ve telefonu yüzüstü bırak; kilitlersen dinleme sona erebilir. 14 saat sonra kendiliğinden durur.',
    denied:
      'Zelmo’nun dinlemesi için mikrofon gerekiyor. Tarayıcının site ayarlarından izin verebilirsin.',
    failed: 'Dinleme başlatılamadı. Zelmo açıkken tekrar dene.',
    none: 'Öne çıkan ses yok',
    counts: '{count, plural, one {# ses} other {# ses}}, toplam {minutes} dk',
    forget: 'Bu geceyi sil',
  },
});
