import { afterEach, expect, test, vi } from 'vitest';
import { installCore } from '../../gelto-core/install';
import type { CoreBuffer } from '../contract/entries';
import * as core from '../index';

afterEach(installCore);

const library = () => globalThis.NativeGeltoCoreFfi!;
const refused = (field: string) => ({ ok: false, error: { code: 'invalid_argument', field } });

const demo: core.DoseRegimen = {
  recurrence: { kind: 'weekly', weekdays: ['mon', 'thu'] },
  timeOfDay: '09:00',
  timeZone: 'Asia/Tehran',
  startDate: '2024-01-01',
};
const NOW = '2024-01-02T00:00:00.000Z';
const bad = (value: unknown) => value as never;
const bodyFat = (method: string) =>
  bad({ method, male: {}, female: {}, standardErrorPct: 1 }) as core.BodyFatParams;
const size = { waistCm: 90, neckCm: 39, hipCm: null };
const badge = (n?: unknown) => [{ id: 'a', criterion: { kind: 'active_days', n: bad(n) } }];

test.each<[string, () => unknown, string]>([
  ['too many results', () => core.occurrences(demo, NOW, NOW, 4294967296), 'limit'],
  ['a fraction of a result', () => core.occurrences(demo, NOW, NOW, 2.5), 'limit'],
  [
    'an uncountable step',
    () => core.levelSeries([], bad({}), NOW, NOW, Number.NaN),
    'step_minutes',
  ],
  [
    'an hour before a kind',
    () => core.companionCare([{ at: '', kind: '' }], NOW, -1),
    'local_hour',
  ],
  [
    'an inherited name as a kind',
    () => core.companionCare([{ at: '', kind: 'toString' }], NOW, 1),
    'kind',
  ],
  ['a sex before a method', () => core.bodyFatEstimate('', 1, size, null, bodyFat('')), 'sex'],
  ['a method', () => core.bodyFatEstimate('male', 1, size, null, bodyFat('')), 'body_fat.method'],
  ['a sex before an activity', () => core.nutritionTargets(bad({}), bad({}), bad({})), 'sex'],
  ['an activity', () => core.nutritionTargets(bad({ sex: 'male' }), bad({}), bad({})), 'activity'],
  [
    'a streak rule',
    () => core.gamificationStreaks([], '', { ...core.DEFAULT_STREAK_PARAMS, earnEvery: 1.5 }),
    'params',
  ],
  ['a badge count', () => core.gamificationBadges([], badge(null), []), 'definitions'],
])('%s is refused before the library is asked', (_, call, field) => {
  globalThis.NativeGeltoCoreFfi = undefined;
  expect(call()).toEqual(refused(field));
});

test('failures of the library arrive as codes, and nothing raises', () => {
  const failure = (regimen: Partial<core.DoseRegimen>) =>
    core.nextDose({ ...demo, ...regimen }, NOW);
  expect(core.nextDose(demo, NOW)).toEqual({ ok: true, value: '2024-01-04T05:30:00.000Z' });
  expect(failure({ startDate: 'soon' })).toEqual(refused('regimen.start_date'));
  expect(failure({ timeZone: 'Mars' })).toEqual({
    ok: false,
    error: { code: 'unknown_time_zone' },
  });
  expect(failure({ recurrence: { kind: 'weekly', weekdays: [] } })).toEqual({
    ok: false,
    error: { code: 'no_occurrence' },
  });
  const internal = { ok: false, error: { code: 'internal' } };
  expect(failure({ recurrence: bad({ kind: 'yearly' }) })).toEqual(internal);
  expect(core.matchLogs([], [bad({ id: 'a', status: 'lost' })], NOW)).toEqual(internal);
  library().gelto_core_ffi_next_dose = () => {
    throw new Error('a fault of the library');
  };
  expect(core.nextDose(demo, NOW)).toEqual(internal);
});

test('missing values are null on this side', () => {
  const slot = '2024-01-04T05:30:00.000Z';
  const log: core.LogRef = { id: 'a', scheduledFor: null, status: 'taken', takenAt: null };
  expect(core.matchLogs([slot], [log], NOW)).toEqual({
    ok: true,
    value: {
      slots: [{ scheduledFor: slot, state: 'upcoming', logId: null }],
      unscheduled: ['a'],
    },
  });
  expect(core.bmiCategory(5, [{ id: 'a', min: 10, maxExclusive: null }])).toEqual({
    ok: true,
    value: null,
  });
});

test('only a flag that is exactly true counts as activity', () => {
  const day = { localDate: '2024-01-01', water: 'true' } as never;
  const streak = (days: core.ActivityDay[]) => {
    const result = core.gamificationStreaks(days, '2024-01-01');
    return result.ok && [result.value.current, result.value.freezesLeft];
  };
  expect(streak([day])).toEqual([0, 1]);
  expect(streak([{ ...(day as core.ActivityDay), water: true }])).toEqual([1, 1]);
});

test('every buffer returns to the library, also one that cannot be read', () => {
  const given: CoreBuffer[] = [];
  const freed = vi.spyOn(library(), 'gelto_core_ffi_buffer_free');
  for (const entry of ['occurrences', 'next_dose'] as const) {
    const run = library()[`gelto_core_ffi_${entry}`];
    library()[`gelto_core_ffi_${entry}`] = (...args) => {
      const result = run(...args) as CoreBuffer;
      const status = args.at(-1) as { error?: CoreBuffer };
      given.push(status.error ?? result);
      return result;
    };
  }
  core.occurrences(demo, NOW, '2024-02-01T00:00:00Z', 5);
  core.nextDose({ ...demo, timeZone: 'Mars' }, NOW);
  expect(freed.mock.calls.flat()).toEqual(given);

  const broken = new Uint8Array([9, 9, 9, 9]);
  library().gelto_core_ffi_occurrences = () => broken;
  expect(core.occurrences(demo, NOW, NOW, 5)).toEqual({ ok: false, error: { code: 'internal' } });
  expect(freed).toHaveBeenLastCalledWith(broken);
});
