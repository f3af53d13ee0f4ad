import { translation } from '../translation';

export const mealSuggestions = translation('mealSuggestions', {
  title: 'Zizu’nun öğün önerileri',
  suggest: 'Bugün için öğün öner',
  gate: {
    signIn:
      'Haftana uyacak şekilde Zelmo’nun yiyeceklerinden bugün için kahvaltı, öğle yemeği, akşam yemeği ve ara öğün seçebilirim. Önce Ayarlar’dan giriş yap.',
    body: 'Haftana uyacak şekilde Zelmo’nun yiyeceklerinden bugün için kahvaltı, öğle yemeği, akşam yemeği ve ara öğün seçebilirim. Bunun için yapay zekâ kullanılır ve sen izin verene kadar kapalı kalır.',
  },
  ask: {
    body: 'Bugünün öğünleri için birkaç fikir ister misin? Zizu yalnızca sen isteyince seçer.',
  },
  loading: 'Zizu yiyeceklere bakıyor…',
  nothing: {
    body: 'Şu anda önerecek bir şey yok. Bir kez daha deneyebilir ya da öğünlerini her zamanki gibi kaydedebilirsin.',
    tomorrow: 'Bugün önerecek bir şey yok. Zizu yarın yeniden bakar.',
  },
  tryAgain: 'Tekrar dene',
  result: {
    title: 'Bugünün seçimleri',
  },
  rules: {
    afterInjection: 'Enjeksiyonundan sonraki ilk günler için hafif, proteini bol seçimler.',
    steady: 'Daha uzun süre tok kalman için protein ve lif bir arada.',
  },
  card: {
    protein: '{amount} protein',
    separator: ' · ',
    openHint: 'Yiyeceği açar, porsiyonu orada değiştirebilirsin',
    add: '{food}: {meal} için ekle',
    added: '{food}: {meal} için eklendi',
  },
  foodsFailed: 'Yiyecekler yüklenemedi. Bağlantını kontrol edip tekrar dene.',
  addedNote: '{meal} için eklendi. Yemek günlüğünde değiştirebilir veya kaldırabilirsin.',
  note: 'Bunlar öneridir, plan değil. Tıbbi tavsiye değildir.',
  openDiary: 'Yemek günlüğünü aç',
});
