const TEXTS = {
  fa: 'می‌تونی این پنجره رو ببندی و به برنامه برگردی.',
  ar: 'يمكنك إغلاق هذه النافذة والعودة إلى التطبيق.',
  tr: 'Bu pencereyi kapatıp uygulamaya dönebilirsin.',
};

// Read only where the browser does not let the window close itself.
const [language] = navigator.language.split('-');
if (Object.hasOwn(TEXTS, language)) {
  document.documentElement.lang = language;
  document.querySelector('p').textContent = TEXTS[language];
}

// Not through the opener: a provider may have cut this window off from it.
const { channel, answer } = JSON.parse(document.querySelector('main').dataset.message);
new BroadcastChannel(channel).postMessage(answer);
window.close();
