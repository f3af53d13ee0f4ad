import { expect, it } from 'vitest';
import { addDays, clampDay, daysBetween, isDayKey } from './days';

it.each([
  ['2024-12-31', 1, '2025-01-01'],
  ['2024-03-31', -31, '2024-02-29'],
  ['2024-02-30', 0, '2024-03-01'],
  ['0099-12-31', 1, '0100-01-01'],
  ['tomorrow', 1, 'tomorrow'],
])('%s plus %i days is %s', (key, count, expected) => {
  expect(addDays(key, count)).toBe(expected);
});

it.each(['America/New_York', 'Asia/Tehran', 'Pacific/Kiritimati'])(
  'steps over a clock change in %s',
  (zone) => {
    const before = process.env.TZ;
    process.env.TZ = zone;
    try {
      expect(addDays('2025-03-10', -1)).toBe('2025-03-09');
      expect(addDays('2025-03-09', -1)).toBe('2025-03-08');
      expect(addDays('2025-11-02', 1)).toBe('2025-11-03');
    } finally {
      if (before === undefined) delete process.env.TZ;
      else process.env.TZ = before;
    }
  },
);

it('knows the days that exist', () => {
  expect(['2024-02-29', '2024-02-30', '2025-02-29', '2025-2-1'].map(isDayKey)).toEqual([
    true,
    false,
    false,
    false,
  ]);
});

it('counts days and holds them between their bounds', () => {
  expect(daysBetween('2025-05-10', '2025-05-09')).toBe(-1);
  expect(daysBetween('2025-05-10', 'soon')).toBeNaN();
  expect(clampDay('2025-05-10', '2025-05-11')).toBe('2025-05-11');
  expect(clampDay('2025-05-10', undefined, '2025-05-09')).toBe('2025-05-09');
  expect(clampDay('2025-05-10', '2025-05-10', '2025-05-10')).toBe('2025-05-10');
});
