/*
 * Holds the shipped seed to its expected distances, then spoils it field by field: most faults
 * refuse it whole, a bad knee distance only the thigh.
 */
import { expect, it, test } from 'vitest';
import { INJECTION_SITE_PARAMS, parseInjectionSitesSeed } from './clearances';
import seed from './injection-sites.json';

it('ships with its distances', () => {
  expect(INJECTION_SITE_PARAMS).toEqual({
    navelClearanceCm: 5,
    navelClearanceIn: 2,
    thigh: { belowGroinCm: 5, aboveKneeCm: 5 },
  });
});

// Each inner array is the list of arguments, so the doubled brackets pass an array holding the
// seed.
test.each([
  [[seed]],
  [null],
  [{ ...seed, version: 2 }],
  [{ ...seed, released: false }],
  [{ ...seed, source: ' ' }],
  [{ ...seed, reviewed_by: 'TODO(owner): who?' }],
  [{ ...seed, reviewed_at: 20261226 }],
  [{ ...seed, navel_clearance_cm: 0 }],
  [{ ...seed, navel_clearance_in: '2' }],
])('says nothing exact from %j', (value) => {
  expect(parseInjectionSitesSeed(value)).toBeNull();
});

// Undefined stands for a field that is missing.
test.each([0, undefined, Infinity])(
  'drops the band of the thigh alone with %s for the knee',
  (cm) => {
    const parsed = parseInjectionSitesSeed({ ...seed, thigh_knee_clearance_cm: cm });
    expect(parsed).toMatchObject({ navelClearanceCm: 5, thigh: null });
  },
);
