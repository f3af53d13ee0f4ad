import { ApiError, type HttpClient, type HttpRequest } from '@/data/http';
import type { Clock } from '@/platform/time';
import type { EndedSessionMark } from './ended-mark';
import type { TokenStore } from './token-stores';
import {
  type ServerSession,
  type SessionEvent,
  type StoredSession,
  toStoredSession,
} from './types';

export type SessionListener = (event: SessionEvent) => void;

/** One sign-in from its beginning to its end; a refresh does not change it. */
export type SessionScope = { readonly userId: string; isCurrent: () => boolean };

export type AuthorizedOptions = {
  /** Gives the result also when the session has ended meanwhile. For a request that ends it. */
  outlivesSession?: boolean;
};

export type SessionManager = {
  /** Loads what the key store holds and makes it current; emits nothing. */
  init: () => Promise<StoredSession | null>;
  current: () => StoredSession | null;
  isSignedIn: () => boolean;
  scope: () => SessionScope | null;
  /** A valid access token, or null when there is none to be had. */
  accessToken: () => Promise<string | null>;
  signIn: (reply: ServerSession) => Promise<StoredSession>;
  signOut: () => Promise<void>;
  /** Forgets the session and its entry without an event. */
  discardStale: () => Promise<void>;
  authorized: <Reply = unknown>(
    request: Omit<HttpRequest, 'accessToken' | 'signal'>,
    options?: AuthorizedOptions,
  ) => Promise<Reply>;
  subscribe: (listener: SessionListener) => () => void;
};

type Options = {
  http: HttpClient;
  tokenStore: TokenStore;
  clock: Clock;
  /** Remembers on the device that the entry in the key store belongs to an ended session. */
  endedMark?: EndedSessionMark;
};

export const REFRESH_MARGIN_MS = 30_000;

/** A sign-in with what hangs on it. Its identity tells a late result of an earlier one. */
type Held = {
  session: StoredSession;
  refreshing: Promise<StoredSession> | null;
  readonly ended: AbortController;
};

