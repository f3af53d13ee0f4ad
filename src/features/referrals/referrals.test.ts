import { expect, it, onTestFinished } from 'vitest';
import { ApiError } from '@/data/http';
import { createTestPhone, openPhoneDatabase, signInAs } from '@/data/sync/test-phone';
import { secureRandomBytes } from '@/platform/random';
import { DAY_MS } from '@/platform/time';
import { startTestServer } from '../../../server/test-server';
import { createReferralApi, createReferralService, type ReferralApi } from '.';

const REFUSED = new ApiError('errors.validation', 409);
const OFFLINE = new ApiError('errors.network', null);

/** A phone whose server answers as the list says, and whose timers are rung by hand. */
const createPhone = (answers: (Error | null)[], isSignedIn = () => true) => {
  const waiting: { ring: () => void; delayMs: number }[] = [];
  const claimed: string[] = [];
  const api: Pick<ReferralApi, 'claim'> = {
    claim: async (code) => {
      claimed.push(code);
      const answer = answers.shift();
      if (answer) throw answer;
    },
  };
  const service = createReferralService({
    db: openPhoneDatabase(),
    api: api as ReferralApi,
    isSignedIn,
    timers: {
      set: (ring, delayMs) => waiting.push({ ring, delayMs }),
      clear: () => waiting.pop(),
    },
    random: () => 0.5,
  });
  return { service, claimed, waiting };
};

it('takes invitations and leaves every other link to the navigator', () => {
  const { service } = createPhone([], () => false);
  const others = [
    'gelto://open/water',
    'gelto://r/abc',
    'gelto://r/ab-cd',
    'https://a.example/r/AbCd',
  ];
  expect(others.map(service.handleUrl)).toEqual([false, false, false, false]);
  expect(service.capture('ab-cd')).toBe(false);
  expect(service.hasPending()).toBe(false);
  expect(service.handleUrl('gelto://r/AbCd12')).toBe(true);
  expect(service.hasPending()).toBe(true);
});

it.each([
  ['success', null, 'claimed', false],
  ['a refusal', REFUSED, 'rejected', false],
  ['no session', new ApiError('auth.failed', 401), 'deferred', true],
  ['too many requests', new ApiError('rate_limited', 429), 'retrying', true],
  ['a failing server', new ApiError('errors.internal', 503), 'retrying', true],
  ['no network', OFFLINE, 'retrying', true],
  ['a fault of our own', new Error('broken'), 'retrying', true],
])('after %s', async (_, answer, outcome, isKept) => {
  const { service } = createPhone([answer]);
  service.capture('AbCd12');
  expect(await service.claimPending()).toBe(outcome);
  expect(service.hasPending()).toBe(isKept);
});

it('tries again ever later, then waits for the next start', async () => {
  const { service, waiting, claimed } = createPhone(Array(12).fill(OFFLINE));
  service.capture('AbCd12');
  const delays: number[] = [];
  let outcome = await service.claimPending();
  while (outcome === 'retrying') {
    const { ring, delayMs } = waiting.pop()!;
    delays.push(delayMs);
    ring();
    outcome = await service.claimPending();
  }
  expect(delays).toEqual([2500, 5000, 10_000, 20_000, 40_000]);
  expect([outcome, claimed.length, service.hasPending()]).toEqual(['deferred', 6, true]);
  expect(await service.claimPending()).toBe('retrying');
  expect(waiting[0]?.delayMs).toBe(2500);
});

it('keeps the newest invitation, whatever comes of the one before', async () => {
  const { service, claimed, waiting } = createPhone([OFFLINE, null]);
  service.capture('First1');
  await service.claimPending();
  service.handleUrl('gelto://r/Second2');
  expect(waiting).toEqual([]);
  service.capture('Third3');
  expect(await service.claimPending()).toBe('claimed');
  expect([claimed, service.hasPending()]).toEqual([['First1', 'Second2'], true]);
});

it('starts no timer once the application has closed', async () => {
  const { service, waiting } = createPhone([OFFLINE]);
  service.capture('AbCd12');
  const claim = service.claimPending();
  service.dispose();
  expect(await claim).toBe('deferred');
  expect(waiting).toEqual([]);
});

it('is counted for the friend by the real server, and only for whoever joins with it', async () => {
  const server = await startTestServer();
  const createPerson = (name: string) => {
    const phone = createTestPhone({ url: server.url, fetch, randomBytes: secureRandomBytes });
    const { session } = phone.boot();
    const api = createReferralApi(session, phone.newId);
    const service = createReferralService({
      db: phone.db,
      api,
      isSignedIn: session.isSignedIn,
      timers: { set: () => 0, clear: () => {} },
      random: () => 0,
    });
    onTestFinished(service.dispose);
    const join = async (as = name) => session.signIn(await signInAs(server.url, as, name));
    return { api, service, join, leave: session.signOut };
  };
  const [sara, reza, member] = ['sara', 'reza', 'member'].map(createPerson);
  await Promise.all([sara!.join(), member!.join()]);
  server.now += DAY_MS;
  const { url } = await sara!.api.myCode();
  // Somebody else has used this phone before.
  await reza!.join('anna');
  await reza!.leave();
  const outcomes = [];
  for (const { service, join } of [reza!, member!]) {
    expect(service.handleUrl(`gelto:/${new URL(url).pathname}`)).toBe(true);
    await join();
    outcomes.push(await service.claimPending());
  }
  expect(outcomes).toEqual(['claimed', 'none']);
  expect(await sara!.api.stats()).toEqual({ joined: 1 });
});
