import { within } from '@/platform/time';
import type { Host } from './host';
import { isForOtherClocks, isOfUseForHours, showDue } from './list';

export const KEY_PATH = '/v1/notifications/key';
export const WAKEUPS_PATH = '/v1/notifications/wakeups';

export const SUBSCRIBE_TIMEOUT_MS = 15_000;
export const SEND_TIMEOUT_MS = 20_000;

/** Where the server can wake this phone. */
export type Subscription = {
  endpoint: string;
  /** The whole of it as JSON. */
  token: string;
  /** The server's key that it was made for: not every browser names it. */
  key?: string;
};

/** Null when the browser gave none that the server takes; undefined while it was never asked. */
export const readSubscription = async (host: Host): Promise<Subscription | null | undefined> =>
  (await host.read(SUBSCRIPTION)) as Subscription | null | undefined;

/** Whether the server answered the last sending with the word that its pushes arrive. */
export const readDelivering = async (host: Host): Promise<boolean> =>
  (await host.read(DELIVERING)) === true;

/** Pushes reach this endpoint no more. Until there is another, every sending first subscribes anew. */
export const noteGone = (host: Host, endpoint = ''): Promise<void> =>
  host.write(GONE_ENDPOINT, endpoint);

/**
 * Makes sure of a subscription for the server's present key, and of one that is not gone.
 * Answers whether there is one now; a browser that cannot reach its push service never says no.
 */
export const subscribe = async (host: Host, onNoKey = () => {}): Promise<boolean> => {
  const manager = await host.pushManager();
  const work = async (signal: AbortSignal) => {
    const key = await fetchKey(host, signal).catch((error) => {
      onNoKey();
      throw error;
    });
    const gone = await host.read(GONE_ENDPOINT);
    let subscription = await manager.getSubscription();
    const madeFor = subscription && (keyOf(subscription) || (await readSubscription(host))?.key);
    if (subscription && (subscription.endpoint === gone || madeFor !== key)) {
      await subscription.unsubscribe();
      subscription = null;
    }
    if (!subscription) {
      await host.write(SUBSCRIPTION, null);
      // The permission can have been lost meanwhile, and Chrome would ask for it by itself.
      if ((await host.permission()) !== 'granted') return false;
      subscription = await manager.subscribe({ userVisibleOnly: true, applicationServerKey: key });
    }
    const { endpoint } = subscription;
    const kept: Subscription = { endpoint, token: JSON.stringify(subscription), key };
    await host.write(SUBSCRIPTION, kept);
    if (typeof gone === 'string') await host.write(GONE_ENDPOINT, null);
    return true;
  };
  return within(work, SUBSCRIBE_TIMEOUT_MS, host.timers).catch(() => false);
};

/**
 * Tells the server when to wake this phone: instants, and nothing of what they are for. Answers false
 * when it should be tried again.
 */
export const sendWakeups = async (host: Host, aheadMs = 0): Promise<boolean> => {
  const status = await sendInTurn(host, aheadMs);
  if (status !== GONE || (await host.permission()) !== 'granted') return isSettled(status);
  return (await subscribe(host)) && isSettled(await sendInTurn(host, aheadMs));
};

const SUBSCRIPTION = 'subscription';
const DELIVERING = 'delivering';
const GONE_ENDPOINT = 'gone';
const LISTED_ENDPOINT = 'listed';
const GONE = 410;
const REFUSED = 422;

/** Null when nothing was to be sent. */
type Status = number | 'unreachable' | null;

const isSettled = (status: Status) => status !== 'unreachable' && (status ?? 0) < 429;

/**
 * The list replaces the server's, overdue instants and all. So what is due by `now` is shown first,
 * and page and worker take turns, or an older list could arrive last.
 */
const sendInTurn = (host: Host, aheadMs: number): Promise<Status> =>
  host.lock('wakeups', async () => {
    const now = host.clock().getTime();
    const pending = await showDue(host, now, aheadMs);
    // A push after which nothing is shown costs the subscription, or the browser shows a text of its own.
    const ahead = pending.filter((entry) => entry.at > now && !isForOtherClocks(entry));
    const instants = [...new Set(ahead.map(({ at }) => at))];
    // A push that waits for the phone until its reminder is too late costs as much.
    const lastingFrom = ahead.find(isOfUseForHours)?.at ?? null;
    const { status, delivering } = await tellServer(host, { now, instants, lastingFrom });
    if (delivering !== (await readDelivering(host))) await host.write(DELIVERING, delivering);
    return status;
  });

type Answer = { status: Status; delivering: boolean };

const tellServer = async (host: Host, wakeups: object): Promise<Answer> => {
  if (typeof (await host.read(GONE_ENDPOINT)) === 'string')
    return { status: GONE, delivering: false };
  const endpoint = (await readSubscription(host))?.endpoint;
  if (!endpoint) return { status: null, delivering: false };
  const answer = await put(host, { endpoint, ...wakeups });
  if (answer.status === GONE) await noteGone(host, endpoint);
  // It is offered again at the next return: browser or server may know better by then.
  if (answer.status === REFUSED) await host.write(SUBSCRIPTION, null);
  if (answer.status === 200) await emptyFormer(host, endpoint);
  return answer;
};

/** What still comes for an endpoint that was given up can count against its successor. */
const emptyFormer = async (host: Host, endpoint: string) => {
  const former = await host.read(LISTED_ENDPOINT);
  if (former === endpoint) return;
  const answer = former ? await put(host, { endpoint: former, now: 0, instants: [] }) : null;
  if (!answer || isSettled(answer.status)) await host.write(LISTED_ENDPOINT, endpoint);
};

const put = (host: Host, body: object): Promise<Answer> => {
  const exchange = async (signal: AbortSignal) => {
    const reply = await host.fetch(WAKEUPS_PATH, {
      method: 'PUT',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify(body),
      credentials: 'omit',
      // The page's address can be that of a dose.
      referrerPolicy: 'no-referrer',
      signal,
    });
    return {
      status: reply.status,
      delivering: reply.ok && (await reply.json()).delivering === true,
    };
  };
  return within(exchange, SEND_TIMEOUT_MS, host.timers).catch(() => ({
    status: 'unreachable',
    delivering: false,
  }));
};

const fetchKey = async (host: Host, signal: AbortSignal): Promise<string> => {
  const reply = await host.fetch(KEY_PATH, { referrerPolicy: 'no-referrer', signal });
  const { key } = await reply.json();
  if (typeof key !== 'string') throw new Error('The server gave no key');
  return key;
};

/** In the form in which the server gives it: base64 for addresses. */
const keyOf = ({ options }: PushSubscription): string =>
  btoa(String.fromCharCode(...new Uint8Array(options.applicationServerKey ?? new ArrayBuffer(0))))
    .replaceAll('+', '-')
    .replaceAll('/', '_')
    .replaceAll('=', '');
