/*
 * Measures the width of a single limb in a photo whose trunk frame is already known, and gives
 * centimetres, a confidence and a line to draw. An upper arm is walked across in small pixel
 * steps, at right angles to the bone, and the median of several places is kept. A leg is read
 * along rows of the mask, and that width is then corrected for its lean. Both ways start from a
 * bone between two landmarks and end in null when a joint, an edge or enough of the outline is not
 * found.
 */
import type { Detection, PoseLandmark } from '@/platform/body-scan';
import { isUsable, type Point } from './landmarks';
import {
  type Cell,
  type CellRun,
  cellAt,
  cellWidthPx,
  columnOfX,
  isFound,
  rowOfY,
  runsAround,
  widthOfRuns,
} from './mask';
import { clampShare, consistency, defining, leastBy, mean, median } from './measures';
import type { Line } from './readings';
import { toRadians } from './tilt';
import { type TorsoFrame, uOfY, xOfU } from './torso';

/**
 * Counted from the vertical. At 60 degrees a row is already twice as long as the leg is wide.
 */
export const MAX_LIMB_SLOPE_DEG = 60;
/** Shares of the way from shoulder to elbow, the nearest to the middle first. */
export const ARM_SAMPLES = [0.5, 0.45, 0.55, 0.4, 0.6, 0.65, 0.7, 0.75];
export const ARM_READINGS = 5;
export const ARM_ENOUGH_READINGS = 3;
/** The longest walk from the arm's line, as a share of the upper arm's length. */
export const ARM_MAX_HALF_SHARE = 0.35;
/** So much background must lie between the arm and the trunk. */
export const ARM_MIN_GAP_CELLS = 2;

/**
 * For a leg that leans, the line is longer than the size: it follows the row, while the size is
 * taken across the limb.
 */
export type LimbReading = { cm: number; confidence: number; line: Line };

/** The width of an upper arm, across its own direction. */
export const armAcross = (
  frame: TorsoFrame,
  shoulder: PoseLandmark | undefined,
  elbow: PoseLandmark | undefined,
): LimbReading | null => {
  if (!isUsable(shoulder) || !isUsable(elbow)) return null;
  const bone = boneOf(frame.detection, shoulder, elbow);
  if (!(bone.length > 0)) return null;
  // Places that fail drop out before the cut to five, so those nearer the elbow count only when
  // some around the middle could not be read.
  const kept = ARM_SAMPLES.flatMap((t) => armSample(frame, bone, t) ?? []).slice(0, ARM_READINGS);
  const middle = median(kept.map(({ px }) => px));
  // The median of no readings is NaN, and this form of the test catches that too.
  if (!(middle > 0)) return null;
  const apart = ({ px }: { px: number }) => Math.abs(px - middle);
  // The first five places average 0.06 from the middle and cost nothing. If only 0.65, 0.7 and
  // 0.75 are left, the average is 0.2 and the last factor falls to about 0.67.
  const offset = mean(kept.map(({ t }) => Math.abs(t - 0.5)));
  return {
    cm: middle * frame.cmPerPx,
    confidence: Math.min(
      defining(Math.min(shoulder.confidence, elbow.confidence)),
      consistency((2 * median(kept.map(apart))) / middle),
      kept.length / ARM_ENOUGH_READINGS,
      clampShare(1 - Math.max(0, offset - 0.1) / 0.3),
    ),
    line: leastBy(kept, apart).line,
  };
};

/**
 * Halfway between hip and knee; a shin, between knee and ankle, is read in the same way. "thigh" parts
 * legs that touch; "free" takes the run whole.
 */
export const thighAt = (
  frame: TorsoFrame,
  upper: PoseLandmark | undefined,
  lower: PoseLandmark | undefined,
  mode: 'thigh' | 'free',
): LimbReading | null => {
  if (!isUsable(upper) || !isUsable(lower)) return null;
  const { detection } = frame;
  const upright = Math.abs(boneOf(detection, upper, lower).direction.y);
  // A bone without length has a NaN direction and ends here as well.
  if (!(upright >= Math.cos(toRadians(MAX_LIMB_SLOPE_DEG)))) return null;
  const row = rowOfY(detection, (upper.y + lower.y) / 2);
  const column = columnOfX(detection, (upper.x + lower.x) / 2);
  const centre = columnOfX(detection, frame.hip.x);
  const isMerged = ({ first, last }: CellRun) =>
    mode === 'thigh' && first <= centre && centre <= last;
  // With the centre at column 64 and the leg at 75, a merged run from 40 to 90 becomes 64 to 90,
  // which is 27 cells.
  const cut = column >= centre ? { first: centre } : { last: centre };
  const runs = runsAround(detection, row, column).filter(isFound);
  const parted = runs.map((run) => (isMerged(run) ? { ...run, ...cut } : run));
  const width = widthOfRuns(detection, row, parted);
  if (!width) return null;
  return {
    cm: width.px * upright * frame.cmPerPx,
    confidence: Math.min(
      defining(Math.min(upper.confidence, lower.confidence)),
      consistency(width.spread),
      runs.some(isMerged) ? 0.8 : 1,
    ),
    line: { x0: width.x0, y0: width.y, x1: width.x1, y1: width.y },
  };
};

