export const quickLog = {
  food: {
    title: 'Title',
    photo: 'Photo',
    search: 'Search',
  },
  dose: {
    title: 'Title',
    none: 'None',
  },
  feeling: {
    title: 'Title',
    subtitle: 'Subtitle',
  },
  weight: {
    title: 'Title',
    subtitle: 'Subtitle',
  },
  water: {
    title: 'Title',
    subtitle: 'Subtitle',
  },
} as const;
