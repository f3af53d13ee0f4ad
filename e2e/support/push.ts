import type { BrowserContext } from 'playwright-core';

export const ENDPOINT = 'https://fcm.googleapis.com/fcm/send/test-phone';

export const allowNotifications = (context: BrowserContext) =>
  context.grantPermissions(['notifications', 'background-sync']);

/** As an iPhone can do it for a page that a notification has opened. */
export const hidePermission = (context: BrowserContext) =>
  context.addInitScript(`{
    Object.defineProperty(Notification, 'permission', { get: () => 'default' });
    ServiceWorkerRegistration.prototype.showNotification = async () => {
      throw new TypeError('Not allowed');
    };
  }`);

/** No test reaches a real push service. With `hangs`, the browser never answers, as it can. */
export const scriptSubscription = (context: BrowserContext, hangs = false) =>
  context.addInitScript(`{
    const read = () => {
      const key = localStorage.getItem('subscribed');
      const bytes = key && Uint8Array.from(atob(key.replaceAll('-', '+').replaceAll('_', '/')), (each) => each.charCodeAt(0));
      return key && { endpoint: '${ENDPOINT}', options: { applicationServerKey: bytes.buffer } };
    };
    const manager = globalThis.PushManager?.prototype ?? {};
    manager.getSubscription = async () => read();
    manager.subscribe = async ({ applicationServerKey }) => {
      if (${hangs}) await new Promise(() => {});
      localStorage.setItem('subscribed', applicationServerKey);
      return read();
    };
  }`);

/** Gives the ways to hand the application's service worker a push and a sync, from a blank page. */
export const reachWorker = async (context: BrowserContext, origin: string) => {
  const devTools = await context.newCDPSession(await context.newPage());
  const registered = new Promise<string>((resolve) => {
    devTools.on('ServiceWorker.workerRegistrationUpdated', ({ registrations }) => {
      const found = registrations.find(({ scopeURL }) => scopeURL === `${origin}/`);
      if (found) resolve(found.registrationId);
    });
  });
  await devTools.send('ServiceWorker.enable');
  const registrationId = await registered;
  const worker = { origin, registrationId };
  return {
    push: (data = '') => devTools.send('ServiceWorker.deliverPushMessage', { ...worker, data }),
    sync: (tag: string) =>
      devTools.send('ServiceWorker.dispatchSyncEvent', { ...worker, tag, lastChance: false }),
  };
};
