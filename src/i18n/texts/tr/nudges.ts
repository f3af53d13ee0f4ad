import { translation } from '../translation';

export const nudges = translation('nudges', {
  channel: {
    water: {
      name: 'Su hatırlatmaları',
      description: 'Bir bardak su vakti geldiğinde Zizu’nun hatırlatması.',
    },
    meals: {
      name: 'Öğün soruları',
      description: 'Öğün saatinden sonra, o öğün için henüz kayıt yoksa Zizu’nun sorusu.',
    },
    rest: {
      name: 'Dinlenme molaları',
      description: 'Öğleden sonra Zizu ile sakin bir mola.',
    },
    bedtime: {
      name: 'Yatma vakti',
      description: 'Yatma saatinden önce uykuya hazırlık hatırlatması.',
    },
    checkin: {
      name: 'Durum kayıtları',
      description: 'Henüz durum kaydı yapmadıysan günde bir kez.',
    },
    weight: {
      name: 'Haftalık kilo',
      description: 'Son kilo kaydından bir hafta sonra.',
    },
  },
  notification: {
    water: {
      title: 'Su molası',
      titleAgain: 'Zizu bir yudum alıyor',
      first: 'Bugünün ilk bardağına ne dersin?',
      firstAgain: 'Sen de katılır mısın? Küçük yudumlar da sayılır.',
      since:
        'Son bardağının üzerinden {hours, plural, one {# saat} other {# saat}} geçti. Şimdi bir bardak daha?',
      sinceAgain:
        'Son bardağının üzerinden {hours, plural, one {# saat} other {# saat}} geçti. Zizu’ya katılır mısın?',
    },
    meal: {
      breakfast: 'Kahvaltı nasıldı?',
      lunch: 'Öğle yemeği nasıldı?',
      dinner: 'Akşam yemeği nasıldı?',
      snack: 'Ara öğün nasıldı?',
      body0: 'Bir şey yedin mi? Kaydetmek için dokun.',
      body1: 'Küçük tabaklar da sayılır. İstediğin zaman kaydet.',
      medBreakfast:
        'Bugün kahvaltıda ne yedin? Yeterince protein aldın mı? Gel, birlikte kaydedelim.',
      medLunch:
        'Bugün öğle yemeğinde ne yedin? Yeterince protein aldın mı? Gel, birlikte kaydedelim.',
      medDinner:
        'Bugün akşam yemeğinde ne yedin? Yeterince protein aldın mı? Gel, birlikte kaydedelim.',
      medSnack: 'Ara öğünde ne yedin? Gel, birlikte kaydedelim.',
      titlePerson: '🌱 Sevgili {person}!',
    },
    rest: {
      title0: 'Sakin bir dakika',
      body0: 'Zizu ile birkaç yavaş nefes?',
      title1: 'Zizu mola veriyor',
      body1: 'Sen de kısa bir mola ister misin?',
      title2: 'Zizu ile nefes al',
      body2: 'Sakin bir dakika, ne zaman istersen.',
    },
    bedtime: {
      title0: 'Uykuya hazırlık vakti',
      body0: 'Yatma saatin {time}. Günü yavaş yavaş bitirelim mi?',
      title1: 'Zizu’nun uykusu geliyor',
      body1: 'Yatma saatin {time}. Uykuya birlikte hazırlanalım mı?',
      title2: 'Yatma vakti yaklaşıyor',
      body2: 'Daha sakin bir uyku için ekranları birazdan kapatalım mı?',
    },
    sign: '🌱 Zizu’nun aklı hep sende!',
    checkin: {
      title: '🌱 Nasıl hissettiğin benim için önemli!',
      titlePerson: '🌱 {person}, nasıl hissettiğin önemli!',
      body: 'Nasılsın? "Durum kaydı" sayfasına gel, bugün nasıl hissettiğini anlat.',
    },
    weight: {
      title: '🌱 Merhaba, nasılsın?',
      titlePerson: '🌱 Merhaba {person}, nasılsın?',
      body: 'Bugün tartılmak için güzel bir gün. Sonucu bana da söyle, eğilimine birlikte bakalım.',
    },
    comeback: {
      title: '🌱 Zizu seni düşünüyor!',
      titlePerson: '🌱 Zizu seni düşünüyor, {person}!',
      body: 'Su içmekte çok iyi gidiyordun, bu güzel alışkanlığı sürdür! Geri gelip "Su" bölümünde bir bardak kaydetmen yeter.',
    },
  },
  settings: {
    title: 'Zizu’nun hatırlatmaları',
    intro:
      'Zizu bu telefonda gününe eşlik eder ve ara sıra sana hatırlatma gönderir: günde birkaç kez, gece asla. Zelmo’nun sunucusuna hatırlatıcılarının yalnızca zamanı bildirilir, içeriği asla.',
    water: 'Su',
    waterHint:
      'Son bardağından iki saat sonra, yatmana iki saat kalana kadar. Birkaç gün su kaydı olmazsa Zizu bir kez hatırlatır.',
    meals: 'Öğünler',
    mealsHint:
      'Zizu öğün saatlerinde acıkır, kayıt yoksa sana sorar. Saatleri kendi öğün hatırlatıcıların belirler.',
    rest: 'Dinlenme',
    restHint: 'Öğleden sonra bir dakikalık sakin nefes.',
    bedtime: 'Uykuya hazırlık',
    bedtimeHint: 'Yatmadan {minutes} dakika önce bir hatırlatma.',
    wake: 'Uyanma saati',
    bed: 'Yatma saati',
    bedFromLog: 'Uyku kayıtlarından',
    bedFromWake: 'Uyanmandan {hours} saat önce',
    bedOwn: 'Uyku kayıtlarımı kullan',
    timeChange: '{label}: değiştir ({time})',
    save: 'Saati kaydet',
    cancel: 'Vazgeç',
    checkin: 'Ruh hâli ve belirti kaydı',
    checkinHint: 'Bugün durum kaydı yapmadıysan günde bir kez, yatmadan üç saat önce.',
    weight: 'Haftalık kilo',
    weightHint: 'Son kilo kaydından bir hafta sonra, sabah.',
    name: 'Zizu sana nasıl hitap etsin?',
    nameHint:
      'İsteğe bağlı. Zizu’nun mesajlarında görünür, bu telefondan yalnızca gönderdiğin davetlerle çıkar.',
    namePlaceholder: 'Adın',
  },
});
