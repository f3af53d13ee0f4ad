export const journey = {
  title: 'Your road with Zizu',
  intro:
    'Everything you log, from water to sleep, is a step a day on the road. Zizu walks it with you, at your pace.',
  open: {
    title: 'Your road with Zizu',
    subtitle: 'See how far your steps have taken you',
  },
  goal: {
    label: 'Where are you heading?',
    note: 'Choose what matters to you, and change it whenever you like. The steps stay the same.',
    sign: 'My goal',
    none: 'Not chosen yet',
    options: {
      feel_good: 'Feeling good in my body',
      weight: 'My weight goal',
      steady: 'Staying steady with my treatment',
      habits: 'Small healthy habits',
    },
  },
  steps: '{count, plural, =0 {No steps yet} one {# step so far} other {# steps so far}}',
  left: '{count, plural, one {# step to the end of the road, of {total}} other {# steps to the end of the road, of {total}}}',
  arrived: 'Zizu has walked the whole road with you. 🌱',
  sceneTitle: 'One step at a time',
  start: 'Start',
  zizuHere: 'Zizu is here, where your steps have taken you.',
  station:
    '{kind}: {count, plural, =0 {no days logged yet} one {# day logged} other {# days logged}}',
  daysLogged: '{count, plural, =0 {no days yet} one {day logged} other {days logged}}',
  kinds: {
    water: 'Water',
    food: 'Food',
    dose: 'Dose',
    checkin: 'Feeling',
    sleep: 'Sleep',
    workout: 'Workout',
    weight: 'Weight',
  },
  note: 'Steps count what you logged, never how much you weigh. A break takes none away.',
} as const;
