import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { Database } from '@/data/database';
import { openMemoryDatabase } from '@/data/database/node';
import { createMemoryTokenStore, toStoredSession } from '@/data/session';
import { readSyncState } from '@/data/sync';
import type { ProviderId, SignInProvider } from '@/features/auth/providers';
import { secureRandomBytes } from '@/platform/random';
import { systemClock } from '@/platform/time';
import { startTestServer, type TestServer } from '../../../server/test-server';
import { appConfig } from './config';
import { createAppServices } from './create-services';

let server: TestServer;
beforeEach(async () => {
  server = await startTestServer({ clock: systemClock });
});

/** A phone whose person types a name on the server's page for local accounts. */
const createPhone = () => {
  const person = { name: 'anna', isOffline: false };
  const token = async (provider: ProviderId, nonce?: string): Promise<string> => {
    // The server knows a person by the name, whichever button was pressed.
    const asked = { provider, name: `${person.name} ${provider}`, nonce };
    return (await server.call('POST', '/v1/auth/local-account/token', asked)).body.id_token;
  };
  const signOut = async () => {};
  const providers: SignInProvider[] = [
    {
      id: 'google',
      signIn: async () => ({ provider: 'google', idToken: await token('google') }),
      signOut,
    },
    {
      id: 'apple',
      signIn: async () => ({
        provider: 'apple',
        idToken: await token('apple', 'a nonce'),
        nonce: 'a nonce',
        authorizationCode: null,
      }),
      signOut,
    },
  ];
  const db = openMemoryDatabase();
  const tokenStore = createMemoryTokenStore();
  const open = async () => {
    const services = createAppServices({
      db,
      tokenStore,
      fetch: (url, init) =>
        person.isOffline ? Promise.reject(new TypeError('offline')) : fetch(url, init),
      clock: systemClock,
      randomBytes: secureRandomBytes,
      config: { ...appConfig, apiBaseUrl: server.url },
      platform: 'android',
      defaultLanguage: 'en',
      shareDevice: null,
      providers,
    });
    await services.start();
    return services;
  };
  return { db, person, tokenStore, open };
};

type Phone = ReturnType<typeof createPhone>;
type Services = Awaited<ReturnType<Phone['open']>>;

const unasked = () => Promise.reject(new Error('There is nothing to ask'));

/** Signed in and synced; then the server ends the session, and three weeks of entries follow. */
const liveOnAfterRevocation = async (services: Services) => {
  await services.auth.signInWith('google', unasked);
  services.hydration.addWater(100);
  await services.sync.request('foreground');
  const { sessionId: id, accessToken: token } = services.session.current()!;
  await server.call('DELETE', `/v1/me/sessions/${id}`, undefined, { token, key: 'end' });
  await services.sync.request('foreground');
  await vi.waitFor(() => expect(services.authStore.getState()).toEqual(REVOKED));
  for (let day = 1; day <= 21; day += 1) {
    services.hydration.addWater(250);
    services.body.logWeight(80 + day);
  }
  // A slip that was taken back is no entry.
  services.hydration.deleteWater(services.hydration.addWater(500));
};

const APPLE_FIRST = ['anna apple', 'berta google', 'anna google'];
const GOOGLE_FIRST = ['anna google', 'anna apple', 'berta google'];

const signOutOffline = async ({ person }: Phone, { auth }: Services) => {
  person.isOffline = true;
  await auth.signOut();
  person.isOffline = false;
};

const REVOKED = { status: 'signed_out', revoked: true };
const WATER_ML = 100 + 21 * 250;

const waterOn = (db: Database): number =>
  db.all<{ ml: number }>('SELECT coalesce(sum(amount_ml), 0) AS ml FROM water_logs')[0]!.ml;

/** What the server holds of an account, as a new phone gets it. */
const waterOf = async (provider: ProviderId) => {
  const phone = createPhone();
  const services = await phone.open();
  await services.auth.signInWith(provider, unasked);
  await services.sync.request('foreground');
  services.dispose();
  return waterOn(phone.db);
};

