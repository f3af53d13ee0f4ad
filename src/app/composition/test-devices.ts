import { onTestFinished } from 'vitest';
import { openMemoryDatabase } from '@/data/database/node';
import type { Fetch } from '@/data/http';
import { createMemoryTokenStore } from '@/data/session';
import { signInAs } from '@/data/sync/test-phone';
import { secureRandomBytes } from '@/platform/random';
import { systemClock } from '@/platform/time';
import { appConfig } from './config';
import { createAppServices } from './create-services';

export type Device = Awaited<ReturnType<typeof openDevice>>;

/** A device of Sara, signed in at a real server, with the whole container. */
export const openDevice = async (url: string, name: string, fetch: Fetch = globalThis.fetch) => {
  const db = openMemoryDatabase();
  const services = createAppServices({
    db,
    tokenStore: createMemoryTokenStore(),
    fetch,
    clock: systemClock,
    randomBytes: secureRandomBytes,
    config: { ...appConfig, apiBaseUrl: url },
    platform: 'android',
    defaultLanguage: 'en',
    shareDevice: null,
  });
  onTestFinished(services.dispose);
  await services.start();
  await services.session.signIn(await signInAs(url, 'Sara', name));
  return { ...services, db };
};

export const openDevices = async (url: string) => {
  const [phone, tablet] = [await openDevice(url, 'phone'), await openDevice(url, 'tablet')];
  /** What each has written reaches the other; the tablet's comes last. */
  const sync = async () => {
    for (const device of [phone, tablet, phone]) await device.sync.request('foreground');
  };
  return { phone, tablet, sync };
};
