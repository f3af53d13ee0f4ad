export const onboarding = {
  hello: {
    brand: 'Brand',
    short: {
      en: 'En',
      fa: 'Fa',
      ar: 'Ar',
      tr: 'Tr',
    },
    switchLanguage: 'Switch language',
    bubble: 'Bubble',
    title: 'Title',
    body: 'Body',
    start: 'Start',
    haveAccount: 'Have account',
  },
  promise: {
    title: 'Title',
    lead: 'Lead',
    items: {
      dose: {
        title: 'Title',
        body: 'Body',
      },
      doctor: {
        title: 'Title',
        body: 'Body',
      },
      data: {
        title: 'Title',
        body: 'Body',
      },
      judgement: {
        title: 'Title',
        body: 'Body',
      },
    },
    adult: 'Adult',
    adultHint: 'Adult hint',
    accept: 'Accept',
  },
  knowYou: {
    zizu: 'Zizu',
    status: 'Status',
    wakeQuestion: 'Wake question',
    wake: {
      early: 'Early',
      mid: 'Mid',
      late: 'Late',
    },
    medQuestion: 'Med question',
    med: {
      pen: {
        title: 'Title',
        body: 'Body',
      },
      pill: {
        title: 'Title',
        body: 'Body',
      },
      none: {
        title: 'Title',
        body: 'Body',
      },
    },
    write: 'Write',
    wakeThanks: 'Wake thanks',
    nameQuestion: 'Name question',
    namePlaceholder: 'Name placeholder',
    wakeQuestionPerson: 'Wake question person',
  },
  permissions: {
    title: 'Title',
    lead: 'Lead',
    notifications: {
      title: 'Title',
      body: 'Body',
      denied: 'Denied',
    },
    health: {
      title: 'Title',
      body: 'Body',
    },
    note: 'Note',
    later: 'Later',
  },
  prescribed: {
    title: 'Title',
  },
} as const;
