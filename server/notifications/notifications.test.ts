import { randomBytes } from 'node:crypto';
import fs from 'node:fs';
import path from 'node:path';
import { decodeJwt } from 'jose';
import { describe, expect, it } from 'vitest';
import { parseRulesFeed } from '@/features/push/rules';
import { DAY_MS, HOUR_MS, MINUTE_MS } from '@/platform/time';
import { openStorage } from '../storage/open';
import { startTestServer, type TestServer } from '../test-server';
import { isPushEndpoint } from './endpoints';
import { createTestPushService } from './test-push-service';
import { afterPush, isDelivering, newPhone, type Phone, withList } from './wakeups';

const PHONE = 'https://fcm.googleapis.com/fcm/send/phone';
const PUBLIC_URL = 'https://health.example';
const SOON = { timeout: 20_000 };

const start = async (dataDir?: string, now?: number) => {
  const service = createTestPushService();
  const server = await startTestServer({
    fetch: service.fetch,
    publicUrl: PUBLIC_URL,
    trustProxy: ['127.0.0.1'],
    ...(dataDir && { dataDir }),
  });
  if (now) server.now = now;
  /** The phone's clock is years behind, and its address changes within its home's network. */
  const put = (endpoint: string, ...aheadMs: number[]) => {
    const body = { endpoint, now: 1e12, instants: aheadMs.map((ms) => 1e12 + ms) };
    const headers = { 'X-Forwarded-For': `2001:db8:1:2:${randomBytes(2).toString('hex')}::1` };
    return server.call('PUT', '/v1/notifications/wakeups', body, { headers });
  };
  const pushesTo = (endpoint: string) =>
    service.pushes.filter((push) => push.endpoint === endpoint);
  /** Moves the clock, and waits until all that is then due has gone out and been noted. */
  const pass = async (ms: number) => {
    server.now += ms;
    for (let round = 0; round < 2; round += 1) {
      const witness = `${PHONE}-witness-${round}-${server.now}`;
      await put(witness, 1);
      server.now += 1;
      await expect.poll(() => pushesTo(witness).length, SOON).toBe(1);
    }
  };
  return { server, service, put, pass, pushesTo };
};

