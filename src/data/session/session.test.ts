import { describe, expect, it, vi } from 'vitest';
import { migrate } from '@/data/database';
import { openMemoryDatabase } from '@/data/database/node';
import { ApiError, createHttpClient, type HttpRequest } from '@/data/http';
import { startTestServer } from '../../../server/test-server';
import {
  createEndedSessionMark,
  createMemoryTokenStore,
  createSecureTokenStore,
  createSessionManager,
  type ServerSession,
  type SessionEvent,
  type SessionManager,
  toStoredSession,
} from '.';

const NOW = Date.parse('2026-03-01T08:00:00Z');

const reply = (token: string, user = 'a', validMs = 900_000): ServerSession => ({
  access_token: token,
  access_expires_at: new Date(NOW + validMs).toISOString(),
  refresh_token: `refresh-${token}`,
  refresh_expires_at: '2027-01-01T00:00:00Z',
  user: { id: user },
  session_id: `session-${user}`,
});

/** A server that a test answers by hand: each request waits for `answer` or `fail`. */
const start = () => {
  type Waiting = {
    request: HttpRequest;
    answer: (value: unknown) => void;
    fail: (e: unknown) => void;
  };
  const waiting: Waiting[] = [];
  const http = {
    request: <Reply>(request: HttpRequest) =>
      new Promise<Reply>((resolve, reject) => {
        waiting.push({ request, answer: resolve as (value: unknown) => void, fail: reject });
        request.signal?.addEventListener('abort', () =>
          reject(new ApiError('errors.network', null)),
        );
      }),
  };
  const db = openMemoryDatabase();
  migrate(db);
  const endedMark = createEndedSessionMark(db);
  const tokenStore = createMemoryTokenStore();
  const options = { http, tokenStore, endedMark, clock: () => new Date(NOW) };
  const session = createSessionManager(options);
  const events: SessionEvent[] = [];
  session.subscribe((event) => events.push(event));
  const next = () => vi.waitFor(() => waiting.shift() ?? Promise.reject(new Error('no request')));
  return { session, tokenStore, events, next, waiting, options };
};

const unauthorized = () => new ApiError('auth.failed', 401);
const get = { method: 'GET', path: '/v1/me' };

describe('an access token', () => {
  it('is renewed once for all who need it, and only when it is about to expire', async () => {
    const { session, next, waiting, tokenStore } = start();
    await session.signIn(reply('fresh', 'a', 30_001));
    session.authorized(get).catch(() => {});
    expect((await next()).request.accessToken).toBe('fresh');

    await session.signIn(reply('old', 'a', 30_000));
    const both = Promise.all([session.authorized(get), session.authorized(get)]);
    const refresh = await next();
    expect(refresh.request).toMatchObject({
      path: '/v1/auth/refresh',
      body: { refresh_token: 'refresh-old' },
    });
    expect(waiting).toEqual([]);
    // A reply without a refresh token leaves the one that is there.
    refresh.answer({ ...reply('new'), refresh_token: undefined });
    for (const value of [1, 2]) {
      const request = await next();
      expect(request.request.accessToken).toBe('new');
      request.answer(value);
    }
    expect(await both).toEqual([1, 2]);
    expect(tokenStore.current()).toMatchObject({ accessToken: 'new', refreshToken: 'refresh-old' });
  });

  it('refused by the server is renewed and tried once more, not twice', async () => {
    const { session, next, waiting } = start();
    await session.signIn(reply('old'));
    const result = session.authorized(get);
    (await next()).fail(unauthorized());
    (await next()).answer(reply('new'));
    (await next()).fail(unauthorized());
    await expect(result).rejects.toMatchObject({ status: 401 });
    expect(waiting).toEqual([]);
    expect(session.isSignedIn()).toBe(true);
  });
});

