import { describe, expect, it, test } from 'vitest';
import { lastInjectionSite, parseInjectionPlace } from '../injection-sites/places';
import { listDoseLogs } from '../store';
import { openMedication, PEN, taken } from '../test-medication';
import { allowedRecurrences, BUNDLED_CATALOG, findRecord, firstRecurrence } from '.';
import {
  amountForUnit,
  choiceIndex,
  DOSE_AMOUNT_BOUNDS,
  doseChoices,
  doseLadder,
  nearestIndex,
} from './dose-amounts';

describe('dose amounts', () => {
  test.each([
    ['mg', 640],
    ['mcg', 811],
    ['ml', 460],
    ['units', 631],
  ] as const)('%s has %i steps between its bounds', (unit, steps) => {
    const ladder = doseLadder(unit);
    const { min, max } = DOSE_AMOUNT_BOUNDS[unit];
    expect([ladder.length, ladder[0], ladder.at(-1)]).toEqual([steps, min, max]);
  });

  it('grows coarser, and keeps the amounts in use', () => {
    const ladder = doseLadder('mg', [0.125, 2.5, 2000, 0, Number.NaN]);
    const after = (amount: number) => ladder[ladder.indexOf(amount) + 1];
    expect([0.12, 0.99, 9.95, 99.5, 995, 1000].map(after)).toEqual([0.125, 1, 10, 100, 1000, 2000]);
    expect(ladder).toHaveLength(642);
  });

  it('moves to the nearest step of another unit', () => {
    expect(nearestIndex([1, 2], 1.5)).toBe(0);
    expect(amountForUnit(null, 'mcg')).toBe(0.1);
    expect([amountForUnit(0.037, 'mg'), amountForUnit(12.3, 'ml')]).toEqual([0.04, 12.5]);
  });

  it('offers each dose once, the catalog’s first', () => {
    const mg = (amount: number) => ({ amount, unit: 'mg' as const });
    const choices = doseChoices([mg(1), mg(1)], [mg(3), null, mg(0), { amount: 1, unit: 'ml' }]);
    expect(choices).toEqual([mg(1), mg(3), { amount: 1, unit: 'ml' }]);
    expect(choiceIndex(choices, 3, 'mg')).toBe(1);
    expect([choiceIndex(choices, 3, 'ml'), choiceIndex(choices, null, null)]).toEqual([-1, -1]);
  });
});

describe('injection places', () => {
  it('remembers the last injection, not the last that was left out', () => {
    const { db, service } = openMedication();
    const id = service.createMedication(PEN);
    const at = (day: number) => `2026-06-0${day}T09:00:00.000Z`;
    service.logDose({ ...taken(id, at(1)), injectionSite: 'arm_left' });
    service.logDose(taken(id, at(2)));
    service.logDose({ ...taken(id, at(3)), status: 'skipped', injectionSite: 'arm_right' });
    expect(lastInjectionSite(listDoseLogs(db, id))).toBe('arm_left');
    expect(lastInjectionSite([])).toBeNull();
  });

  test.each([
    ['abdomen_left', 'upper_middle', { site: 'abdomen_left', zone: 'upper_middle' }],
    ['arm_left', 'upper_left', { site: 'arm_left', zone: null }],
    ['knee', 'upper', null],
    [7, undefined, null],
  ])('reads %s %s from outside', (site, zone, place) => {
    expect(parseInjectionPlace(site, zone)).toEqual(place);
  });
});

test('a new schedule begins with a rhythm that the medication allows', () => {
  const record = findRecord(BUNDLED_CATALOG, 'victoza');
  expect([firstRecurrence(record), firstRecurrence(null)]).toEqual(['daily', 'weekly']);
  const open = record && { ...record, allowedRecurrences: [] };
  expect(allowedRecurrences(open)).toHaveLength(4);
});
