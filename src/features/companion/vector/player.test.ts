/*
 * Tests which clips a player shows, and what the bake caches keep and drop. `show` drives a player
 * on a clock of its own and names the visible clip by finding its picture among the baked ones, so
 * expectations read as lists of clips. Timers are faked, so background baking advances only when a
 * test says so.
 */
import { ANIMAL_THEMES, CLIP_IDS, type ClipId } from '@design/companion/core';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { CompanionMood } from '../moods';
import {
  bakeBreatheGuide,
  bakeClip,
  bakedClipCount,
  bakeInBackground,
  clearBakedCompanions,
  isBaked,
  type Look,
  roomPicture,
} from './bake';
import { guideFrameIndex, guideFramePhase } from './playback';
import { createPlayer, type PlayerInputs } from './player';

const PANDA: Look = { animal: 'panda', size: 220, room: 'light', accessory: null };

beforeEach(() => {
  vi.useFakeTimers();
  // Only a browser has paths, and nothing is painted here.
  const anything: object = new Proxy(function anything() {}, {
    // Every read, call and `new` gives the proxy back, so any chain of drawing calls goes through.
    // Its target is a plain function because an arrow function could not be constructed.
    get: () => anything,
    apply: () => anything,
    construct: () => anything,
  });
  vi.stubGlobal('Path2D', anything);
  vi.stubGlobal('DOMMatrix', anything);
});

afterEach(() => {
  // The caches belong to the module: variety clips left from one test would change what the next
  // player plays.
  clearBakedCompanions();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const show = (mood: CompanionMood) => {
  let inputs: PlayerInputs = { look: PANDA, mood, reactionKey: 0, reactionClip: 'happy' };
  let now = 5000;
  const player = createPlayer(inputs);
  // Asks `isBaked` first, since `bakeClip` would otherwise bake every clip it looks at. After a
  // change of look it finds nothing until the next tick.
  const clip = () =>
    CLIP_IDS.find(
      (id) =>
        isBaked(inputs.look, id) && bakeClip(inputs.look, id).pictures.includes(player.picture()),
    );
  return {
    player,
    clip,
    change: (changes: Partial<PlayerInputs>) => {
      inputs = { ...inputs, ...changes };
      player.update(inputs);
    },
    /** The clips that are seen during that time, in their order. */
    watch: (ms: number) => {
      const seen: (ClipId | undefined)[] = [];
      // Goes on from where the last call stopped, in steps of 50 ms. A clip that repeats is listed
      // once, so three 'idle' in a row read as one.
      for (const end = now + ms; now < end; now += 50) {
        player.tick(now);
        if (seen.length === 0 || seen.at(-1) !== clip()) seen.push(clip());
      }
      return seen;
    },
  };
};

describe('a moving companion', { timeout: 30_000 }, () => {
  it.each([
    ['idle', 'idle'],
    ['sleepy', 'sleep'],
    ['cozy', 'cozy'],
  ] as const)('that is %s is first seen in "%s", before any frame', (mood, first) => {
    const { clip, watch } = show(mood);
    expect([clip(), ...watch(100)]).toEqual([first, first]);
  });

  it('takes a new mood when its clip ends, and a new look at once', () => {
    const { watch, change } = show('idle');
    watch(1000);
    change({ mood: 'sleepy' });
    // The new mood's program is already queued, but it waits for the idle clip to end.
    expect(watch(4600)).toEqual(['idle']);
    expect(watch(4000)).toEqual(['nap', 'sleep']);
    change({ look: { ...PANDA, room: 'dark' } });
    expect(watch(100)).toEqual(['sleep']);
  });

  it('wakes for a tap and goes back to sleep', () => {
    const { watch, change } = show('sleepy');
    watch(500);
    // A new clip without a new key is no reaction.
    change({ reactionClip: 'tap_wiggle' });
    expect(watch(500)).toEqual(['sleep']);
    change({ reactionKey: 1 });
    expect(watch(20_000)).toEqual(['wake_up', 'tap_wiggle', 'idle', 'nap', 'sleep']);
  });

  it('does more once that is baked, and sits down for a tap while it walks', () => {
    const { player, watch, change } = show('idle');
    watch(100);
    player.bakeAhead([]);
    // Runs every bake step and then the callback that brings the variety in.
    vi.runAllTimers();
    expect(watch(83_500)).toEqual([
      'idle',
      'stretch',
      'idle',
      'wave',
      'idle',
      'yawn',
      'idle',
      'stand_up',
      'walk',
    ]);
    // Walking leaves the animal standing, so the reaction's intro begins with 'sit'.
    change({ reactionKey: 1, reactionClip: 'tap_giggle' });
    expect(watch(4000)).toEqual(['sit', 'tap_giggle', 'idle']);
  });

  it('loses no tap that comes just as the baking ends', () => {
    const { player, watch, change } = show('idle');
    watch(100);
    player.bakeAhead([]);
    // No tick has picked the tap up when baking ends, so the variety has to wait until the
    // reaction is playing.
    change({ reactionKey: 1, reactionClip: 'tap_peek' });
    vi.runAllTimers();
    expect(watch(21_000)).toEqual(['tap_peek', 'idle', 'stretch']);
  });
});

describe('baked pictures', () => {
  it('are kept for one animal and one accessory at a time', () => {
    const room = () => roomPicture('panda', ANIMAL_THEMES.panda.light, 'day', 220, [{ id: 'rug' }]);
    const [wiggle, before] = [bakeClip(PANDA, 'tap_wiggle'), room()];
    expect(wiggle.pictures).toHaveLength(73);
    // Another size has its own key and pushes nothing out.
    bakeClip({ ...PANDA, size: 96 }, 'walk');
    expect(bakeClip(PANDA, 'tap_wiggle')).toBe(wiggle);
    // 49 pictures of breathing in and 40 of holding. The new accessory clears the clips, but not
    // the rooms.
    expect(bakeBreatheGuide({ ...PANDA, accessory: 'scarf' })).toHaveLength(89);
    expect(bakedClipCount()).toBe(0);
    expect(room()).toBe(before);
    bakeClip({ ...PANDA, animal: 'fox' }, 'walk');
    expect([bakedClipCount('panda'), bakedClipCount('fox')]).toEqual([0, 1]);
    expect(room()).not.toBe(before);
  });

  it('are made one clip a step, until that is called off', () => {
    const onDone = vi.fn();
    const cancel = bakeInBackground(PANDA, ['walk', 'sit', 'blink'], onDone);
    // Two steps of 32 ms: 'walk' and 'sit' are baked, 'blink' is not.
    vi.advanceTimersByTime(64);
    cancel();
    vi.runAllTimers();
    expect(bakedClipCount()).toBe(2);
    expect(onDone).not.toHaveBeenCalled();
  });

  it('of the breath are found again by their moment', () => {
    const indexes = Array.from({ length: 89 }, (_, index) => index);
    expect(indexes.map((index) => guideFrameIndex(guideFramePhase(index)))).toEqual(indexes);
    // (1 - 0.25) * 48 = 36, a picture of breathing in.
    expect(guideFrameIndex({ phase: 'exhale', progress: 0.25 })).toBe(36);
    // Progress is clamped to 1 and the hold index to 39, so 49 + 39 = 88, the last picture.
    expect(guideFrameIndex({ phase: 'hold', progress: 1.7 })).toBe(88);
  });
});
