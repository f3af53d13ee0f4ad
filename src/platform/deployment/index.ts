import { type DeploymentSettings, hasClientIds } from './settings';

/** Filled in by the build; absent where the code runs without one. */
declare const __DEPLOYMENT__: DeploymentSettings | undefined;

/**
 * Everything that differs from one deployment to the next. Without settings it fits the local server:
 * client ids beginning with "local-" lead to its own account page.
 */
export const deploymentOf = (settings: DeploymentSettings) => {
  const { publicUrl, clientIds } = settings;
  const ownOrigin = globalThis.location?.origin ?? 'http://127.0.0.1:4173';
  const publicHost = publicUrl && new URL(publicUrl).host;
  // A provider with an empty id is not offered.
  const clientId = (provider: 'google' | 'apple') =>
    hasClientIds(settings) ? (clientIds[provider][0] ?? '') : `local-${provider}`;
  return {
    apiBaseUrl: ownOrigin,
    /** Where the providers return to. */
    webOrigin: publicUrl ?? ownOrigin,
    appleServicesId: clientId('apple'),
    googleWebClientId: clientId('google'),
    googleIosClientId: clientId('google'),
    /** Where invitations and other web links live, and which texts name. */
    webDomain: publicHost ?? 'zelmo.example',
    /** Links of the earlier address are still followed. */
    legacyWebDomains: ['gelto.example'],
    webAppHost: publicHost ?? 'app.zelmo.example',
  } as const;
};

export const deployment = deploymentOf(
  typeof __DEPLOYMENT__ === 'undefined' ? { clientIds: { google: [], apple: [] } } : __DEPLOYMENT__,
);

/** A build without the body scan sends people to the phone application instead. */
export const BODY_SCAN_AVAILABLE: boolean = true;
export const BODY_SCAN_PLATFORM = 'phone' as 'phone' | 'mac' | 'web';
export const ANDROID_APK_URL = `https://${deployment.webDomain}/download/zelmo.apk`;
