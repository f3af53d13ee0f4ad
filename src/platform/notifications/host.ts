import { ask, openBrowserDatabase } from '@/platform/browser-database';
import { deployment } from '@/platform/deployment';
import { isOnHomeScreen, readDeviceKind } from '@/platform/device-kind';
import { type Clock, realTimers, systemClock, type Timers } from '@/platform/time';

/** `homeScreen`: an iPhone or iPad has notifications only for what was opened from its Home Screen. */
export type PermissionWord = 'granted' | 'denied' | 'undetermined' | 'homeScreen';

/** What page and service worker both need of the browser. */
export type Host = {
  clock: Clock;
  timers: Timers;
  fetch: (path: string, init: RequestInit) => Promise<Response>;
  /** Values that outlive both. */
  read: (key: string) => Promise<unknown>;
  write: (key: string, value: unknown) => Promise<void>;
  /** One at a time, over all windows and the worker. */
  lock: <Result>(name: string, work: () => Promise<Result>) => Promise<Result>;
  /** What the phone allows. A page can be unable to notify all the same. */
  permission: () => Promise<PermissionWord>;
  /** Fails where nothing can be shown. */
  show: (title: string, options: ShowOptions) => Promise<void>;
  listShown: () => Promise<readonly ShownNotification[]>;
  /** Whether it cannot close what was shown before the browser's last start. */
  closesOnlyRecent: boolean;
  /** Has the worker close it, since the page may be gone by then. */
  closeSoon: (tag: string) => void;
  /** Never answers where there is no service worker. */
  pushManager: () => Promise<Pick<PushManager, 'getSubscription' | 'subscribe'>>;
  /** Has the browser call the worker once there is a connection, where it can do so. */
  sendLater: () => void;
};

export type ShowOptions = NotificationOptions & {
  timestamp?: number;
  actions?: readonly { action: string; title: string }[];
};

export type ShownNotification = Pick<Notification, 'title' | 'tag' | 'data' | 'close'> &
  Pick<ShowOptions, 'body' | 'timestamp' | 'actions'>;

export const ICONS = { icon: '/icons/icon-192.png', badge: '/icons/badge-96.png' } as const;

export const SYNC_TAG = 'wakeups';

type Registration = ServiceWorkerRegistration & {
  sync?: { register: (tag: string) => Promise<void> };
};

export const createHost = (registration: () => Promise<Registration>): Host => ({
  clock: systemClock,
  timers: realTimers,
  fetch: (path, init) => fetch(deployment.apiBaseUrl + path, init),
  read: async (key) => ask(await connect(), STORE, 'readonly', (store) => store.get(key)),
  write: async (key, value) =>
    ask(await connect(), STORE, 'readwrite', (store) => store.put(value, key)),
  // A plain http address has no locks, and no worker to share the list with.
  lock: (name, work) => navigator.locks?.request(`notifications.${name}`, work) ?? work(),
  permission: async () => {
    // Some browsers have no notifications, or only for an installed application.
    if (typeof Notification === 'undefined') {
      return readDeviceKind() === 'ios' && !isOnHomeScreen() ? 'homeScreen' : 'denied';
    }
    if (Notification.permission !== 'default') return Notification.permission;
    // On an iPhone, a page that a notification has opened can read "default" although it is allowed.
    const asked = await navigator.permissions?.query({ name: 'notifications' }).catch(() => null);
    return asked?.state === 'granted' ? 'granted' : 'undetermined';
  },
  show: async (title, options) => (await registration()).showNotification(title, options),
  listShown: async () => (await registration()).getNotifications(),
  // Firefox closes them all, and would ring again.
  closesOnlyRecent: readDeviceKind() === 'android' && navigator.userAgent.includes('Chrome/'),
  closeSoon: (leaving) => {
    registration()
      .then(({ active }) => active?.postMessage({ leaving }))
      .catch(() => {});
  },
  pushManager: async () => (await registration()).pushManager,
  sendLater: () => {
    registration()
      .then(({ sync }) => sync?.register(SYNC_TAG))
      .catch(() => {});
  },
});

const STORE = 'values';

// Kept open: a page that is being put away has little time left to change the list.
let connection: Promise<IDBDatabase> | null = null;

const connect = (): Promise<IDBDatabase> => {
  connection ??= openBrowserDatabase('notifications', [STORE]).then(
    (db) => {
      db.onclose = db.onversionchange = () => {
        db.close();
        connection = null;
      };
      return db;
    },
    (error) => {
      connection = null;
      throw error;
    },
  );
  return connection;
};
