export const widget = {
  title: 'Next dose',
  generic: 'Your medication',
  empty: 'No upcoming doses',
  emptyHint: 'Add a schedule in the app.',
  due: 'Dose time',
} as const;
