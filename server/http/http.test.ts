import { once } from 'node:events';
import fs from 'node:fs';
import http from 'node:http';
import net from 'node:net';
import path from 'node:path';
import { describe, expect, it, onTestFinished, vi } from 'vitest';
import { startTestServer, temporaryFolder } from '../test-server';
import { hasTag } from './tagged';
import { createTurns } from './turns';

const SCRIPT = `console.log('${'gelto '.repeat(500)}');`;

const buildApp = (): string => {
  const folder = temporaryFolder();
  const files: Record<string, string> = {
    'secret.txt': 'not for visitors',
    'app/index.html': '<!doctype html><title>App</title>',
    'app/sw.js': SCRIPT,
    'app/assets/main-abc.js': SCRIPT,
    'app/assets/purr-abc.mp3': '0123456789',
  };
  for (const [name, text] of Object.entries(files)) {
    fs.mkdirSync(path.dirname(path.join(folder, name)), { recursive: true });
    fs.writeFileSync(path.join(folder, name), text);
  }
  return path.join(folder, 'app');
};

/** A request as it is written, without the tidying that fetch does. */
const get = (url: string, target: string, headers: http.OutgoingHttpHeaders = {}) =>
  new Promise<{ status?: number; headers: http.IncomingHttpHeaders; text: string }>(
    (resolve, reject) => {
      const { hostname, port } = new URL(url);
      http
        .get({ hostname, port, path: target, headers }, (reply) => {
          let text = '';
          reply.setEncoding('latin1').on('data', (part) => {
            text += part;
          });
          reply.on('end', () =>
            resolve({ status: reply.statusCode, headers: reply.headers, text }),
          );
        })
        .on('error', reject);
    },
  );

/** Hears no answer. Over when the connection is. */
const send = async (url: string, text: string, isLeaving = true): Promise<void> => {
  const { hostname, port } = new URL(url);
  const socket = net.connect(Number(port), hostname).on('error', () => {});
  const closed = new Promise<void>((resolve) => socket.resume().once('close', () => resolve()));
  if (isLeaving) socket.end(text);
  else socket.write(text);
  await closed;
};

describe('the files of the application', () => {
  it('answer every address of a screen and nothing outside their folder', async () => {
    const { url } = await startTestServer({ appDir: buildApp() });
    for (const screen of ['/', '/open/water', '/r/AbCd12', '/medication/log?id=1', '/open/']) {
      expect(await get(url, screen), screen).toMatchObject({
        status: 200,
        headers: { 'content-type': 'text/html; charset=utf-8', 'cache-control': 'no-cache' },
      });
    }
    for (const [browser, caching] of [
      [
        'AppleWebKit/605.1.15 (KHTML, like Gecko) Version/18.6 Mobile/15E148 Safari/604.1',
        'no-store',
      ],
      [
        'AppleWebKit/605.1.15 (KHTML, like Gecko) CriOS/150.0 Mobile/15E148 Safari/604.1',
        'no-store',
      ],
      ['AppleWebKit/537.36 (KHTML, like Gecko) Chrome/150.0 Mobile Safari/537.36', 'no-cache'],
    ] as const) {
      const { headers } = await get(url, '/', { 'User-Agent': `Mozilla/5.0 (Phone) ${browser}` });
      expect(headers['cache-control'], browser).toBe(caching);
    }
    for (const target of [
      '/../secret.txt',
      '/%2e%2e/secret.txt',
      '/..%2fsecret.txt',
      '/assets/..%5c..%5c..%5csecret.txt',
      '//secret.txt',
      '/%00.txt',
      '/%zz.txt',
      '/assets',
      '/assets/missing.js',
      '/v1/unknown',
    ]) {
      const { status, text } = await get(url, target);
      expect(target === '/assets' ? 200 : 404, target).toBe(status);
      expect(text).not.toContain('visitors');
    }
  });

  it('come small, once, and in parts', async () => {
    const appDir = buildApp();
    const { url } = await startTestServer({ appDir });
    const script = '/assets/main-abc.js';
    const packed = await get(url, script, { 'Accept-Encoding': 'gzip, br;q=0' });
    expect(packed.headers).toMatchObject({
      'content-encoding': 'gzip',
      'content-type': 'text/javascript; charset=utf-8',
      'cache-control': 'public, max-age=31536000, immutable',
    });
    expect(await (await fetch(url + script)).text()).toBe(SCRIPT);
    expect((await get(url, script)).text).toBe(SCRIPT);
    const worker = await get(url, '/sw.js');
    expect(worker.headers['cache-control']).toBe('no-cache');
    const { etag } = worker.headers;
    expect((await get(url, '/sw.js', { 'If-None-Match': etag })).status).toBe(304);
    fs.writeFileSync(path.join(appDir, 'sw.js'), '// the next build');
    expect((await get(url, '/sw.js', { 'If-None-Match': etag })).text).toBe('// the next build');
    const sound = (Range: string) => get(url, '/assets/purr-abc.mp3', { Range });
    expect(await sound('bytes=2-4')).toMatchObject({ status: 206, text: '234' });
    expect(await sound('bytes=-3')).toMatchObject({ status: 206, text: '789' });
    expect((await sound('bytes=10-')).status).toBe(416);
  });
});

