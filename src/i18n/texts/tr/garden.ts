import { translation } from '../translation';

export const garden = translation('garden', {
  lawn: 'Bahçe. Nasıl büyüdüğünü görmek için bir köşeye dokun.',
  zizu: 'Zizu. Merhaba demek için dokun.',
  hello: 'Bahçeye hoş geldin!',
  hint: 'Nasıl büyüdüğünü görmek için bir köşeye dokun. Çimlere dokun, Zizu gezsin.',
  leaves: '{count, plural, one {# yaprak} other {# yaprak}}',
  leavesWaiting:
    '{count, plural, one {# yeni yaprak seni bekliyor} other {# yeni yaprak seni bekliyor}}',
  growing: '{days} kayıtlı gün · aşama {stage} / {stages} · büyümesine {missing} gün kaldı',
  grown: '{days} kayıtlı gün · tamamen büyüdü',
  nextGift: 'Sonraki hediye: {gift}',
  giftProgress: '{have} / {need} yaprak',
  allGifts: 'Bütün hediyeler bahçede.',
  gifts: {
    bench: 'ahşap bir bank',
    lantern: 'bir fener',
    birdhouse: 'bir kuş evi',
    butterflies: 'kelebekler',
    swing: 'bir salıncak',
    fountain: 'bir fıskiye',
  },
  places: {
    water: {
      title: 'Gölet',
      empty: 'Gölet, bir içecek kaydettiğinde dolar.',
      cta: 'Bir bardak su içtim',
    },
    food: {
      title: 'Sebze bahçesi',
      empty: 'Bir öğün kaydettiğinde burada sebzeler büyür.',
      cta: 'Yemek kaydet',
    },
    dose: {
      title: 'Ayçiçekleri',
      empty: 'Bir doz kaydettiğinde burada ayçiçekleri büyür.',
      cta: 'Doz kaydet',
    },
    checkin: {
      title: 'Çiçekler',
      empty: 'Nasıl hissettiğini kaydettiğinde burada çiçekler açar.',
      cta: 'Durumumu kaydet',
    },
    sleep: {
      title: 'Hamak',
      empty: 'Uykunu kaydettiğinde buraya bir hamak kurulur.',
      cta: 'Uyku kaydet',
    },
    workout: {
      title: 'Ağaç',
      empty: 'Bir antrenmanı bitirdiğinde burada bir ağaç büyür.',
      cta: 'Antrenman yapalım',
    },
    weight: {
      title: 'Taşlar',
      empty: 'Kilonu kaydettiğinde, kaç olursa olsun, buraya taşlar döşenir.',
      cta: 'Kilo kaydet',
    },
  },
  hint3d:
    'Bir köşeye dokun, Zizu oraya yürüsün. Etrafa bakmak için yana sürükle, iki parmakla yakınlaş.',
  loading: 'Zizu bahçeyi açıyor…',
  thirsty:
    '{count, plural, one {Bahçede # köşe ilgi bekliyor} other {Bahçede # köşe ilgi bekliyor}}',
  thirstyHint:
    'Tek kayıt bir köşeyi canlandırır. Neye ihtiyacı olduğunu görmek için bir köşeye dokun.',
  wilt: {
    drooping: 'Biraz yorgun görünüyor. Tek kayıtla yeniden canlanır.',
    wilted: 'Soldu ama hiçbir şey kaybolmadı. Tek kayıtla eski hâline döner.',
  },
});
