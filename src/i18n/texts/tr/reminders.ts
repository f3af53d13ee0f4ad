import { translation } from '../translation';

export const reminders = translation('reminders', {
  notification: {
    title: 'Doz zamanı',
    titleNamed: '{name} zamanı',
    body: 'Kaydetmek için uygulamayı aç.',
  },
  action: {
    logDose: 'Doz kaydet',
  },
  channel: {
    name: 'Doz hatırlatıcıları',
    description: 'Planladığın saatlerde gelen hatırlatıcılar.',
  },
  permission: {
    title: 'Hatırlatıcılar',
    body: 'Uygulamanın sana belirlediğin saatlerde hatırlatabilmesi için bildirimlere izin ver. Sen açmadıkça hatırlatıcılarda ilacının adı görünmez.',
    allow: 'Bildirimlere izin ver',
    granted: 'Bildirimler açık.',
    denied:
      'Bildirimler kapalı, doz hatırlatıcıların da. Tarayıcının site ayarlarından ya da telefonunun ayarlarından açabilirsin.',
    homeScreen:
      'Hatırlatıcılar ancak Zelmo Ana Ekran’ındayken gelir. Safari’de paylaşma menüsünü aç (••• altında olabilir) ve “Ana Ekrana Ekle”ye kadar kaydır. Sonra orada da giriş yaparsan kayıtların da gelir.',
    serverKnows:
      'Zelmo’nun sunucusuna hatırlatıcılarının yalnızca zamanı bildirilir, içeriği asla.',
    notNow: 'Şimdi değil',
    label: 'Bildirimler',
  },
  exactAlarm: {
    title: 'Tam zamanında hatırlatıcılar',
    whileClosed:
      'Telefon çevrimiçi olduğu sürece hatırlatıcılar Zelmo kapalıyken de gelir. Çevrimdışıyken gecikirler.',
    onlyWhileOpen:
      'Hatırlatıcılar yalnızca Zelmo açıkken gelir. Dozun için telefonunda bir alarm kur.',
  },
  settings: {
    title: 'Hatırlatıcılar',
    liveActivity: 'Kilit ekranında sonraki doza geri sayım',
    liveActivityHint: 'Doza 12 saat veya daha az kaldığında Canlı Etkinlik olarak görünür.',
    timeSensitive: 'Zamana duyarlı hatırlatıcılar',
    timeSensitiveHint: 'Hatırlatıcılar, izin verdiğin Odak modlarında da görünür.',
    doseReminders: 'Doz hatırlatıcıları',
    doseRemindersHint: 'Her ilacın doz planında ayarlanır',
    followUp: 'Doz hatırlatıcısından sonra Zizu’nun ikinci sorusu',
    followUpHint:
      'Hatırlatıcıdan iki saat sonra doz hâlâ kaydedilmemişse Zizu bir kez daha sorar. Gece asla sormaz (22.00 ile 08.00 arası).',
  },
  zizu: {
    title: '🌱 Merhaba! Doz zamanı',
    titlePerson: '🌱 Merhaba {person}!',
    followUpTitle: '🌱 Nasılsın?',
    followUpTitlePerson: '🌱 {person}, nasılsın?',
    due: 'Bugün doz günün, unutma! Dozunu alınca birlikte kaydedelim, nasıl hissettiğini de anlat.',
    first:
      'Bugün benimle ilk doz günün! Sonrasında "Doz kaydet" sayfasına gel, nasıl geçtiğini anlat.',
    followUp: 'Bugün doz günündü! Dozunu aldın mı? Aldıysan birlikte kaydedelim.',
    nextDay: 'Dün doz günündü! Dozunu aldın mı? Aldıysan birlikte kaydedelim.',
    dueNamed: {
      injectable:
        'Bugün {medication} enjeksiyonunu unutma! Yapınca birlikte kaydedelim, nasıl hissettiğini de anlat.',
      oral: 'Bugün {medication} almayı unutma! Alınca birlikte kaydedelim, nasıl hissettiğini de anlat.',
    },
    firstNamed: {
      injectable:
        'Bugün benimle ilk {medication} günün! Sonrasında "Doz kaydet" sayfasına gel; nasıl geçtiğini ve enjeksiyonu nereye yaptığını anlat.',
      oral: 'Bugün benimle ilk {medication} günün! Sonrasında "Doz kaydet" sayfasına gel, nasıl geçtiğini anlat.',
    },
    siteNamed:
      'Bugün {medication} günü. Geçen sefer enjeksiyonu {site} yapmıştın; bu kez başka bir yer seç! Sonra kaydet ki nasıl hissettiğini bileyim.',
    followUpNamed: 'Bugün {medication} günüydü! Dozunu aldın mı? Aldıysan birlikte kaydedelim.',
    nextDayNamed: 'Dün {medication} günüydü! Dozunu aldın mı? Aldıysan birlikte kaydedelim.',
    sites: {
      abdomen_left: 'karnının sol tarafına',
      abdomen_right: 'karnının sağ tarafına',
      thigh_left: 'sol uyluğuna',
      thigh_right: 'sağ uyluğuna',
      arm_left: 'sol koluna',
      arm_right: 'sağ koluna',
    },
    last: '🌱 Zelmo’yu açana kadar bu son hatırlatıcı.',
    sign: '🌱 Zizu sana göz kulak oluyor!',
    signFollowUp: '🌱 Zizu seni seviyor 💚',
  },
});
