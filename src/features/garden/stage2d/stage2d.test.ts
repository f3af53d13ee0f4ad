/*
 * Checks the rules by which a touch on the flat garden becomes a leaf, a place or the lawn, how
 * far the view can slide, and how the walker times a walk. Touches and views are plain calls with
 * shares of the stage; walks run on fake timers, so that seconds pass at once and to the
 * millisecond.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { realTimers } from '@/platform/time';
import { type GardenLeaf, PLACE_ORDER, PLACES } from '../vocabulary';
import { cameraOffset, leafSpot, touchAt } from './lawn';
import { createWalker, hopsOf } from './walker';

describe('a touch', () => {
  const TALL_PHONE = 824 / 763;

  it.each(PLACE_ORDER)('finds the %s on both of its sides, but not from the lawn', (place) => {
    const { x, y } = PLACES[place].at;
    for (const aside of [-0.05, 0.05]) {
      // Sideways this is 0.05 * 1.08 = 0.054 heights, and 0.03 down from the point 0.08 above the
      // foot: about 0.062 in all, within the reach of 0.13.
      const touch = touchAt({ x: x + aside, y: y - 0.05 }, [], TALL_PHONE);
      expect(touch).toEqual({ kind: 'place', place });
    }
    expect(touchAt({ x, y: 0.64 }, [], TALL_PHONE).kind).toBe('lawn');
  });

  it('finds the crown of a grown tree, and the lawn below an empty sky', () => {
    const high = { x: 0.2, y: 0.25 };
    expect(touchAt(high, [], TALL_PHONE, 0.25)).toEqual({ kind: 'place', place: 'workout' });
    expect(touchAt(high, [], TALL_PHONE)).toEqual({ kind: 'lawn', spot: { x: 0.2, y: 0.62 } });
  });

  it('takes a leaf before a place', () => {
    const leaf: GardenLeaf = { id: '2026-03-04|water', kind: 'water', localDate: '2026-03-04' };
    const spot = leafSpot(leaf);
    // Just above the line at 0.64, from which on no place is found: here both a place and the leaf
    // could claim the touch.
    const between = { x: spot.x, y: 0.635 };
    expect(touchAt({ ...between, y: 0.6 }, [], TALL_PHONE).kind).toBe('place');
    expect(touchAt(between, [leaf], TALL_PHONE)).toEqual({ kind: 'leaf', leaf, spot });
    // It stays where it is when the one before it is picked.
    const before: GardenLeaf = { id: '2026-03-03|food', kind: 'food', localDate: '2026-03-03' };
    expect(touchAt(spot, [before, leaf], TALL_PHONE)).toEqual({ kind: 'leaf', leaf, spot });
  });
});

it('stops the view at both ends of the world', () => {
  // 40 - 200 is held at 0, 400 - 200 is 200, and 760 - 200 = 560 is held at 800 - 400.
  expect([0.05, 0.5, 0.95].map((x) => cameraOffset(x, 800, 400))).toEqual([0, 200, 400]);
});

describe('Zizu', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  const setUp = () => {
    // Made within each case, after the fake timers are in: `Date.now` is then the fake one and
    // moves along with them.
    const walker = createWalker({ start: { x: 0.5, y: 0.8 }, timers: realTimers, now: Date.now });
    return { ...walker, state: walker.store.getState, arrived: vi.fn() };
  };

  it('arrives once, though he is greeted and given water on the way', () => {
    const { walkTo, cheer, show, state, arrived } = setUp();
    walkTo({ x: 0.9, y: 0.8 }, false, arrived);
    // 0.4 of the width at 5200 ms for the whole is 2080 ms, which is 8 hops of 260 ms.
    expect(hopsOf(state().walk)).toBe(8);
    cheer();
    show('water');
    vi.advanceTimersByTime(2070);
    expect(arrived).not.toHaveBeenCalled();
    vi.advanceTimersByTime(20);
    expect(state()).toMatchObject({ isWalking: false, action: 'water' });
    vi.runAllTimers();
    expect(arrived).toHaveBeenCalledOnce();
    expect(state().action).toBeNull();
  });

  it('turns where he is for a new touch, and only that walk arrives', () => {
    const { walkTo, state, arrived } = setUp();
    walkTo({ x: 0.9, y: 0.8 }, false, () => arrived('first'));
    vi.advanceTimersByTime(1040);
    walkTo({ x: 0.6, y: 0.8 }, false, () => arrived('second'));
    // 1040 of 2080 ms is half the time and, by the easing, half the way: 0.5 + 0.2. From there 0.1
    // back takes 520 ms.
    expect(state().walk.from.x).toBeCloseTo(0.7);
    expect(state().walk.durationMs).toBeCloseTo(520);
    expect(state().facing).toBe(-1);
    vi.runAllTimers();
    expect(arrived.mock.calls).toEqual([['second']]);
  });

  it('is there at once with reduced motion, and arrives nowhere after the garden has closed', () => {
    const { walkTo, stop, state, arrived } = setUp();
    walkTo({ x: 2, y: 0 }, true, arrived);
    expect(arrived).toHaveBeenCalledOnce();
    expect(state()).toMatchObject({ isWalking: false, walk: { to: { x: 0.95, y: 0.62 } } });
    walkTo({ x: 0.5, y: 0.8 }, false, arrived);
    stop();
    expect(vi.getTimerCount()).toBe(0);
  });
});
