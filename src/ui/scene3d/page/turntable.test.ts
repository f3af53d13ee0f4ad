import { expect, it } from 'vitest';
import { createTurntable, type Turntable } from './turntable';

const run = (table: Turntable, ms: number) => {
  for (let time = 0; time < ms; time += 16) table.step(16);
  return table.turn();
};

it('runs on after a push, and stays after a finger that rested', () => {
  const pushed = createTurntable(0, 0);
  const rested = createTurntable(0, 0);
  for (const table of [pushed, rested]) {
    table.hold();
    for (let move = 0; move < 10; move += 1) table.drag(12, 0, 16);
  }
  rested.drag(0, 0, 200);
  const [from] = [pushed, rested].map((table) => {
    table.release();
    return table.turn();
  });
  expect(run(pushed, 2000)).toBeGreaterThan(from! + 0.3);
  expect(run(rested, 2000)).toBeCloseTo(from!, 2);
});

it('turns a side to the viewer by the shorter way, and not under a hand', () => {
  const table = createTurntable(6, 0);
  table.face(0.2, 0.1);
  expect(run(table, 3000)).toBeCloseTo(2 * Math.PI + 0.2, 3);
  expect(table.tilt()).toBeCloseTo(0.1, 3);
  table.face(-2, 0.1);
  table.hold();
  expect(run(table, 500)).toBeCloseTo(2 * Math.PI + 0.2, 3);
});
