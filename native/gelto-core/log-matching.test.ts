import { expect, test } from 'vitest';
import type { LogRef, LogStatus } from '../gelto-core-rn/contract/records';
import { matchLogs } from './log-matching';

const SLOT = '2024-01-04T05:30:00.000Z';

const log = (id: string, status: LogStatus, takenAt?: string, scheduledFor = SLOT): LogRef => ({
  id,
  status,
  takenAt,
  scheduledFor,
});

test.each<[string, LogRef[]]>([
  [
    'taken before skipped before missed',
    [log('a', 'Missed'), log('b', 'Skipped'), log('c', 'Taken')],
  ],
  [
    'the earlier taken time',
    [
      log('a', 'Taken'),
      log('b', 'Taken', '2024-01-04T07:00Z'),
      log('c', 'Taken', '2024-01-04T09:00+03:30'),
    ],
  ],
  ['the lower id', [log('d', 'Taken', SLOT), log('c', 'Taken', SLOT)]],
])('of several logs one answers the slot: %s', (_, logs) => {
  const { slots, unscheduled } = matchLogs([SLOT], logs, SLOT);
  expect(slots).toEqual([{ scheduledFor: SLOT, state: 'Taken', logId: 'c' }]);
  expect(unscheduled).toEqual(logs.map(({ id }) => id).filter((id) => id !== 'c'));
});

test('every log is on one slot or left over, and a free slot opens at its instant', () => {
  const slots = ['2024-01-01T05:30:00.000Z', SLOT, '2024-01-08T05:30:00.000Z'];
  const logs = [
    log('skipped', 'Skipped', undefined, '2024-01-01T09:00:00+03:30'),
    log('other time', 'Taken', undefined, '2024-01-04T05:31:00.000Z'),
    log('unreadable', 'Taken', undefined, 'yesterday'),
    { id: 'free', status: 'Taken', takenAt: SLOT } as const,
  ];
  expect(matchLogs(slots, logs, SLOT)).toEqual({
    slots: [
      { scheduledFor: slots[0], state: 'Skipped', logId: 'skipped' },
      { scheduledFor: slots[1], state: 'Open' },
      { scheduledFor: slots[2], state: 'Upcoming' },
    ],
    unscheduled: ['other time', 'unreadable', 'free'],
  });
  expect(matchLogs([SLOT], [], '2024-01-04T05:29:59Z').slots[0]?.state).toBe('Upcoming');
});
