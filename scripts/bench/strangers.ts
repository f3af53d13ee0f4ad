import { spawn } from 'node:child_process';
import { randomUUID } from 'node:crypto';
import fs from 'node:fs';
import http from 'node:http';
import net from 'node:net';
import path from 'node:path';
import { text } from 'node:stream/consumers';
import { setTimeout as sleep } from 'node:timers/promises';
import sharp from 'sharp';
import { CONSENT_PURPOSES } from '@/data/ai/purposes';
import { signInAs } from '@/data/sync/test-phone';
import { MAX_JPEG_BYTES } from '@/platform/photos/limits';
import { type ServerProcess, spawnServer } from '../../e2e/support/server-process';
import { startScriptedModel } from '../../server/ai/test-model';
import { type BenchRow, median } from './row';

const MEMORY_MB = 300;
const WAIT_MS = 100;
/** The address in `visitor.mjs`. */
const VISITOR = '198.51.100.7';
const ATTACK_MS = 8000;
/** After this the server has forgotten what the preparation moved. */
const COUNTED_MS = 10_500;
const PATIENCE_MS = 20_000;
const UNFINISHED_MS = ATTACK_MS;

type Ask = {
  method?: string;
  headers?: http.OutgoingHttpHeaders;
  body?: string | Buffer;
  /** The answer stays on its way. */
  unread?: boolean;
  /** The body never ends; the sender gives up after a while. */
  unfinished?: boolean;
  /** The sender leaves as soon as the body is sent. */
  hungUp?: boolean;
  from?: string;
  agent?: http.Agent;
};

/** What one visitor can do to the others, each time against a server of its own. */
export const strangersBench = async (folder: string): Promise<BenchRow[]> => {
  const rows: BenchRow[] = [];
  const model = await startScriptedModel();
  const appDir = path.join(folder, 'page');
  fs.mkdirSync(appDir, { recursive: true });
  fs.writeFileSync(path.join(appDir, 'index.html'), `<!doctype html>${' '.repeat(2000)}`);
  try {
    for (const measured of CASES) {
      const dataDir = fs.mkdtempSync(path.join(folder, 'attacked-'));
      const server = await spawnServer({
        DATA_DIR: dataDir,
        APP_DIR: appDir,
        LOCAL_ACCOUNTS: '1',
        TRUST_PROXY: '127.0.0.1',
        ...model.env,
      });
      try {
        rows.push(...(await measured(server)));
      } finally {
        await server.kill();
        fs.rmSync(dataDir, { recursive: true, force: true });
      }
    }
  } finally {
    model.close();
  }
  return rows;
};

const measure = async (
  name: string,
  server: ServerProcess,
  attack: Attack,
  target = '/',
  limit = WAIT_MS,
  visitors = 1,
): Promise<BenchRow[]> => {
  const token = await prepare(server);
  const idle = await memoryOf(server.pid);
  let peak = idle;
  const watch = setInterval(async () => {
    peak = Math.max(peak, await memoryOf(server.pid));
  }, 200);
  const calm = watchWaits(server.url + target, visitors);
  await sleep(1000);
  const before = median(await calm());
  const attacked = watchWaits(server.url + target, visitors);
  const statuses: number[] = [];
  const until = performance.now() + ATTACK_MS;
  while (performance.now() < until) statuses.push(...(await attack(server, token)));
  const times = await attacked();
  clearInterval(watch);
  const ms = median(times);
  const note = `${before.toFixed(0)} ms before; ${tally(statuses)}`;
  return [
    { name, value: ms, unit: 'ms', limit, note },
    { name: '  the longest', value: Math.max(...times), unit: 'ms' },
    { name: '  memory above idle', value: peak - idle, unit: 'MB', limit: MEMORY_MB },
  ];
};

type Attack = (server: ServerProcess, token: string) => Promise<number[]>;

