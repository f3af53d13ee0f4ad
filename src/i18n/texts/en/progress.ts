export const progress = {
  week: {
    title: 'This week',
    row: '{kind}: {count} of 7 days',
    note: "A tick means you logged it that day, nothing more. The same logs grow Zizu's garden.",
    kinds: {
      water: 'Water',
      food: 'Food',
      checkin: 'Feeling',
      sleep: 'Sleep',
      workout: 'Workout',
      dose: 'Dose',
      weight: 'Weight',
    },
  },
} as const;
