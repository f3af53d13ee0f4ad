export const quickLog = {
  food: {
    title: 'Log food',
    photo: 'Photo',
    search: 'Search',
  },
  dose: {
    title: 'Log dose',
    none: 'Add your medication first',
  },
  feeling: {
    title: 'Log how you feel',
    subtitle: 'Your mood and symptoms',
  },
  weight: {
    title: 'Log weight',
    subtitle: 'Whenever you like',
  },
  water: {
    title: 'Log water',
    subtitle: 'One glass in a tap',
  },
} as const;
