/*
 * Drives the care-call routes over HTTP, with a local receiver in the part of the team. What a
 * person is told is read from the replies, and what the team got from `received`. Most limits
 * depend on what is stored or under way, so the order of calls within a test matters. Each test
 * starts its own server, and the clock moves only where a test moves it.
 */
import { randomBytes } from 'node:crypto';
import fs from 'node:fs';
import path from 'node:path';
import { expect, it, onTestFinished } from 'vitest';
import { DAY_MS } from '@/platform/time';
import { startTestServer, type TestServer } from '../test-server';
import { readTeam } from './settings';
import { startReceiver } from './test-receiver';

const BODY = {
  phone: '0912 345 6789',
  reasons: ['sad', 'nausea'],
  when: 'soon',
  note: 'Since Monday',
  lang: 'en',
  consent_version: '2026-11-07',
};

/**
 * The options are returned too, so that a test can start a second server with the same team and
 * data.
 */
const start = async (timeoutMs?: number) => {
  const receiver = await startReceiver();
  onTestFinished(receiver.close);
  const failures: string[] = [];
  const options = {
    trustProxy: ['127.0.0.1'],
    careCalls: { url: receiver.url, token: 'team', makers: ['Acme'], timeoutMs },
    onFailure: (_: string, error: unknown) => void failures.push(String(error)),
  };
  return { receiver, failures, options, server: await startTestServer(options) };
};

/** Each time from another address of the same home. */
const ask = (server: TestServer, key: string, change: object = {}) => {
  // The random part is the fifth group, so the first 64 bits stay equal and the limit for an
  // address has to count all of these as one. The stale token must not get an open route refused.
  const headers = { 'X-Forwarded-For': `2001:db8:1:2:${randomBytes(2).toString('hex')}::1` };
  const body = { ...BODY, ...change };
  return server.call('POST', '/v1/care-calls', body, { key, token: 'stale', headers });
};

/**
 * Sorted, because it is not fixed which of several simultaneous requests gets which answer.
 */
const statuses = async (...replies: ReturnType<typeof ask>[]) =>
  (await Promise.all(replies)).map(({ status }) => status).sort();

it('offers and takes nothing until a team is named', async () => {
  // Makers alone are no team: without a URL `readTeam` gives undefined.
  const server = await startTestServer({ careCalls: readTeam({ CARE_CALL_MAKERS: 'Acme' }) });
  expect((await server.call('GET', '/v1/care-calls/offer')).body).toEqual({ makers: [] });
  expect((await ask(server, 'a')).status).toBe(503);
});

it('reads a team from the settings, and none that would get numbers in the clear', () => {
  const env = { CARE_CALL_URL: 'http://localhost:9/in', CARE_CALL_MAKERS: 'Acme Labs, Bolt,' };
  expect(readTeam(env)?.makers).toEqual(['Acme Labs', 'Bolt']);
  // A host that merely begins like the loopback address, and a URL with a password in it, must
  // fail as well.
  for (const url of [
    'http://team.example',
    'http://127.0.0.1.example',
    'https://a:b@team.example',
    'team',
  ]) {
    expect(() => readTeam({ CARE_CALL_URL: url })).toThrow('CARE_CALL_URL');
  }
});

it('passes a request on once, with nothing else of the person, and keeps none of it', async () => {
  const { server, receiver } = await start();
  // The second finds the first under way and waits for its result instead of sending again.
  expect(await statuses(ask(server, 'key-one'), ask(server, 'key-one'))).toEqual([202, 202]);
  // Now the key is stored: the same body is accepted without sending, and another body under that
  // key is a 400.
  expect(await statuses(ask(server, 'key-one'), ask(server, 'key-one', { when: '09_12' }))).toEqual(
    [202, 400],
  );
  expect(receiver.received).toMatchObject([
    {
      body: JSON.stringify(BODY),
      headers: { authorization: 'Bearer team', 'idempotency-key': 'key-one' },
    },
  ]);
  // Closed before its files are read. As latin1 each byte becomes one character, so binary files
  // can be searched too.
  await server.close();
  const stored = fs
    .readdirSync(server.dataDir)
    .map((file) => fs.readFileSync(path.join(server.dataDir, file), 'latin1'));
  expect(stored.join()).not.toMatch(/0912 ?345|Since Monday|nausea|key-one|127\.0\.0\.1/);
});

