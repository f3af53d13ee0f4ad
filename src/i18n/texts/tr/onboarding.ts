import { translation } from '../translation';

export const onboarding = translation('onboarding', {
  hello: {
    brand: 'zelmo',
    short: {
      en: 'EN',
      fa: 'فا',
      ar: 'ع',
      tr: 'TR',
    },
    switchLanguage: 'Dili değiştir: {name}',
    bubble: 'Merhaba! Ben Zizu',
    title: 'GLP-1 sürecinde yol arkadaşın',
    body: 'Önce seni tanıyayım ki hatırlatıcıların ve kayıtların günlerine uysun.',
    start: 'Başlayalım',
    haveAccount: 'Zaten hesabım var',
  },
  promise: {
    title: 'Başlamadan önce sana sözlerim var',
    lead: 'Ben bir yol arkadaşıyım, doktorunun yerini tutmam.',
    items: {
      dose: {
        title: 'Dozunu ben belirlemem',
        body: 'İlacın, dozun ve kullanım zamanın doktorunun yazdığı gibidir. Ben hatırlatırım ve kaydını tutarım.',
      },
      doctor: {
        title: 'Ciddi belirtiler doktorunun işi',
        body: 'Bir şey sana ciddi geliyorsa doktorunu ya da acil yardım hattını ara. Ben tanı koymam.',
      },
      data: {
        title: 'Verilerin sana ait',
        body: 'Sen izin vermeden onları kimseyle paylaşmam, bir doktorla bile.',
      },
      judgement: {
        title: 'Yargılamak yok',
        body: 'Bu yolda inişler de var, çıkışlar da. Seni asla kimseyle kıyaslamam.',
      },
    },
    adult: '18 yaşımı doldurdum',
    adultHint: 'Zelmo yetişkinler içindir: devam etmek için bunu aç.',
    accept: 'Anlaştık, tanışalım',
  },
  knowYou: {
    zizu: 'Zizu',
    status: 'tanışıyoruz · yaklaşık bir dakika',
    wakeQuestion: 'Tanıştığımıza sevindim! Genelde kaçta uyanırsın?',
    wake: {
      early: '6 – 7 arası',
      mid: '7 – 8 arası',
      late: '8’den sonra',
    },
    wakeMissing: 'Ne zaman uyandığını seç',
    medQuestion: 'Doktorun sana hangi ilacı yazdı? Hatırlatıcılarını ona göre kurabilirim.',
    med: {
      pen: {
        title: 'Haftalık enjeksiyon kalemi',
        body: 'Tirzepatid veya semaglutid gibi, haftada bir',
      },
      pill: {
        title: 'Günlük tablet',
        body: 'Ağızdan alınan semaglutid gibi, her gün',
      },
      none: {
        title: 'Henüz yok, doktorumla karar veriyoruz',
        body: 'İlaç kullanmasan da yanındayım',
      },
    },
    write: 'Ya da adını yaz…',
    wakeThanks: 'Harika, teşekkürler! Sırada ilacın var.',
    nameQuestion: 'Merhaba! Ben Zizu. Sana nasıl hitap edeyim?',
    namePlaceholder: 'Adın (isteğe bağlı)',
    wakeQuestionPerson: 'Tanıştığımıza sevindim, {person}! Genelde kaçta uyanırsın?',
  },
  permissions: {
    title: 'İzinler, yalnızca istersen',
    lead: 'Bunu istediğin zaman tarayıcının ya da telefonunun ayarlarından değiştirebilirsin.',
    notifications: {
      title: 'Bildirimler',
      body: 'Dozun, suyun ve öğünlerin için hatırlatıcılar. Zelmo kapalıyken internet gerekir.',
      denied:
        'Zelmo bildirimleri kapalı. Tarayıcının ya da telefonunun ayarlarından izin verebilirsin.',
    },
    health: {
      title: 'Telefondaki sağlık verileri',
      body: 'Apple Health veya Health Connect’teki uyku kayıtların',
    },
    note: 'Uygulamayı kullanmak için bu şart değil.',
    later: 'Daha sonra',
  },
  prescribed: {
    title: 'Kalem mi, tablet mi?',
  },
});