it('reads the tags of a visitor in no time, whatever stands between them', () => {
  const request = (tags: string) => ({ headers: { 'if-none-match': tags } });
  const begin = performance.now();
  for (let count = 0; count < 50; count += 1) {
    expect(hasTag(request(`"a"${' '.repeat(15_500)}"b"`), '"b"')).toBe(false);
  }
  expect(performance.now() - begin).toBeLessThan(1000);
  expect(hasTag(request('"a" , W/"b" ,"c"'), '"b"')).toBe(true);
});

it.each([2, 20_000])('cuts off who asks %i times before the first answer', async (count) => {
  const { url } = await startTestServer({ appDir: buildApp() });
  await send(url, 'GET / HTTP/1.1\r\nHost: x\r\n\r\n'.repeat(count), false);
  expect((await get(url, '/')).status).toBe(200);
});

it.each([
  [20, ['Ali', 'Dara', 'Dara', 'Ali', 'Dara', 'Bita', 'Ali']],
  // Of a crowd that was sent at once all wait longest.
  [1000, ['Ali', 'Dara', 'Dara', 'Dara', 'Bita', 'Ali', 'Ali']],
])(
  'lets whoever took the least time of a network begin next, and now and then who waited longest: %i ms each',
  async (ms, order) => {
    vi.useFakeTimers({ toFake: ['performance'] });
    onTestFinished(() => void vi.useRealTimers());
    const takeTurn = createTurns();
    const begun: string[] = [];
    const visit = async (asker: string, network: string, time: number) => {
      await takeTurn({ asker, network });
      begun.push(asker);
      vi.advanceTimersByTime(time);
    };
    await Promise.all([
      visit('Ali', 'one home', ms),
      visit('Ali', 'one home', ms),
      visit('Ali', 'one home', ms),
      visit('Bita', 'one home', ms),
      visit('Dara', 'another', 1),
      visit('Dara', 'another', 1),
      visit('Dara', 'another', 1),
    ]);
    expect(begun).toEqual(order);
  },
);

it('answers others before a crowd from many networks of one line', async () => {
  const { url } = await startTestServer({ trustProxy: ['127.0.0.1'] });
  const ask = (target: string, from: string) => get(url, target, { 'X-Forwarded-For': from });
  const search = '/v1/foods/search?q=beef';
  await ask(search, '192.0.2.1');
  let answered = 0;
  const crowd = Array.from({ length: 24 }, async (_, at) => {
    await ask(search, `2001:db8:0:${at}::1`);
    answered += 1;
  });
  await Promise.race(crowd);
  await ask('/v1/version', '192.0.2.2');
  expect(answered).toBeLessThan(12);
  await Promise.all(crowd);
});

describe('every answer', () => {
  it('carries the rules for what a page may load', async () => {
    const server = await startTestServer({ appDir: buildApp() });
    for (const target of ['/', '/assets/main-abc.js', '/v1/version', '/v1/auth/local-account']) {
      const { headers } = await get(server.url, target);
      const policy = headers['content-security-policy'];
      expect(policy).toContain("script-src 'self' 'wasm-unsafe-eval';");
      expect(policy).toContain("frame-ancestors 'none'");
      expect(policy).not.toContain('unsafe-inline');
      expect(headers['x-content-type-options']).toBe('nosniff');
    }
  });

  it('is a problem document when something is wrong', async () => {
    const server = await startTestServer({ appDir: buildApp() });
    expect((await server.call('GET', '/v1/sync/push')).headers.get('allow')).toBe('POST');
    const wrong = await server.call('PUT', '/v1/me');
    expect(wrong).toMatchObject({ status: 405, body: { title: 'errors.validation', status: 405 } });
    expect(wrong.headers.get('allow')).toBe('GET, DELETE');
    const json = { 'Content-Type': 'application/json' };
    const broken = await server.call('POST', '/v1/auth/refresh', '{', { headers: json });
    expect(broken.status).toBe(400);
  });

  it('asks too frequent visitors to wait, each for himself', async () => {
    const server = await startTestServer({ limits: { open: 2 } });
    vi.useFakeTimers({ toFake: ['Date'] });
    onTestFinished(() => void vi.useRealTimers());
    const ask = () => server.call('GET', '/v1/version');
    expect([(await ask()).status, (await ask()).status]).toEqual([200, 200]);
    const refused = await ask();
    expect(refused).toMatchObject({ status: 429, body: { title: 'rate_limited' } });
    expect(refused.headers.get('retry-after')).toBe('60');
    vi.setSystemTime(Date.now() + 60_000);
    expect((await ask()).status).toBe(200);
  });
});

