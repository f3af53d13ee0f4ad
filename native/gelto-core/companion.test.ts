import { expect, test } from 'vitest';
import type { CareKind } from '../gelto-core-rn/contract/records';
import { companionCare } from './companion';

const NOW = '2024-01-04T12:00:00.000Z';
const ago = (hours: number, kind: CareKind) => ({
  at: new Date(Date.parse(NOW) - hours * 3_600_000).toISOString(),
  kind,
});

test.each([
  ['night comes before all else', 22, [ago(1, 'Sleep')], 'Sleepy'],
  ['until six', 5, [], 'Sleepy'],
  ['breathing before other care', 6, [ago(1, 'Water'), ago(2.9, 'Breathing')], 'Cozy'],
  ['recent care', 21, [ago(3.1, 'Sleep'), ago(1.9, 'Dose')], 'Happy'],
  ['opening the application is no care', 12, [ago(0, 'AppOpen'), ago(2.1, 'Food')], 'Idle'],
  ['events that lie ahead do not count', 12, [ago(-1, 'Water')], 'Idle'],
  ['nothing yet', 12, [], 'Idle'],
] as const)('mood: %s', (_, hour, events, mood) => {
  expect(companionCare(events, NOW, hour).mood).toBe(mood);
});

test('needs fade from 1 towards 0 since their own events', () => {
  const levels = [0, 2, 10, 70].map((hours) => companionCare([ago(hours, 'Water')], NOW, 12));
  const hydration = levels.map((level) => level.hydration);
  expect(hydration[0]).toBe(1);
  expect([...hydration].sort((a, b) => b - a)).toEqual(hydration);
  expect(hydration.at(-1)).toBeLessThan(0.01);
  expect(levels.map(({ rest, energy }) => rest + energy)).toEqual([0, 0, 0, 0]);
});

test('an hour that no day has is refused', () => {
  expect(() => companionCare([], NOW, 24)).toThrow('InvalidArgument');
});
