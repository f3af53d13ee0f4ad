import { describe, expect, it } from 'vitest';
import { startTestServer, type TestServer } from '../test-server';

const MINUTE_MS = 60_000;

const refresh = (server: TestServer, token: string) =>
  server.call('POST', '/v1/auth/refresh', { refresh_token: token });
const me = async (server: TestServer, token: string) =>
  (await server.call('GET', '/v1/me', undefined, { token })).status;

describe('access tokens', () => {
  it('hold for a quarter of an hour and only as this server signed them', async () => {
    const server = await startTestServer();
    const { access_token: token } = await server.signIn('sara');
    const other = await server.signIn('reza', 'device-2');
    const [session, expiry, mark] = token.split('.');
    const forged = [
      '',
      'x',
      `${session}.${Number(expiry) + MINUTE_MS}.${mark}`,
      `${other.session_id}.${expiry}.${mark}`,
      `${session}.${expiry}.`,
    ];
    for (const attempt of forged) expect(await me(server, attempt), attempt).toBe(401);
    server.now += 15 * MINUTE_MS - 1;
    expect(await me(server, token)).toBe(200);
    server.now += 1;
    expect(await me(server, token)).toBe(401);
  });
});

describe('refresh', () => {
  it('goes on after a reply that got lost, also across a restart', async () => {
    const server = await startTestServer();
    const first = await server.signIn('sara');
    const lost = await refresh(server, first.refresh_token);
    await server.close();
    const restarted = await startTestServer({ dataDir: server.dataDir });
    const second = await refresh(restarted, first.refresh_token);
    expect([lost.status, second.status]).toEqual([200, 200]);
    expect(second.body).toMatchObject({ user: first.user, session_id: first.session_id });
    const third = await refresh(restarted, second.body.refresh_token);
    expect(await me(restarted, third.body.access_token)).toBe(200);
  });

  it.each([
    ['a token older than the previous one', 0],
    ['a second successor of the same token', 1],
  ])('ends the session of %s, whoever holds it', async (_name, index) => {
    const server = await startTestServer();
    const { refresh_token: first } = await server.signIn('sara');
    const { refresh_token: stolen } = (await refresh(server, first)).body;
    const { refresh_token: used } = (await refresh(server, first)).body;
    const latest = (await refresh(server, used)).body;
    const replay = await refresh(server, [first, stolen][index] as string);
    expect(replay).toMatchObject({ status: 401, body: { title: 'auth.session_revoked' } });
    expect((await refresh(server, latest.refresh_token)).status).toBe(401);
    expect(await me(server, latest.access_token)).toBe(401);
  });

  it.each([{}, { refresh_token: '' }, { refresh_token: 'unknown' }])('refuses %o', async (body) => {
    const server = await startTestServer();
    const reply = await server.call('POST', '/v1/auth/refresh', body);
    expect(reply).toMatchObject({ status: 401, body: { title: 'auth.session_revoked' } });
  });
});
