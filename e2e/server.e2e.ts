import { execFileSync } from 'node:child_process';
import { randomUUID } from 'node:crypto';
import path from 'node:path';
import Sqlite from 'better-sqlite3';
import { expect, it, onTestFinished } from 'vitest';
import { signInAs } from '@/data/sync/test-phone';
import { temporaryFolder } from '../server/test-server';
import { spawnServer } from './support/server-process';

// Only Linux can change the limits of a running process.
it.runIf(process.platform === 'linux')(
  'acknowledges only what is on a disk that fills up, and goes on when there is room',
  async () => {
    const settings = { DATA_DIR: temporaryFolder(), LOCAL_ACCOUNTS: '1' };
    const server = await spawnServer(settings);
    onTestFinished(server.kill);
    await expect(spawnServer(settings)).rejects.toThrow(/in use by process/);
    const { access_token } = await signInAs(server.url, 'sara', 'phone');
    const headers = { Authorization: `Bearer ${access_token}`, 'Content-Type': 'application/json' };
    const acknowledged: string[] = [];
    const push = async () => {
      const id = randomUUID();
      const op = {
        op_id: id,
        entity: 'dose_log',
        entity_id: id,
        kind: 'upsert',
        fields: { notes: 'x'.repeat(3000) },
        client_ts: '2026-03-01T08:00:00.000Z',
        schema_version: 1,
      };
      const body = JSON.stringify({ device_id: 'phone', ops: [op] });
      const reply = await fetch(`${server.url}/v1/sync/push`, { method: 'POST', headers, body });
      if (reply.ok) acknowledged.push(id);
      return reply.status;
    };
    const statusesOfPushes = async () =>
      new Set(await Promise.all(Array.from({ length: 30 }, push)));
    const limitFiles = (bytes: string) =>
      execFileSync('prlimit', [`--pid=${server.pid}`, `--fsize=${bytes}:`]);

    limitFiles('400000');
    expect(await statusesOfPushes()).toEqual(new Set([200, 503]));
    expect((await fetch(`${server.url}/v1/sync/pull`, { headers })).status).toBe(200);
    limitFiles('unlimited');
    expect(await statusesOfPushes()).toEqual(new Set([200]));
    await server.kill();

    const next = await spawnServer(settings);
    onTestFinished(next.kill);
    const { changes } = await (await fetch(`${next.url}/v1/sync/pull`, { headers })).json();
    expect(changes.map(({ entity_id }: { entity_id: string }) => entity_id).sort()).toEqual(
      acknowledged.sort(),
    );
    const file = new Sqlite(path.join(settings.DATA_DIR, 'server.db'), { readonly: true });
    expect(file.pragma('integrity_check', { simple: true })).toBe('ok');
    file.close();
  },
);

it('goes on when its log can no longer be written', async () => {
  const server = await spawnServer({
    DATA_DIR: temporaryFolder(),
    CARE_CALL_URL: 'http://127.0.0.1:9',
    CARE_CALL_MAKERS: 'Acme',
  });
  onTestFinished(server.kill);
  server.closeLog();
  for (const key of ['1', '2', '3', '4']) {
    const reply = await fetch(`${server.url}/v1/care-calls`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', 'Idempotency-Key': `care-call-number-${key}` },
      body: JSON.stringify({
        phone: `+49 170 123456${key}`,
        reasons: [],
        when: 'soon',
        lang: 'en',
        consent_version: '2026-11-07',
      }),
    });
    // Nobody takes the call, which is logged each time.
    expect(reply.status).toBe(503);
  }
});
