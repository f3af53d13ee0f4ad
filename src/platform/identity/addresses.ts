/** Where each provider posts its answer. These are registered with it, so they never change. */
export const RETURN_PATHS = {
  google: '/vendor/google-callback/index.html',
  apple: '/vendor/apple-callback/index.html',
} as const;

/** The `BroadcastChannel` on which the page at those addresses hands the answer on. */
export const ANSWER_CHANNEL = 'gelto-sign-in';
