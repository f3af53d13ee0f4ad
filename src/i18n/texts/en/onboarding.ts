export const onboarding = {
  hello: {
    brand: 'zelmo',
    short: {
      en: 'EN',
      fa: 'فا',
      ar: 'ع',
      tr: 'TR',
    },
    switchLanguage: 'Switch to {name}',
    bubble: "Hi! I'm Zizu",
    title: 'Your companion on the GLP-1 path',
    body: 'Let me get to know you first, so your reminders and logs fit your days.',
    start: "Let's go",
    haveAccount: 'I already have an account',
  },
  promise: {
    title: 'Before we start,\nhere are my promises',
    lead: "I'm a companion, not a stand-in for your doctor.",
    items: {
      dose: {
        title: "I don't set your dose",
        body: 'Your medication, dose and timing are what your doctor prescribed. I remind you and keep track.',
      },
      doctor: {
        title: 'Serious signs mean your doctor',
        body: "If something feels serious, contact your doctor or emergency services. I don't diagnose.",
      },
      data: {
        title: 'Your data is yours',
        body: "I don't share it with anyone, not even a doctor, without your permission.",
      },
      judgement: {
        title: 'No judgement',
        body: 'The path has ups and downs. I never compare you.',
      },
    },
    adult: "I'm 18 or older",
    adultHint: 'Zelmo is for adults: turn this on to continue.',
    accept: "Agreed, let's get to know each other",
  },
  knowYou: {
    zizu: 'Zizu',
    status: 'getting to know you · about a minute',
    wakeQuestion: 'Nice to meet you! When do you usually wake up?',
    wake: {
      early: '6 to 7',
      mid: '7 to 8',
      late: 'After 8',
    },
    wakeMissing: 'Choose when you wake up',
    medQuestion: 'What has your doctor prescribed? Then I can set up your reminders.',
    med: {
      pen: {
        title: 'A weekly injection pen',
        body: 'Such as tirzepatide or semaglutide, once a week',
      },
      pill: {
        title: 'A daily tablet',
        body: 'Such as oral semaglutide, every day',
      },
      none: {
        title: "Not yet, I'm deciding with my doctor",
        body: "I'm with you without medication too",
      },
    },
    write: 'Or write its name…',
    wakeThanks: 'Great, thanks! Next, your medication.',
    nameQuestion: "Hi! I'm Zizu. What should I call you?",
    namePlaceholder: 'Your first name (optional)',
    wakeQuestionPerson: 'Nice to meet you, {person}! When do you usually wake up?',
  },
  permissions: {
    title: 'Permissions, only if you want',
    lead: "You can change this any time in your browser's or your phone's settings.",
    notifications: {
      title: 'Notifications',
      body: 'Reminders for your dose, water and meals. While Zelmo is closed, they need the internet.',
      denied:
        "Notifications are off for Zelmo. You can allow them in your browser's or your phone's settings.",
    },
    health: {
      title: 'Phone health',
      body: 'Your sleep from Apple Health or Health Connect',
    },
    note: 'None of this is needed to use the app.',
    later: 'Later',
  },
  prescribed: {
    title: 'Pen or tablet?',
  },
} as const;