describe('wake-ups', () => {
  it.each([
    ['https://fcm.googleapis.com/fcm/send/a:b', true],
    ['https://jmt17.google.com/x', true],
    ['https://updates.push.services.mozilla.com/wpush/v2/x', true],
    ['https://wns2-par02p.notify.windows.com/w/?token=x%2f', true],
    ['https://web.push.apple.com/x', true],
    ['http://fcm.googleapis.com/x', false],
    ['https://fcm.googleapis.com:443/x', false],
    ['https://me@fcm.googleapis.com/x', false],
    ['https://fcm.googleapis.com\\@evil.example/x', false],
    ['https://evilpush.apple.com/x', false],
    ['https://evil.example;.push.apple.com/x', false],
    [`https://fcm.googleapis.com/${'x'.repeat(1973)}`, false],
  ])('takes %s for a push service: %s', (endpoint, isOne) => {
    expect(isPushEndpoint(endpoint)).toBe(isOne);
  });

  it('sends an empty, signed push at each instant of the latest list, and calls nobody else', async () => {
    const { server, service, put, pass, pushesTo } = await start();
    for (const foreign of ['https://127.0.0.1/x', 'https://fcm.googleapis.com.evil.example/x']) {
      expect((await put(foreign, 1)).status).toBe(422);
    }
    await put(PHONE, MINUTE_MS);
    expect((await put(PHONE, 2 * HOUR_MS, HOUR_MS)).body).toEqual({ delivering: true });
    await pass(HOUR_MS - 1000);
    expect(pushesTo(PHONE)).toHaveLength(0);
    await pass(1000);
    const [push, ...more] = pushesTo(PHONE);
    expect(more).toEqual([]);
    expect(push?.key).toBe((await server.call('GET', '/v1/notifications/key')).body.key);
    const [, token = ''] = /t=(.+),/.exec(`${push?.headers.get('Authorization')}`) ?? [];
    expect(decodeJwt(token).sub).toBe(PUBLIC_URL);
    expect(Object.fromEntries(push?.headers ?? [])).toMatchObject({
      ttl: '43200',
      urgency: 'high',
      topic: 'reminder',
    });
    expect([push?.init.body, push?.init.redirect]).toEqual([undefined, 'manual']);
    await pass(HOUR_MS);
    expect(pushesTo(PHONE)).toHaveLength(2);
    expect(service.pushes.every(({ endpoint }) => endpoint.startsWith(PHONE))).toBe(true);
  });

  it('has a push kept for half an hour, and for twelve from the named instant on', async () => {
    const { server, pass, pushesTo } = await start();
    const phones = { none: null, second: 2 * HOUR_MS, older: undefined };
    for (const [name, lastingFrom] of Object.entries(phones)) {
      const instants = [HOUR_MS, 2 * HOUR_MS];
      const body = { endpoint: `${PHONE}/${name}`, now: 0, instants, lastingFrom };
      await server.call('PUT', '/v1/notifications/wakeups', body);
    }
    await pass(HOUR_MS);
    // The second is late, as after a restart.
    await pass(HOUR_MS + 30 * MINUTE_MS);
    const kept = Object.keys(phones).map((name) =>
      pushesTo(`${PHONE}/${name}`).map(({ headers }) => Number(headers.get('TTL')) / 60),
    );
    expect(kept).toEqual([[30], [30, 690], [720, 690]]);
  });

  it('sends what became due during a restart as one push, and adds its key to older keys', async () => {
    const first = await start();
    const { dataDir, now } = first.server;
    await first.put(PHONE, 11 * HOUR_MS, 12 * HOUR_MS);
    await first.put(`${PHONE}-stale`, MINUTE_MS);
    await first.server.close();
    const file = path.join(dataDir, 'keys.json');
    const { vapid: _, ...older } = JSON.parse(fs.readFileSync(file, 'utf8'));
    fs.writeFileSync(file, JSON.stringify(older));

    const { pass, pushesTo } = await start(dataDir, now);
    await pass(13 * HOUR_MS);
    expect([pushesTo(PHONE).length, pushesTo(`${PHONE}-stale`).length]).toEqual([1, 0]);
    expect(JSON.parse(fs.readFileSync(file, 'utf8'))).toMatchObject({
      ...older,
      vapid: { publicKey: pushesTo(PHONE)[0]?.key },
    });
  });

  it('tries again what may pass, not what is refused, and waits for no silent service', async () => {
    const { service, put, pass, pushesTo } = await start();
    const names = ['429', '503', 'down', '403', '301', '404', '410', 'silent'];
    const counts = () => names.map((name) => pushesTo(`${PHONE}/${name}`).length);
    const taken = service.answer;
    service.answer = (push) => {
      const name = push.endpoint.slice(PHONE.length + 1);
      if (name === 'down') throw new Error('no connection');
      if (name === 'silent') return new Promise(() => {});
      return Number(name) ? new Response(null, { status: Number(name) }) : taken(push);
    };
    for (const name of names) await put(`${PHONE}/${name}`, 1000);
    await pass(1000);
    expect(counts()).toEqual([1, 1, 1, 1, 1, 1, 1, 1]);
    expect((await put(`${PHONE}/403`)).body).toEqual({ delivering: false });
    expect((await put(`${PHONE}/404`, 1)).status).toBe(410);
    expect((await put(`${PHONE}/410`, 1)).status).toBe(410);

    service.answer = taken;
    await pass(MINUTE_MS);
    await pass(MINUTE_MS);
    expect(counts().slice(0, -1)).toEqual([2, 2, 2, 1, 1, 1, 1]);
    expect((await put(`${PHONE}/503`)).body).toEqual({ delivering: true });
  });

  it('does not let a push that expired during an outage hold up the next one', async () => {
    const { server, service, pass, pushesTo } = await start();
    const phones = [`${PHONE}/closed`, `${PHONE}/opened`];
    const list = async (endpoint: string, ...instants: number[]) => {
      const body = { endpoint, now: 0, instants, lastingFrom: null };
      return (await server.call('PUT', '/v1/notifications/wakeups', body)).body;
    };
    for (const phone of phones) await list(phone, 1000, HOUR_MS, 2 * HOUR_MS);
    await pass(1000);
    const taken = service.answer;
    service.answer = (push) =>
      phones.includes(push.endpoint) ? new Response(null, { status: 503 }) : taken(push);
    for (const ms of [HOUR_MS, 10 * MINUTE_MS, 30 * MINUTE_MS]) await pass(ms);
    expect(await list(phones[1]!, 20 * MINUTE_MS)).toEqual({ delivering: true });

    const counts = () => phones.map((phone) => pushesTo(phone).length);
    const before = counts();
    for (const ms of [20 * MINUTE_MS, 2000]) await pass(ms);
    expect(counts()).toEqual(before.map((count) => count + 2));
    // The second in a row that does not arrive tells of more than a moment.
    await list(phones[1]!);
    await pass(MINUTE_MS);
    expect(await list(phones[1]!)).toEqual({ delivering: false });
  });

  it('keeps the first 100 instants of 31 days, and sends 100 pushes a day', () => {
    const listed = (instants: number[]) =>
      withList(newPhone(PHONE), { now: 0, instants, lastingFrom: 0 }, DAY_MS);
    expect(listed([-1, 0, 31 * DAY_MS + 1, 5, 5]).instants).toEqual([DAY_MS + 5]);
    let phone = listed(Array.from({ length: 150 }, (_, index) => 150 - index));
    expect(phone.instants.at(-1)).toBe(DAY_MS + 100);
    for (const at of phone.instants) phone = afterPush(phone, { kind: 'taken' }, at, at);
    expect(phone.notBefore).toBe(2 * DAY_MS + 1);
    expect(isDelivering(phone, DAY_MS + 200)).toBe(false);
  });

  it('keeps the limit of a day, but none from a clock that was a month ahead', () => {
    const [ahead, now] = [40 * DAY_MS, 10 * DAY_MS];
    const push = (phone: Phone, at: number) => afterPush(phone, { kind: 'taken' }, at, at);
    const list = (phone: Phone, at: number) =>
      withList(phone, { now: 0, instants: [], lastingFrom: 0 }, at);
    const full = push({ ...newPhone(PHONE), pushes: 99, countedFrom: ahead }, ahead);
    expect(isDelivering(list(full, ahead + HOUR_MS), ahead + HOUR_MS)).toBe(false);
    expect(isDelivering(list(full, now), now)).toBe(true);
    expect(isDelivering(push(list(full, now), now), now)).toBe(true);
  });

  it('lets an address add 100 endpoints a day', async () => {
    const { server, put } = await start();
    for (let count = 0; count < 100; count += 1) await put(`${PHONE}${count}`);
    expect([(await put(PHONE)).status, (await put(`${PHONE}7`)).status]).toEqual([429, 200]);
    server.now += DAY_MS;
    expect((await put(PHONE)).status).toBe(200);
  });
});