describe('a request', () => {
  /** A push whose body is sent only when the test says so. */
  const beginPush = (url: string, token: string) => {
    const headers = {
      Authorization: `Bearer ${token}`,
      'Content-Type': 'application/json',
      Expect: '100-continue',
    };
    const request = http.request(`${url}/v1/sync/push`, { method: 'POST', headers });
    request.on('error', () => {}).flushHeaders();
    return { request, status: once(request, 'response').then(([reply]) => reply.statusCode) };
  };

  it('needs a session before its body is read, and still when the body has come', async () => {
    const server = await startTestServer();
    expect(await beginPush(server.url, 'none').status).toBe(401);
    const { access_token: token } = await server.signIn('sara');
    const slow = beginPush(server.url, token);
    await once(slow.request, 'continue');
    await server.call('DELETE', '/v1/me', undefined, { token });
    slow.request.end(JSON.stringify({ device_id: 'phone', ops: [] }));
    expect(await slow.status).toBe(401);
  });

  it('counts for a sender who has left until its turn, and not ten seconds after it', async () => {
    const server = await startTestServer({ trustProxy: ['127.0.0.1'] });
    const { access_token: token } = await server.signIn('sara');
    vi.useFakeTimers({ toFake: ['setTimeout'] });
    onTestFinished(() => void vi.useRealTimers());
    const push = async () =>
      (await server.call('POST', '/v1/sync/push', { device_id: 'phone', ops: [] }, { token }))
        .status;
    const large = [
      'POST /v1/sync/push HTTP/1.1',
      'Host: x',
      `Authorization: Bearer ${token}`,
      'Content-Length: 8000000',
      `\r\n${' '.repeat(8_000_000)}`,
    ].join('\r\n');
    // They took no time yet, so their turns come first.
    const others = Array.from({ length: 40 }, (_, at) =>
      get(server.url, '/v1/foods/search?q=beef', { 'X-Forwarded-For': `192.0.2.${at}` }),
    );
    await Promise.all(Array.from({ length: 5 }, () => send(server.url, large)));
    expect(await push()).toBe(429);
    await Promise.all(others);
    await vi.waitFor(async () => {
      vi.advanceTimersByTime(10_000);
      expect(await push()).toBe(200);
    });
  });

  it('may be nested 64 deep, and brackets within a text do not count', async () => {
    const server = await startTestServer();
    const nested = (depth: number) => JSON.parse('['.repeat(depth) + ']'.repeat(depth));
    const ask = async (more: unknown) =>
      (await server.call('POST', '/v1/auth/refresh', { a: '\\', more })).status;
    expect([await ask(nested(63)), await ask(`"${'['.repeat(99)}`)]).toEqual([401, 401]);
    expect(await ask(nested(64))).toBe(400);
  });

  it.each([
    [['127.0.0.1'], 200],
    [[], 429],
  ])(
    'counts for the visitor that a proxy names only if it is trusted: %o',
    async (trustProxy, status) => {
      const { url } = await startTestServer({ trustProxy, limits: { open: 1 } });
      const ask = async (visitor: string) =>
        (await get(url, '/v1/version', { 'X-Forwarded-For': visitor })).status;
      expect([await ask('192.0.2.1'), await ask('192.0.2.2')]).toEqual([200, status]);
      expect(await ask('made.up, 192.0.2.1')).toBe(429);
    },
  );
});

describe('the start', () => {
  it('stops when its port is taken, and leaves the data folder free', async () => {
    const first = await startTestServer();
    const port = Number(new URL(first.url).port);
    const dataDir = temporaryFolder();
    await expect(startTestServer({ dataDir, port })).rejects.toThrow(/is taken.*PORT/);
    await startTestServer({ dataDir });
    await expect(startTestServer({ dataDir })).rejects.toThrow(/in use/);
  });

  it('keeps its secrets from other users of the machine', async () => {
    const { dataDir } = await startTestServer();
    for (const name of fs.readdirSync(dataDir)) {
      expect(fs.statSync(path.join(dataDir, name)).mode & 0o077, name).toBe(0);
    }
  });
});
