import type { Browser } from 'playwright-core';
import { afterAll, beforeAll, expect, inject, it, vi } from 'vitest';
import { confidenceLevel } from '@/features/body/records';
import { PLACE_IN_PICTURE } from '@/features/body-scan/components/figure';
import { launchBrowser } from './support/browser';
import { HEAVY, LEANING, MIDDLE, NARROWER, SLIM, standWithin, UPRIGHT } from './support/people';
import { errorsOf, issueOf, type Model, measurePerson, openModel } from './support/people/measure';
import truths from './support/people/truths.json';

vi.setConfig({ testTimeout: 120_000, hookTimeout: 120_000 });

let browser: Browser;
let model: Model;
beforeAll(async () => {
  browser = await launchBrowser();
  model = await openModel(await browser.newPage(), inject('appUrl'));
});
afterAll(() => browser.close());

const PEOPLE = { slim: SLIM, middle: MIDDLE, heavy: HEAVY };
const STANDS = { upright: UPRIGHT, leaning: LEANING };

it.each([
  ['slim', 'upright'],
  ['middle', 'upright'],
  ['heavy', 'upright'],
  ['slim', 'leaning'],
  ['middle', 'leaning'],
  ['heavy', 'leaning'],
] as const)(
  'measures the %s figure within 12 percent of the tape, the phone %s',
  async (name, stand) => {
    const { sizes, overlaps } = await measurePerson(model, PEOPLE[name], STANDS[stand]);
    const wrong = errorsOf(sizes, truths[name]).filter(([site, error]) =>
      error === null ? `${name} ${site}` !== 'heavy chest' : Math.abs(error) > 12,
    );
    expect(wrong).toEqual([]);
    if (stand === 'upright') expect(Math.min(...overlaps)).toBeGreaterThanOrEqual(0.95);
  },
);

it.each([
  ['slim', 0],
  ['heavy', 0],
  ['slim', 6],
  ['heavy', 6],
] as const)(
  'takes the %s figure that fills the outline, the phone leaning back by %i degrees',
  async (name, leanBackDeg) => {
    const person = PEOPLE[name];
    const stand = standWithin(person, PLACE_IN_PICTURE, leanBackDeg);
    expect(await issueOf(model, person, 'front', stand)).toBeNull();
    expect(await issueOf(model, person, 'side', stand)).toBeNull();
    expect((await measurePerson(model, person, stand)).sizes.waist).not.toBeNull();
  },
);

it('asks for a higher phone where somebody is too close, and a step behind too far away', async () => {
  const stand = { heightCm: 45, leanBackDeg: 5, rollDeg: 0 };
  expect(await issueOf(model, MIDDLE, 'front', { ...stand, away: 1.3 })).toBe('phone_low');
  expect(await issueOf(model, MIDDLE, 'front', { ...stand, away: 1.4 })).toBe('too_far');
});

it.each([
  ['slim', -13],
  ['slim', 13],
  ['middle', -10],
  ['heavy', 10],
] as const)(
  'has no thighs of the %s figure, turned by %i degrees too far, and is less sure of its neck',
  async (name, turnedDeg) => {
    const { sizes, confidence } = await measurePerson(model, PEOPLE[name], UPRIGHT, {
      ...UPRIGHT,
      turnedDeg,
    });
    expect(sizes).toMatchObject({ thighLeft: null, thighRight: null, neck: expect.any(Number) });
    expect(confidenceLevel(confidence.neck)).toBe('medium');
  },
);

it('reads six centimetres less waist as three to nine', async () => {
  expect(truths.middle.waist - truths.narrower.waist).toBeCloseTo(6);
  const before = await measurePerson(model, MIDDLE);
  const after = await measurePerson(model, NARROWER);
  const lessCm = before.sizes.waist! - after.sizes.waist!;
  expect(lessCm).toBeGreaterThanOrEqual(3);
  expect(lessCm).toBeLessThanOrEqual(9);
});
