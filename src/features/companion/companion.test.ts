import { afterEach, beforeEach, describe, expect, it, test, vi } from 'vitest';
import { emitCareAction } from '@/data/care-actions';
import { realTimers } from '@/platform/time';
import { breathScale } from './breath';
import { type Moment, watchMoments } from './moments';
import { poseForClip } from './poses';
import { reactionMs, tapReaction } from './reactions';
import { rigFor } from './rigs';
import { nextShapeFrame, shapeFrame } from './shape';

describe('care moments', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it('show the newest thing logged, each for its whole time', () => {
    const shown: (Moment | null)[] = [];
    const stop = watchMoments((moment) => shown.push(moment), realTimers);
    emitCareAction('dose', { at: '2026-01-01T08:00:00.000Z' });
    vi.advanceTimersByTime(1000);
    emitCareAction('water');
    vi.advanceTimersByTime(1000);
    emitCareAction('checkin');
    vi.advanceTimersByTime(1799);
    expect(shown).toEqual([
      { key: 1, kind: 'dose' },
      { key: 2, kind: 'water' },
    ]);
    vi.advanceTimersByTime(1);
    expect(shown.at(-1)).toBeNull();

    emitCareAction('sleep');
    stop();
    emitCareAction('food');
    vi.advanceTimersByTime(5000);
    expect(shown.slice(3)).toEqual([{ key: 3, kind: 'sleep' }]);
  });
});

test('taps bring one reaction after the other, for as long as the animal takes', () => {
  expect([0, 1, 2, 3, 4, -1].map(tapReaction)).toEqual([
    'tap_wiggle',
    'tap_giggle',
    'tap_peek',
    'happy',
    'tap_wiggle',
    'happy',
  ]);
  expect(reactionMs(rigFor('unicorn'), 'sleepy', 'tap_wiggle')).toBe(3800);
  expect(reactionMs(rigFor('sloth'), 'idle', 'tap_wiggle')).toBeCloseTo(1846.15);
  expect(reactionMs(rigFor('sloth'), 'sleepy', 'tap_wiggle')).toBeCloseTo(5846.15);
  expect((['sip', 'tap_peek', 'idle'] as const).map(poseForClip)).toEqual([
    'water',
    'point',
    'cheer',
  ]);
});

test('a companion breathes in, holds and breathes out without a jump', () => {
  const at = (phase: 'inhale' | 'hold' | 'exhale', progress: number) =>
    Number(breathScale({ phase, progress }).toFixed(4));
  expect([at('inhale', 0), at('inhale', 1), at('hold', 0.3), at('exhale', 0)]).toEqual([
    0.94, 1.04, 1.04, 1.04,
  ]);
  expect(at('exhale', 1)).toBe(0.94);
});

test('shapes change in steps that grow smaller', () => {
  const way = (from: number, to: number) => {
    const frames = [from];
    while (frames.at(-1) !== to) frames.push(nextShapeFrame(frames.at(-1) as number, to));
    return frames.slice(1);
  };
  expect(way(0, 60)).toEqual([20, 33, 42, 48, 52, 55, 57, 58, 59, 60]);
  expect(way(60, 0)).toEqual([40, 27, 18, 12, 8, 5, 3, 2, 1, 0]);
  expect([75.4, -2, 30.5].map(shapeFrame)).toEqual([60, 0, 31]);
});
