import { version } from '../../../package.json';

export type AppConfig = {
  apiBaseUrl: string;
  appVersion: string;
  phoneSignIn: boolean;
  apple: { enabled: boolean; servicesId: string };
  google: { webClientId: string; iosClientId: string };
};

/**
 * The settings of a deployment, with values that work for the local server: it serves the API on the
 * application's own address and knows the two stand-in client ids.
 */
export const appConfig: AppConfig = {
  apiBaseUrl: globalThis.location?.origin ?? 'http://127.0.0.1:4173',
  appVersion: version,
  phoneSignIn: false,
  apple: { enabled: true, servicesId: 'local-apple' },
  google: { webClientId: 'local-google', iosClientId: 'local-google' },
};
