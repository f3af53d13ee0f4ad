import { WEB_APP_HOST } from '../hosts';
import { translation } from '../translation';

export const auth = translation('auth', {
  title: 'Giriş yap',
  phone: {
    label: 'Cep telefonu numarası',
    placeholder: '0912 345 6789',
    hint: 'Ülkeni seç, sonra numaranı yaz.',
    invalid: 'Geçerli bir cep telefonu numarası gir.',
  },
  otp: {
    title: 'Kodu gir',
    body: '{email} adresine 6 haneli bir kod gönderdik.',
    bodySms: '{phone} numarasına SMS ile 6 haneli bir kod gönderdik.',
    label: '6 haneli kod',
    verify: 'Doğrula',
    resend: 'Yeni kod gönder',
    resendIn:
      '{seconds, plural, one {# saniye sonra yeni kod isteyebilirsin.} other {# saniye sonra yeni kod isteyebilirsin.}}',
    resent: 'Yeni kod yolda.',
    attemptsLeft: '{count, plural, one {# deneme hakkın kaldı.} other {# deneme hakkın kaldı.}}',
    changePhone: 'Numarayı değiştir',
    changeEmail: 'E-postayı değiştir',
  },
  otp_invalid: 'Kod doğru değil. Kontrol edip tekrar dene.',
  otp_expired: 'Bu kodun süresi doldu. Yeni bir kod iste.',
  insecure_address:
    'Bu adres güvenli olmadığı için burada giriş yapılamıyor. Uygulamayı bir https adresinden aç.',
  web_origin_not_allowed: `Giriş yalnızca ${WEB_APP_HOST} adresinde çalışır. Zelmo’yu orada açıp tekrar dene.`,
  phone_invalid: 'Bu bir cep telefonu numarası değil. Kontrol edip tekrar dene.',
  phone_unsupported:
    'Bu numaraya SMS gönderemiyoruz. Başka bir numara dene ya da başka bir yolla giriş yap.',
  sms_unavailable: 'SMS hizmeti şu anda kullanılamıyor. Lütfen daha sonra tekrar dene.',
  session_revoked: 'Oturumun sona erdi. Lütfen yeniden giriş yap.',
  failed: 'Giriş yapılamadı. Lütfen tekrar dene.',
  atStake: {
    title:
      '{count, plural, one {# kayıt yalnızca bu telefonda} other {# kayıt yalnızca bu telefonda}}',
    body: '{count, plural, one {Daha önce burada kullanılan hesaba ait. Bu hesapla devam edersen kalıcı olarak silinir. Kalmasını istiyorsan geri dön ve önceki hesapla giriş yap.} other {Daha önce burada kullanılan hesaba aitler. Bu hesapla devam edersen kalıcı olarak silinirler. Kalmalarını istiyorsan geri dön ve önceki hesapla giriş yap.}}',
    titleLast:
      '{count, plural, one {# kayıt yalnızca bu telefonda olabilir} other {# kayıt yalnızca bu telefonda olabilir}}',
    bodyLast:
      'Daha önce burada kullanılan hesap silinmiş olabilir. Devam edersen o hesabın kayıtları bu telefondan da kalıcı olarak silinir. Kalmalarını istiyorsan geri dön.',
    confirm: 'Sil ve devam et',
    cancel: 'Silmeden geri dön',
  },
  welcome: {
    title: 'Hoş geldin',
    lead: 'Google hesabınla veya cep telefonu numaranla giriş yap ya da kaydol.',
    leadApple: 'Apple veya Google hesabınla ya da cep telefonu numaranla giriş yap veya kaydol.',
    leadNoPhone: 'Google hesabınla giriş yap veya kaydol.',
    leadAppleOnly: 'Apple hesabınla giriş yap veya kaydol.',
    leadAppleNoPhone: 'Apple veya Google hesabınla giriş yap ya da kaydol.',
    send: 'Devam et ve kod al',
    google: 'Google ile giriş yap',
    apple: 'Apple ile giriş yap',
    adult: '18 yaşımı doldurduğumu onaylıyorum.',
    notYet: 'Henüz kaydolmadın mı?',
    register: 'Kaydol',
    or: 'veya',
    withPhone: 'Cep telefonu numaranla devam et',
  },
  country: {
    title: 'Ülkeni seç',
    search: 'Ülke veya kod',
    none: 'Aramanla eşleşen ülke yok.',
    change: 'Ülke: {name}, {code}. Değiştir.',
    close: 'Ülke listesini kapat',
  },
});
