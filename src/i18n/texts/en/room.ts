export const room = {
  prop: {
    water_glass: 'Water glass: log water',
    pill_tin: 'Pill tin: log a dose',
    scale: 'Scale: log your weight',
    bed: 'Bed: log sleep',
    bowl: 'Bowl: log food',
    journal: 'Journal: check in',
  },
} as const;
