export const catalog = {
  unavailable:
    'The medication list could not be loaded. You can still add your medication yourself.',
} as const;
