export const sync = {
  invalid_fields: 'Some settings could not be saved to your account.',
  failed: 'Sync did not finish. It will retry automatically.',
} as const;
