export const settings = {
  title: 'Title',
  companion: {
    current: 'Current',
    change: 'Change',
    title: 'Title',
    body: 'Body',
    note: 'Note',
  },
  theme: {
    label: 'Label',
    system: 'System',
    light: 'Light',
    dark: 'Dark',
  },
  digits: {
    label: 'Label',
    persian: 'Persian',
    latin: 'Latin',
  },
  calendar: {
    label: 'Label',
    jalali: 'Jalali',
    gregorian: 'Gregorian',
    today: 'Today',
  },
  feedback: {
    haptics: 'Haptics',
    sound: 'Sound',
    confetti: 'Confetti',
    hapticsHint: 'Haptics hint',
    soundHint: 'Sound hint',
    confettiHint: 'Confetti hint',
  },
  about: {
    label: 'Label',
    version: 'Version',
    server: 'Server',
  },
  groups: {
    languageCalendar: 'Language calendar',
    options: 'Options',
  },
  personal: {
    title: 'Title',
    subtitle: 'Subtitle',
  },
  sources: {
    title: 'Title',
    subtitle: 'Subtitle',
  },
  medications: {
    title: 'Title',
    subtitle: 'Subtitle',
  },
  promises: {
    title: 'Title',
    dose: 'Dose',
    diagnose: 'Diagnose',
    share: 'Share',
    compare: 'Compare',
  },
  dataSources: {
    title: 'Title',
    subtitle: 'Subtitle',
    intro: 'Intro',
    usda: {
      name: 'Name',
      use: 'Use',
      licence: 'Licence',
    },
    recipes: {
      name: 'Name',
      use: 'Use',
      licence: 'Licence',
    },
    cafe: {
      name: 'Name',
      use: 'Use',
      licence: 'Licence',
    },
    off: {
      name: 'Name',
      use: 'Use',
      licence: 'Licence',
    },
    fda: {
      name: 'Name',
      use: 'Use',
      licence: 'Licence',
    },
    ai: {
      name: 'Name',
      use: 'Use',
      licence: 'Licence',
    },
    open: 'Open',
    disclaimer: 'Disclaimer',
    photos: {
      name: 'Name',
      use: 'Use',
      licence: 'Licence',
    },
    partnerPhotos: {
      name: 'Name',
      use: 'Use',
      licence: 'Licence',
    },
    foodiesfeed: {
      name: 'Name',
      use: 'Use',
      licence: 'Licence',
    },
    repdb: {
      name: 'Name',
      use: 'Use',
      licence: 'Licence',
    },
  },
  garden: {
    label: 'Label',
    open: 'Open',
    wilting: 'Wilting',
    wiltingHint: 'Wilting hint',
  },
  sections: {
    reminders: {
      title: 'Title',
      subtitle: 'Subtitle',
    },
    nutrition: {
      title: 'Title',
      subtitle: 'Subtitle',
    },
    garden: {
      title: 'Title',
      subtitle: 'Subtitle',
    },
    appearance: {
      title: 'Title',
      subtitle: 'Subtitle',
    },
    about: {
      title: 'Title',
      subtitle: 'Subtitle',
    },
    label: 'Label',
  },
} as const;
