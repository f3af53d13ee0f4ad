/*
 * Tests invitations by referral code over HTTP: who may claim a code, how claims are counted, and
 * what link a code is given. Each person is a small set of calls bound to their own token. Time
 * passes only where a test moves the server's clock, which decides whether somebody still counts
 * as new.
 */
import { expect, it } from 'vitest';
import { parseLinkUrl } from '@/platform/links/grammar';
import { DAY_MS } from '@/platform/time';
import { startTestServer, type TestServer } from '../test-server';

/**
 * `claim` gives the bare HTTP status: 204 for accepted, 409 for a person who may not claim this
 * code, 404 for a code nobody has.
 */
const api = (server: TestServer, token: string) => ({
  myCode: async () =>
    (await server.call('POST', '/v1/me/referral-code', undefined, { token })).body,
  claim: async (code: string) =>
    (await server.call('POST', '/v1/referrals/claim', { code }, { token })).status,
  joined: async () =>
    (await server.call('GET', '/v1/me/referrals', undefined, { token })).body.joined,
  leave: () => server.call('DELETE', '/v1/me', undefined, { token }),
});

/**
 * Joining again under the same name signs the same person in, which the tests use to get a fresh
 * token after the clock has moved.
 */
const join = async (server: TestServer, name: string) =>
  api(server, (await server.signIn(name)).access_token);

it('counts each person once, for the one who invited them first', async () => {
  const server = await startTestServer();
  const [sara, reza, mina] = await Promise.all(
    ['sara', 'reza', 'mina'].map((name) => join(server, name)),
  );
  const { code } = await sara!.myCode();
  expect((await sara!.myCode()).code).toBe(code);
  expect(await reza!.claim(code)).toBe(204);
  // Repeating a claim succeeds but adds nothing: the count below is 1. Another person's code is
  // then a conflict, as is one's own.
  expect(await reza!.claim(code)).toBe(204);
  expect(await reza!.claim((await mina!.myCode()).code)).toBe(409);
  expect(await sara!.claim(code)).toBe(409);
  expect(await mina!.claim('NoSuchCode')).toBe(404);
  expect([await sara!.joined(), await mina!.joined()]).toEqual([1, 0]);

  // The count covers present members only, so it falls when an invited person leaves. A code goes
  // with its owner: claiming it afterwards gives 404.
  await reza!.leave();
  expect(await sara!.joined()).toBe(0);
  await sara!.leave();
  expect(await mina!.claim(code)).toBe(404);
});

it('does not count somebody who was a member already', async () => {
  const server = await startTestServer();
  // He first signs in a day before the others, so signing in again below does not make him new,
  // and his claim is refused while hers passes.
  await join(server, 'reza');
  server.now += DAY_MS;
  const [sara, reza, mina] = await Promise.all(
    ['sara', 'reza', 'mina'].map((name) => join(server, name)),
  );
  const { code } = await sara!.myCode();
  expect([await reza!.claim(code), await mina!.claim(code)]).toEqual([409, 204]);
  // The reply was lost, and her phone asks again at a much later start.
  server.now += DAY_MS;
  // By now she has been a member for a day, like him when he was refused. Her claim still gives
  // 204 because it repeats one already accepted, and the count stays 1.
  expect(await (await join(server, 'mina')).claim(code)).toBe(204);
  expect(await (await join(server, 'sara')).joined()).toBe(1);
});

it('gives a link that the application reads, on a server for everybody', async () => {
  let code = '';
  const server = await startTestServer({
    local: false,
    // Catches the code that would be sent by email, so the test can finish the sign-in with it.
    sendCode: async (message) => {
      code = message.code;
    },
  });
  const email = { email: 'sara@example.com', locale: 'en' };
  const { challenge_id } = (await server.call('POST', '/v1/auth/email/start', email)).body;
  const device = { device_id: 'phone', platform: 'android', app_version: '1.0.0' };
  const { body } = await server.call('POST', '/v1/auth/email/verify', {
    challenge_id,
    code,
    device,
  });
  const mine = await api(server, body.access_token).myCode();
  // The link is read back by the application's own parser, so the two sides cannot drift apart
  // unnoticed.
  expect(parseLinkUrl(mine.url)).toEqual({ kind: 'referral', code: mine.code });
});

it('gives links under the public address, where there is one', async () => {
  const server = await startTestServer({ publicUrl: 'https://health.example' });
  const { code, url } = await (await join(server, 'sara')).myCode();
  expect(url).toBe(`https://health.example/r/${code}`);
});
