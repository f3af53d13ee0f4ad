import { deployment } from '@/platform/deployment';
import { version } from '../../../package.json';

export type AppConfig = {
  apiBaseUrl: string;
  appVersion: string;
  phoneSignIn: boolean;
  apple: { enabled: boolean; servicesId: string };
  google: { webClientId: string; iosClientId: string };
};

export const appConfig: AppConfig = {
  apiBaseUrl: deployment.apiBaseUrl,
  appVersion: version,
  phoneSignIn: false,
  apple: { enabled: true, servicesId: deployment.appleServicesId },
  google: {
    webClientId: deployment.googleWebClientId,
    iosClientId: deployment.googleIosClientId,
  },
};