/** Each is begun anew until its time is over. */
const ATTACKS: Record<string, Attack> = {
  'blanks in a header': async (server) => {
    const blanks = `a${' '.repeat(15_500)}b`;
    const headers = { 'Accept-Encoding': 'gzip', 'If-None-Match': blanks };
    await sleep(100);
    return all(2, () => ask(server, '/', { headers }));
  },
  'answers that nobody reads': (server, token) =>
    all(30, () => ask(server, '/v1/sync/pull?limit=1000', { ...as(token), unread: true })),
  'pages, again and again': (server, token) =>
    all(8, () => ask(server, '/v1/sync/pull?limit=1000', as(token))),
  'large pushes': async (server, token) => [await ask(server, '/v1/sync/push', bigPush(token))],
  'photos of endless scans': async (server, token) => {
    const body = await photoForm();
    const headers = photoHeaders(token);
    return all(16, () => ask(server, '/v1/nutrition/scan', { method: 'POST', headers, body }));
  },
  'searches from twelve networks of one home': (server) =>
    all(12, (network) => ask(server, SEARCH, { from: `2001:db8:0:${network.toString(16)}::1` })),
  'accounts made and deleted': async (server) => {
    // As often as one address may sign in.
    await sleep(300);
    const { access_token: token } = await signInAs(server.url, 'leaver', randomUUID());
    return [await ask(server, '/v1/me', { ...as(token), method: 'DELETE' })];
  },
  'photos that never end': (server, token) => {
    const headers = { ...photoHeaders(token), 'Content-Length': MAX_JPEG_BYTES };
    const body = Buffer.concat([PHOTO_START, Buffer.alloc(MAX_JPEG_BYTES - 1000)]);
    return all(500, () =>
      ask(server, '/v1/nutrition/scan', { method: 'POST', headers, body, unfinished: true }),
    );
  },
};

/** After these the account is served again. */
const HANG_UPS: Record<string, Attack> = {
  'pushes whose sender hangs up': async (server, token) => {
    const push = bigPush(token);
    // Whoever has taken time waits for the others, and so do the bodies.
    await ask(server, '/v1/sync/push', push);
    const others = askSmallThings(server, 200);
    const until = performance.now() + ATTACK_MS;
    await all(4, async () => {
      while (performance.now() < until) {
        await ask(server, '/v1/sync/push', { ...push, hungUp: true });
      }
    });
    return others;
  },
  'requests one behind the other': async (server, token) => {
    await askInRow(server, token);
    await sleep(200);
    return [];
  },
};

/** From as many addresses, one request at a time each. */
const askSmallThings = async (server: ServerProcess, addresses: number): Promise<number[]> => {
  const until = performance.now() + ATTACK_MS;
  const statuses: number[] = [];
  const agent = new http.Agent({ keepAlive: true });
  await all(addresses, async (at) => {
    const from = `10.0.${at >> 8}.${at & 255}`;
    while (performance.now() < until) statuses.push(await ask(server, SMALL, { from, agent }));
  });
  agent.destroy();
  return statuses;
};

/** The other visitor has just opened the application, which took some time of the server. */
const crowdBesidePhone: Attack = async (server, token) => {
  await all(3, () => ask(server, '/v1/sync/pull?limit=1000', { ...as(token), from: VISITOR }));
  return askSmallThings(server, 300);
};

/** All at once, each as long as many small requests. */
const burstOfSearches: Attack = (server) => all(600, () => ask(server, SLOW_SEARCH));

/** Leaves while the others wait for the first answer. */
const askInRow = ({ url }: ServerProcess, token: string): Promise<void> =>
  new Promise((resolve) => {
    const { hostname, port } = new URL(url);
    const push = `POST /v1/sync/push HTTP/1.1\r\nHost: x\r\nAuthorization: Bearer ${token}\r\n`;
    const socket = net.connect(Number(port), hostname).on('error', () => {});
    socket.once('close', () => resolve());
    socket.write(`GET ${SEARCH} HTTP/1.1\r\nHost: x\r\n\r\n`.repeat(10));
    socket.write(`${push}Transfer-Encoding: chunked\r\n\r\n0\r\n\r\n`.repeat(10));
    setTimeout(() => socket.resetAndDestroy(), 50);
  });

const measureRefusal = async (server: ServerProcess): Promise<BenchRow> => {
  await sleep(COUNTED_MS);
  const { access_token: token } = await signInAs(server.url, 'stranger', randomUUID());
  const status = await ask(server, '/v1/sync/pull?limit=1', as(token));
  const refused = status === 200 ? 0 : 1;
  return { name: '  refused ten seconds later', value: refused, unit: '', limit: 0 };
};

/** Little to read, so that the stranger is quick enough to keep others waiting. */
const SMALL = '/v1/foods/search?limit=1&q=egg';
const SEARCH = '/v1/foods/search?limit=100&q=raw+beef';
const SLOW_SEARCH = `/v1/foods/search?limit=1&q=${Array(5).fill('cooked').join('+and+')}`;

/** Each against a server of its own. */
const CASES: ((server: ServerProcess) => Promise<BenchRow[]>)[] = [
  ...Object.entries(ATTACKS).map(
    ([name, attack]) =>
      (server: ServerProcess) =>
        measure(name, server, attack),
  ),
  ...Object.entries(HANG_UPS).map(([name, attack]) => async (server: ServerProcess) => [
    ...(await measure(name, server, attack)),
    await measureRefusal(server),
  ]),
  (server) =>
    measure('small requests of 300 others', server, crowdBesidePhone, '/v1/version', 2000),
  (server) => measure('a burst of 600 searches', server, burstOfSearches, SMALL, WAIT_MS, 200),
];