describe('a session', () => {
  it('ends once when the server refuses its refresh, for all who wait', async () => {
    const { session, next, events, tokenStore } = start();
    await session.signIn(reply('old', 'a', 0));
    const requests = [1, 2, 3].map(() => session.authorized(get));
    (await next()).fail(unauthorized());
    for (const result of await Promise.allSettled(requests)) {
      expect(result).toMatchObject({ status: 'rejected', reason: { status: 401 } });
    }
    expect(events.slice(1)).toEqual([{ type: 'signed_out', reason: 'revoked' }]);
    expect(tokenStore.current()).toBeNull();
  });

  it('outlives a refresh that gets no answer', async () => {
    const { session, next, tokenStore } = start();
    await session.signIn(reply('old', 'a', 0));
    const token = session.accessToken();
    (await next()).fail(new ApiError('errors.network', null));
    expect(await token).toBeNull();
    expect(session.isSignedIn()).toBe(true);
    expect(tokenStore.current()?.accessToken).toBe('old');
  });

  it('that ended is not brought back by its late refresh, nor does it touch the next one', async () => {
    const { session, next, tokenStore, events } = start();
    await session.signIn(reply('a-old', 'a', 0));
    const late = [session.authorized(get), session.accessToken()];
    const refresh = await next();
    await session.signOut();
    await session.signIn(reply('b', 'b'));
    refresh.answer(reply('a-new'));
    await expect(late[0]).rejects.toThrow();
    expect(await late[1]).toBeNull();
    expect(session.current()?.userId).toBe('b');
    expect(tokenStore.current()?.accessToken).toBe('b');
    expect(events.map(({ type }) => type)).toEqual(['signed_in', 'signed_out', 'signed_in']);
  });

  it('gives its answers and its retries to nobody else', async () => {
    const { session, next, waiting } = start();
    await session.signIn(reply('a'));
    const [answered, refused] = [session.authorized(get), session.authorized(get)];
    const [first, second] = [await next(), await next()];
    await session.signIn(reply('b', 'b'));
    first.answer('what belongs to a');
    second.fail(unauthorized());
    await expect(answered).rejects.toMatchObject({ key: 'auth.failed' });
    await expect(refused).rejects.toMatchObject({ key: 'auth.failed' });
    expect(waiting).toEqual([]);
  });

  it('whose entry cannot be removed ends all the same and is not restored', async () => {
    const { session, tokenStore, events, options } = start();
    await session.signIn(reply('a'));
    const clear = tokenStore.clear;
    tokenStore.clear = () => Promise.reject(new Error('key store'));
    await session.signOut();
    expect(events.at(-1)).toEqual({ type: 'signed_out', reason: 'user' });

    tokenStore.clear = clear;
    expect(tokenStore.current()?.accessToken).toBe('a');
    const restarted = createSessionManager(options);
    expect(await restarted.init()).toBeNull();
    expect(tokenStore.current()).toBeNull();
    await restarted.signIn(reply('b', 'b'));
    expect(await createSessionManager(options).init()).toMatchObject({ userId: 'b' });
  });

  it('outlives a full phone that stores none of its renewals', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const server = await startTestServer();
    const http = createHttpClient({ baseUrl: server.url, fetch, acceptLanguage: () => 'en' });
    const tokenStore = createMemoryTokenStore();
    const open = async () => {
      const session = createSessionManager({ http, tokenStore, clock: () => new Date(server.now) });
      await session.init();
      return session;
    };
    const session = await open();
    await session.signIn(await server.signIn('sara'));
    const full = vi.spyOn(tokenStore, 'save').mockRejectedValue(new Error('No room'));
    const liveOn = async (manager: SessionManager) => {
      server.now += 20 * 60_000;
      await manager.authorized(get);
    };
    for (let count = 0; count < 3; count += 1) await liveOn(session);
    const again = await open();
    await liveOn(again);
    full.mockRestore();
    await liveOn(again);
    await liveOn(await open());
  });

  it('that the application cannot take over is none', async () => {
    const { session, tokenStore, events } = start();
    session.subscribe(({ type }) => {
      if (type === 'signed_in') throw new Error('disk full');
    });
    await expect(session.signIn(reply('a'))).rejects.toThrow('disk full');
    expect(session.isSignedIn()).toBe(false);
    expect(tokenStore.current()).toBeNull();
    expect(events.at(-1)?.type).toBe('signed_out');
    await expect(session.signIn({} as ServerSession)).rejects.toThrow('no session');
  });
});

it('the key store holds a session whole or not at all', async () => {
  const entries = new Map<string, string>();
  const store = createSecureTokenStore({
    read: async (service, account) => entries.get(`${service} ${account}`) ?? null,
    write: async (service, account, secret) => void entries.set(`${service} ${account}`, secret),
    remove: async (service, account) => void entries.delete(`${service} ${account}`),
  });
  entries.set('other entry', 'kept');
  const session = toStoredSession(reply('a'));
  await store.save(session);
  const [key] = [...entries.keys()].slice(-1);
  expect(key).toBe('zer.azudirozoziriz.arizuzi session');
  expect(await store.load()).toEqual(session);
  for (const broken of ['', 'null', '{"userId":1}', JSON.stringify({ ...session, userId: 1 })]) {
    entries.set(key as string, broken);
    expect(await store.load()).toBeNull();
  }
  await store.clear();
  expect([...entries.values()]).toEqual(['kept']);
});
