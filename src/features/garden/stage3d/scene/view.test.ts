/*
 * Checks the view by numbers alone: sizes, taps, drags and pinches go in, and turns or projected
 * points come out. Time is passed in by hand, so no clock or drawing is needed.
 */
import { expect, it } from 'vitest';
import { PLACE_ORDER } from '../../vocabulary';
import { COVERED, createView } from './view';
import { PLACE_PLOTS, START } from './world/layout';

type View = ReturnType<typeof createView>;

const open = (width = 360, height = 488) => {
  const view = createView();
  view.resize(width, height);
  return view;
};

/**
 * Steps of 20 ms, so 4000 ms makes 200 steps, with Zizu standing still.
 */
const run = (view: View, ms: number) => {
  for (let time = 0; time < ms; time += 20) view.step(20, START);
  return view.turn();
};

it.each([
  [360, 488],
  [360, 310],
  [412, 763],
])('shows each selected place whole and uncovered in %i by %i', (width, height) => {
  const view = open(width, height);
  for (const kind of PLACE_ORDER) {
    const plot = PLACE_PLOTS[kind];
    // Zoomed in before selecting, to prove that a newly selected place undoes an earlier pinch.
    view.pinch(2);
    view.select(kind);
    view.settle(plot.stand);
    const rim = [0, 1, 2, 3, 4, 5, 6, 7].map((eighth) => ({
      x: plot.x + plot.radius * Math.sin((eighth * Math.PI) / 4),
      z: plot.z + plot.radius * Math.cos((eighth * Math.PI) / 4),
    }));
    const points = [view.pointOf(plot, plot.height), ...rim.map((spot) => view.pointOf(spot, 0))];
    const isFree = ({ x, y }: { x: number; y: number }) =>
      x > 0 && x < width && y > COVERED.top && y < height - COVERED.bottom;
    // The place is on both sides so that a failure names it.
    expect([kind, points.filter((point) => !isFree(point))]).toEqual([kind, []]);
  }
});

it('goes on turning to a place after a tap, but not after a drag', () => {
  // Null means no touch, 0 a tap and 12 a drag sideways.
  const [untouched, tapped, dragged] = [null, 0, 12].map((dx) => {
    const view = open();
    view.select('water');
    run(view, 200);
    if (dx !== null) {
      view.hold();
      view.drag(dx, 0, 200);
      view.release();
    }
    return run(view, 4000);
  });
  expect(tapped).toBeCloseTo(untouched!, 2);
  // The dragged view must end more than one radian away from the place.
  expect(Math.abs(dragged! - untouched!)).toBeGreaterThan(1);
});

it('comes closer and goes further only within limits', () => {
  // Both large factors stop at 2.1 and both small ones at 0.6, so each pair must agree.
  const heights = [100, 1e6, 0.01, 1e-6].map((factor) => {
    const view = open();
    view.pinch(factor);
    view.settle(START);
    // The ground has the larger y, so this is the height in the picture of a pole one unit tall.
    return view.pointOf(START, 0).y - view.pointOf(START, 1).y;
  });
  expect([heights[1], heights[3]]).toEqual([heights[0], heights[2]]);
  expect(heights[0]! / heights[2]!).toBeGreaterThan(3);
});
