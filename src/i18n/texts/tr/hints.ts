import { translation } from '../translation';

export const hints = translation('hints', {
  card: {
    title: 'Zizu’nun bugünkü ipucu',
    ai: 'AI',
    note: 'Yalnızca genel bilgidir; doktor önerisi veya tıbbi tavsiye değildir.',
    personal: 'Yapay zekâ ile kişiselleştir',
    more: 'Zizu’dan daha fazlası',
    charts: 'Grafikler ve hedef eğilimi',
    meals: 'Bugünün öğün fikirleri',
    workout: 'Bugünün antrenman fikri',
  },
  prewritten: {
    smallMeals: 'Yavaş yenen küçük tabaklar, çoğu zaman büyük bir öğünden daha iyi gelir.',
    gentleProtein:
      'Yoğurt, yumurta, balık veya mercimek: hafif protein, iştahın az olduğu günlerde bile kolay yenir.',
    sipWater: 'Yanında bir bardak bulundur, öğün aralarında yudumla. Küçük yudumlar da sayılır.',
    proteinFiber: 'Proteinin yanına biraz sebze veya bakliyat koy. Miden sana teşekkür edebilir.',
    shortWalk: 'Yemekten sonra kısa bir yürüyüş iyi gelebilir. On rahat dakika yeter.',
    breathe: 'Sakin bir dakika ayıralım mı? Yavaşça nefes al, daha da yavaş ver.',
    lightDinner:
      'Daha hafif bir akşam yemeği ve yatmadan önce küçük bir mola, geceyi daha rahat geçirmeni sağlayabilir.',
    stretch: 'Yukarı uzan, omuzlarını çevir, sonra bırak. Ben günde defalarca gerinirim!',
    slowBites: 'Lokmalar arasında çatalını bırak. Acelen yok; doyduğunu daha erken fark edersin.',
    kind: 'Kendine iyi bakıyorsun ve bu her zaman kolay değil. Yanında olduğum için mutluyum.',
  },
  consent: {
    title: 'Zizu’nun yapay zekâsı: ipuçları, grafik yorumu ve öğün fikirleri',
    whatIsSent:
      'Günlük ipucu için gönderilenler: dünkü toplamların (su, öğünler, protein ve lif, en belirgin belirtilerin ve puanları, uyku süren, yatmaya yakın yenen akşam yemeği, horlamaya benzer sesler, antrenman), son dozundan bu yana geçen günler ve ilacın türü.\n\nGrafik yorumu için ayrıca kilo, kas veya yağsız kütle ve vücut yağındaki iki haftalık değişimin ile günlük protein ve su ortalaman.\n\nÖğün fikirleri için: son dozundan bu yana geçen günler, ilacın türü, dünkü protein ve lif, en belirgin belirtilerin.',
    notSent: 'Ad, not veya fotoğraf gönderilmez: ne senin adın, ne ilacının adı, ne de yediklerin.',
    toWhom:
      'Zelmo’nun sunucusuna ve ipucunu, yorumu veya öğün fikirlerini yazan bir yapay zekâ hizmetine gider.',
    howOften:
      'Günlük ipucu günde bir kez, Ana sayfa açıldığında istenir. Yorum ve öğün fikirleri yalnızca sen dokununca istenir.',
    general: 'Gelen yanıt geneldir, tıbbi tavsiye değildir ve asla dozunla ilgili değildir.',
    withdraw:
      'Sen açana kadar kapalı kalır ve istediğin zaman Ayarlar’dan kapatabilirsin. Zizu’nun kendi ipuçları her durumda kalır.',
    unavailable: 'Yapay zekâ hizmeti şu anda kullanılamıyor. Ona hiçbir şey gönderilmiyor.',
    toggle: 'Zizu’nun yapay zekâ ipuçlarına, grafik yorumuna ve öğün fikirlerine izin ver',
    signIn: 'Bunu açmak için giriş yap. Zizu’nun kendi ipuçları hesap olmadan da çalışır.',
    openSettings: 'Ayarları aç',
    version: 'Onay metni sürümü {version}',
  },
  settings: {
    label: 'Zizu’nun günlük ipucu',
    title: 'Yapay zekâ ile kişisel ipuçları',
    on: 'Açık: dünkü toplamlar günde bir kez gönderilir',
    off: 'Kapalı: Zizu kendi ipuçlarını kullanır',
  },
});
