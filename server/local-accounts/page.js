const query = new URLSearchParams(location.search);
const form = document.querySelector('form');
const problem = document.querySelector('#problem');
const button = document.querySelector('button');

const TEXTS = {
  fa: {
    title: 'حساب محلی',
    about:
      'این صفحه مال سرور همین رایانه است. جای گوگل و اپل رو می‌گیره و رمز نمی‌خواد: با یک اسم، روی هر دستگاهی به همون حساب می‌رسی.',
    name: 'اسم یا نشانی ایمیل',
    continue: 'ادامه',
    noOpener: 'این صفحه رو از بخش ورود برنامه باز کن.',
    failed: 'نشد. دوباره امتحان کن.',
  },
  ar: {
    title: 'حساب محلي',
    about:
      'هذه الصفحة تابعة للخادم على هذا الحاسوب. تحلّ محل Google وApple ولا تطلب كلمة مرور: الاسم نفسه هو الحساب نفسه على كل جهاز.',
    name: 'الاسم أو البريد الإلكتروني',
    continue: 'تابع',
    noOpener: 'افتح هذه الصفحة من تسجيل الدخول في التطبيق.',
    failed: 'لم ينجح ذلك. حاول مرة أخرى.',
  },
  tr: {
    title: 'Yerel hesap',
    about:
      'Bu sayfa bu bilgisayardaki sunucuya ait. Google ve Apple’ın yerini tutar ve parola istemez: aynı ad, her cihazda aynı hesaptır.',
    name: 'Ad veya e-posta adresi',
    continue: 'Devam et',
    noOpener: 'Bu sayfayı uygulamanın giriş ekranından aç.',
    failed: 'Olmadı. Tekrar dene.',
  },
};
const ENGLISH = {
  noOpener: 'Open this page from the sign-in of the application.',
  failed: 'That did not work. Try again.',
};

const language = query.get('lang');
const translated = Object.hasOwn(TEXTS, language) ? TEXTS[language] : undefined;
const texts = translated ?? ENGLISH;
if (translated) {
  document.documentElement.lang = language;
  document.documentElement.dir = language === 'tr' ? 'ltr' : 'rtl';
  document.title = translated.title;
  for (const element of document.querySelectorAll('[data-text]')) {
    element.textContent = translated[element.dataset.text];
  }
}

form.addEventListener('submit', async (event) => {
  event.preventDefault();
  if (!window.opener) {
    problem.textContent = texts.noOpener;
    return;
  }
  button.disabled = true;
  problem.textContent = '';
  try {
    const reply = await fetch('local-account/token', {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({
        provider: query.get('provider'),
        nonce: query.get('nonce'),
        name: document.querySelector('#name').value,
      }),
    });
    if (!reply.ok) throw new Error(`${reply.status}`);
    const { id_token } = await reply.json();
    // Only a window of this same address may receive the token, whoever opened the page.
    window.opener.postMessage(
      { type: 'local-account', state: query.get('state'), id_token },
      location.origin,
    );
    window.close();
  } catch {
    problem.textContent = texts.failed;
    button.disabled = false;
  }
});
