import { WEB_DOMAIN } from '../hosts';

export const settings = {
  title: 'Settings',
  companion: {
    current: '{name}',
    change: 'Your companion',
    title: 'Your companion',
    body: 'Zizu is with you in every entry: a glass raised when you log water, the plate when you log a meal, a calm breath with you. On Home Zizu follows your day: a glass when one is due, hungry at meal times, winding down at bedtime. Nothing about your doses, food or weight makes Zizu upset.',
    note: 'Zizu only reacts to what you log, the same for every value. Your entries and progress are yours.',
  },
  theme: {
    label: 'Appearance',
    system: 'Match system',
    light: 'Light',
    dark: 'Dark',
  },
  digits: {
    label: 'Digits',
    persian: 'Persian ۱۲۳',
    latin: 'Latin 123',
  },
  calendar: {
    label: 'Calendar',
    jalali: 'Solar Hijri (Jalali)',
    gregorian: 'Gregorian',
    today: 'Today: {date}',
  },
  feedback: {
    haptics: 'Haptics',
    sound: 'Sounds',
    confetti: 'Confetti',
    hapticsHint:
      'A gentle tap when you log or play with your companion, if your browser can vibrate.',
    soundHint: "Your companion's little sounds.",
    confettiHint: 'A small celebration when you earn a new badge.',
  },
  about: {
    label: 'About',
    version: `${WEB_DOMAIN} · version {version}`,
    server: 'Server version {version}',
  },
  groups: {
    languageCalendar: 'Language and calendar',
    options: 'Options',
  },
  personal: {
    title: 'Personal details',
    subtitle: 'Height, goal weight and units',
  },
  sources: {
    title: 'Medical sources',
    subtitle: 'The published sources behind estimates',
  },
  medications: {
    title: 'Medications and schedule',
    subtitle: 'Your medicines, doses and reminder times',
  },
  promises: {
    title: 'Things Zizu never does',
    dose: 'Change your medicine or dose, or tell you to start or stop one.',
    diagnose: 'Diagnose anything: it only keeps your symptoms for you and your doctor.',
    share: 'Share your health data with anyone without your say.',
    compare: 'Compare you with anyone or scold you.',
  },
  dataSources: {
    title: 'Data sources and licences',
    subtitle: 'Where food values and exercises come from',
    intro:
      'Zelmo’s food values and exercises come from these sources. Each food in the app says which one it uses.',
    usda: {
      name: 'USDA Standard Reference, release 28',
      use: 'Energy, macros, vitamins, minerals and trace elements of ingredients (rice, meat, milk, oils, fruit, vegetables…) and ready-made foods, on Zelmo’s server. U.S. Department of Agriculture, Agricultural Research Service, release 28 (2015).',
      licence: 'Public domain (CC0 1.0)',
    },
    recipes: {
      name: 'Zelmo recipes of the region',
      use: 'Iranian, Arab and Turkish dishes, breads and sides (chelow, ghormeh sabzi, sangak, kabsa, lentil soup…) as typical home recipes made of USDA ingredients, or the closest USDA food. Estimates, not reviewed by a dietitian.',
      licence: 'Zelmo; values from USDA (CC0)',
    },
    cafe: {
      name: 'Zelmo cafe recipes',
      use: 'Generic cafe drinks, syrups and pastries (latte, mocha, syrup pump, cake slice…) as recipes of USDA ingredients. No cafe chain’s data. Estimates, not reviewed by a dietitian.',
      licence: 'Zelmo; values from USDA (CC0)',
    },
    off: {
      name: 'Open Food Facts',
      use: 'Packaged products by barcode and English search: names, nutrients and product photos. Your phone looks up barcodes and photos there itself; searches go through Zelmo’s server.',
      licence: 'Data ODbL; photos CC BY-SA; by Open Food Facts contributors',
    },
    fda: {
      name: 'FDA daily values',
      use: 'The daily values the meal analysis compares against (adults and children 4 years and over), U.S. Code of Federal Regulations, 21 CFR 101.9.',
      licence: 'U.S. government work, public domain',
    },
    ai: {
      name: 'AI photo estimate',
      use: 'When you allow it, your photo and dish name go to Zelmo’s server and an AI service to list the foods and portions; the photo is deleted from Zelmo’s server when the estimate ends.',
      licence: 'Estimates; you review every item',
    },
    open: 'Go to {name}',
    disclaimer:
      'All food values, analyses and summaries in Zelmo are estimates for general wellness and information only. They are not medical advice, diagnosis, treatment or clinical nutrition therapy. Talk to your doctor or dietitian about your diet and your medication.',
    repdb: {
      name: 'Compendium of Physical Activities',
      use: 'The exercises, their steps and their pictures are Zelmo’s own. The energy values (MET) behind the calorie estimates of a workout come from the Compendium of Physical Activities.',
      licence: 'Published values, used with their source named',
    },
  },
  garden: {
    label: "Zizu's garden",
    open: 'The plants grow from what you log',
    wilting: 'Plants can wilt',
    wiltingHint:
      'A place droops when its log is missing for a few days and comes back with one log. Turn this off and the garden only grows.',
  },
  sections: {
    reminders: {
      title: 'Reminders and messages',
      subtitle: "Dose reminders, Zizu's nudges, notifications",
    },
    nutrition: {
      title: 'Nutrition and water',
      subtitle: 'Meal reminders, units and water goal',
    },
    garden: {
      title: "Zizu's garden",
      subtitle: 'The garden and wilting',
    },
    appearance: {
      title: 'Appearance and language',
      subtitle: 'Theme, language, calendar, haptics and sound',
    },
    about: {
      title: 'About and sources',
      subtitle: 'Sources and what Zizu never does',
    },
    label: 'App settings',
  },
} as const;
