export const catalog = {
  unavailable: 'Unavailable',
} as const;
