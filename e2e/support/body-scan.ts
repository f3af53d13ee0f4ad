import type { Page } from 'playwright-core';
import type { Database } from '@/data/database';
import { setLocal } from '@/data/local-keys';
import { addWeightEntry, setBodySettings, stampOf } from '@/features/body/store';
import { seedContext } from './diary/context';
import { clock } from './moment';
import { gravityOf, type Stand, UPRIGHT } from './people';

export const SCAN_LINK = '/open/body_scan';
export const SCAN_PERMISSIONS = ['camera', 'accelerometer', 'gyroscope', 'screen-wake-lock'];

/** Somebody with a height and a weight; `isNew` before the tutorial. */
export const fillScanner =
  (heightCm: number, isNew = false) =>
  (db: Database): void => {
    const context = seedContext(db);
    setBodySettings(context, { heightCm, scanEnabled: !isNew });
    addWeightEntry(context, {
      ...stampOf(clock()),
      weightKg: 78.4,
      source: 'manual',
      notes: null,
    });
    if (!isNew) setLocal(db, 'bodyscan.tutorial_seen', clock().toISOString());
  };

/** Gives the page a gravity sensor. The answer stands the phone up in another way. */
export const standPhone = async (page: Page, first: Stand) => {
  const device = await page.context().newCDPSession(page);
  await device.send('Emulation.setSensorOverrideEnabled', { type: 'gravity', enabled: true });
  let stand = first;
  const send = () => {
    const { x, y, z } = gravityOf(stand);
    const reading = { xyz: { x: -x, y: -y, z: -z } };
    return device.send('Emulation.setSensorOverrideReadings', { type: 'gravity', reading });
  };
  await send();
  // Again and again, as a real one does: an emulated sensor that is started anew tells an old reading.
  const timer = setInterval(() => send().catch(() => {}), 200);
  page.once('close', () => clearInterval(timer));
  return (next: Stand) => {
    stand = next;
  };
};

/** A camera and a sensor are all that a page asks before it speaks of the scan. */
export const offerScan = async (page: Page, stand: Stand = UPRIGHT) => {
  await page.context().grantPermissions(SCAN_PERMISSIONS);
  await page.addInitScript(() => {
    navigator.mediaDevices.enumerateDevices = async () => [
      { kind: 'videoinput' } as MediaDeviceInfo,
    ];
  });
  return standPhone(page, stand);
};

export const startScan = async (page: Page): Promise<void> => {
  await page.getByTestId('bodyscan-height-confirm').tap();
  await page.getByTestId('bodyscan-start').tap();
};
