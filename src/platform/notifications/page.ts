/*
 * Builds the notification service on the browser's own interfaces. Its host shows through an
 * active service worker where there is one, and otherwise as notifications of the page, whose taps
 * go straight to `emitTap`.
 */
import { appState } from '@/platform/foreground';
import { createHost, type Host, type ShowOptions } from './host';
import { createNotificationService, type NotificationService } from './service';
import { emitTap } from './taps';

export const createPageNotifications = (): NotificationService =>
  createNotificationService({
    host: createPageHost(),
    appState,
    requestPermission: async () => {
      if (typeof Notification !== 'undefined') await Notification.requestPermission();
    },
  });

/** Until there is a service worker, and where there is none, the page shows them as its own. */
const createPageHost = (): Host => {
  const workers = navigator.serviceWorker as ServiceWorkerContainer | undefined;
  const host = createHost(() => workers?.ready ?? new Promise(() => {}));
  // Looked up at each use, since `ready` does not settle before a worker is active and whoever
  // awaits it would hang.
  const hasWorker = async () =>
    Boolean((await workers?.getRegistration().catch(() => null))?.active);
  // The worker's registration does not list these; without the set nothing could find them to take
  // them off the screen.
  const own = new Set<Notification>();

  const showOwn = (title: string, { actions: _, ...options }: ShowOptions) => {
    // It would be lost without a word.
    if (Notification.permission !== 'granted') throw new Error('Not allowed');
    const shown = new Notification(title, options);
    own.add(shown);
    shown.onclose = () => own.delete(shown);
    shown.onclick = () => {
      shown.close();
      window.focus();
      emitTap({ id: shown.tag, action: null, link: shown.data.link });
    };
  };

  return {
    ...host,
    show: async (...shown) => ((await hasWorker()) ? host.show(...shown) : showOwn(...shown)),
    listShown: async () => [
      ...own,
      ...((await host.permission()) === 'granted' && (await hasWorker())
        ? await host.listShown()
        : []),
    ],
  };
};
