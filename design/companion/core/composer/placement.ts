// Where the things of a pose end up, in the rig's own units.
import {
  applyPoint,
  IDENTITY,
  IDENTITY_MATRIX,
  type Matrix3,
  multiply,
  type PartTransform,
  type Point,
  type PropPlacement,
  rotated,
  scaled,
  translated,
} from '../display-list';
import type { CompanionPose } from '../motion/pose';
import { boxCentre, boxHeight, boxWidth } from '../rigs/boxes';
import { type CompanionRig, channelOf, partFor, type RigPart } from '../rigs/format';
import { rigMetrics } from '../rigs/metrics';

/** The puff's radius, as a share of the figure's larger side. */
export const PUFF_RADIUS = 0.47;

/** A rig in a pose. Each part's matrices are worked out once. */
export type Figure = Readonly<{
  rig: CompanionRig;
  pose: CompanionPose;
  root: Matrix3;
  /** `rigid` leaves out the part's own squash, which is never passed on to what hangs from it. */
  matricesOf: (part: RigPart | undefined) => PartMatrices;
}>;

type PartMatrices = Readonly<{ world: Matrix3; rigid: Matrix3 }>;

export const figureOf = (rig: CompanionRig, pose: CompanionPose): Figure => {
  const known = new Map<RigPart, PartMatrices>();
  const resolve = (part: RigPart): PartMatrices => {
    const base = matricesOf(parentOf(rig, part)).rigid;
    const move = pose.channels[channelOf(part)];
    if (!move || move === IDENTITY) return { world: base, rigid: base };
    const world = multiply(base, localMatrix(move, part.pivot));
    if (move.sx === 1 && move.sy === 1) return { world, rigid: world };
    return { world, rigid: multiply(base, localMatrix({ ...move, sx: 1, sy: 1 }, part.pivot)) };
  };
  const matricesOf: Figure['matricesOf'] = (part) => {
    if (!part) return UNMOVED;
    const matrices = known.get(part) ?? resolve(part);
    known.set(part, matrices);
    return matrices;
  };
  return { rig, pose, root: localMatrix(pose.root, rig.ground), matricesOf };
};

export const parentOf = ({ parts }: CompanionRig, part: RigPart): RigPart | undefined =>
  parts.find(({ id }) => id === part.parent);

/** The letters of sleep, each kept inside the picture. */
export const placedLetters = ({ rig, pose, root, matricesOf }: Figure) => {
  const { viewBox, anchors } = rig;
  const from = applyPoint(multiply(root, matricesOf(partFor(rig, 'head')).world), anchors.zzz);
  return pose.zzz.map((mark) => {
    const extent = 26 * mark.size;
    const inside = (value: number, low: number) =>
      Math.min(low + viewBox.size - extent, Math.max(low + extent, value));
    return {
      mark,
      x: inside(from.x + mark.dx, viewBox.x),
      y: inside(from.y + mark.dy, viewBox.y),
      extent,
    };
  });
};

export const anchorPoint = (
  { rig, root, matricesOf }: Figure,
  anchor: PropPlacement['anchor'],
): Point => {
  const carried = (point: Point, part: RigPart | undefined) =>
    applyPoint(root, applyPoint(matricesOf(part).rigid, point));
  switch (anchor) {
    case 'stage':
      return rig.ground;
    case 'hold.left':
      return carried(rig.anchors.hold.left, partFor(rig, 'arm', 'left'));
    case 'hold.right':
      return carried(rig.anchors.hold.right, partFor(rig, 'arm', 'right'));
    case 'mouth':
    case 'headTop':
      return carried(rig.anchors[anchor], partFor(rig, 'head'));
    case 'neck':
      return carried(rig.anchors.neck, partFor(rig, 'body'));
    default:
      throw new Error(`Unknown prop anchor ${anchor}`);
  }
};

/** Shrunk where it would leave the picture; null when the pose shows no puff. */
export const puffCircle = (
  rig: CompanionRig,
  { puff, root }: CompanionPose,
): (Point & { r: number }) | null => {
  if (!puff || puff.alpha <= 0 || puff.scale <= 0) return null;
  const { bodyBox, viewBox } = rigMetrics(rig);
  const centre = applyPoint(localMatrix(root, rig.ground), boxCentre(bodyBox));
  const [left, top] = [centre.x - viewBox.x, centre.y - viewBox.y];
  const room = Math.min(left, top, viewBox.size - left, viewBox.size - top) - rig.silhouetteWidth;
  const wanted = PUFF_RADIUS * Math.max(boxWidth(bodyBox), boxHeight(bodyBox)) * puff.scale;
  return { ...centre, r: Math.min(wanted, Math.max(0, room) / 1.02) };
};

/** By part id; the root's own movement is not in them. */
export const worldMatrices = (rig: CompanionRig, pose: CompanionPose): Map<string, Matrix3> => {
  const { matricesOf } = figureOf(rig, pose);
  return new Map(rig.parts.map((part) => [part.id, matricesOf(part).world]));
};

export const zzzPositions = (rig: CompanionRig, pose: CompanionPose) =>
  placedLetters(figureOf(rig, pose)).map(({ x, y, extent }) => ({ x, y, extent }));

export const propAnchorPoint = (
  rig: CompanionRig,
  pose: CompanionPose,
  anchor: PropPlacement['anchor'],
): Point => anchorPoint(figureOf(rig, pose), anchor);

const UNMOVED: PartMatrices = { world: IDENTITY_MATRIX, rigid: IDENTITY_MATRIX };

const localMatrix = ({ dx, dy, rot, sx, sy }: PartTransform, { x, y }: Point): Matrix3 =>
  multiply(translated(dx + x, dy + y), rotated(rot), scaled(sx, sy), translated(-x, -y));
