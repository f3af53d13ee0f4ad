import { WEB_DOMAIN } from '../hosts';
import { translation } from '../translation';

export const settings = translation('settings', {
  title: 'Ayarlar',
  companion: {
    current: '{name}',
    change: 'Yol arkadaşın',
    title: 'Yol arkadaşın',
    body: 'Zizu her kaydında yanında: su kaydedince bardağını kaldırır, öğün kaydedince tabağıyla gelir, seninle sakince nefes alır. Ana sayfada gününe eşlik eder: su vakti gelince elinde bardak vardır, öğün saatlerinde acıkır, yatma vakti yaklaşınca uykuya hazırlanır. Dozların, yediklerin ya da kilon Zizu’yu asla üzmez.',
    note: 'Zizu yalnızca bir şey kaydettiğinde tepki verir, değer ne olursa olsun hep aynı şekilde. Kayıtların ve ilerlemen sana ait.',
  },
  theme: {
    label: 'Görünüm',
    system: 'Sistemle aynı',
    light: 'Açık',
    dark: 'Koyu',
  },
  digits: {
    label: 'Rakamlar',
    persian: 'Farsça ۱۲۳',
    latin: 'Latin 123',
  },
  calendar: {
    label: 'Takvim',
    jalali: 'Hicri şemsi (Celali)',
    gregorian: 'Miladi',
    today: 'Bugün: {date}',
  },
  feedback: {
    haptics: 'Titreşim',
    sound: 'Sesler',
    confetti: 'Konfeti',
    hapticsHint:
      'Tarayıcın destekliyorsa, kayıt yaparken veya yol arkadaşınla oynarken hafif bir titreşim.',
    soundHint: 'Yol arkadaşının küçük sesleri.',
    confettiHint: 'Yeni bir rozet kazandığında küçük bir kutlama.',
  },
  about: {
    label: 'Hakkında',
    version: `${WEB_DOMAIN} · sürüm {version}`,
    server: 'Sunucu sürümü {version}',
  },
  groups: {
    languageCalendar: 'Dil ve takvim',
    options: 'Seçenekler',
  },
  personal: {
    title: 'Kişisel bilgiler',
    subtitle: 'Boy, hedef kilo ve birimler',
  },
  sources: {
    title: 'Tıbbi kaynaklar',
    subtitle: 'Tahminlerin dayandığı, yayımlanmış kaynaklar',
  },
  medications: {
    title: 'İlaçlar ve doz planı',
    subtitle: 'İlaçların, dozların ve hatırlatma saatlerin',
  },
  promises: {
    title: 'Zizu’nun asla yapmadıkları',
    dose: 'İlacını veya dozunu değiştirmek; sana bir ilaca başla ya da ilacı bırak demek.',
    diagnose: 'Tanı koymak; Zizu belirtilerini yalnızca senin ve doktorun için saklar.',
    share: 'Senin onayın olmadan sağlık verilerini biriyle paylaşmak.',
    compare: 'Seni biriyle kıyaslamak ya da azarlamak.',
  },
  dataSources: {
    title: 'Veri kaynakları ve lisanslar',
    subtitle: 'Besin değerleri ve egzersizler nereden geliyor',
    intro:
      'Zelmo’nun besin değerleri ve egzersizleri bu kaynaklardan gelir. Uygulamadaki her yiyecekte hangi kaynağın kullanıldığı yazar.',
    usda: {
      name: 'USDA Standart Referans, 28. sürüm',
      use: 'Temel malzemelerin (pirinç, et, süt, yağlar, meyve, sebze…) ve hazır yiyeceklerin enerjisi, makro besinleri, vitaminleri, mineralleri ve eser elementleri; Zelmo’nun sunucusunda. ABD Tarım Bakanlığı, Tarımsal Araştırma Servisi, 28. sürüm (2015).',
      licence: 'Kamu malı (CC0 1.0)',
    },
    recipes: {
      name: 'Zelmo bölge mutfağı tarifleri',
      use: 'İran, Arap ve Türk yemekleri, ekmekleri ve garnitürleri (çelo, gorme sabzi, sengek, kabse, mercimek çorbası…): USDA malzemelerinden yapılmış tipik ev tarifleri ya da en yakın USDA yiyeceği. Tahminidir, bir diyetisyen tarafından incelenmemiştir.',
      licence: 'Zelmo; değerler USDA’dan (CC0)',
    },
    cafe: {
      name: 'Zelmo kafe tarifleri',
      use: 'Genel kafe içecekleri, şurupları ve hamur işleri (latte, mocha, bir pompa şurup, bir dilim pasta…): USDA malzemelerinden tarifler. Hiçbir kafe zincirinin verisi kullanılmaz. Tahminidir, bir diyetisyen tarafından incelenmemiştir.',
      licence: 'Zelmo; değerler USDA’dan (CC0)',
    },
    off: {
      name: 'Open Food Facts',
      use: 'Barkod ve İngilizce arama ile paketli ürünler: adlar, besin ögeleri ve ürün fotoğrafları. Barkodları ve fotoğrafları telefonun doğrudan oradan alır; aramalar Zelmo’nun sunucusundan geçer.',
      licence: 'Veriler ODbL, fotoğraflar CC BY-SA; Open Food Facts gönüllülerinden',
    },
    fda: {
      name: 'FDA günlük değerleri',
      use: 'Öğün analizinin karşılaştırma yaptığı günlük değerler (yetişkinler ile 4 yaş ve üzeri çocuklar için), ABD Federal Düzenlemeler Kodu, 21 CFR 101.9.',
      licence: 'ABD hükûmetinin çalışması, kamu malı',
    },
    ai: {
      name: 'Yapay zekâ ile fotoğraf tahmini',
      use: 'İzin verdiğinde fotoğrafın ve yemeğin adı, yiyeceklerin ve porsiyonların listelenmesi için Zelmo’nun sunucusuna ve bir yapay zekâ hizmetine gider; tahmin bitince fotoğraf Zelmo’nun sunucusundan silinir.',
      licence: 'Tahmindir; her yiyeceği sen gözden geçirirsin',
    },
    open: '{name} sayfasını aç',
    disclaimer:
      'Zelmo’daki tüm besin değerleri, analizler ve özetler tahmindir; yalnızca genel sağlıklı yaşam ve bilgi amaçlıdır. Tıbbi tavsiye, tanı, tedavi veya klinik beslenme tedavisi değildir. Beslenmen ve ilacın hakkında doktoruna veya diyetisyenine danış.',
    repdb: {
      name: 'Fiziksel Aktivite Derlemesi (Compendium)',
      use: 'Egzersizler, adımları ve görselleri Zelmo’ya aittir. Antrenmanın kalori tahmininde kullanılan enerji değerleri (MET) Fiziksel Aktivite Derlemesi’nden alınmıştır.',
      licence: 'Yayımlanmış değerler, kaynak gösterilerek kullanılır',
    },
  },
  garden: {
    label: 'Zizu’nun bahçesi',
    open: 'Bitkiler kaydettiklerinle büyür',
    wilting: 'Bitkiler solabilir',
    wiltingHint:
      'Bir köşenin kaydı birkaç gün eksik kalırsa bitkileri boynunu büker, tek kayıtla yeniden canlanır. Bunu kapatırsan bahçe yalnızca büyür.',
  },
  sections: {
    reminders: {
      title: 'Hatırlatıcılar ve mesajlar',
      subtitle: 'Doz hatırlatıcıları, Zizu’nun hatırlatmaları, bildirimler',
    },
    nutrition: {
      title: 'Beslenme ve su',
      subtitle: 'Öğün hatırlatıcıları, birimler ve su hedefi',
    },
    garden: {
      title: 'Zizu’nun bahçesi',
      subtitle: 'Bahçe ve solma',
    },
    appearance: {
      title: 'Görünüm ve dil',
      subtitle: 'Tema, dil, takvim, titreşim ve ses',
    },
    about: {
      title: 'Hakkında ve kaynaklar',
      subtitle: 'Kaynaklar ve Zizu’nun asla yapmadıkları',
    },
    label: 'Uygulama ayarları',
  },
});
