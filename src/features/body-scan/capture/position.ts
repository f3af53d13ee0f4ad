// The one thing that the person should change next, from a probe of the camera.
import {
  both,
  FOOT_NAMES,
  HEAD_NAMES,
  isUsable,
  JOINT_NAMES,
  keyVisibility,
  MIN_MEAN_VISIBILITY,
  meanPoint,
  orientationFailure,
  type ScanDetection,
  type ScanView,
  SIDES,
  usable,
} from '../geometry/landmarks';
import { median } from '../geometry/measures';
import { type CameraModel, mapFraction, rectifier, rectifyDetection } from '../geometry/rectifier';
import { cutOff, EDGE_MARGIN, GOOD_SPAN_SHARE } from '../geometry/scale';
import { type TiltState, tiltStatusOf, toDegrees } from '../geometry/tilt';

/** In distances from the head's points to the shoulders. */
export const CROWN_ABOVE_HEAD = 0.8;
/** In distances from knee to ankle. */
export const SOLE_BELOW_ANKLES = 0.25;
export const SIDE_MARGIN = 0.03;
/** Away from hanging straight down. */
export const ARMS_MIN_DEG = 25;
export const ARMS_MAX_DEG = 70;
export const ARMS_DOWN_MAX_DEG = 25;

/** Not everybody can hold their arms as asked: these are let pass after a while. */
export const SOFT_ISSUES = ['arms_out', 'arms_lower', 'arms_down'] as const;
export const KEYPOINT_NAMES = ['nose', ...JOINT_NAMES];
export const TILT_ISSUES = {
  unknown: 'tilt_unknown',
  moving: 'phone_moving',
  tilted: 'tilted',
} as const;

export type PositionIssue =
  | (typeof TILT_ISSUES)[keyof typeof TILT_ISSUES]
  | 'no_person'
  | 'head_not_visible'
  | 'feet_not_visible'
  | 'too_close'
  | 'phone_low'
  | 'phone_high'
  | 'too_far'
  | 'off_center'
  | 'turn_to_face'
  | 'turn_side'
  | 'low_visibility'
  | (typeof SOFT_ISSUES)[number];

/** x and y of each keypoint, NaN where it is not seen, and the body's span: all in image heights. */
export type PoseKeypoints = { points: readonly number[]; span: number };

export type PositionCheck = {
  issue: PositionIssue | null;
  keypoints: PoseKeypoints | null;
  distanceCm: number | null;
};

export const isSoft = (issue: string | null): boolean => SOFT_ISSUES.some((soft) => soft === issue);

export const assessPosition = (
  view: ScanView,
  probe: ScanDetection,
  tilt: TiltState | null,
  camera: CameraModel,
  heightCm: number,
): PositionCheck => {
  const status = tiltStatusOf(tilt);
  if (status !== 'ok') return unplaced(TILT_ISSUES[status]);
  const { imageWidth, imageHeight } = probe;
  const way = tilt && rectifier(tilt.gravity, camera, imageWidth, imageHeight, probe.mirrored);
  if (!way || !(imageWidth > 0 && imageHeight > 0)) return unplaced('tilted');
  const pose = rectifyDetection({ ...probe, maskColumns: 0, maskRows: 0, mask: '' }, way);
  const eyeLevel = mapFraction(probe, { x: 0.5, y: 0.5 }, way.fromUpright)?.y ?? 0.5;
  const span = spanOf(endsOf(pose, 0.5), endsOf(probe, eyeLevel));
  if (typeof span === 'string') return unplaced(span);
  const points = KEYPOINT_NAMES.flatMap((name) => {
    const [point] = usable(pose, [name]);
    return point ? [(point.x * imageWidth) / imageHeight, point.y] : [Number.NaN, Number.NaN];
  });
  return {
    issue: span < GOOD_SPAN_SHARE ? 'too_far' : (stanceIssue(view, pose) ?? armsIssue(view, pose)),
    keypoints: { points, span },
    distanceCm:
      span > 0 && heightCm > 0 ? (camera.focalPx * heightCm) / (span * imageHeight) : null,
  };
};

/** The median way of the keypoints, as a share of the body's height. */
export const movement = (a: PoseKeypoints, b: PoseKeypoints): number => {
  const apart = (at: number) => (a.points[at] ?? Number.NaN) - (b.points[at] ?? Number.NaN);
  const ways = a.points
    .flatMap((_, at) => (at % 2 === 0 ? Math.hypot(apart(at), apart(at + 1)) : []))
    .filter(Number.isFinite);
  const scale = Math.max(a.span, b.span);
  return ways.length >= 3 && scale > 0 ? median(ways) / scale : Number.POSITIVE_INFINITY;
};

