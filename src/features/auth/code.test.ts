import { expect, it } from 'vitest';
import { normaliseOtp, secondsUntil } from './code';

it.each([
  ['12 34-56', '123456'],
  ['۱۲۳٤٥٦', '123456'],
  ['12345678', '123456'],
  ['code: 12', '12'],
])('reads the code in %s', (typed, code) => {
  expect(normaliseOtp(typed)).toBe(code);
});

it.each([
  ['2026-01-01T00:01:01.200Z', 62],
  ['2025-12-31T23:59:00Z', 0],
  ['soon', 0],
])('waits until %s for %i seconds', (instant, seconds) => {
  expect(secondsUntil(instant, new Date('2026-01-01T00:00:00Z'))).toBe(seconds);
});
