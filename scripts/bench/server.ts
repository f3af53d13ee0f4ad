import { execFileSync } from 'node:child_process';
import { randomUUID } from 'node:crypto';
import http from 'node:http';
import path from 'node:path';
import { secureRandomBytes } from '@/platform/random';
import { systemClock } from '@/platform/time';
import { spawnServer } from '../../e2e/support/server-process';
import { createSessions } from '../../server/accounts/sessions';
import { loadKeys } from '../../server/storage/keys';
import { openStorage } from '../../server/storage/open';
import { scrub } from '../../server/storage/scrub';
import { type BenchRow, median } from './row';

const ACCOUNTS = 300;
const ROWS = 2000;
const STARTS = 3;
const CONNECTIONS = 50;
const LOAD_MS = 4000;
const WATER = { logged_at: '2026-03-01T08:00:00.000Z', local_date: '2026-03-01', amount_ml: 250 };

/** The server as a program: whether its start and memory grow with its data, and what it can answer. */
export const serverBench = async (folder: string): Promise<BenchRow[]> => {
  const [emptyDir, fullDir] = [path.join(folder, 'no-accounts'), path.join(folder, 'accounts')];
  fill(emptyDir, 0);
  const tokens = fill(fullDir, ACCOUNTS);
  // In turns, so that a busy moment of the machine meets both.
  const starts: Record<'empty' | 'full', Start>[] = [];
  while (starts.length < STARTS) {
    starts.push({ empty: await measureStart(emptyDir), full: await measureStart(fullDir) });
  }
  const of = (which: 'empty' | 'full', figure: keyof Start) =>
    median(starts.map((start) => start[which][figure]));

  // Each connection counts as a visitor of its own, so the limits stay on.
  const server = await spawnServer({ DATA_DIR: fullDir, TRUST_PROXY: '127.0.0.1' });
  try {
    const begin = performance.now();
    const phones = tokens.map((token, index) =>
      keepSyncing(server.url, token, index, begin + LOAD_MS),
    );
    const times = (await Promise.all(phones)).flat().sort((a, b) => a - b);
    const seconds = (performance.now() - begin) / 1000;
    const [ms, mb] = [of('full', 'ms'), of('full', 'mb')];
    return [
      { name: 'ready, with 300 accounts of 2,000 rows', value: ms, unit: 'ms' },
      { name: '  against an empty one', value: ms / of('empty', 'ms'), unit: '×', limit: 1.5 },
      { name: 'memory', value: mb, unit: 'MB' },
      { name: '  against an empty one', value: mb / of('empty', 'mb'), unit: '×', limit: 1.5 },
      {
        name: 'requests, 50 connections that push and pull',
        value: times.length / seconds,
        unit: '/s',
      },
      {
        name: '  the slowest hundredth',
        value: times[Math.floor(times.length * 0.99)] ?? 0,
        unit: 'ms',
      },
      { name: '  memory afterwards', value: memoryOf(server.pid), unit: 'MB' },
    ];
  } finally {
    await server.kill();
  }
};

type Start = { ms: number; mb: number };

const measureStart = async (dataDir: string): Promise<Start> => {
  const begin = performance.now();
  const server = await spawnServer({ DATA_DIR: dataDir });
  const start = { ms: performance.now() - begin, mb: memoryOf(server.pid) };
  await server.kill();
  return start;
};

const memoryOf = (pid: number): number =>
  Number(execFileSync('ps', ['-o', 'rss=', '-p', `${pid}`])) / 1024;

/** Writes the accounts straight into the file, and gives an access token for each connection. */
const fill = (dataDir: string, accounts: number): string[] => {
  const db = openStorage(dataDir);
  scrub(db);
  const sessions = createSessions({
    db,
    clock: systemClock,
    randomBytes: secureRandomBytes,
    newId: randomUUID,
    secret: loadKeys(dataDir, secureRandomBytes).secret,
  });
  const device = { device_id: 'phone', platform: 'android', app_version: '1.0.0' };
  const tokens = Array.from({ length: accounts }, () =>
    db.transaction(() => {
      const userId = randomUUID();
      db.run('INSERT INTO users (id, last_seq) VALUES (?, ?)', [userId, ROWS]);
      db.run(
        `WITH RECURSIVE n (seq) AS (SELECT 1 UNION ALL SELECT seq + 1 FROM n WHERE seq < ?)
         INSERT INTO sync_changes (user_id, seq, entity, entity_id, kind, fields)
         SELECT ?, seq, 'water_log', printf('00000000-0000-7000-8000-%012d', seq), 'upsert', ? FROM n`,
        [ROWS, userId, JSON.stringify(WATER)],
      );
      db.run(
        `INSERT INTO sync_operations (user_id, op_id, seq)
         SELECT user_id, entity_id, seq FROM sync_changes WHERE user_id = ?`,
        [userId],
      );
      return sessions.begin(userId, 'google', device).access_token;
    }),
  );
  db.close();
  return tokens.slice(0, CONNECTIONS);
};

/** Pushes one entry and pulls what is new, again and again. Gives the time of each request. */
const keepSyncing = async (url: string, token: string, visitor: number, until: number) => {
  const agent = new http.Agent({ keepAlive: true, maxSockets: 1 });
  const times: number[] = [];
  const ask = async (target: string, body?: unknown) => {
    const begin = performance.now();
    const headers = {
      Authorization: `Bearer ${token}`,
      'Content-Type': 'application/json',
      'Idempotency-Key': randomUUID(),
      'X-Forwarded-For': `192.0.2.${visitor}`,
    };
    const reply = await new Promise<http.IncomingMessage>((resolve, reject) => {
      http
        .request(url + target, { agent, headers, method: body ? 'POST' : 'GET' }, resolve)
        .on('error', reject)
        .end(JSON.stringify(body));
    });
    const answer = JSON.parse(`${Buffer.concat(await reply.toArray())}`);
    times.push(performance.now() - begin);
    return answer;
  };
  let cursor = `${ROWS}`;
  while (performance.now() < until) {
    const id = randomUUID();
    const op = {
      op_id: id,
      entity: 'water_log',
      entity_id: id,
      kind: 'upsert',
      fields: WATER,
      client_ts: WATER.logged_at,
      schema_version: 1,
    };
    await ask('/v1/sync/push', { device_id: 'phone', ops: [op] });
    const page = await ask(`/v1/sync/pull?cursor=${cursor}`);
    if (page.changes?.length !== 1) throw new Error('An entry that was pushed did not come back');
    cursor = page.next_cursor;
  }
  agent.destroy();
  return times;
};
