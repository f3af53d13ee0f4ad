/*
 * Keeps a browser, its push subscription and a small server in memory, so that the real service
 * and worker code can run against them. Tests turn switches such as `isOnline` or `refusals` on
 * the returned object, and the functions read them at the moment of each call. That works because
 * `Object.assign` returns the very object they close over; a copy would leave the switches without
 * effect. What was shown and sent is collected for comparison.
 */
import type { AppState } from '@/platform/foreground';
import { realTimers, systemClock } from '@/platform/time';
import type { Host, PermissionWord, ShowOptions } from './host';
import { createNotificationService } from './service';
import { KEY_PATH } from './wakeups';
import { onLeaving } from './worker';

type Shown = ShowOptions & {
  title: string;
  tag: string;
  data: { link: string };
  close: () => void;
  /** Shown before the last start of Android's Chrome, which can only forget it. */
  isOld?: boolean;
  /**
   * Asked to close, the browser no longer lists it, yet it stays on the screen.
   */
  isForgotten?: boolean;
};

type Sending = { endpoint: string; now: number; instants: number[]; lastingFrom: number | null };

/** A browser and its server in memory, on the clock and timers of the test. */
export const createTestBrowser = () => {
  const values = new Map<string, unknown>();
  const locks = new Map<string, Promise<unknown>>();
  const listeners = {
    active: new Set<Listener>(),
    hidden: new Set<Listener>(),
    online: new Set<Listener>(),
  };
  let subscription: PushSubscription | null = null;

  const browser = {
    permission: 'granted' as PermissionWord,
    isHidden: false,
    isOnline: true,
    subscribeHangs: false,
    /** Firefox on a phone does not, once a subscription is made. */
    namesKey: true,
    pushService: 'https://fcm.googleapis.com',
    serverKey: 'AAAA',
    /** How the server refuses an endpoint, by its status. */
    refusals: {} as Record<string, number>,
    subscribed: 0,
    /** How often the browser has asked for the permission by itself. */
    asked: 0,
    sentLater: 0,
    sendings: [] as Sending[],
    /** The instants that the server has of each endpoint. */
    lists: {} as Record<string, number[]>,
    /** From now on it is Chrome on Android, which has just started again. */
    restartOnAndroid: () => {
      // Also makes a tag unique on the screen from now on, through `sameOnScreen`.
      host.closesOnlyRecent = true;
      for (const shown of browser.onScreen) shown.isOld = true;
    },
    /** Everything ever shown, and what is still on the screen. */
    shown: [] as Shown[],
    onScreen: new Set<Shown>(),
    become: (state: keyof typeof listeners) => {
      if (state === 'online') browser.isOnline = true;
      else browser.isHidden = state === 'hidden';
      for (const listener of [...listeners[state]]) listener();
    },
  };

  const subscribe = async ({ applicationServerKey }: PushSubscriptionOptionsInit = {}) => {
    // Before the count, so a hanging call uses up no endpoint number.
    if (browser.subscribeHangs) await new Promise(() => {});
    if (browser.permission !== 'granted') {
      browser.asked += 1;
      throw new Error('Not allowed');
    }
    // Counted before the refusal below, so a try without `unsubscribe` shows up too.
    browser.subscribed += 1;
    const key = Buffer.from(String(applicationServerKey), 'base64url');
    const made: unknown = {
      endpoint: `${browser.pushService}/${browser.subscribed}`,
      options: browser.namesKey ? { applicationServerKey: key } : {},
      unsubscribe: async () => {
        subscription = null;
      },
    };
    if (subscription) throw new Error('There is a subscription for another key');
    subscription = made as PushSubscription;
    return subscription;
  };

  /** There, a tag stands on the screen once. */
  const sameOnScreen = ({ tag }: Shown) =>
    [...browser.onScreen].find((each) => host.closesOnlyRecent && tag && each.tag === tag);

  const host: Host = {
    clock: systemClock,
    timers: realTimers,
    fetch: async (path, { body }) => {
      if (!browser.isOnline) throw new Error('offline');
      if (path === KEY_PATH) return Response.json({ key: browser.serverKey });
      const sending: Sending = JSON.parse(String(body));
      browser.sendings.push(sending);
      const status = browser.refusals[sending.endpoint] ?? 200;
      // Each sending replaces the whole list of its endpoint; a refused one is left with none.
      browser.lists[sending.endpoint] = status === 200 ? sending.instants : [];
      return Response.json({ delivering: true }, { status });
    },
    // Cloned on both ways, as a browser's database does: changing an object afterwards does not
    // change what is stored.
    read: async (key) => structuredClone(values.get(key)),
    write: async (key, value) => void values.set(key, structuredClone(value)),
    lock: (name, work) => {
      // Runs after the turn before it, even if that failed. Work that awaits the same lock again
      // would wait for itself for ever.
      const turn = (locks.get(name) ?? Promise.resolve()).then(work, work);
      locks.set(name, turn);
      return turn;
    },
    permission: async () => browser.permission,
    show: async (title, options) => {
      if (browser.permission !== 'granted') throw new TypeError('No permission');
      const shown: Shown = {
        tag: '',
        data: { link: '' },
        ...options,
        title,
        close: () => {
          // Goes by the tag: what stands there may be a later showing than this one.
          const present = sameOnScreen(shown) ?? shown;
          if (present.isOld) present.isForgotten = true;
          else browser.onScreen.delete(present);
        },
      };
      // Takes away an old one too, and its successor is not old. Showing a tag again is thus the
      // way to get a notification closed after a restart.
      const replaced = sameOnScreen(shown);
      if (replaced) browser.onScreen.delete(replaced);
      browser.shown.push(shown);
      browser.onScreen.add(shown);
    },
    listShown: async () => [...browser.onScreen].filter(({ isForgotten }) => !isForgotten),
    closesOnlyRecent: false,
    closeSoon: (tag) => void onLeaving(host, tag),
    pushManager: async () => ({ getSubscription: async () => subscription, subscribe }),
    sendLater: () => {
      browser.sentLater += 1;
    },
  };

  const on = (all: Set<Listener>) => (listener: Listener) => {
    all.add(listener);
    return () => void all.delete(listener);
  };
  const appState: AppState = {
    onActive: on(listeners.active),
    onHidden: on(listeners.hidden),
    onOnline: on(listeners.online),
    isHidden: () => browser.isHidden,
  };
  // Each call is another page on the same list, locks and subscription, as after a reload.
  const openPage = () =>
    createNotificationService({
      host,
      appState,
      requestPermission: async () => {},
    });
  return Object.assign(browser, { host, appState, openPage });
};

type Listener = () => void;
