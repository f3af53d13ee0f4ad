import { beforeEach, expect, it } from 'vitest';
import type { Timers } from '@/platform/time';
import { createHold } from './hold';

type Pending = { at: number; run: () => void };

let now = 0;
let pending = new Set<Pending>();

const timers: Timers = {
  set: (run, delay) => {
    const entry = { at: now + delay, run };
    pending.add(entry);
    return entry;
  },
  clear: (entry) => pending.delete(entry as Pending),
};

const wait = (ms: number) => {
  const end = now + ms;
  for (;;) {
    const next = [...pending].sort((a, b) => a.at - b.at)[0];
    if (!next || next.at > end) break;
    pending.delete(next);
    now = next.at;
    next.run();
  }
  now = end;
};

beforeEach(() => {
  now = 0;
  pending = new Set();
});

it('counts a short touch as a tap and repeats during a long one', () => {
  const steps: number[] = [];
  const hold = createHold(timers, (count) => steps.push(count));
  hold.press();
  wait(399);
  expect(hold.release()).toBe(true);
  wait(1000);
  expect(steps).toEqual([]);

  hold.press();
  wait(1000);
  expect(hold.release()).toBe(false);
  wait(1000);
  expect(steps).toEqual([1, 1, 1, 1, 1, 1, 1]);
});

it('speeds up at the 8th, the 20th and the 35th repeat', () => {
  const steps: number[] = [];
  createHold(timers, (count) => steps.push(count)).press();
  wait(400 + 34 * 90);
  expect([6, 7, 18, 19, 33, 34].map((index) => steps[index])).toEqual([1, 2, 2, 5, 5, 10]);
});

it('stays stopped when the report itself stops it', () => {
  let reports = 0;
  const hold = createHold(timers, () => {
    reports += 1;
    hold.stop();
  });
  hold.press();
  wait(5000);
  expect(reports).toBe(1);
  expect(hold.release()).toBe(false);
});
