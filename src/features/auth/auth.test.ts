import { describe, expect, it, onTestFinished, vi } from 'vitest';
import { ApiError, type HttpRequest } from '@/data/http';
import { createMemoryTokenStore, createSessionManager } from '@/data/session';
import { createAccountApi, createAuthApi } from './api';
import { isPlausibleEmail, isPlausiblePhone, maskPhone } from './contact';
import {
  availableProviders,
  createAppleAndroidProvider,
  createGoogleProvider,
  type SignInProvider,
} from './providers';
import { type AskToDelete, type AuthService, createAuthService } from './service';

const SESSION = {
  access_token: 't',
  access_expires_at: '2100-01-01T00:00:00Z',
  refresh_token: 'r',
  refresh_expires_at: '2100-01-01T00:00:00Z',
  user: { id: 'a' },
  session_id: 's',
};

const ask = () => Promise.reject(new Error('There is nothing to ask'));

const NOTHING = { count: 0, mayBeLastCopy: false };

const offline = () => new ApiError('errors.network', null);

const start = (
  answer: (request: HttpRequest) => unknown = () => SESSION,
  countAtStake = (_userId: string) => NOTHING,
) => {
  const sent: HttpRequest[] = [];
  const http = {
    request: async <Reply>(request: HttpRequest) => {
      sent.push(request);
      return answer(request) as Reply;
    },
  };
  const session = createSessionManager({
    http,
    tokenStore: createMemoryTokenStore(),
    clock: () => new Date(0),
  });
  const events: string[] = [];
  session.subscribe(({ type }) => events.push(type));
  let ids = 0;
  const google: SignInProvider = {
    id: 'google',
    signIn: vi.fn(async () => ({ provider: 'google' as const, idToken: 'google-token' })),
    signOut: () => Promise.reject(new Error('google')),
  };
  const eraseLocalAccount = vi.fn();
  const auth = createAuthService({
    authApi: createAuthApi(http),
    accountApi: createAccountApi(session, () => `${++ids}`),
    session,
    providers: [google],
    device: () => ({ device_id: 'd', platform: 'android', app_version: '1' }),
    language: () => 'fa',
    countAtStake,
    eraseLocalAccount,
  });
  return { auth, session, sent, events, google, eraseLocalAccount };
};

describe('signing in', () => {
  it('exchanges the provider’s token, or leaves all as it is when cancelled', async () => {
    const { auth, sent, events, google } = start();
    vi.mocked(google.signIn).mockResolvedValueOnce(null);
    expect(await auth.signInWith('google', ask)).toBe(false);
    expect(sent).toEqual([]);
    expect(await auth.signInWith('google', ask)).toBe(true);
    expect(sent[0]).toMatchObject({
      path: '/v1/auth/google',
      body: { id_token: 'google-token', device: { device_id: 'd' } },
    });
    expect(events).toEqual(['signed_in']);
    await expect(auth.signInWith('apple', ask)).rejects.toThrow('Provider not available: apple');
  });

  it.each<[string, (auth: AuthService, ask: AskToDelete) => Promise<boolean>]>([
    ['a provider', (auth, ask) => auth.signInWith('google', ask)],
    ['a code by e-mail', (auth, ask) => auth.verifyEmail('c', '123456', ask)],
    ['a code by SMS', (auth, ask) => auth.verifyPhone('c', '123456', ask)],
  ])('with %s deletes nothing of another account unasked', async (_way, signIn) => {
    const entries = { count: 3, mayBeLastCopy: false };
    const { auth, sent, events } = start(undefined, (userId) =>
      userId === 'a' ? entries : NOTHING,
    );
    const ask = vi.fn(async () => false);
    expect(await signIn(auth, ask)).toBe(false);
    expect([ask.mock.calls, events]).toEqual([[[entries]], []]);
    expect(sent.at(-1)).toMatchObject({ path: '/v1/auth/logout', accessToken: 't' });
    expect(await signIn(auth, async () => true)).toBe(true);
    expect(events).toEqual(['signed_in']);
  });

  it('sends a phone number in Latin digits', async () => {
    const { auth, sent } = start();
    await auth.startPhone(' ۰۹۱۲ ۳۴۵ ');
    expect(sent[0]?.body).toEqual({ phone: '0912 345', region: 'IR', locale: 'fa' });
  });
});

it('signing out works without a network and whatever a provider does', async () => {
  const { auth, events } = start(({ path }) => {
    if (path === '/v1/auth/logout') throw offline();
    return SESSION;
  });
  await auth.signInWith('google', ask);
  await auth.signOut();
  expect(events).toEqual(['signed_in', 'signed_out']);
});

it('signing out does not wait for a connection that answers nothing', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const { auth, events } = start(({ path }) =>
    path === '/v1/auth/logout' ? new Promise(() => {}) : SESSION,
  );
  await auth.signInWith('google', ask);
  const signedOut = auth.signOut();
  await vi.advanceTimersByTimeAsync(5000);
  await signedOut;
  expect(events).toEqual(['signed_in', 'signed_out']);
});

