export const sync = {
  invalid_fields: 'Some settings could not be saved to your account.',
  failed: 'Sync did not finish. It will retry automatically.',
  account_full:
    'Your account is full. New entries stay on this phone only. Delete some that you no longer need to make room.',
} as const;
