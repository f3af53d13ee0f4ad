export const app = {
  title: 'Zelmo',
} as const;
