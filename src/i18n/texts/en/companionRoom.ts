export const companionRoom = {
  title: 'Title',
} as const;
