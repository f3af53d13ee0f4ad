export const companionRoom = {
  title: 'My companion',
} as const;
