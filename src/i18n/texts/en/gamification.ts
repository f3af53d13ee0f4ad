export const gamification = {
  badges: {
    title: 'Badges',
    open: 'Badges',
    earned: '{n, plural, =0 {Earned} other {Earned (#)}}',
    comingUp: 'Coming up',
    earnedOn: 'Earned on',
    noneEarned: 'None earned',
    emptyTitle: 'Empty title',
    emptyBody: 'Empty body',
    longest: '{n, plural, one {Longest streak: # day} other {Longest streak: # days}}',
    streakLabel: '{n, plural, one {day in a row} other {days in a row}}',
    summary:
      '{n, plural, =0 {Small badges for looking after yourself} one {# badge earned} other {# badges earned}}',
  },
  streak: {
    days: '{n, plural, one {# day} other {# days}}',
    resting: 'Resting today',
    start: 'Any entry starts a streak',
    restDays: '{n, plural, one {# rest day saved} other {# rest days saved}}',
    hint: 'Opens your badges',
  },
  celebrate: {
    title: '{count, plural, one {New badge} other {New badges}}',
    body: 'Body',
    sticker: 'Badge earned',
    see: 'See',
    close: 'Close',
  },
  criterion: {
    streak_days: '{n, plural, one {Log something today} other {Log something # days in a row}}',
    weekly_streak_weeks:
      '{n, plural, one {Log something this week} other {Log something # weeks in a row}}',
    active_days: '{n, plural, one {Log something on # day} other {Log something on # days}}',
    distinct_kinds_day:
      '{n, plural, one {Log # kind of care in one day} other {Log # different kinds of care in one day}}',
    kind_days: {
      water: '{n, plural, one {Log water for the first time} other {Log water on # days}}',
      food: '{n, plural, one {Log a meal for the first time} other {Log a meal on # days}}',
      dose: '{n, plural, one {Log a dose for the first time} other {Log a dose on # days}}',
      checkin: '{n, plural, one {Do your first check-in} other {Do a check-in on # days}}',
      sleep:
        '{n, plural, one {Log your sleep for the first time} other {Log your sleep on # days}}',
      breathing:
        '{n, plural, one {Do your first breathing exercise} other {Do a breathing exercise on # days}}',
      weight:
        '{n, plural, one {Log your weight for the first time} other {Log your weight on # days}}',
      measurement:
        '{n, plural, one {Log a measurement for the first time} other {Log a measurement on # days}}',
      early:
        '{n, plural, one {Log something before 8:00 one morning} other {Log something before 8:00 on # days}}',
      water_goal:
        '{n, plural, one {Reach your own water goal one day} other {Reach your own water goal on # days}}',
    },
    unknown: 'A little surprise for later',
  },
  accessory: {
    label: 'Label',
    body: 'Body',
    none: 'None',
    scarf: 'Scarf',
    beanie: 'Beanie',
    glasses: 'Glasses',
    flower: 'Flower',
    locked: 'Locked',
    noneUnlocked: 'None unlocked',
  },
  dev: {
    previewDrafts: 'Preview drafts',
  },
} as const;
