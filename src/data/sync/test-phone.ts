import { bindAccount } from '@/data/account';
import { type Database, migrate } from '@/data/database';
import { openMemoryDatabase } from '@/data/database/node';
import { createHttpClient, type Fetch } from '@/data/http';
import { createUuidV7Generator } from '@/data/ids';
import { createPreferencesSyncStore } from '@/data/preferences';
import {
  createEndedSessionMark,
  createMemoryTokenStore,
  createSessionManager,
  type ServerSession,
} from '@/data/session';
import type { RandomBytes } from '@/platform/random';
import { type Clock, systemClock, type Timers } from '@/platform/time';
import {
  createSingletonSyncStore,
  createSyncApi,
  createSyncEngine,
  createTableSyncStore,
  type TableSpec,
} from '.';

export const WATER: TableSpec = {
  entity: 'water_log',
  table: 'water_logs',
  idColumn: 'id',
  schemaVersion: 1,
  columns: [
    { name: 'logged_at', type: 'text' },
    { name: 'local_date', type: 'text' },
    { name: 'amount_ml', type: 'integer' },
    { name: 'drink', type: 'text' },
  ],
};

export const GOAL: TableSpec = {
  entity: 'nutrition_settings',
  table: 'nutrition_settings',
  idColumn: 'id',
  schemaVersion: 1,
  columns: [
    { name: 'water_goal_ml', type: 'integer' },
    { name: 'profile', type: 'json' },
    { name: 'targets_enabled', type: 'boolean' },
  ],
};
export const GOAL_ID = '00000000-0000-7000-8000-000000000002';

/** Time-outs are for the network that a test plays; a dead page must not wake up by one. */
const noTimers: Timers = { set: () => 0, clear: () => {} };

export const openPhoneDatabase = (): Database => {
  const db = openMemoryDatabase();
  migrate(db);
  return db;
};

type Options = {
  db?: Database;
  url: string;
  fetch: Fetch;
  randomBytes: RandomBytes;
  clock?: Clock;
};

/** A phone's data layer over a real database, without screens. `boot` is the start of its page. */
export const createTestPhone = ({
  db = openPhoneDatabase(),
  url,
  fetch,
  randomBytes,
  clock = systemClock,
}: Options) => {
  const newId = createUuidV7Generator(clock, randomBytes);
  const context = { db, newId, clock };
  const tokenStore = createMemoryTokenStore();
  const entities = [
    createPreferencesSyncStore(),
    createTableSyncStore(WATER),
    createSingletonSyncStore(GOAL, GOAL_ID),
  ];

  const boot = (sizes: { pushBatchSize?: number; pullLimit?: number } = {}) => {
    const http = createHttpClient({
      baseUrl: url,
      fetch,
      acceptLanguage: () => 'en',
      timers: noTimers,
    });
    const endedMark = createEndedSessionMark(db);
    const session = createSessionManager({ http, tokenStore, clock, endedMark });
    session.subscribe((event) => {
      if (event.type === 'signed_in') bindAccount(db, entities, event.session.userId);
    });
    const api = createSyncApi(session);
    const engine = createSyncEngine({ ...context, api, entities, scope: session.scope, ...sizes });
    return { session, engine };
  };

  return { ...context, entities, tokenStore, boot };
};

/** Signs in on the server's page for local accounts, without the page. */
export const signInAs = async (
  url: string,
  name: string,
  deviceId: string,
): Promise<ServerSession> => {
  const post = async (path: string, body: unknown) => {
    const headers = { 'Content-Type': 'application/json' };
    const reply = await fetch(url + path, { method: 'POST', headers, body: JSON.stringify(body) });
    return reply.json();
  };
  const token = await post('/v1/auth/local-account/token', { provider: 'google', name });
  return post('/v1/auth/google', {
    id_token: token.id_token,
    device: { device_id: deviceId, platform: 'android', app_version: '1.0.0' },
  });
};
