/*
 * Tests the breathing timer's arithmetic on its own, and then whole runs of the exercise with its
 * service under fake time. The expected numbers rest on a breath of 14 seconds: 4 in, 4 held and 6
 * out.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { openWriting } from '@/data/test-writing';
import { realTimers } from '@/platform/time';
import { createExercise } from './exercise';
import { createBreathingService } from './service';
import { plannedCycles, snapshot, startTimer } from './timer';

// The function returned here is run by Vitest after each test and puts the real timers back.
beforeEach(() => {
  vi.useFakeTimers();
  return () => void vi.useRealTimers();
});

/**
 * Builds an exercise on a test store and a mocked device. Both the timers and the monotonic clock,
 * Date.now, are faked by Vitest, so advancing the time moves them together.
 */
const open = (wantsHaptics = true) => {
  const phone = openWriting('2026-06-01T08:00:00.000Z');
  const device = { setKeepAwake: vi.fn(), phaseTick: vi.fn() };
  const service = createBreathingService({ ...phone, device, monotonic: Date.now });
  return {
    ...phone,
    ...createExercise({ service, timers: realTimers, wantsHaptics: () => wantsHaptics }),
    device,
    cycles: () => service.listSessions().map(({ completedCycles }) => completedCycles),
  };
};

// Minutes are limited and rounded before they become breaths: 0 counts as 1, 99 as 10, 2.5 as 3,
// and NaN falls back to 3. Three minutes are 180 / 14 = 12.86 breaths, hence 13.
it('plans whole cycles', () => {
  expect([0, 2, 2.5, 99, Number.NaN].map(plannedCycles)).toEqual([4, 9, 13, 43, 13]);
});

// Seconds left are rounded up, so 3999 ms still shows 1. A time before the start counts as the
// start, and one past the end stays in the last exhale of the 13th breath, whose index is 12.
it.each([
  [-5, 'inhale', 4, 0],
  [3999, 'inhale', 1, 0],
  [4000, 'hold', 4, 0],
  [10_000, 'exhale', 4, 0],
  [14_000, 'inhale', 4, 1],
  [999_999, 'exhale', 0, 12],
])('is after %s ms in the %s, with %s seconds of it left', (ms, phase, phaseSecondsLeft, cycle) => {
  expect(snapshot(startTimer(0, 3), ms)).toMatchObject({
    breath: { phase },
    phaseSecondsLeft,
    cycle,
  });
});

// A finish before the start, a second finish and a start after the end must all change nothing. A
// run without a whole breath is still stored, with 0, but counts as no care action.
it.each([
  [14_500, 1],
  [13_900, 0],
])('saves a run that is done after %s ms once, with %s cycles', (ms, cycles) => {
  const run = open(false);
  run.finish();
  run.start(3);
  vi.advanceTimersByTime(ms);
  run.finish();
  run.finish();
  run.start(3);
  expect([run.cycles(), run.view.getState().stage]).toEqual([[cycles], 'finished']);
  expect(run.careActions).toHaveBeenCalledTimes(cycles);
  expect(run.device.phaseTick).not.toHaveBeenCalled();
});

// At 13 seconds no breath is whole, so nothing is stored. At 43 seconds 3 are, and at 57 seconds
// 4; the same session is updated, so the list keeps one entry and the care action is counted once.
it('keeps the breaths of a run that is put away for good, and counts one that goes on once', () => {
  const run = open();
  run.start(3);
  vi.advanceTimersByTime(13_000);
  run.putAway();
  expect(run.cycles()).toEqual([]);
  run.resume();
  vi.advanceTimersByTime(30_000);
  run.putAway();
  expect([run.cycles(), run.view.getState().stage]).toEqual([[3], 'paused']);
  run.resume();
  vi.advanceTimersByTime(14_000);
  run.finish();
  run.putAway();
  expect(run.cycles()).toEqual([4]);
  expect(run.careActions).toHaveBeenCalledOnce();
});

// Thirteen breaths last 182 seconds, not 180, which leaves 177 after the first five. The minute
// spent in the pause must not count.
it('stands still in a pause, ticks at each phase, and ends by itself', () => {
  const { start, pause, resume, view, anchor, device, cycles } = open();
  const shown = vi.fn();
  view.subscribe(shown);
  start(3);
  vi.advanceTimersByTime(5000);
  expect(shown).toHaveBeenCalledTimes(6);
  pause();
  vi.advanceTimersByTime(60_000);
  expect(view.getState()).toMatchObject({ stage: 'paused', remainingSeconds: 177 });
  expect(anchor.getState()).toEqual({ elapsedMs: 5000, running: false });
  expect(device.setKeepAwake).toHaveBeenLastCalledWith(false);
  resume();
  expect(device.setKeepAwake).toHaveBeenLastCalledWith(true);
  vi.advanceTimersByTime(177_000);
  expect([cycles(), view.getState().stage, vi.getTimerCount()]).toEqual([[13], 'finished', 0]);
  expect(device.phaseTick).toHaveBeenCalledTimes(13 * 3 + 1);
  expect(device.setKeepAwake).toHaveBeenLastCalledWith(false);
});