describe('another account on a phone with entries that no server may have', () => {
  it('takes nothing over when the person goes back, and the first one gets it all', async () => {
    const { db, tokenStore, open } = createPhone();
    const services = await open();
    await liveOnAfterRevocation(services);
    const { userId } = readSyncState(db);
    const ask = vi.fn(async () => false);

    expect(await services.auth.signInWith('apple', ask)).toBe(false);
    expect(ask.mock.calls).toEqual([[{ count: 43, mayBeLastCopy: true }]]);
    expect([services.authStore.getState(), tokenStore.current()]).toEqual([REVOKED, null]);
    expect([readSyncState(db).userId, waterOn(db)]).toEqual([userId, WATER_ML]);

    await services.auth.signInWith('google', unasked);
    await services.sync.request('foreground');
    services.dispose();
    expect([await waterOf('google'), await waterOf('apple')]).toEqual([WATER_ML, 0]);
  });

  it('takes the phone over when the person says so', async () => {
    const { db, open } = createPhone();
    const services = await open();
    await liveOnAfterRevocation(services);
    expect(await services.auth.signInWith('apple', async () => true)).toBe(true);
    await services.sync.request('foreground');
    const userId = services.session.current()?.userId;
    expect([readSyncState(db).userId, waterOn(db)]).toEqual([userId, 0]);
    services.dispose();
    expect([await waterOf('google'), await waterOf('apple')]).toEqual([100, 0]);
  });

  it('is not signed in when the page ends at the question, or right after it', async () => {
    const { db, tokenStore, open } = createPhone();
    const first = await open();
    await liveOnAfterRevocation(first);
    const { userId } = readSyncState(db);
    await new Promise((asked) => {
      void first.auth.signInWith('apple', () => new Promise(() => asked(null)));
    });
    first.dispose();

    const stored = toStoredSession(await server.signIn('anna apple'));
    for (const left of [null, stored]) {
      if (left) await tokenStore.save(left);
      const again = await open();
      expect(again.authStore.getState()).toMatchObject({ status: 'signed_out' });
      await again.sync.request('foreground');
      again.dispose();
      expect(tokenStore.current()).toBeNull();
      expect([readSyncState(db).userId, waterOn(db)]).toEqual([userId, WATER_ML]);
    }
  });

  it('asks also when all was sent to an account that another device has deleted', async () => {
    const [tablet, phone] = [createPhone(), createPhone()];
    const services = await tablet.open();
    const other = await phone.open();
    const asked: unknown[] = [];
    // The second time, the remains of two accounts of hers are still on the server.
    for (const times of [1, 2]) {
      await services.auth.signInWith('google', unasked);
      services.hydration.addWater(250);
      await services.sync.request('foreground');
      await other.auth.signInWith('google', unasked);
      await other.auth.deleteAccount();
      await services.sync.request('foreground');
      await vi.waitFor(() => expect(services.authStore.getState()).toEqual(REVOKED));

      const signIn = (answer: boolean) =>
        services.auth.signInWith('google', async (entries) => {
          asked.push(entries);
          return answer;
        });
      expect(await signIn(false)).toBe(false);
      expect(waterOn(tablet.db)).toBe(250);
      expect(await signIn(true)).toBe(true);
      expect(waterOn(tablet.db)).toBe(0);
      expect(asked).toEqual(Array(2 * times).fill({ count: 1, mayBeLastCopy: true }));
    }
    services.dispose();
    other.dispose();
  });

  it.each<[string, string[], (tablet: Phone, services: Services) => Promise<unknown>]>([
    ['learns of it', APPLE_FIRST, (_, { sync }) => sync.request('foreground')],
    ['is closed', APPLE_FIRST, async () => {}],
    ['is signed out without a connection', APPLE_FIRST, signOutOffline],
    // It held a copy then, and only the same person's next sign-in tells that there is no other.
    ['was signed out before', GOOGLE_FIRST, async () => {}],
  ])(
    'is asked each time, whoever comes, when the account was deleted elsewhere and this device %s',
    async (state, ways, meanwhile) => {
      const [tablet, phone] = [createPhone(), createPhone()];
      let services = await tablet.open();
      await services.auth.signInWith('google', unasked);
      for (let glass = 0; glass < 31; glass += 1) services.hydration.addWater(250);
      await services.sync.request('foreground');
      if (state === 'was signed out before') await services.auth.signOut();
      const other = await phone.open();
      await other.auth.signInWith('google', unasked);
      await other.auth.deleteAccount();
      other.dispose();
      await meanwhile(tablet, services);

      const ask = vi.fn(async () => false);
      for (const way of [...ways, ...ways]) {
        services.dispose();
        services = await tablet.open();
        const [name, provider] = way.split(' ') as [string, ProviderId];
        tablet.person.name = name;
        expect(await services.auth.signInWith(provider, ask), way).toBe(false);
        expect(ask.mock.lastCall, way).toEqual([{ count: 31, mayBeLastCopy: true }]);
        expect(waterOn(tablet.db)).toBe(31 * 250);
      }
      expect(ask).toHaveBeenCalledTimes(2 * ways.length);
      expect(await services.auth.signInWith('apple', async () => true)).toBe(true);
      expect(waterOn(tablet.db)).toBe(0);
      services.dispose();
    },
  );

  it('asks nothing when all was sent, or when the earlier account was deleted', async () => {
    const { db, person, open } = createPhone();
    const services = await open();
    await services.auth.signInWith('google', unasked);
    services.hydration.addWater(250);
    await services.sync.request('foreground');
    await services.auth.signOut();
    person.name = 'berta';
    expect(await services.auth.signInWith('google', unasked)).toBe(true);
    expect(waterOn(db)).toBe(0);

    services.hydration.addWater(250);
    await services.auth.deleteAccount();
    services.hydration.addWater(300);
    expect(await services.auth.signInWith('apple', unasked)).toBe(true);
    expect(waterOn(db)).toBe(300);
    services.dispose();
  });
});
