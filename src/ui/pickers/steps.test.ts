import { describe, expect, it } from 'vitest';
import {
  columnDragSteps,
  columnValue,
  draggedValue,
  dragSteps,
  pressedValue,
  snapValue,
} from './steps';

it.each([
  [2.345, 0, 10, 0.1, 2.3],
  [12, 0, 10, 0.5, 10],
  [Number.NaN, 3, 10, 1, 3],
  [0.3 - 0.1, 0, 1, 0.1, 0.2],
  [1.13, 0, 10, 0.25, 1.25],
])('snaps %d between %d and %d at step %d to %d', (value, min, max, step, expected) => {
  expect(snapValue(value, min, max, step)).toBe(expected);
});

describe('a press', () => {
  const kilograms = { min: 30, max: 300, step: 0.1 };

  it.each([
    ['up from between grid points', 81.37, 1, kilograms, 81.4],
    ['down from between grid points', 81.37, -1, kilograms, 81.3],
    ['up on the grid', 81.4, 1, kilograms, 81.5],
    ['several steps at once', 81.4, 5, kilograms, 81.9],
    ['past the last grid point', 9, 1, { min: 0, max: 10, step: 3 }, 10],
    ['at the end', 10, 1, { min: 0, max: 10, step: 3 }, 10],
  ])('goes %s', (_name, value, steps, grid, expected) => {
    expect(pressedValue(value, steps, grid, String)).toBe(expected);
  });

  it('goes one step further, and no more, when the first would show the same text', () => {
    const grid = { min: 0, max: 10, step: 0.25 };
    expect(pressedValue(1, 1, grid, (value) => value.toFixed(0))).toBe(1.5);
    expect(pressedValue(1, 1, grid, () => 'always')).toBe(1.5);
  });
});

describe('a drag on the ruler', () => {
  it('counts more for each pixel the longer it is', () => {
    expect([-120, -360, 120, 5].map(dragSteps)).toEqual([13, 60, -13, 0]);
  });

  it.each([
    ['120 px to the left', 250, -120, { min: 0, max: 5000, step: 50 }, 900],
    ['a trembling finger', 81.37, -5, { min: 30, max: 300, step: 0.1 }, 81.37],
    ['one step', 81.37, -12, { min: 30, max: 300, step: 0.1 }, 81.4],
    ['one step back', 81.37, 12, { min: 30, max: 300, step: 0.1 }, 81.3],
  ])('%s', (_name, start, dx, grid, expected) => {
    expect(draggedValue(start, dx, grid)).toBe(expected);
  });
});

it.each([
  ['minute 55 up', 55, 1, 5, 60, 0],
  ['minute 58 up', 58, 1, 5, 60, 0],
  ['minute 07 up', 7, 1, 5, 60, 10],
  ['minute 07 down', 7, -1, 5, 60, 5],
  ['hour 00 down', 0, -1, 1, 24, 23],
  ['minute 58 without a step', 58, 0, 5, 60, 58],
  ['minute 58 three up', 58, 3, 5, 60, 10],
])('a time column: %s', (_name, value, steps, step, count, expected) => {
  expect(columnValue(value, steps, step, count)).toBe(expected);
});

it('counts column steps every 22 px, upward for more', () => {
  expect([1, -10, -11, -44, 44].map(columnDragSteps)).toEqual([0, 0, 1, 2, -2]);
});
