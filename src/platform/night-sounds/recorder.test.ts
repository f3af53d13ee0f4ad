import { beforeEach, expect, it, vi } from 'vitest';
import { realTimers, systemClock } from '../time';
import type { NightRecord } from './night';
import { createNightSoundsDevice, START_WAIT_MS } from './recorder';
import type { MicrophoneListener, NightKey, OpenMicrophone } from './types';

const START = Date.parse('2026-06-01T21:00:00Z');

beforeEach(() => {
  vi.useFakeTimers({ now: START, toFake: ['Date', 'setTimeout', 'clearTimeout'] });
  return () => void vi.useRealTimers();
});

const open = () => {
  const stored = new Map<NightKey, string>();
  const release = vi.fn();
  const setKeepAwake = vi.fn();
  const openMicrophone = vi.fn<OpenMicrophone>(async () => release);
  const recorder = createNightSoundsDevice({
    openMicrophone,
    setKeepAwake,
    clock: systemClock,
    timers: realTimers,
    storage: {
      keys: (prefix) => [...stored.keys()].filter((key) => key.startsWith(prefix)),
      get: (key) => stored.get(key) ?? null,
      set: (key, text) => stored.set(key, text),
      remove: (key) => stored.delete(key),
    },
  });
  const microphone = () => openMicrophone.mock.lastCall?.[0] as MicrophoneListener;
  const level = (db: number | null) => microphone().onLevel({ at: Date.now(), db });
  const ask = async () => {
    const outcome = recorder.start();
    await vi.dynamicImportSettled();
    return { outcome };
  };
  return {
    recorder,
    stored,
    release,
    setKeepAwake,
    openMicrophone,
    microphone,
    ask,
    start: async (db: number | null = -60) => {
      const { outcome } = await ask();
      level(db);
      expect(await outcome).toBe('started');
    },
    hear: (seconds: number, db: number | null = -60, everyMs = 100) => {
      for (let passed = 0; passed < seconds * 1000; passed += everyMs) {
        vi.advanceTimersByTime(everyMs);
        level(db);
      }
    },
    /** Each as its seconds heard, interruptions and sounds. */
    nights: async () =>
      (JSON.parse(await recorder.nights()) as NightRecord[]).map((night) => [
        (night.endedAt - night.startedAt) / 1000,
        night.interruptions,
        night.sounds.length,
      ]),
    expectStopped: async (heardNothing = false) => {
      expect(await recorder.status()).toEqual({ running: false, startedAt: null, heardNothing });
      expect(release).toHaveBeenCalledOnce();
      expect([setKeepAwake.mock.lastCall, vi.getTimerCount()]).toEqual([[false], 0]);
    },
  };
};

type Phone = ReturnType<typeof open>;

it('writes the night every minute, and counts a short gap as an interruption', async () => {
  const { recorder, start, hear, nights, expectStopped } = open();
  await start();
  expect(await recorder.start()).toBe('started');
  hear(50);
  hear(2, -30);
  hear(38);
  expect(await nights()).toEqual([[60, 0, 1]]);
  hear(60, null);
  hear(5);
  await recorder.stop();
  expect(await nights()).toEqual([[155, 1, 1]]);
  await expectStopped();
});

it.each<[string, (phone: Phone) => unknown]>([
  ['pure silence', ({ hear }) => hear(61, null)],
  ['missing levels', () => vi.advanceTimersByTime(63_000)],
  ['a phone that slept', () => vi.setSystemTime(START + 3_600_000)],
  ['a microphone that is gone', ({ microphone }) => microphone().onEnded()],
])('ends at the last moment heard after %s', async (_name, happen) => {
  const phone = open();
  await phone.start();
  phone.hear(10);
  const told = vi.fn();
  phone.recorder.subscribe(told);
  happen(phone);
  phone.hear(1);
  expect(await phone.nights()).toEqual([[10, 0, 0]]);
  expect(told).toHaveBeenCalled();
  await phone.expectStopped();
});

it('stops after 14 hours, also when the clock is set back meanwhile', async () => {
  const { start, hear, nights, expectStopped } = open();
  await start();
  hear(10);
  vi.setSystemTime(START - 3_600_000);
  hear(14.5 * 3600, -60, 500);
  expect(await nights()).toEqual([[14 * 3600, 0, 0]]);
  await expectStopped();
});

it('keeps no night of which nothing was heard', async () => {
  const { start, hear, nights, expectStopped } = open();
  await start(null);
  hear(61, null);
  expect(await nights()).toEqual([]);
  await expectStopped(true);
});

it.each<[string, (phone: Phone) => unknown]>([
  ['forgotten', ({ recorder }) => recorder.forget(String(START))],
  ['erased', ({ recorder, stored }) => [stored.clear(), recorder.dropIfErased()]],
])('does not write a running night again that was %s', async (_name, happen) => {
  const phone = open();
  await phone.start();
  phone.recorder.dropIfErased();
  phone.hear(70);
  expect(await phone.nights()).toHaveLength(1);
  await happen(phone);
  phone.hear(70);
  expect(await phone.nights()).toEqual([]);
  await phone.expectStopped();
});

it('keeps the newest 14 nights, and lists them beside an unreadable one', async () => {
  const { recorder, stored, start, hear, nights } = open();
  for (let seconds = 1; seconds <= 16; seconds += 1) {
    await start();
    hear(seconds);
    await recorder.stop();
  }
  stored.set('sleep.night_sounds.1', '{"id":');
  const lengths = (await nights()).map(([seconds]) => seconds);
  expect([lengths.length, lengths[0], lengths.at(-1)]).toEqual([14, 3, 16]);
});

it('says why it could not start, and lets go of a microphone that gives nothing', async () => {
  const { recorder, openMicrophone, ask, expectStopped } = open();
  openMicrophone.mockResolvedValueOnce('denied').mockRejectedValueOnce(new Error('busy'));
  expect([await recorder.start(), await recorder.start()]).toEqual(['denied', 'failed']);
  const { outcome } = await ask();
  vi.advanceTimersByTime(START_WAIT_MS);
  expect(await outcome).toBe('failed');
  await expectStopped();
});

it('keeps the screen awake from the press on, but not all night for a question without an answer', async () => {
  const { recorder, release, setKeepAwake, openMicrophone, microphone } = open();
  let allow = () => {};
  openMicrophone.mockReturnValue(new Promise((resolve) => (allow = () => resolve(release))));
  const isAwake = () => setKeepAwake.mock.lastCall?.[0];
  const outcome = recorder.start();
  expect(isAwake()).toBe(true);
  await vi.dynamicImportSettled();
  vi.advanceTimersByTime(61_000);
  expect(isAwake()).toBe(false);
  allow();
  await Promise.resolve();
  microphone().onLevel({ at: Date.now(), db: -60 });
  expect([await outcome, isAwake()]).toEqual(['started', true]);
});

it('lets go of a microphone that is granted after it was stopped', async () => {
  const { recorder, openMicrophone, release, ask, expectStopped } = open();
  openMicrophone.mockImplementation(async () => {
    await recorder.stop();
    return release;
  });
  await ask();
  await expectStopped();
});
