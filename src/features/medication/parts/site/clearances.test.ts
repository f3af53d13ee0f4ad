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

test.each([
  [[seed]],
  [null],
  [{ ...seed, released: false }],
  [{ ...seed, reviewed_by: 'TODO(owner): who?' }],
  [{ ...seed, navel_clearance_cm: 0 }],
])('says nothing exact from %j', (value) => {
  expect(parseInjectionSitesSeed(value)).toBeNull();
});

it('drops the band of the thigh alone when it is not whole', () => {
  const parsed = parseInjectionSitesSeed({ ...seed, thigh_knee_clearance_cm: 0 });
  expect(parsed).toMatchObject({ navelClearanceCm: 5, thigh: null });
});
