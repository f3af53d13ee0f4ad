/*
 * Derives from a rig the lengths, points and signs that let one clip fit differently built
 * animals. rigMetrics is the way in: it returns the stored result for a rig or has measure work it
 * out from the parts' pivots, their silhouette boxes and the anchors. Missing arms, legs, eyes or
 * tails get fallbacks, while a missing body or head throws.
 */
import type { Point } from '../display-list';
import {
  type Box,
  boxCentre,
  boxHeight,
  boxWidth,
  EMPTY_BOX,
  isEmptyBox,
  partBox,
  unionBox,
} from './boxes';
import { type CompanionRig, partFor, type RigPart, type Side, type ViewBox } from './format';

/** The measurements by which one clip fits every animal. */
export type RigMetrics = Readonly<{
  /**
   * From the head's pivot down to the body's; with pivots at y 330 and 474 it is 144.
   */
  torsoHeight: number;
  sparkleCount: number;
  ground: Point;
  viewBox: ViewBox;
  shoulder: Readonly<Record<Side, Point>>;
  hold: Readonly<Record<Side, Point>>;
  mouth: Point;
  headTop: Point;
  neck: Point;
  eyes: Readonly<Record<Side, Point>>;
  headBox: Box;
  /** The whole silhouette. */
  bodyBox: Box;
  /** 1 when the right paw lies right of the ground point; it mirrors the turns of a clip. */
  side: 1 | -1;
  /** How far the figure may rise when it stands up. */
  standLift: number;
  propScale: number;
  pawWidth: number;
  /** How far a raised arm moves outward to clear the head. */
  armClear: number;
  /** The sign that makes a positive angle lift the tail. */
  tailUp: 1 | -1;
}>;

/**
 * Results are kept by the identity of the rig object, so a rig must not be changed after its first
 * measurement, and a copy is measured afresh. When measure throws, nothing is stored.
 */
export const rigMetrics = (rig: CompanionRig): RigMetrics => {
  const metrics = known.get(rig) ?? measure(rig);
  known.set(rig, metrics);
  return metrics;
};

/**
 * Weak keys let a rig that is no longer used be collected together with its metrics.
 */
const known = new WeakMap<CompanionRig, RigMetrics>();

/**
 * The paw width at which propScale is 1, also taken when no arm can be measured. A paw of 36 would
 * give 0.5, which is raised to the lower limit of 0.6.
 */
const USUAL_PAW = 72;

const measure = (rig: CompanionRig): RigMetrics => {
  const { parts, ground, viewBox, anchors } = rig;
  const [body, head] = [partFor(rig, 'body'), partFor(rig, 'head')];
  if (!body || !head) throw new Error(`Rig ${rig.id} needs a body and a head`);
  const arm = partFor(rig, 'arm', 'right');
  // Positive angles turn clockwise, which lowers a tail lying to the right of its pivot, so tailUp
  // is -1 there. Without a tail it is 1.
  const tail = partFor(rig, 'tail');
  const headBox = headBoxOf(parts, head.pivot);
  const legTops = parts.filter(({ role }) => role === 'leg').map(({ pivot }) => pivot.y);
  // Limits standLift together with the torso: legs from 432 to a floor at 474 give 42, and 0.8 of
  // that, 33.6, is less than 0.3 of a torso of 144. No legs means no lift.
  const legHeight = legTops.length > 0 ? ground.y - Math.min(...legTops) : 0;
  const torsoHeight = body.pivot.y - head.pivot.y;
  const pawWidth = pawOf(arm);
  // Sets armClear: with a head 200 wide and an arm 60 from its centre, (95 - 60) * 0.8 = 28. An
  // arm 95 or further out needs no clearance.
  const armOffset = arm ? Math.abs(arm.pivot.x - boxCentre(headBox).x) : 0;
  const shoulder = (side: Side) => partFor(rig, 'arm', side)?.pivot ?? anchors.hold[side];
  // Without any eye the head takes its place, and as its kind is not 'eye', its pivot is used.
  const eye = (side: Side) => {
    const part = partFor(rig, 'eye', side) ?? head;
    return part.kind === 'eye' ? { x: part.eye.cx, y: part.eye.cy } : part.pivot;
  };
  return {
    torsoHeight,
    sparkleCount: anchors.sparkles.length,
    ground,
    viewBox,
    shoulder: { left: shoulder('left'), right: shoulder('right') },
    hold: anchors.hold,
    mouth: anchors.mouth,
    headTop: anchors.headTop,
    neck: anchors.neck,
    eyes: { left: eye('left'), right: eye('right') },
    headBox,
    bodyBox: unionBox(headBox, silhouetteBox(parts.filter(({ kind }) => kind === 'shapes'))),
    side: anchors.hold.right.x >= ground.x ? 1 : -1,
    standLift: Math.max(0, Math.min(0.8 * legHeight, 0.3 * Math.abs(torsoHeight))),
    propScale: Math.min(1.5, Math.max(0.6, pawWidth / USUAL_PAW)),
    pawWidth,
    armClear: Math.max(0, (boxWidth(headBox) / 2) * 0.95 - armOffset) * 0.8,
    tailUp: tail && boxCentre(partBox(tail, true)).x > tail.pivot.x ? -1 : 1,
  };
};

/**
 * Starting from EMPTY_BOX lets a list without parts reduce to an empty box instead of throwing.
 */
const silhouetteBox = (parts: readonly RigPart[]): Box =>
  parts.map((part) => partBox(part, true)).reduce(unionBox, EMPTY_BOX);

/**
 * A head without a silhouette gets a box of 200 by 200 standing on its pivot, so that later widths
 * and centres stay finite.
 */
const headBoxOf = (parts: readonly RigPart[], { x, y }: Point): Box => {
  const box = silhouetteBox(parts.filter(({ role }) => role === 'head'));
  return isEmptyBox(box) ? { x0: x - 100, y0: y - 200, x1: x + 100, y1: y } : box;
};

/**
 * Takes the shorter side of the arm's box, so a hanging arm and one held out sideways both give
 * the thickness, not the length.
 */
const pawOf = (arm: RigPart | undefined): number => {
  const box = arm ? partBox(arm, true) : EMPTY_BOX;
  const paw = Math.min(boxWidth(box), boxHeight(box));
  return Number.isFinite(paw) && paw > 0 ? paw : USUAL_PAW;
};
