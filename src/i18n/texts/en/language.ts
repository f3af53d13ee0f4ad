export const language = {
  label: 'Language',
  restartRequired: 'Close and reopen the app to finish switching the layout direction.',
  names: {
    en: 'English',
    fa: 'فارسی',
    ar: 'العربية',
    tr: 'Türkçe',
  },
} as const;