const unplaced = (issue: PositionIssue) => ({ issue, keypoints: null, distanceCm: null });

/**
 * The body must fit the picture as it is taken and as it is straightened, and a leaning phone
 * shifts one against the other. What is missing is told from the picture that the person sees.
 */
const spanOf = (ends: Ends | PositionIssue, seen: Ends | PositionIssue): number | PositionIssue => {
  if (typeof ends === 'string') return ends;
  if (typeof seen === 'string') return seen;
  const cut = seen.cut ?? (ends.cut && 'too_close');
  const span = ends.sole - ends.crown;
  if (!cut) return span;
  const [above, below] = [Math.max(ends.above, seen.above), Math.max(ends.below, seen.below)];
  if (Math.min(above, below) > 1 || span / Math.max(above, below) >= LEAST_SPAN_BEHIND) return cut;
  return above > below ? 'phone_low' : 'phone_high';
};

/**
 * Whoever steps back until both ends fit must not be too far by then, and nobody finds a place a few
 * centimetres deep. Where there is no other, only the phone can help.
 */
const LEAST_SPAN_BEHIND = 1.05 * GOOD_SPAN_SHARE;

type Ends = {
  crown: number;
  sole: number;
  cut: PositionIssue | null;
  /** How many times as far away the part above, or below, the phone's own height would just fit. */
  above: number;
  below: number;
};

/** Crown and sole, both guessed: a probe has no outline. */
const endsOf = (pose: ScanDetection, eyeLevel: number): Ends | PositionIssue => {
  const meanY = (names: string[]) => meanPoint(usable(pose, names)).y;
  const ys = (names: string[]) => usable(pose, names).map(({ y }) => y);
  const [head, shoulders] = [meanY(HEAD_NAMES), meanY(both('Shoulder'))];
  if (!(meanY(both('Hip')) > shoulders)) return 'no_person';
  if (Number.isNaN(head)) return 'head_not_visible';
  const [ankles, knees] = [ys(both('Ankle')), ys(both('Knee'))];
  if (ankles.length === 0) return 'feet_not_visible';
  const ankle = Math.max(...ankles);
  const shin = knees.length > 0 ? Math.max(0, ankle - Math.max(...knees)) : 0;
  const crown = head - CROWN_ABOVE_HEAD * (shoulders - head);
  const sole = Math.max(ankle + SOLE_BELOW_ANKLES * shin, ...ys(FOOT_NAMES));
  const [top, bottom] = [EDGE_MARGIN, 1 - EDGE_MARGIN / 2];
  // Whoever sees their own face and feet on the screen is not told that they are missing.
  const isSeen = {
    head_not_visible: Math.min(...ys(HEAD_NAMES)) >= 0,
    feet_not_visible: Math.max(...ankles, ...ys(FOOT_NAMES)) <= 1,
    too_close: true,
  };
  const cut = cutOff(crown < top, sole > bottom);
  return {
    crown,
    sole,
    cut: cut && isSeen[cut] ? 'too_close' : cut,
    above: (eyeLevel - crown) / (eyeLevel - top),
    below: (sole - eyeLevel) / (bottom - eyeLevel),
  };
};

const stanceIssue = (view: ScanView, pose: ScanDetection): PositionIssue | null => {
  if (pose.landmarks.filter(isUsable).some(({ x }) => x < SIDE_MARGIN || x > 1 - SIDE_MARGIN)) {
    return 'off_center';
  }
  if (orientationFailure(view, pose)) return view === 'front' ? 'turn_to_face' : 'turn_side';
  return keyVisibility(pose, view) < MIN_MEAN_VISIBILITY ? 'low_visibility' : null;
};

const armsIssue = (view: ScanView, pose: ScanDetection): PositionIssue | null => {
  const angles = SIDES.flatMap((side) => {
    const [shoulder] = usable(pose, [`${side}Shoulder`]);
    const [hand] = usable(pose, [`${side}Wrist`, `${side}Elbow`]);
    if (!shoulder || !hand) return [];
    const across = Math.abs(hand.x - shoulder.x) * pose.imageWidth;
    return toDegrees(Math.atan2(across, (hand.y - shoulder.y) * pose.imageHeight));
  });
  if (view === 'side') return Math.max(...angles) > ARMS_DOWN_MAX_DEG ? 'arms_down' : null;
  if (Math.min(...angles) < ARMS_MIN_DEG) return 'arms_out';
  return Math.max(...angles) > ARMS_MAX_DEG ? 'arms_lower' : null;
};
