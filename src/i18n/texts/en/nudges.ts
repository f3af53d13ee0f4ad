export const nudges = {
  channel: {
    water: {
      name: 'Water nudges',
      description: "Zizu's nudge when a glass of water is due.",
    },
    meals: {
      name: 'Meal check-ins',
      description: 'A check-in after a meal time, while nothing is logged for it.',
    },
    rest: {
      name: 'Rest breaks',
      description: 'A quiet afternoon pause with Zizu.',
    },
    bedtime: {
      name: 'Bedtime',
      description: 'A wind-down before your bedtime.',
    },
    checkin: {
      name: 'Check-ins',
      description: "Once a day, if you haven't checked in yet.",
    },
    weight: {
      name: 'Weekly weight',
      description: 'A week after your last weight entry.',
    },
  },
  notification: {
    water: {
      title: 'Water break',
      titleAgain: "Zizu's having a sip",
      first: 'How about your first glass today?',
      firstAgain: 'Join in? Small sips count too.',
      since: '{hours, plural, one {# hour} other {# hours}} since your last glass. One now?',
      sinceAgain: '{hours, plural, one {# hour} other {# hours}} since your last glass. Join Zizu?',
    },
    meal: {
      breakfast: 'Breakfast check-in',
      lunch: 'Lunch check-in',
      dinner: 'Dinner check-in',
      snack: 'Snack check-in',
      body0: 'Had something? Tap to log it.',
      body1: 'Small plates count too. Log it anytime.',
      medBreakfast:
        "What did you have for breakfast today? Did you get enough protein? Let's log it together.",
      medLunch:
        "What did you have for lunch today? Did you get enough protein? Let's log it together.",
      medDinner:
        "What did you have for dinner today? Did you get enough protein? Let's log it together.",
      medSnack: "What did you have as a snack? Let's log it together.",
      titlePerson: '🌱 Dear {person}!',
    },
    rest: {
      title0: 'A quiet minute',
      body0: 'A few slow breaths with Zizu?',
      title1: "Zizu's taking a break",
      body1: 'Want a short pause too?',
      title2: 'Breathe with Zizu',
      body2: 'One calm minute, whenever you like.',
    },
    bedtime: {
      title0: 'Wind-down time',
      body0: 'Bedtime at {time}. Start slowing down?',
      title1: "Zizu's getting sleepy",
      body1: "Bedtime's at {time}. Ready to wind down?",
      title2: 'Almost bedtime',
      body2: 'Screens off soon for calmer sleep?',
    },
    sign: '🌱 Zizu is always looking out for you!',
    checkin: {
      title: '🌱 How you feel matters to me!',
      titlePerson: '🌱 {person}, how you feel matters!',
      body: 'How are you doing? Come to "Check-in" and tell me how you feel today.',
    },
    weight: {
      title: '🌱 Hi, how are you?',
      titlePerson: '🌱 Hi {person}, how are you?',
      body: 'Today is a good day to weigh yourself and tell me, so we can look at your trend together.',
    },
    comeback: {
      title: '🌱 Zizu is thinking of you!',
      titlePerson: '🌱 Zizu is thinking of you, {person}!',
      body: 'You were doing great at drinking water; keep that good habit going! Just come back and log a glass in "Water".',
    },
  },
  settings: {
    title: "Zizu's nudges",
    intro:
      "Zizu follows your day on this phone and nudges you now and then: a few times a day, never at night. Zelmo's server is told when your reminders are due, never what they say.",
    water: 'Water',
    waterHint:
      'Two hours after your last glass, until two hours before bed. After a few days without water logged, Zizu reminds you once.',
    meals: 'Meals',
    mealsHint:
      'Zizu gets hungry at meal times and checks in if nothing is logged. Your own meal reminders set the times.',
    rest: 'Rest',
    restHint: 'A quiet minute of breathing in the afternoon.',
    bedtime: 'Wind-down',
    bedtimeHint: 'A nudge {minutes} minutes before bed.',
    wake: 'Wake time',
    bed: 'Bedtime',
    bedFromLog: 'From your sleep log',
    bedFromWake: '{hours} hours before you wake',
    bedOwn: 'Use my sleep log',
    timeChange: 'Change {label} ({time})',
    save: 'Save time',
    cancel: 'Cancel',
    checkin: 'Mood and symptoms check-in',
    checkinHint: "Once a day, three hours before bed, if you haven't checked in today.",
    weight: 'Weekly weight',
    weightHint: 'A week after your last weight entry, in the morning.',
    name: 'What should Zizu call you?',
    nameHint:
      "Optional. Appears in Zizu's messages and leaves this phone only in invitations you send.",
    namePlaceholder: 'Your first name',
  },
} as const;
