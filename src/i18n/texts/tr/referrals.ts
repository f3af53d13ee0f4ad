import { translation } from '../translation';

export const referrals = translation('referrals', {
  title: 'Arkadaşını davet et',
  body: 'Davet bağlantını paylaş. Yalnızca kaç arkadaşının katıldığını görürsün, kim olduklarını asla.',
  invite: 'Arkadaşını davet et',
  joined:
    '{count, plural, =0 {Henüz katılan arkadaşın yok.} one {# arkadaşın katıldı.} other {# arkadaşın katıldı.}}',
  message:
    '🌱 Zizu seni bekliyor!\nZelmo’ya davet edildin.\nAşağıdaki bağlantıdan Zelmo’yu aç, Zizu yanında olsun: hep seninle olan ve sağlığına göz kulak olan bir yol arkadaşı!\nDavet bağlantısı: {url}\nZizu, sağlığına göz kulak olan yol arkadaşın!',
  failed: 'Davet bağlantın oluşturulamadı. Lütfen daha sonra tekrar dene.',
  messagePerson:
    '🌱 Zizu seni bekliyor!\n{person} seni Zelmo’ya davet etti.\nAşağıdaki bağlantıdan Zelmo’yu aç, Zizu yanında olsun: hep seninle olan ve sağlığına göz kulak olan bir yol arkadaşı!\nDavet bağlantısı: {url}\nZizu, sağlığına göz kulak olan yol arkadaşın!',
});
