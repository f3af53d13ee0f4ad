import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { afterAll, beforeAll, describe, expect, it, vi } from 'vitest';
import type { Fetch } from '@/data/http';
import { getLocal, setLocal } from '@/data/local-keys';
import { loadExplicitPreferences, setPreference } from '@/data/preferences';
import { createMemoryTokenStore, createSessionManager, type SessionManager } from '@/data/session';
import { countPendingOps, readAllStored, readSyncState, upsertLocal } from '@/data/sync';
import { createTestPhone, signInAs, WATER } from '@/data/sync/test-phone';
import { secureRandomBytes } from '@/platform/random';
import { type RunningServer, startServer } from '../../../server/start';
import {
  bindAccount,
  eraseAccount,
  finishDueErase,
  noteInstalled,
  onLocalDataCleared,
  restoreSession,
} from '.';

let server: RunningServer;
const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'account-'));
beforeAll(async () => {
  server = await startServer({ dataDir: folder, local: true });
});
afterAll(async () => {
  await server.close();
  fs.rmSync(folder, { recursive: true, force: true });
});

const createPhone = (through: Fetch = fetch) => {
  const phone = createTestPhone({
    url: server.url,
    fetch: through,
    randomBytes: secureRandomBytes,
  });
  const page = phone.boot();
  return {
    ...phone,
    ...page,
    signIn: async (name: string) => page.session.signIn(await signInAs(server.url, name, name)),
    drink: (amount_ml: number) =>
      phone.db.transaction(() => upsertLocal(phone, WATER, phone.newId(), { amount_ml })),
    amounts: () => readAllStored(phone.db, WATER).map(({ record }) => record.fields.amount_ml),
  };
};

const pulledBy = async (name: string) => {
  const phone = createPhone();
  await phone.signIn(name);
  await phone.engine.run();
  return phone.amounts();
};

describe('the account of a phone', () => {
  it('never receives what was saved, sent or asked for under another one', async () => {
    let release = () => {};
    let held: Promise<unknown> | null = null;
    // Late replies arrive whatever the application has given up meanwhile.
    const phone = createPhone(async (url, { signal: _, ...init }) => {
      const reply = await fetch(url, init);
      if (held) await held;
      return reply;
    });
    const { db, engine, signIn, drink, amounts } = phone;
    setPreference(phone, 'theme', 'dark');
    await signIn('anna');
    drink(100);
    await engine.run();
    held = new Promise((resolve) => {
      release = () => resolve(null);
    });
    const late = engine.run();
    drink(200);
    setLocal(db, 'hints.ai_consent', 'given');
    setLocal(db, 'body.health_import_enabled', '1');
    setLocal(db, 'profile.first_name', 'Anna');
    setLocal(db, 'home.first_steps_closed', 'now');
    const cleared = vi.fn();
    const stop = onLocalDataCleared(cleared);

    await signIn('berta');
    held = null;
    release();
    await expect(late).rejects.toMatchObject({ key: 'auth.failed' });
    expect([amounts(), countPendingOps(db), readSyncState(db).cursor]).toEqual([[], 0, null]);
    drink(300);
    await engine.run();
    expect(amounts()).toEqual([300]);
    expect(loadExplicitPreferences(db)).toEqual({ theme: 'dark' });
    expect(getLocal(db, 'hints.ai_consent')).toBeNull();
    expect(getLocal(db, 'body.health_import_enabled')).toBeNull();
    expect(getLocal(db, 'profile.first_name')).toBeNull();
    expect(getLocal(db, 'home.first_steps_closed')).toBe('now');
    expect(cleared).toHaveBeenCalledTimes(1);
    stop();

    expect(await pulledBy('anna')).toEqual([100]);
    expect(await pulledBy('berta')).toEqual([300]);
  });

  it('takes over what was saved signed out, and keeps it through a sign-out', async () => {
    const { db, engine, session, signIn, drink, amounts } = createPhone();
    drink(100);
    await signIn('clara');
    await engine.run();
    const { cursor } = readSyncState(db);
    await session.signOut();
    drink(200);
    setLocal(db, 'hints.ai_consent', 'given');
    await signIn('clara');
    expect(readSyncState(db).cursor).toBe(cursor);
    expect(getLocal(db, 'hints.ai_consent')).toBe('given');
    await engine.run();
    expect(amounts()).toEqual([100, 200]);
    expect(await pulledBy('clara')).toEqual([100, 200]);
  });

  it('changes wholly or not at all', () => {
    const { db, entities, drink, amounts } = createPhone();
    expect(bindAccount(db, entities, 'a')).toBe('first');
    drink(100);
    const [first, ...rest] = entities;
    const failing = {
      ...first!,
      clearAccountData: () => {
        throw new Error('killed');
      },
    };
    expect(() => bindAccount(db, [...rest, failing], 'b')).toThrow('killed');
    expect([amounts(), readSyncState(db).userId]).toEqual([[100], 'a']);
    const onChange = vi.fn();
    expect(bindAccount(db, entities, 'b', onChange)).toBe('replaced');
    expect(bindAccount(db, entities, 'b', onChange)).toBe('same');
    expect(onChange).toHaveBeenCalledTimes(1);
    expect(amounts()).toEqual([]);
  });
});

