import type { Pose } from '@design/zizu';
import { clamp, smooth } from '@design/zizu/form/sdf';
import { bothSides, type Vec3 } from '@design/zizu/form/sides';
import { ACTS, type Act } from './acts';
import { blend } from './blend';
import { FACES, type FaceName } from './faces';
import { HELD, type Held } from './held';

const BLEND_MS = 340;

/** When he blinks, in each round of the clock that runs while he lives. */
const BLINKS_MS = [1900, 5200, 5560, 8800];
const BLINK_ROUND_MS = 11_000;
const BLINK_MS = 130;

/** Plays one act at a time, and goes over to the next from wherever the last one has left him. */
export const createBody = (first: Act) => {
  let act = first;
  let ms = 0;
  let age = 0;
  let from = { pose: first.at(0), face: first.faces[0]!, needsFeet: false };
  let blendMs = BLEND_MS;
  const held = Object.fromEntries(HELD.map((name) => [name, 0])) as Record<Held, number>;

  const isHolding = (name: Held) => act.holds?.includes(name) ?? false;
  const isBlinking = () =>
    BLINKS_MS.some((at) => age % BLINK_ROUND_MS >= at && age % BLINK_ROUND_MS < at + BLINK_MS);
  const faceName = (): FaceName =>
    blendMs < BLEND_MS / 3
      ? from.face
      : act.faces[Math.floor(((ms / act.loopMs) % 1) * act.faces.length)]!;

  const pose = (): Pose => {
    const to = act.at(ms);
    const share = smooth(0, BLEND_MS, blendMs);
    const between = blend(from.pose, to, share);
    // Feet that change their place, as when he sits down, are lifted on the way.
    const feet = bothSides((_, i): Vec3 => {
      const [out, up, forward] = between.feet[i];
      const way = Math.hypot(...[0, 2].map((n) => to.feet[i][n]! - from.pose.feet[i][n]!));
      return [out, up + Math.min(0.07, way * 0.6) * Math.sin(Math.PI * share), forward];
    });
    const face = FACES[faceName()];
    return { ...between, turn: 0, feet, face: face.lids > 0 && isBlinking() ? FACES.blink : face };
  };
  const isResting = () => act === ACTS.rest || act === ACTS.quiet;

  return {
    pose,
    /** How much of each thing is there, from 0 to 1. */
    held: (): Readonly<Record<Held, number>> => held,
    /** He sits or jumps, or has not yet got up. */
    needsFeet: () => act.needsFeet || (from.needsFeet && blendMs < BLEND_MS * 0.7),
    /** Whether stopping now would leave him in the middle of something. */
    isBusy: () => !isResting() || blendMs < BLEND_MS || isBlinking(),
    isResting,
    play: (next: Act) => {
      if (next === act) return;
      from = { pose: pose(), face: faceName(), needsFeet: act.needsFeet ?? false };
      act = next;
      ms = 0;
      blendMs = 0;
    },
    /** Shows the act at once, at a moment with open eyes. */
    settle: () => {
      ms = 0;
      age = 0;
      blendMs = BLEND_MS;
      for (const name of HELD) held[name] = Number(isHolding(name));
    },
    /** `tempo` slows what he does, not the way into it. */
    step: (elapsedMs: number, tempo: number) => {
      ms += elapsedMs * tempo;
      age += elapsedMs;
      blendMs += elapsedMs;
      for (const name of HELD) {
        // A thing comes when his paws are nearly there, and is gone before they part.
        const change = isHolding(name) ? Number(blendMs > BLEND_MS / 3) / 220 : -1 / 150;
        held[name] = clamp(held[name] + change * elapsedMs);
      }
    },
  };
};
