/*
 * Runs the import through the body service on a test database, with a scripted health client in
 * place of the phone's store. `openWith` builds that phone: it serves the given records page by
 * page, notes the ranges it was asked for, and lets a test act just before an answer or fake a
 * return to the foreground. The cases cover duplicates, removed rows, a second phone, switching
 * off midway, a failed write and refused access.
 */
import { expect, it } from 'vitest';
import { clearAccountKeys } from '@/data/account';
import {
  browserHealthClient,
  createHealthConnectBodySource,
  type HealthClient,
  type HealthRange,
} from '@/platform/health';
import { listScaleReadings, listWeightEntries } from '../store';
import { openBody } from '../test-body';
import { readHealthImport } from './switch';

const record = (id: string, time: string, value: object) => ({
  metadata: { id },
  time: `2026-06-01T${time}Z`,
  ...value,
});
const weight = (id: string, time: string, inKilograms: unknown) =>
  record(id, time, { weight: { inKilograms } });

/** A phone whose health store holds these records, and hands them out one a page. */
const openWith = (records: Record<string, unknown[]>, client: Partial<HealthClient> = {}) => {
  // Grants reading for exactly the record types given, so a test chooses the permissions by the
  // keys it passes, even with an empty list.
  const granted = Object.keys(records).map((recordType) => ({ accessType: 'read', recordType }));
  const store = { ranges: [] as HealthRange[], beforeAnswer: () => {}, pickUp: () => {} };
  const healthSource = createHealthConnectBodySource(() => ({
    ...browserHealthClient,
    initialize: async () => true,
    status: async () => 'available',
    requestPermission: async () => granted,
    grantedPermissions: async () => granted,
    readRecords: async (type, { pageToken = '0', ...range }) => {
      // Noted for every page, not once per import. That is why the tests look at the first and the
      // last range and not at their number.
      store.ranges.push(range);
      store.beforeAnswer();
      // The page token is an index written as text. With two records the first call gives record 0
      // and token `1`, the second gives record 1 and null, which ends the reading.
      const [all, at] = [records[type] ?? [], Number(pageToken)];
      return {
        records: all.slice(at, at + 1),
        pageToken: at + 1 < all.length ? `${at + 1}` : null,
      };
    },
    ...client,
  }));
  const phone = openBody({
    healthSource,
    subscribeForeground: (onActive) => {
      store.pickUp = onActive;
      return () => {};
    },
  });
  phone.now = '2026-06-01T09:00:00.000Z';
  // Sets the stored switch directly, so neither the question for access nor the first import of
  // `enableHealthImport` runs.
  const switchOn = () =>
    phone.db.run("INSERT INTO local_kv VALUES ('body.health_import_enabled', '1')");
  const weights = () => listWeightEntries(phone.db).map(({ weightKg }) => weightKg);
  return Object.assign(phone, { store, switchOn, weights });
};

it('takes each record once, and no weigh-in that was entered by hand', async () => {
  const phone = openWith({
    Weight: [
      weight('a', '08:15:50', 80.04),
      weight('b', '08:15:55', 80.06),
      weight('c', '07:00:00', 19.99),
      weight('d', '07:30:00', '80'),
    ],
    BodyFat: [record('e', '08:20:00', { percentage: 2 })],
    BodyWaterMass: [record('f', '08:20:00', { mass: { inKilograms: 40 } })],
  });
  const { service, db, store } = phone;
  phone.now = '2026-06-01T08:15:10.000Z';
  service.logWeight(80);
  phone.now = '2026-06-01T09:00:00.000Z';
  expect(await service.importFromHealth()).toBe(0);
  phone.switchOn();

  const running = service.importFromHealth();
  // The same promise, not just an equal result: the second caller joins the import under way.
  expect(service.importFromHealth()).toBe(running);
  expect(await running).toBe(2);
  expect(phone.weights()).toEqual([80.06, 80]);
  expect(listScaleReadings(db)).toMatchObject([{ metric: 'water_pct', value: 50 }]);
  // No import has finished yet, so the window opens 730 days before the phone's clock.
  expect(store.ranges[0]?.startTime).toBe('2024-06-01T09:00:00.000Z');

  // What the person removed does not come back.
  service.deleteWeight(listWeightEntries(db)[0]!.id);
  service.removeScaleReading(listScaleReadings(db)[0]!.id);
  expect(await service.importFromHealth()).toBe(0);
  expect([phone.weights(), listScaleReadings(db)]).toEqual([[80], []]);
  // Now there is a last import, and the window opens 7 days before it. The removed records lie
  // inside that window, so it is not the range that keeps them away.
  expect(store.ranges.at(-1)?.startTime).toBe('2026-05-25T09:00:00.000Z');
});

// Both weights fall in one minute and within 0.05 kg of each other, so either record could match
// either entry. In the second run record a takes the newer entry, 80.01, and marks it; record b
// must then pass over that one and take 80. Without that rule both would share one entry.
it('on a new phone, knows the weights that the old one imported', async () => {
  const phone = openWith({
    Weight: [weight('a', '08:15:10', 80.004), weight('b', '08:15:40', 80.01)],
  });
  expect(await phone.service.enableHealthImport()).toBe('enabled');
  // The entries have come by sync; the marks never leave a phone.
  clearAccountKeys(phone.db);
  await phone.service.enableHealthImport();
  expect(phone.weights()).toEqual([80.01, 80]);
});

it('writes nothing when it was switched off while the store was answering', async () => {
  const phone = openWith({ Weight: [weight('a', '08:00:00', 80)] });
  phone.switchOn();
  // Runs inside the reading of the records, after the import has passed its first look at the
  // switch. Only the second look, before the writing, can stop it.
  phone.store.beforeAnswer = phone.service.disableHealthImport;
  expect(await phone.service.importFromHealth()).toBe(0);
  expect([phone.weights(), readHealthImport(phone.db).last]).toEqual([[], null]);
});

it('leaves no weight without its mark, and tries again when the phone is picked up', async () => {
  const phone = openWith({ Weight: [weight('a', '08:00:00', 80)] });
  // Fails the mark, which is written after the weight entry and after the time of the import. All
  // three are in one transaction, so the test expects no entry and a `last` of null, while the
  // switch, set earlier, stays on.
  phone.db.run(
    "CREATE TRIGGER full BEFORE INSERT ON health_weight_imports BEGIN SELECT RAISE(ABORT, 'full'); END",
  );
  // Subscribes to the foreground while the switch is still off, so this first import does nothing.
  // The later `pickUp` reuses the subscription.
  phone.service.start();
  await expect(phone.service.enableHealthImport()).rejects.toThrow('full');
  expect([phone.weights(), readHealthImport(phone.db)]).toEqual([
    [],
    { enabled: true, last: null },
  ]);
  phone.db.run('DROP TRIGGER full');
  phone.store.pickUp();
  await expect.poll(phone.weights).toEqual([80]);
  expect(phone.syncRequests).toBe(1);
});

// The client's overrides are spread last in `openWith` and so win over the defaults. In the
// `denied` case something is granted, but not the weight that was asked for.
it.each<[string, Partial<HealthClient>]>([
  ['unavailable', browserHealthClient],
  ['needs_update', { status: async () => 'update_required' }],
  [
    'denied',
    { requestPermission: async () => [{ accessType: 'read', recordType: 'SleepSession' }] },
  ],
])('stays off when the store says %s', async (answer, client) => {
  const { service, db } = openWith({ Weight: [] }, client);
  expect(await service.enableHealthImport()).toBe(answer);
  expect(readHealthImport(db).enabled).toBe(false);
});
