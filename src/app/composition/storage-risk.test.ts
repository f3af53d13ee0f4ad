import { expect, it, vi } from 'vitest';
import type { Fetch } from '@/data/http';
import { signInAs } from '@/data/sync/test-phone';
import { insertScaleReading } from '@/features/body/store';
import { createObservableStore } from '@/platform/observable';
import type { StorageHealth } from '@/platform/storage';
import { startTestServer } from '../../../server/test-server';
import { createTestPhone } from './test-phone';

const STORAGE = {
  health: createObservableStore<{ health: StorageHealth }>({ health: 'kept' }),
  safety: createObservableStore({ mayBeDeleted: true }),
};

it('warns only of entries that the browser may delete and nobody else has', async () => {
  // It writes a setting of its own into each account.
  const server = await startTestServer({ nutritionTargets: true, clock: () => new Date() });
  let isOffline = false;
  const send: Fetch = async (url, init) => {
    if (isOffline) throw new TypeError('offline');
    return fetch(server.url + url.slice(url.indexOf('/v1')), init);
  };
  const phone = createTestPhone('UTC', send, STORAGE);
  await phone.open('08:00');
  const { services, pass } = phone;
  const findAtRisk = async () => {
    await services.sync.request('foreground');
    await pass(3000);
    return services.storageRisk.getState().atRisk;
  };

  services.hydration.setSettings({ waterGoalMl: 1800 });
  expect(await findAtRisk()).toBeNull();
  services.hydration.addWater(250);
  expect(await findAtRisk()).toBe('entries');

  vi.setSystemTime(Date.now() + 25 * 60 * 60_000);
  await services.session.signIn(await signInAs(server.url, 'sara', 'phone'));
  // Home opens at this moment, and keeps what it shows until it is left.
  expect(services.storageRisk.getState().atRisk).toBeNull();
  expect(await findAtRisk()).toBeNull();
  isOffline = true;
  services.hydration.addWater(250);
  expect(await findAtRisk()).toBeNull();
  vi.setSystemTime(Date.now() + 25 * 60 * 60_000);
  expect(await findAtRisk()).toBe('entries');
  isOffline = false;
  expect(await findAtRisk()).toBeNull();

  const measuredAt = new Date().toISOString();
  const reading = { id: 'one', metric: 'body_fat_pct', value: 30, measuredAt } as const;
  const origin = { source: 'scale_ble', externalId: 'its', createdAt: measuredAt } as const;
  insertScaleReading(phone.db, { ...reading, ...origin });
  expect(await findAtRisk()).toBe('phoneOnly');
  services.body.removeScaleReading('one');
  expect(await findAtRisk()).toBeNull();
  services.body.addScaleReading(new Date(), { body_fat_pct: 30 });
  expect(await findAtRisk()).toBe('phoneOnly');
  await services.auth.signOut();
  expect(await findAtRisk()).toBe('phoneOnly');
  // Nothing is on its way to an account that one has left: home says so from its first picture.
  services.hydration.addWater(250);
  await phone.open('2026-06-19T08:00');
  expect(phone.services.storageRisk.getState().atRisk).toBe('entries');
});
