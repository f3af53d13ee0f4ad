import { expect, test } from 'vitest';
import { findZone } from './zones';

const MINUTE_MS = 60_000;

// Clocks that change by half an hour, around Ramadan, at midnight, twice within a week, or not at all.
test.each([
  'America/Noronha',
  'America/Sao_Paulo',
  'Africa/Casablanca',
  'Asia/Beirut',
  'Asia/Kathmandu',
  'Asia/Tehran',
  'Australia/Lord_Howe',
  'Europe/Istanbul',
  'Europe/London',
])('%s agrees with the platform on every quarter hour around its clock changes', (name) => {
  const formatter = new Intl.DateTimeFormat('sv-SE', {
    timeZone: name,
    dateStyle: 'short',
    timeStyle: 'medium',
  });
  const platformOffset = (instant: number) =>
    Date.parse(`${formatter.format(instant).replace(' ', 'T')}Z`) - instant;
  const zone = findZone(name);
  const expected: number[] = [];
  const found: number[] = [];
  for (const year of [1999, 2000, 2018, 2022, 2025, 2037]) {
    const end = Date.UTC(year + 1, 0, 1);
    for (let day = Date.UTC(year, 0, 1); day < end; day += 1440 * MINUTE_MS) {
      const next = day + 1440 * MINUTE_MS;
      const changes = platformOffset(day) !== platformOffset(next);
      for (let at = day; at < next; at += (changes ? 15 : 1440) * MINUTE_MS) {
        expected.push(platformOffset(at));
        found.push(zone.offsetAt(at));
      }
    }
  }
  expect(found).toEqual(expected);
});
