export const zizuTab = {
  title: 'What shall we log?',
  subtitle: 'Everything is one tap away; today is here too.',
  sleep: {
    title: 'Log sleep',
    subtitle: 'When you slept and how it felt',
  },
  room: {
    title: "Zizu's garden",
    subtitle: 'Zizu, the plants and the leaves you gathered',
  },
  waterOf: '{glasses} of {goal} glasses',
  addGlass: 'I drank a glass of water',
  glass: 'A glass',
  notYet: 'Not logged today',
  feeling: 'How I feel',
  weightHint: 'Whenever you like',
  workout: 'Workout',
  workoutHint: 'Gym and programs',
  tools: 'Tools',
  breatheHint: 'A short breathing exercise with Zizu',
  night: {
    title: 'Sleep and night sounds',
    subtitle: 'Your week of sleep, and listening for snoring',
  },
  feelingHistory: {
    title: 'How I felt',
    subtitle: 'Calendar, timeline and symptoms',
  },
} as const;
