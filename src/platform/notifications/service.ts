import type { AppState } from '@/platform/foreground';
import { createObservableStore, type ObservableStore } from '@/platform/observable';
import { oneAtATime } from '@/platform/one-at-a-time';
import { MINUTE_MS, type TimerHandle } from '@/platform/time';
import type { Host, PermissionWord } from './host';
import {
  addEntries,
  cancelEntries,
  dismissShown,
  type Entry,
  emptyList,
  listPending,
  showDue,
} from './list';
import { readDelivering, readSubscription, sendWakeups, subscribe } from './wakeups';

export type Delivery = {
  /** Whether the phone is woken while the application is closed; null until that is known. */
  whileClosed: boolean | null;
  /** Whether no push can wake it, and not only the server has not answered. */
  isOutOfReach: boolean;
  /** The push subscription as JSON. */
  token: string | null;
};

/** The list as an open page has it. */
export type NotificationService = {
  listPending: () => Promise<Entry[]>;
  schedule: (entries: readonly Entry[]) => Promise<void>;
  cancel: (ids: readonly string[]) => Promise<void>;
  /** Takes shown notifications off the screen. */
  dismiss: (matches: (id: string, link: string) => boolean) => Promise<void>;
  /** Leaves nothing pending and nothing shown. */
  clear: () => Promise<void>;
  /**
   * The list is as it should be: from now on the page shows what comes due, and the server is told.
   * Nothing has to wait for the answer, which never fails.
   */
  deliver: () => Promise<void>;
  /** Leaves the list to the worker. */
  stop: () => void;
  delivery: ObservableStore<Delivery>;
  permission: () => Promise<PermissionWord>;
  requestPermission: () => Promise<void>;
};

/**
 * How long an open page leaves a reminder to its push, if that comes from Apple: after what the page has
 * shown it would show nothing, and the third such push ends the subscription.
 */
const LEFT_TO_PUSH_MS = 10_000;

type Options = Pick<NotificationService, 'requestPermission'> & {
  host: Host;
  appState: AppState;
};

export const createNotificationService = ({
  host,
  appState,
  requestPermission,
}: Options): NotificationService => {
  const delivery = createObservableStore<Delivery>({
    whileClosed: null,
    isOutOfReach: false,
    token: null,
  });
  let stopListening: (() => void)[] | null = null;
  let timer: TimerHandle;
  let isUnsent = false;
  let maySubscribe = true;

  const watch = oneAtATime(async () => {
    const { whileClosed, token } = delivery.getState();
    const isPushed = whileClosed && token?.includes('.push.apple.com/');
    const leftMs = isPushed ? LEFT_TO_PUSH_MS : 0;
    const now = host.clock().getTime() - leftMs;
    const pending = await showDue(host, now).catch(() => []);
    const next = pending.find(({ at }) => at > now)?.at ?? Number.POSITIVE_INFINITY;
    host.timers.clear(timer);
    // A minute at most: long delays overflow, and the clock may be set meanwhile.
    const delay = Math.min(next + leftMs - host.clock().getTime(), MINUTE_MS);
    if (stopListening) timer = host.timers.set(watch, Math.max(delay, 0));
  });

  const readDelivery = async () => {
    const [whileClosed, kept] = await Promise.all([readDelivering(host), readSubscription(host)]);
    delivery.setState({ whileClosed, isOutOfReach: kept === null, token: kept?.token ?? null });
  };

  const sendInTurn = oneAtATime(async () => {
    if (!(await sendWakeups(host).catch(() => false))) host.sendLater();
    await readDelivery().catch(() => delivery.setState({ whileClosed: false }));
  });

  const send = async () => {
    isUnsent = true;
    if (appState.isHidden()) host.sendLater();
    await sendInTurn();
    isUnsent = false;
  };

  const connect = oneAtATime(async () => {
    if (!maySubscribe || (await host.permission()) !== 'granted') return;
    maySubscribe = false;
    const before = await readSubscription(host);
    // Without the server's key the browser was not asked: the next plan tries again.
    await subscribe(host, () => {
      maySubscribe = true;
    });
    if ((await readSubscription(host))?.endpoint !== before?.endpoint) await send();
  });

  const listen = () => [
    appState.onActive(() => {
      maySubscribe = true;
    }),
    appState.onOnline(() => {
      maySubscribe = true;
      void deliver();
    }),
    appState.onHidden(() => isUnsent && host.sendLater()),
  ];

  const deliver = async () => {
    if (!stopListening) readDelivery().catch(() => {});
    stopListening ??= listen();
    await Promise.all([watch(), send(), connect()]);
  };

  const dismiss: NotificationService['dismiss'] = (matches) =>
    dismissShown(host, ({ tag, data }) => matches(tag, String(data?.link)));

  return {
    permission: host.permission,
    requestPermission,
    delivery,
    listPending: () => listPending(host),
    schedule: (entries) => addEntries(host, entries),
    cancel: (ids) => cancelEntries(host, ids),
    dismiss,
    clear: () => emptyList(host).finally(() => dismiss(() => true)),
    deliver,
    stop: () => {
      host.timers.clear(timer);
      for (const stop of stopListening ?? []) stop();
      stopListening = null;
    },
  };
};
