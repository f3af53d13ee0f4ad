// The small movements from which the clips are put together.
import {
  applyPoint,
  multiply,
  type PartTransform,
  type Point,
  rotated,
  translated,
} from '../display-list';
import type { Side } from '../rigs/format';
import type { RigMetrics } from '../rigs/metrics';
import { easeInCubic, easeInOutSine, easeOutCubic, lerp, segment, wrap01 } from './easing';
import type { SparkleMark, ZzzMark } from './pose';

export type ArmMove = Pick<PartTransform, 'rot' | 'dx' | 'dy'>;

/** From 0 at a to 1 at b. */
export const rise = (t: number, a: number, b: number): number => easeInOutSine(segment(t, a, b));

/** Up and down again between a and b. */
export const hump = (t: number, a: number, b: number): number =>
  Math.sin(Math.PI * segment(t, a, b)) ** 2;

/** Up from a to b, and down from c to d. */
export const plateau = (t: number, a: number, b: number, c: number, d: number): number =>
  rise(t, a, b) * (1 - rise(t, c, d));

/** A sine that swings there and back that many times while t goes from 0 to 1. */
export const swings = (count: number, t: number): number => Math.sin(2 * Math.PI * count * t);

/** The height of a jump that leaves the ground at a and lands at b, from 0 to 1. */
export const hop = (t: number, a: number, b: number): number => {
  const u = segment(t, a, b);
  return 4 * u * (1 - u);
};

export const BLINK = { closeMs: 70, holdMs: 40, openMs: 150 } as const;

export const BLINK_MS = BLINK.closeMs + BLINK.holdMs + BLINK.openMs;

/** How open the eyes are, that long after a blink began. */
export const blinkOpen = (ms: number): number =>
  ms < BLINK.closeMs
    ? 1 - easeInCubic(ms / BLINK.closeMs)
    : easeOutCubic((ms - BLINK.closeMs - BLINK.holdMs) / BLINK.openMs);

export const blinksAt = (ms: number, starts: readonly number[]): number =>
  Math.min(1, ...starts.map((start) => blinkOpen(ms - start)));

/** A high arm also moves outward to clear the head, as far as the picture has room. */
export const raiseArm = (m: RigMetrics, side: Side, degrees: number): ArmMove => {
  const sign = side === 'left' ? m.side : -m.side;
  const clear = m.armClear * rise(Math.abs(degrees), 40, 140);
  const rot = sign * degrees;
  const pawX = rotateAbout(m.hold[side], m.shoulder[side], rot).x;
  const lowest = m.viewBox.x + m.pawWidth / 2;
  const highest = m.viewBox.x + m.viewBox.size - m.pawWidth / 2;
  return {
    rot,
    dx: Math.min(highest - pawX, Math.max(lowest - pawX, -sign * clear)),
    dy: -0.25 * clear,
  };
};

/** Points the paw at the target, and moves the arm by at most 40 % of its length to get there. */
export const reach = (shoulder: Point, hold: Point, target: Point): ArmMove => {
  const [arm, aim] = [polar(shoulder, hold), polar(shoulder, target)];
  const turn = ((aim.angle - arm.angle) * 180) / Math.PI;
  const stretch = Math.min(0.4 * arm.length, Math.max(-0.4 * arm.length, aim.length - arm.length));
  return {
    rot: turn - 360 * Math.ceil((turn - 180) / 360),
    dx: stretch * Math.cos(aim.angle),
    dy: stretch * Math.sin(aim.angle),
  };
};

export const scaleT = ({ rot, dx, dy }: ArmMove, k: number): ArmMove => ({
  rot: rot * k,
  dx: dx * k,
  dy: dy * k,
});

export const rotateAbout = (point: Point, { x, y }: Point, degrees: number): Point =>
  applyPoint(multiply(translated(x, y), rotated(degrees), translated(-x, -y)), point);

/** Sparkles that pop one after the other; `sizeAt` gives a sparkle's scale over its life. */
export const sparkleBurst = (
  t: number,
  count: number,
  start: number,
  stagger: number,
  length: number,
  sizeAt = (u: number) => easeOutCubic(segment(u, 0, 0.35)) * (1.15 - 0.3 * u),
): SparkleMark[] =>
  Array.from({ length: count }, (_, anchor) => {
    const from = start + anchor * stagger;
    const u = segment(t, from, from + length);
    const alpha = t < from || t >= from + length ? 0 : 1 - segment(u, 0.6, 1);
    return { anchor, scale: sizeAt(u), alpha, rot: 45 * u };
  }).filter(({ alpha, scale }) => alpha > 0 && scale > 0);

/** Three letters that rise, drift and fade. */
export const zzzAt = (phase: number, opacity: number): ZzzMark[] =>
  [0, 1, 2]
    .map((index) => {
      const u = wrap01(phase + 0.12 + index / 3);
      return {
        dx: 32 * u + 5 * swings(1, u),
        dy: -84 * u,
        size: lerp(0.55, 1, easeOutCubic(u)),
        alpha: opacity * Math.min(segment(u, 0, 0.15), 1 - segment(u, 0.7, 1)),
        rot: -12 + 10 * Math.sin(Math.PI * u),
      };
    })
    .filter(({ alpha }) => alpha > 0);

const polar = (from: Point, to: Point) => ({
  length: Math.hypot(to.x - from.x, to.y - from.y),
  angle: Math.atan2(to.y - from.y, to.x - from.x),
});
