import { expect, it } from 'vitest';
import { spellTimeZone } from '.';

it.each([
  ['asia/tehran', 'Asia/Tehran'],
  ['ASIA/KOLKATA', 'Asia/Kolkata'],
  ['asia/calcutta', 'Asia/Calcutta'],
  ['europe/kyiv', 'Europe/Kyiv'],
  ['America/Port-au-Prince', 'America/Port-au-Prince'],
  ['us/pacific', 'US/Pacific'],
  ['utc', 'UTC'],
])('%s is spelled %s', (typed, spelled) => {
  expect(spellTimeZone(typed)).toBe(spelled);
});
