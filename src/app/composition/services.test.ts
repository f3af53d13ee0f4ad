import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { openMemoryDatabase } from '@/data/database/node';
import { createMemoryTokenStore } from '@/data/session';
import { readSyncState } from '@/data/sync';
import { signInAs } from '@/data/sync/test-phone';
import { secureRandomBytes } from '@/platform/random';
import { systemClock } from '@/platform/time';
import { type RunningServer, startServer } from '../../../server/start';
import { appConfig } from './config';
import { createAppServices } from './create-services';

let server: RunningServer;
const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'services-'));
beforeAll(async () => {
  server = await startServer({ dataDir: folder, local: true });
});
afterAll(async () => {
  await server.close();
  fs.rmSync(folder, { recursive: true, force: true });
});

const createPhone = () => {
  const db = openMemoryDatabase();
  const tokenStore = createMemoryTokenStore();
  const boot = () =>
    createAppServices({
      db,
      tokenStore,
      fetch,
      clock: systemClock,
      randomBytes: secureRandomBytes,
      config: { ...appConfig, apiBaseUrl: server.url },
      platform: 'android',
      defaultLanguage: 'en',
      shareDevice: null,
    });
  return { db, tokenStore, boot };
};

it('carries an account through restarts, another device, sign-out and deletion', async () => {
  const phone = createPhone();
  const first = phone.boot();
  expect(first.authStore.getState()).toEqual({ status: 'loading' });
  await first.start();
  expect(first.authStore.getState()).toEqual({ status: 'signed_out', revoked: false });
  first.preferences.set('theme', 'dark');
  first.completeOnboarding();
  await first.session.signIn(await signInAs(server.url, 'sara', 'phone'));
  await first.sync.request('foreground');
  const { deviceId, userId } = readSyncState(phone.db);
  first.dispose();

  const again = phone.boot();
  expect(again.shellStore.getState().onboarded).toBe(true);
  await again.start();
  expect(again.authStore.getState()).toEqual({ status: 'signed_in', userId });
  expect(readSyncState(phone.db).deviceId).toBe(deviceId);

  const other = createPhone().boot();
  await other.start();
  await other.session.signIn(await signInAs(server.url, 'sara', 'tablet'));
  await other.sync.request('foreground');
  expect(other.preferences.store.getState().effective.theme).toBe('dark');
  other.dispose();

  await again.auth.deleteAccount();
  expect(again.authStore.getState()).toMatchObject({ status: 'signed_out' });
  expect(again.shellStore.getState()).toMatchObject({ onboarded: false, erased: 1 });
  expect(again.preferences.store.getState().effective.theme).toBe('dark');
  expect(phone.tokenStore.current()).toBeNull();
  again.dispose();
});

it('starts nothing any more once it was disposed of', async () => {
  const phone = createPhone();
  const services = phone.boot();
  const started = services.start();
  services.dispose();
  await started;
  expect(services.authStore.getState()).toEqual({ status: 'loading' });
});
