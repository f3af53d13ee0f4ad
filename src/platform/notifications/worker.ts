import { addressOf, messageLink } from '@/platform/links/inside';
import { realTimers, within } from '@/platform/time';
import { LEAVING_MS } from './closing';
import { createHost, type Host, ICONS, SYNC_TAG } from './host';
import { listShown, showDue } from './list';
import { type Tap, WINDOW_LOCK } from './taps';
import { noteGone, sendWakeups } from './wakeups';

/** A push can come a little before the phone's clock has reached its instant, and no other follows. */
export const LOOK_AHEAD_MS = 60_000;

/** The service worker's side: pushes, sendings that were put off, and taps. */
export const serveNotifications = (): void => {
  const scope = self as unknown as Scope;
  const host = createHost(async () => scope.registration);
  const on = <Details>(type: string, work: (event: Details) => Promise<unknown>) =>
    self.addEventListener(type, (event) => (event as Extendable).waitUntil(work(event as Details)));

  on<{ data: { text: () => string } | null }>('push', ({ data }) => onPush(host, data?.text()));

  on<{ tag: string }>('sync', async ({ tag }) => {
    // The browser tries again what has failed.
    if (tag === SYNC_TAG && !(await sendWakeups(host))) throw new Error('Not sent');
  });

  on<{ oldSubscription: PushSubscription | null }>('pushsubscriptionchange', (event) =>
    onSubscriptionChange(host, event.oldSubscription?.endpoint),
  );

  on<{ data?: { leaving?: string } }>('message', async ({ data }) => {
    if (data?.leaving) await onLeaving(host, data.leaving);
  });

  on<{ notification: Notification; action: string }>('notificationclick', (event) => {
    const { notification, action } = event;
    notification.close();
    const link = String(notification.data?.link);
    return followTap(scope, { id: notification.tag || null, action: action || null, link });
  });
};

/** With nothing due and no message, nothing is shown. */
export const onPush = async (host: Host, payload?: string): Promise<void> => {
  // Before its turn to send, for which it may have to wait.
  await Promise.allSettled([
    showDue(host, host.clock().getTime(), LOOK_AHEAD_MS),
    payload && showMessage(host, payload),
  ]);
  if (!(await sendWakeups(host, LOOK_AHEAD_MS))) host.sendLater();
};

/** The browser says so only once, and may do so while the server cannot be reached. */
export const onSubscriptionChange = async (host: Host, oldEndpoint?: string): Promise<void> => {
  await noteGone(host, oldEndpoint);
  if (!(await sendWakeups(host))) host.sendLater();
};

export const onLeaving = async (host: Host, tag: string): Promise<void> => {
  await new Promise<void>((resolve) => {
    host.timers.set(resolve, LEAVING_MS);
  });
  for (const shown of await listShown(host)) if (shown.tag === tag) shown.close();
};

/** A frozen window answers only once it is in front, and a press allows that for some seconds. */
const ANSWER_MS = 1500;

type Extendable = Event & { waitUntil: (work: Promise<unknown>) => void };

type Scope = {
  registration: ServiceWorkerRegistration;
  clients: {
    /** The windows, the one used last first. */
    matchAll: (options: { includeUncontrolled: boolean }) => Promise<WindowClient[]>;
    openWindow: (address: string) => Promise<unknown>;
  };
};

type WindowClient = {
  frameType: string;
  postMessage: (message: unknown, ports: MessagePort[]) => void;
  focus: () => Promise<unknown>;
};

const showMessage = async (host: Host, payload: string) => {
  const { title, body, link } = JSON.parse(payload);
  if (![title, body, link].every((text) => typeof text === 'string')) return;
  await host.show(title, { ...ICONS, body, data: { link: messageLink(link) } });
};

const followTap = async ({ clients }: Scope, tap: Tap) => {
  const { held = [] } = await navigator.locks.query();
  const isOpen = held.some(({ name }) => name === WINDOW_LOCK);
  const pages = isOpen ? await clients.matchAll({ includeUncontrolled: true }) : [];
  // A frame through which a page found its databases again is one of them, and can bring nothing in front.
  const windows = pages.filter(({ frameType }) => frameType !== 'nested');
  const [latest] = windows;
  if (!latest) return clients.openWindow(addressOf(tap.link));
  // Only the window with the data listens, and answers. The lock does not tell which one that is.
  const answers = windows.map(
    (each) =>
      new Promise<WindowClient>((resolve) => {
        const { port1, port2 } = new MessageChannel();
        port1.onmessage = () => resolve(each);
        each.postMessage({ tap }, [port2]);
      }),
  );
  const holder = await within(() => Promise.any(answers), ANSWER_MS, realTimers).catch(
    () => latest,
  );
  return holder.focus();
};
