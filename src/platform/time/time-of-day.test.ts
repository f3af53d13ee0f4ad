import { expect, it } from 'vitest';
import { clockMinutes, clockText, splitMinutes } from './time-of-day';

it.each([
  [' 07:05 ', 425],
  ['23:59', 1439],
  ['7:05', null],
  ['24:00', null],
  ['12:60', null],
])('reads "%s" as %s minutes', (text, expected) => {
  expect(clockMinutes(text)).toBe(expected);
});

it.each([
  [-30, '23:30'],
  [1500, '01:00'],
  [425, '07:05'],
])('writes %i minutes as %s', (minutes, expected) => {
  expect(clockText(minutes)).toBe(expected);
});

it('splits minutes before midnight into a time of day', () => {
  expect(splitMinutes(-1)).toEqual({ hours: 23, minutes: 59 });
});