/** In pixels. */
type Bone = { from: Point; direction: Point; length: number };

/**
 * Fractions of width and height are different lengths unless the image is square, so angles and
 * distances hold only after this scaling. Two equal points give a length of 0 and a NaN direction,
 * which callers must reject.
 */
const boneOf = ({ imageWidth, imageHeight }: Detection, from: Point, to: Point): Bone => {
  const [dx, dy] = [(to.x - from.x) * imageWidth, (to.y - from.y) * imageHeight];
  const length = Math.hypot(dx, dy);
  return {
    from: { x: from.x * imageWidth, y: from.y * imageHeight },
    direction: { x: dx / length, y: dy / length },
    length,
  };
};

const armSample = (frame: TorsoFrame, { from, direction, length }: Bone, t: number) => {
  const { detection } = frame;
  const { imageWidth, imageHeight } = detection;
  const step = cellWidthPx(detection) / 4;
  const limit = ARM_MAX_HALF_SHARE * length;
  const place = moved(from, direction, length * t);
  const axisX = xOfU(frame, uOfY(frame, place.y / imageHeight)) * imageWidth;
  // Of the two directions across the bone, inward is the one whose x leads to the trunk's axis at
  // this height.
  const sign = -direction.y * (axisX - place.x) >= 0 ? 1 : -1;
  const inward = { x: -direction.y * sign, y: direction.x * sign };
  const outward = { x: -inward.x, y: -inward.y };
  const walk = (start: Point, way: Point, distance: number): Cell[] =>
    Array.from({ length: Math.floor(distance / step) + 1 }, (_, index) =>
      cellAtPx(detection, moved(start, way, index * step)),
    );

  // The line between the joints can miss the arm. The search goes outward only, so that it does
  // not pick up the trunk instead.
  const toArm = walk(place, outward, limit).indexOf('person');
  if (toArm < 0) return null;
  const inside = moved(place, outward, toArm * step);
  const walkOut = (way: Point) => {
    const cells = walk(inside, way, limit);
    const end = cells.findIndex((cell) => cell !== 'person');
    // Reaching the limit without an edge gives index -1 and so null, as does running out of the
    // picture.
    return cells[end] === 'background' ? end * step : null;
  };
  const [inner, outer] = [walkOut(inward), walkOut(outward)];
  if (inner === null || outer === null) return null;
  const gap = walk(
    moved(inside, inward, inner),
    inward,
    ARM_MIN_GAP_CELLS * cellWidthPx(detection),
  );
  // The first cell is the background that ended the walk; the eight quarter steps after it must be
  // background too.
  if (gap.slice(1).some((cell) => cell !== 'background')) return null;

  // The edge lies between the last step on the arm and the first beside it.
  const a = moved(inside, inward, inner - step / 2);
  const b = moved(inside, outward, outer - step / 2);
  // With 12 steps inward and 8 outward the width is 19 steps, or 4.75 cells, the distance between
  // the two half-step edges.
  return {
    t,
    px: inner + outer - step,
    line: {
      x0: a.x / imageWidth,
      y0: a.y / imageHeight,
      x1: b.x / imageWidth,
      y1: b.y / imageHeight,
    },
  };
};

const moved = (from: Point, way: Point, distance: number): Point => ({
  x: from.x + way.x * distance,
  y: from.y + way.y * distance,
});

/**
 * Not clamped, unlike the row and column lookups for legs: a walk that leaves the mask has to see
 * "outside" there.
 */
const cellAtPx = (detection: Detection, { x, y }: Point): Cell =>
  cellAt(
    detection,
    Math.floor((y / detection.imageHeight) * detection.maskRows),
    Math.floor((x / detection.imageWidth) * detection.maskColumns),
  );
