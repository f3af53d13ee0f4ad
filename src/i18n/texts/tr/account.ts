import { translation } from '../translation';

export const account = translation('account', {
  label: 'Hesap',
  signedOutBody:
    'Kayıtlarını Zelmo’nun sunucusunda yedeklemek ve cihazların arasında eşitlemek için giriş yap.',
  leftBody:
    'Kayıtların bu telefonda ve hesabında kalır. Henüz yedeklenmeyenler, aynı hesapla yeniden giriş yaptığında ona eklenir.',
  signIn: 'Giriş yap veya kaydol',
  signedInAs: '{email} hesabıyla giriş yapıldı',
  signedInAsPhone: '{phone} numarasıyla giriş yapıldı',
  signedInWith: 'Giriş yöntemi: {provider}',
  providers: {
    email: 'e-posta',
    apple: 'Apple',
    google: 'Google',
    phone: 'telefon numarası',
  },
  platforms: {
    ios: 'iPhone veya iPad',
    android: 'Android',
    other: 'Bilgisayar veya başka cihaz',
  },
  sessions: {
    label: 'Giriş yapılan cihazlar',
    thisDevice: 'Bu cihaz',
    device: '{platform}, sürüm {version}',
    lastSeen: 'Son etkinlik: {date}',
    revoke: 'Çıkış yap',
    revokeA11y: '{device}: çıkış yap',
    error: 'Cihazların yüklenemedi.',
    phoneOnly:
      'Antrenmanlar, gece sesleri, tarama raporları ve vücut kompozisyonu ölçümleri bu telefonda kalır, yedeklenmez.',
  },
  signOut: 'Bu cihazdan çıkış yap',
  signOutHint: 'Kayıtların bu telefonda ve hesabında kalır. Hatırlatıcılar burada devam eder.',
  delete: {
    open: 'Hesabımı sil',
    openHint: 'Hesabını ve içindeki her şeyi siler',
    title: 'Hesabın silinsin mi?',
    body: 'Hesabın ve kaydettiğin her şey (dozlar, kilo, yemek, su, uyku, nasıl hissettiğin) hemen Zelmo’nun sunucusundan ve bu cihazdan silinir.',
    others:
      'Bu cihazda başka bir hesap da kullanıldı. O hesabın bu cihazdaki antrenmanları, gece sesleri, tarama raporları ve vücut kompozisyonu ölçümleri de silinir. Bunların yedeği yoktur.',
    final: 'Bu işlem geri alınamaz.',
    confirm: 'Evet, her şeyi sil',
    cancel: 'Hesabım kalsın',
    deleting: 'Siliniyor…',
    failed: 'Hesabın silinemedi. Bağlantını kontrol edip tekrar dene. Hiçbir şey silinmedi.',
    note: 'İstediğin zaman yeni bir hesap açabilirsin.',
  },
  revoked: 'Oturumun kapatıldı. Bu telefondaki her şey yerinde duruyor.',
  storageRisk: {
    entries:
      'Bu tarayıcı kayıtlarını silebilir. Bundan sonraki kayıtların korunsun diye Zelmo’yu yükle.',
    phoneOnly:
      'Bu tarayıcı, antrenmanlar ve gece sesleri gibi yalnızca bu telefonda olanları silebilir. Bundan sonraki kayıtların korunsun diye Zelmo’yu yükle.',
    close: 'Kapat',
  },
  sync: {
    idle: 'Kayıtların yedeklendi.',
    never: 'Henüz eşitlenmedi.',
    syncing: 'Eşitleniyor…',
    error: 'Eşitleme duraklatıldı: {reason}',
  },
  guest: 'Yalnızca bu telefonda',
  signedOut: 'Çıkış yapıldı',
  signInHint: 'Google hesabınla veya cep telefonu numaranla',
  signInHintNoPhone: 'Apple veya Google hesabınla',
  signInHintOnly: '{provider} hesabınla',
});
