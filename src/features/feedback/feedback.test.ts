import { beforeEach, describe, expect, it, test } from 'vitest';
import { createFeedbackDevice } from './device';
import { createFeedback } from './plan';

describe('the player', () => {
  let calls: string[] = [];
  beforeEach(() => {
    calls = [];
  });
  const settings = { haptics: true, sound: false };
  const device = {
    haptic: (haptic: string) => {
      calls.push(haptic);
      throw new Error('no motor');
    },
    sound: (kind: string, animal: string) => {
      calls.push(`${kind} ${animal}`);
      throw new Error('no speaker');
    },
  };
  const feedback = createFeedback({ device, settings: () => settings });

  test.each([
    ['care', 'fox', { haptics: true, sound: false }, ['medium']],
    ['care', 'fox', { haptics: false, sound: false }, []],
    ['celebrate', 'fox', { haptics: false, sound: true }, ['celebrate fox']],
    ['tap', 'cat', { haptics: true, sound: true }, ['light', 'tap panda']],
    ['swap', null, { haptics: true, sound: true }, ['medium', 'swap panda']],
    ['celebrate', 'otter', { haptics: true, sound: false }, ['success']],
    ['wave', 'fox', { haptics: true, sound: true }, []],
  ])('plays "%s" of a %s with %o as %o', (kind, animal, wishes, expected) => {
    Object.assign(settings, wishes);
    feedback.play(kind, animal);
    expect(calls).toEqual(expected);
  });
});

describe('the device', () => {
  const createDevice = () => {
    const log: string[] = [];
    const loaded = new Map<string, (error?: unknown) => void>();
    const time = { now: 0 };
    const device = createFeedbackDevice({
      haptic: (pattern) => log.push(pattern),
      configureAudio: () => log.push('audio'),
      loadSound: (kind, animal, done) => {
        const name = `${kind}_${animal}`;
        if (name === 'swap_panda') throw new Error('sound asset not bundled');
        loaded.set(name, done);
        return {
          play: () => log.push(`play ${name}`),
          setVolume: (volume) => log.push(`${name} at ${volume}`),
          release: () => log.push(`release ${name}`),
        };
      },
      now: () => time.now,
    });
    return { device, log, loaded, time };
  };

  test.each([
    ['just in time', [0], 400, true],
    ['too late', [0], 401, false],
    ['soon after it was last asked for', [0, 300], 650, true],
  ])('plays a sound that is ready %s: %o, %i ms', (_when, asked, ready, isPlayed) => {
    const { device, log, loaded, time } = createDevice();
    for (time.now of asked) device.sound('care', 'panda');
    expect([...loaded.keys()]).toEqual(['tap_panda', 'care_panda', 'celebrate_panda']);
    time.now = ready;
    loaded.get('care_panda')?.(null);
    expect(log).toEqual(['audio', 'care_panda at 0.8', ...(isPlayed ? ['play care_panda'] : [])]);
    device.sound('care', 'panda');
    expect(log.at(-1)).toBe('play care_panda');
  });

  it('lets go of one animal for the next, also of sounds still on their way', () => {
    const { device, log, loaded } = createDevice();
    device.sound('tap', 'panda');
    loaded.get('tap_panda')?.();
    device.sound('celebrate', 'panda');
    device.sound('tap', 'fox');
    loaded.get('celebrate_panda')?.();
    loaded.get('care_panda')?.(new Error('broken'));
    loaded.get('tap_fox')?.();
    expect(log).toEqual([
      'audio',
      'tap_panda at 0.8',
      'play tap_panda',
      'release tap_panda',
      'release celebrate_panda',
      'tap_fox at 0.8',
      'play tap_fox',
    ]);
  });

  it('leaves only the missing and the broken sounds out', () => {
    const { device, log, loaded } = createDevice();
    device.sound('swap', 'panda');
    loaded.get('tap_panda')?.(new Error('broken'));
    loaded.get('care_panda')?.();
    for (const kind of ['swap', 'tap', 'care'] as const) device.sound(kind, 'panda');
    expect(log.filter((entry) => entry.startsWith('play'))).toEqual(['play care_panda']);
  });
});
