export const errors = {
  network: 'No connection. Check your internet and try again.',
  internal: 'Something went wrong on our side. Please try again.',
  validation: 'That request was not accepted. Please check and try again.',
} as const;
