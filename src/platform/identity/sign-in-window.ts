import { readDeviceKind } from '@/platform/device-kind';
import { isHidden } from '@/platform/foreground';
import { secureRandomBytes } from '@/platform/random';
import { ANSWER_CHANNEL } from './addresses';

/** Why a sign-in cannot begin: no connection, a plain http address, or not the public address. */
export type Obstacle = 'offline' | 'insecure' | 'elsewhere';

export class SignInObstacleError extends Error {
  override name = 'SignInObstacleError';
  readonly obstacle: Obstacle;
  constructor(obstacle: Obstacle) {
    super(`The sign-in cannot begin: ${obstacle}`);
    this.obstacle = obstacle;
  }
}

export type SignInRequest = {
  provider: 'google' | 'apple';
  /** The provider's own page. */
  page: string;
  query: { client_id: string; redirect_uri: string } & Record<string, string>;
};

/** `nonce` is the one that was asked with. */
export type SignInAnswer = { idToken: string | null; code: string | null; nonce: string };

/** Client ids that begin so lead to the server's own account page. */
const LOCAL_CLIENT = 'local-';
const LOCAL_PAGE = '/v1/auth/local-account';
const CANCELLATIONS: readonly unknown[] = ['access_denied', 'user_cancelled_authorize'];
const CLOSED_CHECK_MS = 300;
/** A page sends its answer and closes at once, and an application that slept hears it late. */
const CLOSED_CHECKS = 3;
const REACH_MS = 10_000;

/** Shows the provider's page in a window of its own. Null when the person cancelled. */
export const signInInWindow = async (request: SignInRequest): Promise<SignInAnswer | null> => {
  // There the browser gives no means to keep a session.
  if (!isSecureContext) throw new SignInObstacleError('insecure');
  const [state, nonce] = [randomText(), randomText()];
  const { address, probe } = planVisit(request, { state, nonce });
  // Opened at once and empty: after a wait the browser would no longer count the tap.
  const page = window.open('', '_blank', 'popup,width=480,height=680');
  if (!page) throw new Error('The sign-in page could not be opened');
  try {
    await reach(probe);
    if (page.closed) return null;
    page.location.replace(new URL(address, location.origin));
    const answer = await waitForAnswer(page, state);
    if (!answer || CANCELLATIONS.includes(answer.error)) return null;
    if (answer.error) throw new Error(`The provider refused: ${answer.error}`);
    return { idToken: textOrNull(answer.id_token), code: textOrNull(answer.code), nonce };
  } finally {
    page.close();
  }
};

/** Where the window goes, and what shows beforehand that there is a connection. */
const planVisit = (
  { provider, page, query }: SignInRequest,
  fresh: { state: string; nonce: string },
) => {
  if (query.client_id.startsWith(LOCAL_CLIENT)) {
    const local = new URLSearchParams({ provider, ...fresh, lang: document.documentElement.lang });
    return { address: `${LOCAL_PAGE}?${local}`, probe: LOCAL_PAGE };
  }
  // The answer is only heard at the address to which the provider returns.
  if (new URL(query.redirect_uri).origin !== location.origin) {
    throw new SignInObstacleError('elsewhere');
  }
  if (!navigator.onLine) throw new SignInObstacleError('offline');
  // As a form, so that no token stands in an address or a log.
  const whole = new URLSearchParams({ ...query, ...fresh, response_mode: 'form_post' });
  return { address: `${page}?${whole}`.replaceAll('+', '%20'), probe: '/v1/version' };
};

const reach = async (probe: string) => {
  const reply = await fetch(probe, { signal: AbortSignal.timeout(REACH_MS) }).catch(() => null);
  if (!reply) throw new SignInObstacleError('offline');
  if (!reply.ok) throw new Error(`The server takes no sign-in: ${reply.status}`);
};

/** Anybody can make the return page send an answer: only the one with our state counts. */
const waitForAnswer = (page: Window, state: string) =>
  new Promise<Record<string, unknown> | null>((resolve) => {
    const channel = new BroadcastChannel(ANSWER_CHANNEL);
    const finish = (answer: Record<string, unknown> | null) => {
      clearInterval(timer);
      channel.close();
      window.removeEventListener('message', hear);
      resolve(answer);
    };
    const hear = ({ origin, data }: MessageEvent) => {
      if (origin === location.origin && data?.state === state) finish(data);
    };
    let [checks, closedChecks, isCovered] = [0, 0, false];
    // A provider may cut its window off from this one, and it then looks closed while it is in use.
    const timer = setInterval(() => {
      checks += 1;
      // Later on, another application or the lock may have hidden it.
      if (checks === CLOSED_CHECKS) isCovered = readDeviceKind() === 'ios' && isHidden();
      // On an iPhone the window lies over this page, which has no focus again before the next touch.
      const isBack = document.hasFocus() || (isCovered && !isHidden());
      closedChecks = page.closed && isBack ? closedChecks + 1 : 0;
      if (closedChecks >= CLOSED_CHECKS) finish(null);
    }, CLOSED_CHECK_MS);
    channel.addEventListener('message', hear);
    // The local account page answers its opener.
    window.addEventListener('message', hear);
  });

const textOrNull = (value: unknown): string | null =>
  typeof value === 'string' && value !== '' ? value : null;

const randomText = (): string =>
  Array.from(secureRandomBytes(16), (byte) => byte.toString(16).padStart(2, '0')).join('');
