import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { realTimers } from '@/platform/time';
import { createHold } from './hold';

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

it('counts a short touch as a tap and repeats during a long one', () => {
  const steps: number[] = [];
  const hold = createHold(realTimers, (count) => steps.push(count));
  hold.press();
  vi.advanceTimersByTime(399);
  expect(hold.release()).toBe(true);
  vi.advanceTimersByTime(1000);
  expect(steps).toEqual([]);

  hold.press();
  vi.advanceTimersByTime(1000);
  expect(hold.release()).toBe(false);
  vi.advanceTimersByTime(1000);
  expect(steps).toEqual([1, 1, 1, 1, 1, 1, 1]);
});

it('speeds up at the 8th, the 20th and the 35th repeat', () => {
  const steps: number[] = [];
  createHold(realTimers, (count) => steps.push(count)).press();
  vi.advanceTimersByTime(400 + 34 * 90);
  expect([6, 7, 18, 19, 33, 34].map((index) => steps[index])).toEqual([1, 2, 2, 5, 5, 10]);
});

it('stays stopped when the report itself stops it', () => {
  let reports = 0;
  const hold = createHold(realTimers, () => {
    reports += 1;
    hold.stop();
  });
  hold.press();
  vi.advanceTimersByTime(5000);
  expect(reports).toBe(1);
  expect(hold.release()).toBe(false);
});
