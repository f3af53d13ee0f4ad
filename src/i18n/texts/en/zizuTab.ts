export const zizuTab = {
  title: 'Title',
  subtitle: 'Subtitle',
  sleep: {
    title: 'Title',
    subtitle: 'Subtitle',
  },
  room: {
    title: 'Title',
    subtitle: 'Subtitle',
  },
  waterOf: 'Water of',
  addGlass: 'Add glass',
  glass: 'Glass',
  notYet: 'Not yet',
  feeling: 'Feeling',
  weightHint: 'Weight hint',
  workout: 'Workout',
  workoutHint: 'Workout hint',
  tools: 'Tools',
  breatheHint: 'Breathe hint',
  night: {
    title: 'Title',
    subtitle: 'Subtitle',
  },
  feelingHistory: {
    title: 'Title',
    subtitle: 'Subtitle',
  },
} as const;