describe('the erase of a deleted account', () => {
  it('is finished at the next start when it was interrupted', async () => {
    const phone = createPhone();
    const { db, entities, tokenStore, drink, amounts, signIn } = phone;
    noteInstalled(phone);
    await signIn('dora');
    drink(100);
    setPreference(phone, 'theme', 'dark');
    const failing = [
      {
        ...entities[0]!,
        resetSyncMetadata: () => {
          throw new Error('killed');
        },
      },
    ];
    expect(() => eraseAccount(db, failing)).toThrow('killed');
    expect(amounts()).toEqual([100]);

    const { session } = phone.boot();
    expect(finishDueErase(db, entities)).toBe(true);
    expect(finishDueErase(db, entities)).toBe(false);
    expect(await restoreSession({ ...phone, session })).toBeNull();
    expect([amounts(), countPendingOps(db), tokenStore.current()]).toEqual([[], 0, null]);
    expect(loadExplicitPreferences(db)).toEqual({ theme: 'dark' });
    expect(db.all('SELECT key FROM local_kv')).toEqual([{ key: 'installed_at' }]);
  });
});

describe('the session to start with', () => {
  const stored = async (phone: ReturnType<typeof createPhone>, name: string) => {
    await phone.signIn(name);
    return phone.boot().session;
  };

  it('is not the one of an earlier installation, but every later one', async () => {
    const phone = createPhone();
    const session = await stored(phone, 'eva');
    expect(await restoreSession({ ...phone, session })).toBeNull();
    expect(phone.tokenStore.current()).toBeNull();
    const later = await stored(phone, 'eva');
    expect(await restoreSession({ ...phone, session: later })).toMatchObject({
      userId: readSyncState(phone.db).userId,
    });
  });

  it('waits on a phone that cannot open its files just now', async () => {
    const phone = createPhone();
    const session = await stored(phone, 'fina');
    expect(await restoreSession({ ...phone, session, isKept: false })).toBeNull();
    expect([session.current(), phone.tokenStore.current()]).toEqual([null, expect.anything()]);
  });

  it('is none when the key store fails, which is no first start', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const phone = createPhone();
    const broken = {
      ...createMemoryTokenStore(),
      clear: () => Promise.reject(new Error('locked')),
    };
    const http = { request: () => Promise.reject(new Error('unused')) };
    const session: SessionManager = createSessionManager({ ...phone, http, tokenStore: broken });
    expect(await restoreSession({ ...phone, session })).toBeNull();
    expect(getLocal(phone.db, 'installed_at')).toBeNull();
  });
});
