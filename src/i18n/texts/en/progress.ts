export const progress = {
  week: {
    title: 'Title',
    row: 'Row',
    note: 'Note',
    kinds: {
      water: 'Water',
      food: 'Food',
      checkin: 'Checkin',
      sleep: 'Sleep',
      workout: 'Workout',
      dose: 'Dose',
      weight: 'Weight',
    },
  },
} as const;
