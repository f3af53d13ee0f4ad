import { expect, it } from 'vitest';
import { isPathData } from './path-data';

it.each([
  'M12 5v14M5 12h14',
  'm5 12 5 5 9-10',
  ' M 0,0 L10.5 .5-3e1 4 Z m 1 1z',
  'M0 0a9 9 0 1118 0 9 9 0 01-18 0',
  'M0 0C1 2 3 4 5 6S7 8 9 10Q1 2 3 4T5 6',
])('takes %s', (text) => {
  expect(isPathData(text)).toBe(true);
});

it.each([
  ['a curve cut short', 'M0 0 C1 2 3 4 5'],
  ['a line without a start', 'L10 10'],
  ['an unknown letter', 'M0 0 X5 5'],
  ['numbers after the end', 'M0 0 Z 5 5'],
  ['an arc flag of 2', 'M0 0 A9 9 0 2 1 18 0'],
  ['words', 'circle'],
])('refuses %s', (_name, text) => {
  expect(isPathData(text)).toBe(false);
});