describe('messages', () => {
  const KEY = 'a1'.repeat(32);
  const register = async (server: TestServer, key: string, token?: string) => {
    const details = {
      platform: 'android',
      push_token: null,
      notifications_allowed: true,
      messages_enabled: true,
      language: 'fa',
      timezone: 'Asia/Tehran',
      app_version: '1.0.0',
    };
    const url = '/v1/notifications/installations/01890a5d-ac96-774b-bcce-b302099a8057';
    const headers = { 'X-Installation-Key': key };
    return (await server.call('PUT', url, details, { token, headers })).status;
  };

  const stored = async (server: TestServer) => {
    await server.close();
    const db = openStorage(server.dataDir);
    const tables = ['installations', 'installation_users', 'wakeups'];
    const rows = tables.map((table) => db.all(`SELECT * FROM ${table}`));
    db.close();
    return rows;
  };

  it('keeps an installation for its key, apart from a deleted account, for 32 days', async () => {
    const { server, put } = await start();
    const { access_token: token } = await server.signIn('sara');
    expect(await register(server, 'short')).toBe(400);
    expect(await register(server, KEY, 'expired')).toBe(401);
    expect(await register(server, KEY, token)).toBe(204);
    expect(await register(server, 'b2'.repeat(32))).toBe(403);
    await put(PHONE);
    await server.call('DELETE', '/v1/me', undefined, { token });
    const rows = await stored(server);
    expect(rows.map(({ length }) => length)).toEqual([1, 0, 1]);
    expect(JSON.stringify(rows)).not.toContain(KEY);

    const clock = () => new Date(server.now + 32 * DAY_MS);
    const later = await startTestServer({ dataDir: server.dataDir, clock });
    expect((await stored(later)).flat()).toEqual([]);
  });

  it('serves three rules that a phone accepts', async () => {
    const { server } = await start();
    const { body } = await server.call('GET', '/v1/notifications/rules');
    const rules = parseRulesFeed(body)?.rules ?? [];
    expect(rules.map(({ kind }) => kind)).toEqual(['water', 'sleep', 'app_open']);
    expect(rules.every(({ weekdays }) => weekdays.length <= 2)).toBe(true);
  });
});
