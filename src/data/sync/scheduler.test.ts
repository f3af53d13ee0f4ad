import { describe, expect, it } from 'vitest';
import { ApiError } from '@/data/http';
import { backoffDelay, createSyncScheduler, type SyncStatus } from '.';

/** A scheduler whose time and runs a test moves by hand. */
const start = ({ enabled = true, random = 0.5 } = {}) => {
  let now = 0;
  const timers = new Map<number, { at: number; callback: () => void }>();
  let handles = 0;
  const runs: { succeed: () => void; fail: (error: unknown) => void }[] = [];
  const statuses: SyncStatus[] = [];
  const state = { enabled };
  const scheduler = createSyncScheduler({
    run: () =>
      new Promise<void>((resolve, reject) => {
        runs.push({ succeed: resolve, fail: reject });
      }),
    isEnabled: () => state.enabled,
    now: () => new Date(now),
    random: () => random,
    onStatus: (status) => statuses.push(status),
    timers: {
      set: (callback, delay) => {
        handles += 1;
        timers.set(handles, { at: now + delay, callback });
        return handles;
      },
      clear: (handle) => timers.delete(handle as number),
    },
  });
  const settle = () => new Promise((resolve) => setImmediate(resolve));
  return {
    ...scheduler,
    state,
    runs,
    timers,
    last: () => statuses.at(-1),
    pass: async (ms: number) => {
      now += ms;
      for (const [handle, { at, callback }] of [...timers]) {
        if (at <= now) {
          timers.delete(handle);
          callback();
        }
      }
      await settle();
    },
    end: async (error?: unknown) => {
      const run = runs.at(-1);
      if (error) run?.fail(error);
      else run?.succeed();
      await settle();
    },
  };
};

const offline = new ApiError('errors.network', null);

describe('the sync scheduler', () => {
  it('waits for the end of a burst of writes', async () => {
    const { request, pass, runs } = start();
    for (const _ of [1, 2, 3]) {
      await request('local_change');
      await pass(1000);
    }
    expect(runs).toHaveLength(0);
    await pass(500);
    expect(runs).toHaveLength(1);
  });

  it('runs once more, and only once, for all that is asked during a run', async () => {
    const { request, runs, end, last } = start();
    void request('sign_in');
    const follow = request('foreground');
    expect(request('foreground')).toBe(follow);
    await end();
    expect(runs).toHaveLength(2);
    expect(last()).toEqual({ state: 'syncing', lastSyncedAt: '1970-01-01T00:00:00.000Z' });
    await end();
    await follow;
    expect(runs).toHaveLength(2);
  });

  it('tries again by itself only when that may help', async () => {
    const { request, runs, end, pass, last, timers } = start();
    void request('foreground');
    await end(offline);
    expect(last()).toMatchObject({ state: 'error', error: 'errors.network', retryInMs: 1500 });
    await pass(1500);
    await end(new Error('sync.push_incomplete'));
    expect(last()).toMatchObject({ error: 'sync.failed', retryInMs: 3000 });
    void request('foreground');
    expect(runs).toHaveLength(3);
    expect(timers.size).toBe(0);
    await end();
    void request('foreground');
    await end(offline);
    expect(last()).toMatchObject({ retryInMs: 1500 });
    void request('foreground');
    await end(new ApiError('auth.failed', 401));
    expect(last()).toMatchObject({ error: 'auth.failed', retryInMs: null });
    expect(timers.size).toBe(0);
  });

  it('does nothing for nobody', async () => {
    const { request, pass, runs, last } = start({ enabled: false });
    await request('foreground');
    await request('local_change');
    await pass(1500);
    expect([runs.length, last()]).toEqual([0, undefined]);
  });

  it('says nothing of a run whose account has gone meanwhile', async () => {
    const { request, reset, state, runs, end, last, timers } = start();
    void request('foreground');
    void request('foreground');
    state.enabled = false;
    reset();
    await end(offline);
    expect(last()).toEqual({ state: 'idle', lastSyncedAt: null });
    expect([runs.length, timers.size]).toEqual([1, 0]);
  });

  it('leaves no timer behind when it is disposed during a run', async () => {
    const { request, dispose, runs, end, timers, last } = start();
    void request('foreground');
    void request('local_change');
    dispose();
    await end(offline);
    await request('foreground');
    await request('local_change');
    expect(last()).toMatchObject({ state: 'error', retryInMs: null });
    expect([runs.length, timers.size]).toEqual([1, 0]);
  });

  it.each([
    [1, 0, 1000],
    [1, 0.999999, 2000],
    [3, 0, 4000],
    [9, 0, 150_000],
    [60, 0.999999, 300_000],
  ])('after %i failures waits by %d', (failures, random, delay) => {
    expect(backoffDelay(failures, () => random, 2000, 300_000)).toBe(delay);
  });
});
