import fs from 'node:fs';
import path from 'node:path';
import Sqlite from 'better-sqlite3';
import { describe, expect, it } from 'vitest';
import { eraseAccount } from '@/data/account';
import { type Database, migrate } from '@/data/database';
import { openNodeDatabase } from '@/data/database/node';
import { readAllStored, upsertLocal } from '@/data/sync';
import { createTestPhone, WATER } from '@/data/sync/test-phone';
import { secureRandomBytes } from '@/platform/random';
import { startTestServer, type TestServer, temporaryFolder } from '../test-server';
import { SERVER_MIGRATIONS } from './migrations';

/** A phone that follows its server through restarts, as if the address stayed the same. */
const createPhone = (current: () => TestServer, db?: Database) => {
  const phone = createTestPhone({
    db,
    url: 'http://server',
    fetch: (url, init) => fetch(url.replace('http://server', current().url), init),
    randomBytes: secureRandomBytes,
    clock: () => new Date(current().now),
  });
  const { session, engine } = phone.boot();
  return {
    ...phone,
    sync: engine.run,
    signIn: async (name = 'sara') => session.signIn(await current().signIn(name, phone.newId())),
    log: (drink: string, id = phone.newId()) => {
      phone.db.transaction(() => upsertLocal(phone, WATER, id, { drink }));
      return id;
    },
    entries: () =>
      readAllStored(phone.db, WATER)
        .map(({ record }) => record.fields.drink)
        .sort(),
  };
};

const startLater = async (before: TestServer, dataDir: string) =>
  Object.assign(await startTestServer({ dataDir }), { now: before.now + 1000 });

const filesWith = (folder: string, text: string): string[] =>
  fs.readdirSync(folder).filter((name) => fs.readFileSync(path.join(folder, name)).includes(text));

describe('a server that has lost data', () => {
  it('leaves a phone its entries, and passes new ones on, with a new data folder', async () => {
    let server = await startTestServer();
    const [phone, tablet] = [createPhone(() => server), createPhone(() => server)];
    const ten = [...'0123456789'];
    for (const entry of ten) phone.log(entry);
    for (const device of [phone, tablet]) await device.signIn().then(device.sync);

    server = await startLater(server, temporaryFolder());
    await phone.signIn();
    phone.log('eleventh');
    await phone.sync();
    await tablet.signIn().then(tablet.sync);
    for (const device of [phone, tablet]) expect(device.entries()).toEqual([...ten, 'eleventh']);
  });

  it('goes on from a backup that was made while it ran', async () => {
    let server = await startTestServer();
    const [phone, tablet] = [createPhone(() => server), createPhone(() => server)];
    const syncAll = async () => {
      for (const device of [phone, tablet, phone]) await device.sync();
    };
    await Promise.all([phone.signIn(), tablet.signIn()]);
    const edited = phone.log('a');
    await syncAll();
    const backup = temporaryFolder();
    const reader = new Sqlite(path.join(server.dataDir, 'server.db'), { readonly: true });
    reader.prepare('VACUUM INTO ?').run(path.join(backup, 'server.db'));
    reader.close();
    fs.copyFileSync(path.join(server.dataDir, 'keys.json'), path.join(backup, 'keys.json'));
    phone.log('b');
    tablet.log('c');
    tablet.log('a, edited', edited);
    await syncAll();

    server = await startLater(server, backup);
    phone.log('d');
    phone.log('a, edited again', edited);
    tablet.log('e');
    await syncAll();
    for (const device of [phone, tablet]) {
      expect(device.entries()).toEqual(['a, edited again', 'b', 'c', 'd', 'e']);
    }
  });

  it('warns of new keys only when phones know the old ones', async () => {
    const dataDir = temporaryFolder();
    const warnings: string[] = [];
    const startWithoutKeys = () => {
      fs.rmSync(path.join(dataDir, 'keys.json'), { force: true });
      return startTestServer({ dataDir, onWarning: (warning) => warnings.push(warning) });
    };
    await startWithoutKeys().then(({ close }) => close());
    // As after a first start that a full disk broke off.
    const server = await startWithoutKeys();
    expect(warnings).toEqual([]);

    const phone = { endpoint: 'https://fcm.googleapis.com/fcm/send/phone', now: 0, instants: [] };
    expect((await server.call('PUT', '/v1/notifications/wakeups', phone)).status).toBe(200);
    await server.close();
    await startWithoutKeys();
    expect(warnings).toEqual([expect.stringContaining('keys.json')]);
  });
});

