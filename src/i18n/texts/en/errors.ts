export const errors = {
  network: 'No connection. Check your internet and try again.',
  internal: 'Something went wrong on our side. Please try again.',
  validation: 'That request was not accepted. Please check and try again.',
  gone: 'This entry no longer exists.',
  notSaved: 'This could not be saved. Please try again.',
} as const;
