import { expect, it, vi } from 'vitest';
import { browserHealthClient, type HealthClient } from './client';
import { createHealthConnectSleepSource, mergeHealthKitSamples } from './sleep';

const at = (time: string) => `2026-06-01T${time}:00.000Z`;
const record = (id: string, startTime: string, endTime: string) => ({
  metadata: { id },
  startTime,
  endTime,
});
const sourceOver = (client: Partial<HealthClient>) =>
  createHealthConnectSleepSource(() => ({
    ...browserHealthClient,
    initialize: async () => true,
    ...client,
  }));

it('reads page by page, at most twenty, and drops what is no session', async () => {
  const first = [
    record('late', at('13:00'), at('14:00')),
    record('twice', at('07:00'), at('06:00')),
    record('', at('01:00'), at('02:00')),
    null,
  ];
  const further = [
    record('twice', at('01:00'), at('06:00')),
    record('early', '2026-06-01T02:00:00+02:00', at('06:00')),
  ];
  const readRecords = vi.fn<HealthClient['readRecords']>(async (_type, { pageToken }) => ({
    records: pageToken ? further : first,
    pageToken: 'more',
  }));
  expect(await sourceOver({ readRecords }).readSessions(at('00:00'), at('23:00'))).toEqual([
    { externalId: 'early', startAt: at('00:00'), endAt: at('06:00') },
    { externalId: 'late', startAt: at('13:00'), endAt: at('14:00') },
  ]);
  expect(readRecords).toHaveBeenCalledTimes(20);
});

it('initialises until that works, and takes only read access to sleep for granted', async () => {
  const initialize = vi.fn(async () => true).mockResolvedValueOnce(false);
  const source = sourceOver({
    initialize,
    status: async () => 'update_required',
    requestPermission: async (wanted) => wanted,
    grantedPermissions: async () => [
      { accessType: 'write', recordType: 'SleepSession' },
      { accessType: 'read', recordType: 'Weight' },
    ],
  });
  expect(await source.availability()).toBe('needs_update');
  await expect(source.hasPermission()).rejects.toThrow('health_connect.unavailable');
  expect([await source.hasPermission(), await source.requestPermission()]).toEqual([
    false,
    'granted',
  ]);
  expect(initialize).toHaveBeenCalledTimes(2);
});

it('joins stages of sleep that lie at most an hour apart', () => {
  const sample = (uuid: string, value: number, from: string, to: string) => ({
    uuid,
    value,
    startAt: at(from),
    endAt: at(to),
  });
  const samples = [
    sample('deep', 4, '02:00', '06:00'),
    sample('core', 3, '00:00', '01:00'),
    sample('within', 5, '03:00', '04:00'),
    sample('awake', 2, '06:00', '07:00'),
    sample('nap', 1, '07:01', '08:00'),
  ];
  expect(mergeHealthKitSamples(samples)).toEqual([
    { externalId: 'core', startAt: at('00:00'), endAt: at('06:00') },
    { externalId: 'nap', startAt: at('07:01'), endAt: at('08:00') },
  ]);
});
