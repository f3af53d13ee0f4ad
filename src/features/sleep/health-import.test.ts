/*
 * Tests the import of nights from a health store through the sleep service, with a fake store and
 * a test database. Each test opens its own phone, connects, changes what the store answers or what
 * the clock says, and then compares the nights kept with the state shown to the person.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { eraseAccount } from '@/data/account';
import { openWriting } from '@/data/test-writing';
import type { SleepSession, SleepSource } from '@/platform/health';
import { listImported } from './imported';
import { createSleepService } from './service';

const session = (day: string): SleepSession => ({
  externalId: day,
  startAt: `2026-${day}T00:00:00.000Z`,
  endAt: `2026-${day}T07:00:00.000Z`,
});

const open = () => {
  const phone = openWriting('2026-06-10T03:00:00.000Z');
  const source = {
    kind: 'health_connect' as const,
    availability: vi.fn<SleepSource['availability']>(async () => 'available'),
    requestPermission: vi.fn<SleepSource['requestPermission']>(async () => 'granted'),
    hasPermission: vi.fn(async () => true),
    readSessions: vi.fn(async () => [session('06-01'), session('06-02'), session('06-03')]),
  };
  const sleep = createSleepService({ ...phone, source });
  sleep.start();
  onTestFinished(sleep.dispose);
  const imported = () => listImported(phone.db).map(({ externalId }) => externalId);
  // The extras are put on the phone itself, not on a copy, so that a test can move the service's
  // clock by setting `now`.
  return Object.assign(phone, { sleep, source, imported, state: sleep.store.getState });
};

it('follows the store within 30 days, and keeps a night that straddles their start', async () => {
  const phone = open();
  await phone.sleep.connect();
  phone.now = '2026-07-02T03:00:00.000Z';
  // The call made by connect is cleared, so that only those of the refreshes are counted below.
  phone.source.readSessions.mockClear().mockResolvedValue([session('07-01')]);
  // The second refresh gets the promise of the first, which is why one reading is expected.
  await Promise.all([phone.sleep.refresh(), phone.sleep.refresh()]);
  expect(phone.source.readSessions.mock.calls).toEqual([['2026-06-02T03:00:00.000Z', phone.now]]);
  // The window starts on 2 June at 03:00. The night of 06-02 began at 00:00, before it, and stays;
  // that of 06-03 began inside and goes, because the store no longer returns it.
  expect(phone.imported()).toEqual(['07-01', '06-02', '06-01']);
  expect(phone.sent()).toEqual([]);
});

it('stays off when it is switched off while the store still answers', async () => {
  const { sleep, source, imported, state } = open();
  // The switch is turned off in the middle of the reading, so the sessions returned afterwards
  // must be dropped.
  source.readSessions.mockImplementation(async () => {
    sleep.disconnect();
    return [session('06-01')];
  });
  await sleep.connect();
  expect(imported()).toEqual([]);
  expect(state()).toMatchObject({ importEnabled: false, busy: false, notice: null });
});

it('keeps its nights when the store fails, and removes them when access is withdrawn', async () => {
  const { sleep, source, imported, state } = open();
  // Denied once only: the second connect is granted and imports the three nights.
  source.requestPermission.mockResolvedValueOnce('denied');
  await sleep.connect();
  expect(state()).toMatchObject({ importEnabled: false, notice: 'denied' });
  await sleep.connect();
  source.readSessions.mockRejectedValueOnce(new Error('busy'));
  await sleep.refresh();
  expect([imported().length, state().importEnabled, state().notice]).toEqual([3, true, 'failed']);
  // Lost access, unlike a failed reading, switches the import off and clears its nights.
  source.hasPermission.mockResolvedValue(false);
  await sleep.refresh();
  expect([imported().length, state().importEnabled, state().notice]).toEqual([0, false, 'revoked']);
});

it('is off and empty once the account is erased', async () => {
  const { sleep, db, imported, state } = open();
  await sleep.connect();
  eraseAccount(db, sleep.syncStores);
  expect([imported(), state().importEnabled]).toEqual([[], false]);
});