describe('a deleted account', () => {
  it('leaves neither its notes nor its address in the files of server and phone', async () => {
    const server = await startTestServer();
    const folder = temporaryFolder();
    const db = openNodeDatabase(path.join(folder, 'gelto.db'));
    migrate(db);
    const [phone, other] = [createPhone(() => server, db), createPhone(() => server)];
    const email = 'sara@example.com';
    await server.call('POST', '/v1/auth/email/start', { email, locale: 'en' });
    await Promise.all([phone.signIn(email), other.signIn('reza')]);
    // As an earlier version wrote: what it replaced stayed in the file.
    db.run('PRAGMA secure_delete = off');
    for (let round = 0; round < 20; round += 1) {
      for (let row = 0; row < 20; row += 1) {
        const id = phone.log(`private note ${'x'.repeat(row * round)}`);
        if (row % 3 === 0) phone.log('private note, shorter', id);
        other.log('of somebody else');
      }
      await Promise.all([phone.sync(), other.sync()]);
    }
    db.run('PRAGMA secure_delete = on');
    expect(filesWith(server.dataDir, 'private note')).not.toEqual([]);

    const { access_token: token } = await server.signIn(email);
    expect((await server.call('DELETE', '/v1/me', undefined, { token })).status).toBe(204);
    eraseAccount(db, phone.entities);
    for (const files of [server.dataDir, folder]) {
      expect([filesWith(files, 'private note'), filesWith(files, email)]).toEqual([[], []]);
    }
    expect(filesWith(server.dataDir, 'of somebody else')).toEqual(['server.db']);
    db.close();
  });

  it('leaves none of the copies that SQLite makes when it moves rows between pages', async () => {
    const server = await startTestServer();
    const people = await Promise.all(
      [...'abcdefghijkl'].map(async (name) => ({ name, ...(await server.signIn(name)) })),
    );
    // Every fourth operation rewrites an earlier row.
    const rowOf = (round: number, at: number) =>
      at % 4 === 0 ? at + Math.floor(round / 2) * 40 + 1 : round * 40 + at;
    const upsert = (row: number, fields: object) => ({
      op_id: crypto.randomUUID(),
      entity: 'dose_log',
      entity_id: `00000000-0000-7000-9000-${`${row}`.padStart(12, '0')}`,
      kind: 'upsert',
      fields,
      client_ts: '2026-03-01T08:00:00.000Z',
      schema_version: 1,
    });
    for (let round = 0; round < 20; round += 1) {
      for (const { name, access_token: token } of people) {
        const ops = Array.from({ length: 40 }, (_, at) =>
          upsert(rowOf(round, at), {
            notes: `note of ${name} ${'x'.repeat((at * at * round) % 300)}`,
            ...(at % 2 ? { status: 'taken' } : {}),
          }),
        );
        await server.call('POST', '/v1/sync/push', { device_id: 'phone', ops }, { token });
      }
    }
    for (const { name, access_token: token } of people) {
      expect(filesWith(server.dataDir, `note of ${name}`)).not.toEqual([]);
      await server.call('DELETE', '/v1/me', undefined, { token });
    }
    // The clean-up at the start takes what the first deletion's could not.
    await server.close();
    await startTestServer({ dataDir: server.dataDir });
    expect(filesWith(server.dataDir, 'note of ')).toEqual([]);
  });
});

it('opens the database of an earlier version, keeps its ids and clears what it had deleted', async () => {
  const [running, dataDir] = [temporaryFolder(), temporaryFolder()];
  const earlier = openNodeDatabase(path.join(running, 'server.db'));
  earlier.run('PRAGMA secure_delete = off');
  migrate(earlier, SERVER_MIGRATIONS.slice(0, 2));
  for (const name of ['sara', 'gone@example.com']) {
    earlier.run('INSERT INTO users (id) VALUES (?)', [`id of ${name}`]);
    earlier.run(
      `INSERT INTO identities (issuer, subject, provider, user_id)
       VALUES ('urn:gelto:local-accounts', ?, 'google', ?)`,
      [name, `id of ${name}`],
    );
  }
  earlier.run("DELETE FROM identities WHERE subject <> 'sara'");
  earlier.run("DELETE FROM users WHERE id <> 'id of sara'");
  // As a killed server leaves it: everything is still in the journal.
  for (const name of ['server.db', 'server.db-wal']) {
    fs.copyFileSync(path.join(running, name), path.join(dataDir, name));
  }
  earlier.close();

  const server = await startTestServer({ dataDir });
  expect((await server.signIn('sara')).user.id).toBe('id of sara');
  expect(filesWith(dataDir, 'gone@example.com')).toEqual([]);
  // Computed apart from this code; another value would erase every phone at a loss of the data.
  expect((await server.signIn('reza')).user.id).toBe('07c8b15d-6258-52e0-b7b2-b0fac524acb0');
});
