// Where on the trunk each site is read.
import { both, meanPoint, type Point, SIDES, spanPx, usable } from './landmarks';
import { type Found, isFound, type RowWidth } from './mask';
import type { TorsoLevels, TorsoSite } from './readings';
import {
  extremeBetween,
  readAt,
  readBetween,
  type TorsoFrame,
  type TorsoWidth,
  uOfY,
} from './torso';

/** Shares of the way from the nose down to the shoulders. The other levels are torso units. */
export const NECK_SEARCH = { from: 0.4, to: 0.9 };
export const CHEST_LEVEL = 0.3;
export const CHEST_SEARCH_TO = 0.45;
export const WAIST_SEARCH = { from: 0.5, to: 0.95 };
export const HIP_SEARCH_FROM = 0.85;
export const HIP_SEARCH_KNEE_SHARE = 0.3;
export const HIP_SEARCH_FALLBACK_TO = 1.25;
export const SIDE_HIP_WINDOW = 0.08;
/** A row this many times as wide as expected has another limb in it. */
export const MERGED_RATIO = 1.3;

export type TorsoWidths = Record<TorsoSite, Found<TorsoWidth>>;

export const frontWidths = (frame: TorsoFrame, nose: Point): TorsoWidths => {
  const belowNose = (share: number) => uOfY(frame, nose.y) * (1 - share);
  return {
    neck: extremeBetween(frame, belowNose(NECK_SEARCH.from), belowNose(NECK_SEARCH.to), 'min'),
    waist: extremeBetween(frame, WAIST_SEARCH.from, WAIST_SEARCH.to, 'min'),
    hip: frontHip(frame),
    chest: frontChest(frame),
  };
};

export const sideDepths = (frame: TorsoFrame, levels: TorsoLevels): TorsoWidths => ({
  // At the level that is narrowest from the front, the side shows the chin.
  neck: extremeBetween(frame, levels.neck, 0, 'min'),
  waist: readAt(frame, levels.waist),
  hip: extremeBetween(frame, levels.hip - SIDE_HIP_WINDOW, levels.hip + SIDE_HIP_WINDOW, 'max'),
  chest: readAt(frame, levels.chest),
});

/** An arm that lies against the waist or the hips would be measured with them. */
export const areArmsTouching = (frame: TorsoFrame, { waist, hip }: TorsoWidths): boolean =>
  [waist, hip].some((row) => isFound(row) && isCrossedByArm(frame, row.width));

const frontHip = (frame: TorsoFrame): Found<TorsoWidth> => {
  const cap = readAt(frame, 1);
  if (cap === 'edge') return cap;
  const kneeU = uOfY(frame, meanPoint(usable(frame.detection, both('Knee'))).y);
  const end = kneeU > 1 ? 1 + HIP_SEARCH_KNEE_SHARE * (kneeU - 1) : HIP_SEARCH_FALLBACK_TO;
  const isTrunk = ({ px }: RowWidth) => !cap || px <= MERGED_RATIO * cap.width.px;
  return extremeBetween(frame, HIP_SEARCH_FROM, end, 'max', isTrunk);
};

/** The first row below the armpits. */
const frontChest = (frame: TorsoFrame): Found<TorsoWidth> => {
  const widestPx = MERGED_RATIO * spanPx(frame.detection, 'Shoulder');
  const isTrunk = (width: RowWidth) => width.px <= widestPx && !isCrossedByArm(frame, width);
  const rows = readBetween(frame, CHEST_LEVEL, CHEST_SEARCH_TO);
  return rows.find((row) => row === 'edge' || (isFound(row) && isTrunk(row.width))) ?? null;
};

const isCrossedByArm = ({ detection }: TorsoFrame, { y, x0, x1 }: RowWidth): boolean =>
  SIDES.some((side) => {
    const arm = withHand(usable(detection, [`${side}Shoulder`, `${side}Elbow`, `${side}Wrist`]));
    const cell = 1 / detection.maskColumns;
    return arm.some((from, index) => {
      const to = arm[index + 1];
      if (!to || y < Math.min(from.y, to.y) || y > Math.max(from.y, to.y)) return false;
      const x =
        from.y === to.y ? from.x : from.x + ((to.x - from.x) * (y - from.y)) / (to.y - from.y);
      return x >= x0 - cell && x <= x1 + cell;
    });
  });

/** In lengths of the forearm. */
const HAND_LENGTH = 0.7;

/** The joints end at the wrist, and it is the hand that lies against the hip. */
const withHand = (joints: Point[]): Point[] => {
  const [, elbow, wrist] = joints;
  if (!elbow || !wrist) return joints;
  const beyond = (axis: keyof Point) => wrist[axis] + HAND_LENGTH * (wrist[axis] - elbow[axis]);
  return [...joints, { x: beyond('x'), y: beyond('y') }];
};