export const createSessionManager = ({
  http,
  tokenStore,
  clock,
  endedMark,
}: Options): SessionManager => {
  const listeners = new Set<SessionListener>();
  let held: Held | null = null;

  // The key store answers late. In one queue, an entry is always written or removed for the session
  // that the queue has reached, and events come in the order in which sessions begin and end.
  let queue: Promise<unknown> = Promise.resolve();
  const inOrder = <Result>(work: () => Promise<Result>): Promise<Result> => {
    const result = queue.then(work);
    queue = result.catch(() => {});
    return result;
  };

  const hold = (session: StoredSession | null) => {
    const previous = held;
    held = session && { session, refreshing: null, ended: new AbortController() };
    previous?.ended.abort();
  };

  /** Calls every listener, and gives the first failure. */
  const emit = (event: SessionEvent): { error: unknown } | null => {
    let failure: { error: unknown } | null = null;
    for (const listener of [...listeners]) {
      try {
        listener(event);
      } catch (error) {
        failure ??= { error };
      }
    }
    return failure;
  };

  const clearEntry = async () => {
    // Marked first: an entry that cannot be removed, or a page that dies here, must not sign the
    // person in again at the next start.
    try {
      endedMark?.set();
    } finally {
      await tokenStore.clear();
    }
    endedMark?.remove();
  };

  const end = async (reason: 'user' | 'revoked') => {
    const failure = await clearEntry().then(
      () => null,
      (error: unknown) => ({ error }),
    );
    const unheard = emit({ type: 'signed_out', reason });
    if (unheard) console.error('A listener of the sign-out failed', unheard.error);
    if (failure && !endedMark?.isSet()) throw failure.error;
  };

  const revoke = (owner: Held) => {
    if (held !== owner) return Promise.resolve();
    hold(null);
    return inOrder(async () => {
      if (!held) await end('revoked');
    });
  };

  const renew = async (owner: Held): Promise<StoredSession> => {
    const { refreshToken, refreshExpiresAt } = owner.session;
    const reply = await http
      .request<ServerSession>({
        method: 'POST',
        path: '/v1/auth/refresh',
        body: refreshToken ? { refresh_token: refreshToken } : {},
        signal: owner.ended.signal,
      })
      .catch(async (error: unknown) => {
        if (isUnauthorized(error)) await revoke(owner).catch(() => {});
        throw error;
      });
    const session = toStoredSession({
      ...reply,
      refresh_token: reply?.refresh_token || refreshToken,
      refresh_expires_at: reply?.refresh_expires_at ?? refreshExpiresAt,
    });
    if (held !== owner) throw signedOut();
    // In use before it is stored, so that a key store that fails now does not cost the session.
    owner.session = session;
    await inOrder(async () => {
      if (held === owner) await tokenStore.save(session);
    }).catch((error: unknown) => {
      console.error('The renewed session was not stored', error);
      // The server takes the old refresh token until a newer one has been used. The next start has no
      // other, so this run must not use it up.
      owner.session = { ...session, refreshToken };
    });
    return session;
  };

  const refresh = (owner: Held): Promise<StoredSession> => {
    owner.refreshing ??= renew(owner).finally(() => {
      owner.refreshing = null;
    });
    return owner.refreshing;
  };

  const validSession = (owner: Held): Promise<StoredSession> =>
    owner.refreshing ??
    (isExpiring(owner.session, clock) ? refresh(owner) : Promise.resolve(owner.session));

  const signIn = async (reply: ServerSession): Promise<StoredSession> => {
    const session = toStoredSession(reply);
    return inOrder(async () => {
      await tokenStore.save(session);
      endedMark?.remove();
      hold(session);
      const failure = emit({ type: 'signed_in', session });
      if (!failure) return session;
      // Half the application would take the person for signed in, the other half not.
      hold(null);
      await end('user');
      throw failure.error;
    });
  };

  return {
    current: () => held?.session ?? null,
    isSignedIn: () => held !== null,
    signIn,

    scope: () => {
      const owner = held;
      return owner && { userId: owner.session.userId, isCurrent: () => held === owner };
    },

    init: () =>
      inOrder(async () => {
        // Already in use, and at least as new as its entry.
        if (held) return held.session;
        const ended = endedMark?.isSet() ?? false;
        if (ended) await clearEntry();
        const session = ended ? null : await tokenStore.load();
        hold(session);
        return session;
      }),

    accessToken: async () => {
      const owner = held;
      if (!owner) return null;
      const session = await validSession(owner).catch(() => null);
      return held === owner ? (session?.accessToken ?? null) : null;
    },

    signOut: () => {
      hold(null);
      return inOrder(async () => {
        hold(null);
        await end('user');
      });
    },

    discardStale: () => {
      hold(null);
      return inOrder(async () => {
        hold(null);
        await clearEntry();
      });
    },

    authorized: async <Reply>(
      request: Omit<HttpRequest, 'accessToken' | 'signal'>,
      { outlivesSession = false }: AuthorizedOptions = {},
    ) => {
      const attempt = async (owner: Held, session: StoredSession): Promise<Reply> => {
        if (held !== owner) throw signedOut();
        const { accessToken } = session;
        const signal = outlivesSession ? undefined : owner.ended.signal;
        const reply = await http
          .request<Reply>({ ...request, accessToken, signal })
          .catch((error: unknown) => {
            throw held === owner || outlivesSession ? error : signedOut();
          });
        if (held !== owner && !outlivesSession) throw signedOut();
        return reply;
      };

      const owner = held;
      if (!owner) throw signedOut();
      const session = await validSession(owner);
      try {
        return await attempt(owner, session);
      } catch (error) {
        if (!isUnauthorized(error) || held !== owner) throw error;
        const renewed = owner.session.accessToken !== session.accessToken;
        return await attempt(owner, renewed ? owner.session : await refresh(owner));
      }
    },

    subscribe: (listener) => {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
  };
};

const signedOut = () => new ApiError('auth.failed', 401);

const isUnauthorized = (error: unknown) => error instanceof ApiError && error.status === 401;

/** An expiry that does not parse never counts: the server will say. */
const isExpiring = ({ accessExpiresAt }: StoredSession, clock: Clock) =>
  Date.parse(accessExpiresAt) - clock().getTime() <= REFRESH_MARGIN_MS;