const EDGE = 'edge';

const PHOTO_START = Buffer.from(
  `--${EDGE}\r\nContent-Disposition: form-data; name="image"; filename="a.jpg"\r\n` +
    'Content-Type: image/jpeg\r\n\r\n',
);

const photoHeaders = (token: string) => ({
  ...as(token).headers,
  'Content-Type': `multipart/form-data; boundary=${EDGE}`,
});

const photoForm = async () =>
  Buffer.concat([PHOTO_START, await photoOfScans(80_000), Buffer.from(`\r\n--${EDGE}--\r\n`)]);

/** Somebody with 30 MB of entries, who has allowed the photos. */
const prepare = async (server: ServerProcess): Promise<string> => {
  const { access_token: token } = await signInAs(server.url, 'stranger', randomUUID());
  const { version } = CONSENT_PURPOSES.ai_food_scan;
  const body = JSON.stringify({ version });
  await ask(server, '/v1/me/consents/ai_food_scan', { ...as(token), method: 'POST', body });
  // The first one reads the catalog.
  await ask(server, SEARCH);
  for (let push = 0; push < 4; push += 1) await ask(server, '/v1/sync/push', bigPush(token));
  await sleep(COUNTED_MS);
  return token;
};

const all = <Result>(count: number, work: (at: number) => Promise<Result>): Promise<Result[]> =>
  Promise.all(Array.from({ length: count }, (_, at) => work(at)));

const tally = (statuses: readonly number[]): string => {
  const counts = new Map<number, number>();
  for (const status of statuses) counts.set(status, (counts.get(status) ?? 0) + 1);
  return [...counts].map(([status, count]) => `${count} × ${status}`).join(', ');
};

const as = (token: string) => ({
  headers: { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' },
});

/** Just below the 8 MB of a push. */
const bigPush = (token: string): Ask => {
  const items = ['x'.repeat(60_000)];
  const ops = Array.from({ length: 130 }, () => ({
    op_id: randomUUID(),
    entity: 'food_log',
    entity_id: randomUUID(),
    kind: 'upsert',
    fields: { items },
    client_ts: '2026-03-01T08:00:00.000Z',
    schema_version: 1,
  }));
  const body = Buffer.from(JSON.stringify({ device_id: 'phone', ops }));
  return { ...as(token), method: 'POST', body };
};

/** Valid, but each scan says nothing and costs the decoder a walk through the whole photo. */
const photoOfScans = async (count: number): Promise<Buffer> => {
  const jpeg = await sharp({
    create: { width: 1024, height: 1024, channels: 3, background: '#c84' },
  })
    .jpeg({ progressive: true })
    .toBuffer();
  const codes = Buffer.from([0xff, 0xc4, 0, 20, 0x10, 1, ...Array(15).fill(0), 0xe0]);
  const scan = Buffer.from([0xff, 0xda, 0, 8, 1, 1, 0, 63, 63, 0, 0, 1]);
  const scans = Array<Buffer>(count).fill(scan);
  return Buffer.concat([jpeg.subarray(0, -2), codes, ...scans, jpeg.subarray(-2)]);
};

const ask = (
  server: ServerProcess,
  target: string,
  {
    method = 'GET',
    headers,
    body,
    unread,
    unfinished,
    hungUp,
    from = '192.0.2.1',
    agent,
  }: Ask = {},
): Promise<number> =>
  new Promise((resolve) => {
    const all = { 'X-Forwarded-For': from, ...headers };
    const request = http.request(
      server.url + target,
      { method, headers: all, agent: agent ?? false },
      (reply) => {
        resolve(reply.statusCode ?? 0);
        if (!unread) reply.resume();
      },
    );
    // A server that has died answers nobody.
    request.on('error', () => resolve(0)).setTimeout(PATIENCE_MS, () => request.destroy());
    if (hungUp) request.once('finish', () => request.destroy());
    if (!unfinished) return void request.end(body);
    request.write(body);
    setTimeout(() => request.destroy(), UNFINISHED_MS);
  });

/** Other visitors; the answer ends the visit and tells how long each page took. */
const watchWaits = (page: string, visitors: number): (() => Promise<number[]>) => {
  const visitor = spawn(process.execPath, ['scripts/bench/visitor.mjs', page, `${visitors}`]);
  return async () => {
    visitor.stdin.end();
    return JSON.parse(await text(visitor.stdout));
  };
};

const memoryOf = async (pid: number): Promise<number> =>
  Number(await text(spawn('ps', ['-o', 'rss=', '-p', `${pid}`]).stdout)) / 1024;
