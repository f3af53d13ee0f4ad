import { randomUUID } from 'node:crypto';
import path from 'node:path';
import Sqlite from 'better-sqlite3';
import { describe, expect, it, onTestFinished } from 'vitest';
import { migrate } from '@/data/database/migrate';
import { openMemoryDatabase } from '@/data/database/node';
import { secureRandomBytes } from '@/platform/random';
import { SERVER_MIGRATIONS } from '../storage/migrations';
import { START_MS, startTestServer, type TestServer } from '../test-server';
import { createSessions } from './sessions';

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

  it('keeps the latest tokens, and always the one whose replies get lost', async () => {
    const server = await startTestServer({ limits: { open: Infinity } });
    const { refresh_token: first } = await server.signIn('sara');
    const file = new Sqlite(path.join(server.dataDir, 'server.db'), { readonly: true });
    onTestFinished(() => void file.close());
    const count = () => file.prepare('SELECT count(*) FROM refresh_tokens').pluck().get();
    const lost = [];
    for (let reply = 0; reply < 110; reply += 1) lost.push((await refresh(server, first)).body);
    expect(count()).toBe(101);
    let { refresh_token: latest } = lost.at(-1);
    for (let more = 0; more < 50; more += 1)
      latest = (await refresh(server, latest)).body.refresh_token;
    expect(count()).toBe(100);
    // By now their parent is gone; they are still known to be out of use.
    expect((await refresh(server, lost[100].refresh_token)).status).toBe(401);
    expect((await refresh(server, latest)).status).toBe(401);
  });

  it.each([{}, { refresh_token: '' }, { refresh_token: 'unknown' }])('refuses %o', async (body) => {
    const server = await startTestServer();
    const reply = await server.call('POST', '/v1/auth/refresh', body);
    expect(reply).toMatchObject({ status: 401, body: { title: 'auth.session_revoked' } });
  });
});

it('a person keeps the hundred sessions that were seen last', () => {
  const db = openMemoryDatabase();
  onTestFinished(db.close);
  migrate(db, SERVER_MIGRATIONS);
  db.run("INSERT INTO users (id) VALUES ('sara'), ('reza')");
  let now = START_MS;
  const sessions = createSessions({
    db,
    clock: () => new Date(now),
    randomBytes: secureRandomBytes,
    newId: randomUUID,
    secret: Buffer.from('secret'),
  });
  const begin = (userId: string, device_id: string) => {
    now += MINUTE_MS;
    return sessions.begin(userId, 'google', { device_id, platform: 'web', app_version: '1' });
  };
  const other = begin('reza', 'phone');
  const phone = begin('sara', 'phone');
  const left = begin('sara', 'left');
  sessions.refresh(phone.refresh_token);
  for (let more = 0; more < 99; more += 1) begin('sara', `private window ${more}`);
  const kept = sessions.list('sara').map(({ id }) => id);
  expect(kept).toHaveLength(100);
  expect([phone, left].map(({ session_id }) => kept.includes(session_id))).toEqual([true, false]);
  expect(sessions.list('reza')).toMatchObject([{ id: other.session_id }]);
});

it('a lost successor of an earlier version is still known to be out of use', () => {
  const db = openMemoryDatabase();
  onTestFinished(db.close);
  migrate(db, SERVER_MIGRATIONS.slice(0, 7));
  db.run("INSERT INTO users (id) VALUES ('sara')");
  db.run("INSERT INTO sessions VALUES ('one', 'sara', 'google', 'phone', 'web', '1', 0, 0)");
  db.run(`INSERT INTO refresh_tokens (hash, session_id, parent, used_successor, expires_at)
    VALUES ('first', 'one', NULL, 'used', 0), ('lost', 'one', 'first', NULL, 0),
           ('used', 'one', 'first', NULL, 0), ('latest', 'one', 'used', NULL, 0)`);
  migrate(db, SERVER_MIGRATIONS);
  expect(db.all('SELECT hash FROM refresh_tokens WHERE used_successor IS NULL')).toEqual([
    { hash: 'used' },
    { hash: 'latest' },
  ]);
});
