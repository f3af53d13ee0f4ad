import { onTestFinished } from 'vitest';
import { openMemoryDatabase } from '@/data/database/node';
import { createMemoryTokenStore } from '@/data/session';
import { signInAs } from '@/data/sync/test-phone';
import { secureRandomBytes } from '@/platform/random';
import { systemClock } from '@/platform/time';
import { appConfig } from './config';
import { createAppServices } from './create-services';

/** Two devices of one person at a real server, each with the whole container. */
export const openTwoDevices = async (url: string) => {
  const open = async (device: string) => {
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
    await services.session.signIn(await signInAs(url, 'sara', device));
    return { ...services, db };
  };
  const [phone, tablet] = [await open('phone'), await open('tablet')];
  /** What each has written reaches the other; the tablet's comes last. */
  const sync = async () => {
    for (const { sync } of [phone, tablet, phone]) await sync.request('foreground');
  };
  return { phone, tablet, sync };
};

export type Device = Awaited<ReturnType<typeof openTwoDevices>>['phone'];
