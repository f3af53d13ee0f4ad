export const gamification = {
  badges: {
    title: 'Badges',
    open: 'Badges',
    earned: '{n, plural, =0 {Earned} other {Earned (#)}}',
    comingUp: 'Coming up',
    earnedOn: 'Earned on {date}',
    noneEarned: 'Your first badge comes with the little things you log.',
    emptyTitle: 'Badges are on their way',
    emptyBody:
      'They appear here once your phone has been online. Everything you log counts from today.',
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
    body: 'For looking after yourself, one small step at a time.',
    sticker: 'Badge earned',
    see: 'See my badges',
    close: '{count, plural, one {Close the new badge} other {Close the new badges}}',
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
    label: "Zizu's accessory",
    body: 'Some badges unlock something for Zizu to wear.',
    none: 'Nothing',
    scarf: 'Scarf',
    beanie: 'Beanie',
    glasses: 'Glasses',
    flower: 'Flower',
    locked: 'Not unlocked yet',
    noneUnlocked: 'Nothing unlocked yet. The first accessory comes with a badge.',
  },
  dev: {
    previewDrafts: 'Show draft badges',
  },
} as const;
