export const room = {
  prop: {
    water_glass: 'Water glass',
    pill_tin: 'Pill tin',
    scale: 'Scale',
    bed: 'Bed',
    bowl: 'Bowl',
    journal: 'Journal',
  },
} as const;