it('blames the number only for a fault of the number', async () => {
  const { server, receiver } = await start();
  // The third has enough digits, but its 33 characters are too many. The last note has 400 UTF-16
  // units, yet passes because code points are counted.
  const cases: [object, number][] = [
    [{ phone: '123 456' }, 422],
    [{ phone: '1'.repeat(16) }, 422],
    [{ phone: '1234567'.padEnd(33, '-') }, 422],
    [{ phone: '0912 345 6789 x' }, 422],
    [{ phone: 9123456789 }, 400],
    [{ reasons: ['bored'] }, 400],
    [{ reasons: Array(15).fill('sad') }, 400],
    [{ when: 'never' }, 400],
    [{ note: 'n'.repeat(201) }, 400],
    [{ lang: 'tr' }, 400],
    [{ consent_version: undefined }, 400],
    [{ user_id: 'u' }, 400],
    [{ phone: '+98 (912) 345-67.89', note: '🌱'.repeat(200) }, 202],
  ];
  // All cases share the key "a": a refusal stores nothing, so the last one can still use it.
  // Comparing the change along with the status shows which case failed.
  for (const [change, status] of cases) {
    expect([change, (await ask(server, 'a', change)).status]).toEqual([change, status]);
  }
  expect((await ask(server, '')).status).toBe(400);
  expect(receiver.received).toHaveLength(1);
});

it('takes three for a number and twenty from an address in a day, across a restart', async () => {
  const { server: first, options, receiver } = await start();
  // Three are sent; the other two wait for them to settle, then find three taken.
  expect(await statuses(...[...'abcde'].map((key) => ask(first, key)))).toEqual([
    202, 202, 202, 429, 429,
  ]);
  await first.close();

  const server = await startTestServer({ ...options, dataDir: first.dataDir });
  // All three end in the nine digits 123456789, which is the part that is hashed.
  for (const phone of ['(0912) 3456789', '+98 912 345 6789', '0098 912 345 6789']) {
    const again = await ask(server, 'f', { phone });
    expect([again.status, again.body.params]).toEqual([429, { requests_today: 3 }]);
  }
  // Seventeen more, each for a number of its own, fill the address from 3 to 20.
  for (let count = 3; count < 20; count += 1)
    await ask(server, `n${count}`, { phone: `555000${count}` });
  const crowded = await ask(server, 'g', { phone: '5551111' });
  // Without `requests_today` the refusal is for the address, not for the number.
  expect([crowded.status, crowded.body.params.requests_today]).toEqual([429, undefined]);
  // A known key is answered before any limit is checked, and nothing is sent.
  expect((await ask(server, 'n3', { phone: '5550003' })).status).toBe(202);
  expect(receiver.received).toHaveLength(20);

  // A row exactly one day old no longer counts.
  server.now += DAY_MS;
  expect((await ask(server, 'f')).status).toBe(202);
});

it('answers 503 when the team does not hold the request, and counts none of those', async () => {
  const { server, receiver, failures } = await start();
  for (const status of [500, 307]) {
    receiver.status = status;
    // The fourth waits for three failures, then is sent itself, so each round reaches the receiver
    // four times. A followed 307 would add to the eight.
    expect(await statuses(...[...'abcd'].map((key) => ask(server, key)))).toEqual([
      503, 503, 503, 503,
    ]);
  }
  expect(receiver.received).toHaveLength(8);
  expect(failures.join()).not.toContain('0912');
  receiver.status = 204;
  expect((await ask(server, 'a')).status).toBe(202);
});

it('gives up on a team that stays silent', async () => {
  const { server, receiver } = await start(50);
  receiver.status = null;
  expect((await ask(server, 'a')).status).toBe(503);
});
