import { expect, it } from 'vitest';
import type { Fetch } from '@/data/http';
import { countPendingOps } from '@/data/sync';
import { signInAs } from '@/data/sync/test-phone';
import { startTestServer } from '../../../server/test-server';
import { createTestPhone } from './test-phone';

/** Each entry takes about 500 bytes. */
const ROOM_FOR_ABOUT_60 = 30_000;

it('keeps what a full account refuses, goes on pulling, and sends it once there is room', async () => {
  const server = await startTestServer({
    accountBytes: ROOM_FOR_ABOUT_60,
    clock: () => new Date(),
  });
  const send: Fetch = (url, init) => fetch(server.url + url.slice(url.indexOf('/v1')), init);
  const [phone, tablet] = [createTestPhone('UTC', send), createTestPhone('UTC', send)];
  for (const [name, { services }] of Object.entries({ phone, tablet })) {
    await services.session.signIn(await signInAs(server.url, 'sara', name));
  }
  const sync = async ({ services }: typeof phone) => {
    await services.sync.request('foreground');
    return services.syncStore.getState();
  };
  const drinks = ({ db }: typeof phone) =>
    db
      .all<{ ml: number }>(
        'SELECT amount_ml AS ml FROM water_logs WHERE deleted = 0 ORDER BY amount_ml',
      )
      .map(({ ml }) => ml);
  const drink = (device: typeof phone, from: number, count: number) => {
    for (let ml = from; ml < from + count; ml += 1) device.services.hydration.addWater(ml);
  };
  const remove = (device: typeof phone, from: number, count: number) => {
    const ids = device.db.all<{ id: string }>(
      'SELECT id FROM water_logs WHERE deleted = 0 AND amount_ml >= ? AND amount_ml < ?',
      [from, from + count],
    );
    for (const { id } of ids) device.services.hydration.deleteWater(id);
  };

  drink(phone, 100, 50);
  expect(await sync(phone)).toMatchObject({ state: 'idle' });
  drink(phone, 200, 40);
  expect(await sync(phone)).toMatchObject({ state: 'error', error: 'sync.account_full' });
  await sync(tablet);
  const arrived = drinks(tablet).length;
  expect(arrived).toBeGreaterThan(50);
  expect(arrived).toBeLessThan(90);

  // Another device's deletion arrives, though nothing can be sent.
  remove(tablet, 100, 1);
  await sync(tablet);
  drink(phone, 300, 10);
  expect(await sync(phone)).toMatchObject({ error: 'sync.account_full' });
  expect(drinks(phone)[0]).toBe(101);
  expect(drinks(phone)).toHaveLength(99);

  // They stand behind all that waits, some for entries that never left the phone.
  remove(phone, 101, 49);
  remove(phone, 230, 80);
  expect(await sync(phone)).toMatchObject({ state: 'idle' });
  expect(countPendingOps(phone.db)).toBe(0);
  await sync(tablet);
  expect(drinks(tablet)).toEqual(Array.from({ length: 30 }, (_, index) => 200 + index));
  expect(drinks(phone)).toEqual(drinks(tablet));
});
