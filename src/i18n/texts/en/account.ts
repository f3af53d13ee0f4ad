export const account = {
  label: 'Account',
  signedOutBody: 'Sign in to back up your entries on Zelmo’s server and sync them across devices.',
  leftBody:
    'Your entries stay on this phone and in your account. What is not backed up yet goes there when you sign in with the same account again.',
  signIn: 'Sign in or sign up',
  signedInAs: 'Signed in as {email}',
  signedInAsPhone: 'Signed in as {phone}',
  signedInWith: 'Signed in with {provider}',
  providers: {
    email: 'email',
    apple: 'Apple',
    google: 'Google',
    phone: 'phone number',
  },
  platforms: {
    ios: 'iPhone or iPad',
    android: 'Android',
    other: 'Computer or other device',
  },
  sessions: {
    label: 'Signed-in devices',
    thisDevice: 'This device',
    device: '{platform}, version {version}',
    lastSeen: 'Last active: {date}',
    revoke: 'Sign out',
    revokeA11y: 'Sign out {device}',
    error: 'Could not load your devices.',
    phoneOnly:
      'Workouts, night sounds, scan reports and body composition readings stay on this phone and are not backed up.',
  },
  signOut: 'Sign out of this device',
  signOutHint:
    'Your entries stay on this phone and in your account. Reminders continue on this phone.',
  delete: {
    open: 'Delete my account',
    openHint: 'Removes your account and everything in it',
    title: 'Delete your account?',
    body: 'Your account and everything you logged (doses, weight, food, water, sleep, how you felt) will be removed from Zelmo’s server and from this device, right away.',
    others:
      'Another account was used on this device too. Its workouts, night sounds, scan reports and body composition readings on this device are removed as well. They have no backup.',
    final: 'This can’t be undone.',
    confirm: 'Yes, delete everything',
    cancel: 'Keep my account',
    deleting: 'Deleting…',
    failed:
      'Your account could not be deleted. Check your connection and try again. Nothing was removed.',
    note: 'You can make a new account at any time.',
  },
  revoked: 'You were signed out. Everything on this phone is still here.',
  storageRisk: {
    entries:
      'This browser may delete your entries. Install Zelmo to keep what you log from then on.',
    phoneOnly:
      'This browser may delete what is only on this phone, such as workouts and night sounds. Install Zelmo to keep what you log from then on.',
    close: 'Close',
  },
  sync: {
    idle: 'Your entries are backed up.',
    never: 'Not synced yet.',
    syncing: 'Syncing…',
    error: 'Sync paused: {reason}',
  },
  guest: 'On this phone only',
  signedOut: 'Signed out',
  signInHint: 'With Google or your mobile number',
  signInHintNoPhone: 'With your Apple or Google account',
  signInHintOnly: 'With your {provider} account',
} as const;
