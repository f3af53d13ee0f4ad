export const reminders = {
  notification: {
    title: 'Time for your dose',
    titleNamed: 'Time for {name}',
    body: 'Open the app to log it.',
  },
  action: {
    logDose: 'Log dose',
  },
  channel: {
    name: 'Dose reminders',
    description: 'Reminders at the times you scheduled.',
  },
  permission: {
    title: 'Reminders',
    body: "Allow notifications so the app can remind you at the times you set. Reminders never show your medication's name unless you turn that on.",
    allow: 'Allow notifications',
    granted: 'Notifications are on.',
    denied:
      "Notifications are off, and with them your dose reminders. You can turn them on in your browser's site settings or your phone's settings.",
    homeScreen:
      'Reminders only come once Zelmo is on your Home Screen. In Safari, open the share menu (perhaps under •••) and scroll to "Add to Home Screen". Then sign in there too, and your entries come along.',
    serverKnows: "Zelmo's server is told when your reminders are due, never what they say.",
    notNow: 'Not now',
    label: 'Notifications',
  },
  exactAlarm: {
    title: 'On-time reminders',
    whileClosed:
      'Reminders also arrive while Zelmo is closed, as long as the phone is online. Offline they come late.',
    onlyWhileOpen:
      'Reminders arrive only while Zelmo is open. Set an alarm on your phone for your dose.',
  },
  settings: {
    title: 'Reminders',
    liveActivity: 'Next-dose countdown on the Lock Screen',
    liveActivityHint: 'Shown as a Live Activity when a dose is due within 12 hours.',
    timeSensitive: 'Time-sensitive reminders',
    timeSensitiveHint: 'Lets reminders appear during Focus modes you allow.',
    doseReminders: 'Dose reminders',
    doseRemindersHint: "Set with each medication's schedule",
    followUp: "Zizu's follow-up after a dose reminder",
    followUpHint:
      "If the dose isn't logged two hours after the reminder, Zizu asks once more. Never at night (10 pm to 8 am).",
  },
  zizu: {
    title: "🌱 Hi! It's dose time",
    titlePerson: '🌱 Hi {person}!',
    followUpTitle: '🌱 How are you?',
    followUpTitlePerson: '🌱 {person}, how are you?',
    due: "Today is your dose day, don't forget! Once it's done, let's log it together and tell me how you feel.",
    first:
      'Today is your first dose with me! Afterwards, come to "Log dose" and tell me how it went.',
    followUp:
      "Today was your dose day! You didn't tell me whether it's done. If it is, let's log it.",
    nextDay:
      "Yesterday was your dose day! You didn't tell me whether it's done. If it is, let's log it.",
    dueNamed: {
      injectable:
        "Today it's time to inject {medication}, don't forget! Once it's done, let's log it together and tell me how you feel.",
      oral: "Today it's time to take {medication}, don't forget! Once it's done, let's log it together and tell me how you feel.",
    },
    firstNamed: {
      injectable:
        'Today is your first dose of {medication} with me! Afterwards, come to "Log dose" and tell me how it went and where you injected.',
      oral: 'Today is your first dose of {medication} with me! Afterwards, come to "Log dose" and tell me how it went.',
    },
    siteNamed:
      'Today is {medication} day. Last time you injected in {site}; change the site this time! Then log it so I know how you feel.',
    followUpNamed:
      "Today was {medication} day! You didn't tell me whether it's done. If it is, let's log it.",
    nextDayNamed:
      "Yesterday was {medication} day! You didn't tell me whether it's done. If it is, let's log it.",
    sites: {
      abdomen_left: 'the left of your belly',
      abdomen_right: 'the right of your belly',
      thigh_left: 'your left thigh',
      thigh_right: 'your right thigh',
      arm_left: 'your left arm',
      arm_right: 'your right arm',
    },
    last: '🌱 This is the last reminder until you open Zelmo.',
    sign: '🌱 Zizu is looking after you!',
    signFollowUp: '🌱 Zizu loves you 💚',
  },
} as const;
