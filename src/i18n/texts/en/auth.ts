import { WEB_APP_HOST } from '../hosts';

export const auth = {
  title: 'Sign in',
  phone: {
    label: 'Mobile number',
    placeholder: '0912 345 6789',
    hint: 'Pick your country, then type your number.',
    invalid: 'Enter a valid mobile number.',
  },
  otp: {
    title: 'Enter the code',
    body: 'We sent a 6-digit code to {email}.',
    bodySms: 'We sent a 6-digit code by SMS to {phone}.',
    label: '6-digit code',
    verify: 'Verify',
    resend: 'Send a new code',
    resendIn:
      '{seconds, plural, one {You can request a new code in # second.} other {You can request a new code in # seconds.}}',
    resent: 'A new code is on its way.',
    attemptsLeft: '{count, plural, one {# try left.} other {# tries left.}}',
    changePhone: 'Change number',
    changeEmail: 'Change email',
  },
  otp_invalid: 'That code is not right. Check it and try again.',
  otp_expired: 'This code has expired. Request a new one.',
  insecure_address:
    'Signing in does not work at this address, because it is not secure. Open the app at an https address.',
  web_origin_not_allowed: `Signing in works only at ${WEB_APP_HOST}. Open Zelmo there and try again.`,
  phone_invalid: 'That is not a mobile number. Check it and try again.',
  phone_unsupported:
    'We cannot send a text message to this number. Try another number, or sign in another way.',
  sms_unavailable: 'The SMS service is not available right now. Please try again later.',
  session_revoked: 'Your session has ended. Please sign in again.',
  failed: 'Sign-in did not work. Please try again.',
  atStake: {
    title:
      '{count, plural, one {# entry is only on this phone} other {# entries are only on this phone}}',
    body: '{count, plural, one {It belongs to the account that was used here before. If you continue with this one, it will be deleted for good. To keep it, go back and sign in with the earlier account.} other {They belong to the account that was used here before. If you continue with this one, they will be deleted for good. To keep them, go back and sign in with the earlier account.}}',
    titleLast:
      '{count, plural, one {# entry may be only on this phone} other {# entries may be only on this phone}}',
    bodyLast:
      'The account that was used here before may have been deleted. If you continue, that account’s entries will be deleted from this phone too, for good. To keep them, go back.',
    confirm: 'Delete and continue',
    cancel: 'Go back without deleting',
  },
  welcome: {
    title: 'Welcome',
    lead: 'Sign in or sign up with your Google account or your mobile number.',
    leadApple: 'Sign in or sign up with your Apple or Google account, or your mobile number.',
    leadNoPhone: 'Sign in or sign up with your Google account.',
    leadAppleOnly: 'Sign in or sign up with your Apple account.',
    leadAppleNoPhone: 'Sign in or sign up with your Apple or Google account.',
    send: 'Continue and get a code',
    google: 'Sign in with Google',
    apple: 'Sign in with Apple',
    adult: "I confirm that I'm 18 or older.",
    notYet: 'Not registered yet?',
    register: 'Sign up',
    or: 'or',
    withPhone: 'Use your mobile number instead',
  },
  country: {
    title: 'Choose your country',
    search: 'Country or code',
    none: 'No country matches your search.',
    change: 'Country: {name}, {code}. Change it.',
    close: 'Close the country list',
  },
} as const;
