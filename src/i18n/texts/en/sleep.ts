export const sleep = {
  home: {
    open: 'Sleep',
  },
  title: 'Sleep',
  intro:
    'Record your sleep times to track your sleep duration and patterns throughout the week. This section is only for logging and monitoring your sleep.',
  add: 'Add sleep',
  listTitle: 'Recent entries',
  empty: 'No sleep entries yet.',
  sources: {
    manual: 'Added by you',
    healthkit: 'From Apple Health',
    health_connect: 'From Health Connect',
  },
  format: {
    date: '{day} {month}',
    dateTime: '{date}, {time}',
    range: '{start} – {end}',
    duration: '{hours} {minutes}',
    hours: '{hours, plural, one {# h} other {# h}}',
    minutes: '{minutes, plural, one {# min} other {# min}}',
    quality: 'Your rating: {quality} of 5',
  },
  row: {
    label: '{range}. {duration}. {source}',
    editHint: 'Opens the entry to edit it',
  },
  week: {
    title: 'Week',
    rangeInMonth: '{from} – {to} {month} {year}',
    rangeAcross: '{from} – {to} {year}',
    previous: 'Previous week',
    next: 'Next week',
    summary:
      '{count, plural, =0 {No sleep recorded on these 7 days.} other {Sleep recorded on # of 7 days.}}',
    day: '{day}: {duration}',
    dayEmpty: '{day}: nothing recorded',
  },
  weekdays: {
    sun: 'Sun',
    mon: 'Mon',
    tue: 'Tue',
    wed: 'Wed',
    thu: 'Thu',
    fri: 'Fri',
    sat: 'Sat',
  },
  entry: {
    title: 'Add sleep',
    editTitle: 'Edit sleep',
    start: 'Bedtime',
    end: 'Woke up',
    now: 'Now',
    quality: 'How did it feel? (optional)',
    qualityHint: 'Your own rating from 1 to 5.',
    qualityNone: 'No rating',
    notes: 'Notes (optional)',
    save: 'Save',
    delete: 'Delete entry',
    deleteTitle: 'Delete this entry?',
    deleteBody: 'It will be removed from this app on all your devices.',
    cancel: 'Cancel',
    deleteConfirm: 'Delete',
    notFound: 'This entry no longer exists.',
    setStart: 'Set bedtime',
    startUnset: 'Not set yet',
    lead: 'Pick the morning you woke up, then slide to your bedtime and wake-up time.',
    morning: 'Woke up on',
    length: 'Slept {duration}',
    likeLast: 'Like last time: {bed} → {wake}',
  },
  errors: {
    start: 'Set your bedtime.',
    end: 'Set your wake-up time.',
    order: 'The wake-up time must be after the time you fell asleep.',
    span: 'One entry can cover up to 24 hours.',
    quality: 'Choose a rating from 1 to 5, or no rating.',
    notes: 'Notes can be up to 500 characters.',
  },
  health: {
    rationale:
      "The app can read your sleep times from {platform} and show them here next to your own entries. It only reads sleep and never writes anything. Imported nights are not synced to your account. Only the hours slept are sent, if you allow that for Zizu's AI hints or the AI coach.",
    connect: 'Connect {platform}',
    toggle: 'Import sleep from {platform}',
    toggleHint:
      'Turning this off removes the imported nights from this app. Nothing changes in {platform}.',
    refreshing: 'Reading sleep from {platform}…',
    denied: "No access to {platform}. That's fine: you can add sleep yourself.",
    revoked:
      'Access to {platform} was turned off, so the imported nights were removed from this app.',
    failed:
      'Could not read from {platform} right now. The app will try again next time you open it.',
    unavailable: 'Zelmo cannot read from {platform} on this device. You can add sleep yourself.',
    needsUpdate:
      'Install or update Health Connect to import sleep. You can add sleep yourself meanwhile.',
    manage: 'Manage access in {platform}',
    iosAccess: 'You can change access at any time in the Health app.',
    platforms: {
      healthkit: 'Apple Health',
      health_connect: 'Health Connect',
    },
  },
  sounds: {
    title: 'Night sounds',
    beta: 'Beta',
    intro:
      'Zelmo can listen on this phone while you sleep and note the sounds that stand out from the room, like snoring or talking.',
    points: {
      times: 'No audio is saved: only when each sound began and ended.',
      phone:
        "Nothing leaves this phone, except whether there were sounds, if you turn on Zizu's AI hints.",
      others: 'Anyone else in the room is heard too.',
      charge: 'Keep the phone charging, near your bed.',
    },
    start: 'Start listening',
    stop: 'Stop listening',
    listening: 'Listening',
    listeningSince: 'Listening since {time}',
    listeningHint:
      'Keep Zelmo open and lay the phone face down; locking it may end the listening. It stops by itself after 14 hours.',
    denied:
      "Zelmo needs the microphone to listen. You can allow it in your browser's site settings.",
    failed: 'Listening could not start. Try again with Zelmo open.',
    none: 'No sounds stood out',
    counts: '{count, plural, one {# sound} other {# sounds}}, {minutes} min in all',
    forget: 'Forget this night',
  },
} as const;