describe('deleting the account', () => {
  it('touches nothing until the server has confirmed it', async () => {
    const { auth, session, eraseLocalAccount } = start(({ method }) => {
      if (method === 'DELETE') throw new ApiError('errors.internal', 500);
      return SESSION;
    });
    await auth.signInWith('google', ask);
    await expect(auth.deleteAccount()).rejects.toMatchObject({ status: 500 });
    expect(eraseLocalAccount).not.toHaveBeenCalled();
    expect(session.isSignedIn()).toBe(true);
  });

  it('asks again when only the answer got lost', async () => {
    let lost = true;
    const { auth, sent, eraseLocalAccount } = start(({ method }) => {
      if (method !== 'DELETE' || !lost) return SESSION;
      lost = false;
      throw offline();
    });
    await auth.signInWith('google', ask);
    await auth.deleteAccount();
    const keys = sent.filter(({ method }) => method === 'DELETE').map((one) => one.idempotencyKey);
    expect(new Set(keys).size).toBe(2);
    expect(eraseLocalAccount).toHaveBeenCalledTimes(1);
  });

  it('is done once confirmed, though the session ends first and the erase fails', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const phone = start(({ method }) => {
      // Another request has heard of the deletion before its confirmation arrives.
      if (method === 'DELETE') void phone.session.signOut();
      return SESSION;
    });
    phone.eraseLocalAccount.mockImplementation(() => {
      throw new Error('disk full');
    });
    await phone.auth.signInWith('google', ask);
    await phone.auth.deleteAccount();
    expect(phone.eraseLocalAccount).toHaveBeenCalledTimes(1);
    expect(phone.session.isSignedIn()).toBe(false);
  });
});

describe('providers', () => {
  const google = { webClientId: 'w', iosClientId: 'i' };
  const apple = { enabled: true, servicesId: 's' };
  it.each([
    ['android', { google, apple }, true, ['google', 'apple']],
    ['android', { google, apple }, false, ['google']],
    ['android', { google, apple: { enabled: true, servicesId: '' } }, true, ['google']],
    ['android', { google: { webClientId: '' }, apple }, true, ['apple']],
    ['ios', { google, apple }, true, ['apple', 'google']],
    ['ios', { google: { webClientId: 'w' }, apple }, true, ['apple']],
    ['web', { google, apple }, true, ['google']],
  ])('on %s with %j', (platform, config, supported, ids) => {
    expect(availableProviders(config, platform, supported).map(({ id }) => id)).toEqual(ids);
  });

  it('sets Google up once, and signs out of it only after that', async () => {
    const facility = {
      configure: vi.fn(),
      requirePlayServices: vi.fn(async () => {}),
      signIn: vi.fn(async () => ({ idToken: null as string | null })),
      signOut: vi.fn(async () => {}),
    };
    const provider = createGoogleProvider({ webClientId: 'w', iosClientId: '' }, facility);
    await provider.signOut();
    expect(facility.signOut).not.toHaveBeenCalled();
    await expect(provider.signIn()).rejects.toThrow('google returned no identity token');
    facility.signIn.mockResolvedValueOnce({ idToken: 'token' });
    expect(await provider.signIn()).toEqual({ provider: 'google', idToken: 'token' });
    expect(facility.configure.mock.calls).toEqual([[{ webClientId: 'w', scopes: [] }]]);
    await provider.signOut();
    expect(facility.signOut).toHaveBeenCalledTimes(1);
  });

  it('takes no Apple token without its nonce', async () => {
    const result = { idToken: 't', nonce: null as string | null, authorizationCode: '' };
    const flow = { isSupported: true, configure: vi.fn(), signIn: async () => result };
    const provider = createAppleAndroidProvider('s', flow);
    await expect(provider.signIn()).rejects.toMatchObject({ name: 'ProviderTokenMissingError' });
    result.nonce = 'n';
    expect(await provider.signIn()).toMatchObject({ nonce: 'n', authorizationCode: null });
  });
});

it.each([
  ['+989123456789', '+9891 **** **89'],
  ['09123456789', '0912 *** **89'],
  ['۰۹۱۲-۳۴۵ ۶۷۸۹', '0912 *** **89'],
  ['1234567', '1234 *67'],
  ['123456', '123456'],
  ['+123456', '+123456'],
])('masks %s as %s', (phone, masked) => {
  expect(maskPhone(phone)).toBe(masked);
});

it('tells what is worth a try', () => {
  const phones = ['12-34-56', '123 4567', '۱۲۳۴۵۶۷'];
  expect(phones.map(isPlausiblePhone)).toEqual([false, true, true]);
  const addresses = [' a@b.c ', 'a@bc', 'a@.bc', 'a@bc.', 'a b@c.d', 'a@b@c.d', '@b.c'];
  expect(addresses.map(isPlausibleEmail)).toEqual([true, ...Array(6).fill(false)]);
});
