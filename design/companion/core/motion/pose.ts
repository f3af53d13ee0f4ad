import {
  CALM_FACE,
  type FaceState,
  IDENTITY,
  NO_EXTRAS,
  type PartTransform,
  type PoseExtras,
  transform,
} from '../display-list';
import type { RigPersonality } from '../rigs/format';
import type { RigMetrics } from '../rigs/metrics';
import { type Curve, followCurve } from './springs';

/** One floating Z, placed from the rig's anchor as the head carries it. */
export type ZzzMark = Readonly<{
  dx: number;
  dy: number;
  size: number;
  alpha: number;
  rot: number;
}>;

/** `anchor` is an index into the rig's sparkle points. */
export type SparkleMark = Readonly<{ anchor: number; scale: number; alpha: number; rot: number }>;

/** One frame of the companion. */
export type CompanionPose = PoseExtras &
  Readonly<{
    /** The whole figure, about the rig's ground point. */
    root: PartTransform;
    /** A channel that is absent stays at rest. */
    channels: Readonly<Record<string, PartTransform>>;
    face: FaceState;
    zzz: readonly ZzzMark[];
    sparkles: readonly SparkleMark[];
    shadow: number;
  }>;

export type Move = Partial<PartTransform>;

/** What a clip says about one moment; breathing and the swing of the ears are added to it. */
export type PoseSketch = Pick<CompanionPose, 'face'> &
  Partial<Pick<CompanionPose, 'zzz' | 'sparkles' | 'shadow' | keyof PoseExtras>> &
  Partial<Record<'root' | 'body' | 'head' | 'armL' | 'armR' | 'legL' | 'legR', Move>> &
  Partial<Record<'tail' | 'ears' | 'breath', number>>;

/** Does the costly work once for a rig, and gives what there is at each time from 0 to 1. */
export type Prepare<Frame> = (
  personality: RigPersonality,
  metrics: RigMetrics,
  durationMs: number,
) => (t: number) => Frame;

export const assemble = (
  p: RigPersonality,
  m: RigMetrics,
  sketch: PoseSketch,
  earSwing: number,
): CompanionPose => {
  const { breath = 0, ears = 0, tail = 0 } = sketch;
  const lift = breathLift(p, m) * breath;
  const chest = p.breathDepth * breath;
  return {
    root: transform(sketch.root ?? {}),
    channels: {
      body: plus({ sx: 1 - 0.35 * chest, sy: 1 + chest }, sketch.body),
      head: plus({ dy: -lift }, sketch.head),
      'ear.left': transform({ rot: z0(-(earSwing + ears)) }),
      'ear.right': transform({ rot: z0(earSwing + ears) }),
      'arm.left': plus({ dy: -0.55 * lift, rot: -1.5 * breath }, sketch.armL),
      'arm.right': plus({ dy: -0.55 * lift, rot: 1.5 * breath }, sketch.armR),
      'leg.left': plus(sketch.legL),
      'leg.right': plus(sketch.legR),
      tail: transform({ rot: tailSwish(p, m, tail) }),
    },
    face: sketch.face,
    zzz: sketch.zzz ?? [],
    sparkles: sketch.sparkles ?? [],
    shadow: sketch.shadow ?? 1 - 0.03 * breath,
    props: sketch.props ?? NO_EXTRAS.props,
    puff: sketch.puff ?? NO_EXTRAS.puff,
    front: sketch.front ?? NO_EXTRAS.front,
  };
};

/** Turns sketches into poses whose ears trail the head and settle when it rests. */
export const animate =
  (loop: boolean, build: Prepare<PoseSketch>): Prepare<CompanionPose> =>
  (p, m, durationMs) => {
    const sketchAt = build(p, m, durationMs);
    const head = (t: number) => {
      const { root, body, head, breath = 0 } = sketchAt(t);
      return plus(root, body, head, { dy: -breathLift(p, m) * breath });
    };
    const heightLag = springLag(p, durationMs, loop, (t) => head(t).dy);
    const turnLag = springLag(p, durationMs, loop, (t) => head(t).rot);
    return (t) => assemble(p, m, sketchAt(t), heightLag(t) * p.earFollow + turnLag(t) * 0.9);
  };

/** By how much the animal's spring is behind a curve. */
export const springLag = (
  p: RigPersonality,
  durationMs: number,
  loop: boolean,
  target: Curve,
): Curve => {
  const followed = followCurve(target, durationMs, p.springFrequency, p.springDamping, loop);
  return (t) => followed(t) - target(t);
};

/** How far the head rises with an everyday breath. */
export const breathLift = (p: RigPersonality, m: RigMetrics): number =>
  p.breathDepth * m.torsoHeight;

/** Squared, so that the tail only ever rises from its rest. */
export const tailSwish = (p: RigPersonality, m: RigMetrics, swish: number): number =>
  z0(m.tailUp * p.tailWag * swish * swish);

/** Offsets and angles are added, scales multiplied. */
export const plus = (...moves: readonly (Move | undefined)[]): PartTransform =>
  moves.reduce(compose, IDENTITY);

export const compose = (base: PartTransform, move: Move | undefined): PartTransform =>
  move
    ? {
        dx: base.dx + (move.dx ?? 0),
        dy: base.dy + (move.dy ?? 0),
        rot: base.rot + (move.rot ?? 0),
        sx: base.sx * (move.sx ?? 1),
        sy: base.sy * (move.sy ?? 1),
      }
    : base;

export const face = (changes: Partial<FaceState>): FaceState => ({ ...CALM_FACE, ...changes });

/** Turns a negative zero into zero. */
const z0 = (value: number): number => value + 0;
