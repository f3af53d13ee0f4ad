import { expect, it } from 'vitest';
import { createDetector, MAX_SOUNDS } from './detector';

/** A room at -60 dB, and stretches of seconds at another level. */
const detect = (seconds: number, loud: readonly (readonly number[])[]) => {
  const detector = createDetector();
  const levels = new Array<number>(seconds * 10).fill(-60);
  for (const [from = 0, to = 0, db = -50] of loud) {
    levels.fill(db, Math.round(from * 10), Math.round(to * 10));
  }
  for (const [index, db] of levels.entries()) detector.hear((index + 1) * 100, db);
  return detector.sounds().map(({ start, end }) => [start / 1000, end / 1000]);
};

// biome-ignore format: a table
it.each([
  ['three hums', [[8, 10], [15, 16], [21, 24]], [[8, 10], [15, 16], [21, 24]]],
  ['nothing in the first three seconds', [[1, 3]], []],
  ['nothing less than 10 dB above the room', [[8, 12, -50.1]], []],
  ['no click', [[8, 8.2]], []],
  ['clicks that add up', [[8, 8.1], [9, 9.1], [11, 11.1]], [[8, 11.1]]],
  ['two sounds two seconds apart', [[8, 9], [11, 12]], [[8, 9], [11, 12]]],
  ['a sound that still goes on', [[198, 200]], [[198, 200]]],
  ['a fan only until it is the room', [[70, 200]], [[70, 118]]],
])('finds %s', (_name, loud, sounds) => {
  expect(detect(200, loud)).toEqual(sounds);
});

it('joins the closest neighbours of a night with too many sounds, without the pause between them', () => {
  const snores = Array.from({ length: MAX_SOUNDS }, (_, index) => [8 + index * 8, 9 + index * 8]);
  const sounds = detect(17_000, [...snores, [19.5, 20]]);
  expect(sounds).toEqual(snores.with(1, [16, 17.5]));
});
