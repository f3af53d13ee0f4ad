export const journey = {
  title: 'Your road with Zizu',
  intro: 'Intro',
  open: {
    title: 'Your road with Zizu',
    subtitle: 'See how far your steps have taken you',
  },
  goal: {
    label: 'Label',
    note: 'Note',
    sign: 'Sign',
    none: 'None',
    options: {
      feel_good: 'Feel good',
      weight: 'Weight',
      steady: 'Steady',
      habits: 'Habits',
    },
  },
  steps: '{count, plural, =0 {No steps yet} one {# step so far} other {# steps so far}}',
  left: '{count, plural, one {# step to the goal, of {total}} other {# steps to the goal, of {total}}}',
  arrived: 'Arrived',
  sceneTitle: 'Scene title',
  start: 'Start',
  zizuHere: 'Zizu here',
  station:
    '{kind}: {count, plural, =0 {no days logged yet} one {# day logged} other {# days logged}}',
  daysLogged: '{count, plural, =0 {no days yet} one {day logged} other {days logged}}',
  kinds: {
    water: 'Water',
    food: 'Food',
    dose: 'Dose',
    checkin: 'Checkin',
    sleep: 'Sleep',
    workout: 'Workout',
    weight: 'Weight',
  },
  note: 'Note',
} as const;
