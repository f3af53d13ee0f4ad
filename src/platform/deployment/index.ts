/**
 * Everything that differs from one deployment to the next. These values work for the local server:
 * it serves the API on the application's own address, and client ids beginning with "local-" lead to
 * its own account page.
 */
export const deployment = {
  apiBaseUrl: globalThis.location?.origin ?? 'http://127.0.0.1:4173',
  appleServicesId: 'local-apple',
  googleWebClientId: 'local-google',
  googleIosClientId: 'local-google',
  /** Where invitations and other web links live, and which texts name. */
  webDomain: 'zelmo.example',
  /** Links of the earlier address are still followed. */
  legacyWebDomains: ['gelto.example'],
  webAppHost: 'app.zelmo.example',
  exerciseSourceDomain: 'repdb.example',
} as const;
