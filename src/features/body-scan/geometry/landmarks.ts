// Which of the model's points count, and what they tell of how the person stands.
import type { ScanPhotoKind } from '@/features/body/records';
import type { Detection, PoseLandmark } from '@/platform/body-scan';
import { clampShare, mean } from './measures';

export type ScanView = ScanPhotoKind;
export type Point = { x: number; y: number };

/** Left and right are as the model saw them, also in a mirrored photo. */
export type ScanDetection = Detection & { mirrored: boolean; focalLength35mm: number | null };

export const MIN_CONFIDENCE = 0.5;
export const MIN_MEAN_VISIBILITY = 0.7;
/** Widths of shoulders and hips, over the length of the torso. */
export const MIN_FACING_SPREAD = 0.5;
export const MAX_SIDE_SPREAD = 0.2;
/** From the middle of the shoulders, over their width. */
export const MAX_NOSE_OFFSET = 0.25;

export const SIDES = ['left', 'right'] as const;
export const HEAD_NAMES = ['nose', 'leftEye', 'rightEye', 'leftEar', 'rightEar'];
export const FOOT_NAMES = ['leftHeel', 'rightHeel', 'leftFootIndex', 'rightFootIndex'];

const JOINTS = ['Shoulder', 'Elbow', 'Wrist', 'Hip', 'Knee', 'Ankle'] as const;
export type Joint = (typeof JOINTS)[number];

export const both = (joint: Joint): string[] => SIDES.map((side) => side + joint);

export const JOINT_NAMES = JOINTS.flatMap(both);
export const LANDMARK_NAMES = [...HEAD_NAMES, ...JOINT_NAMES];

/** The first of that name, however low its confidence. */
export const landmarkOf = ({ landmarks }: Detection, name: string): PoseLandmark | undefined => {
  const found = landmarks.find((landmark) => landmark.name === name);
  return found && [found.x, found.y, found.confidence].every(Number.isFinite) ? found : undefined;
};

export const isUsable = (landmark: PoseLandmark | undefined): landmark is PoseLandmark =>
  landmark !== undefined && landmark.confidence >= MIN_CONFIDENCE;

/** Those of the names that count, in the order of the names. */
export const usable = (detection: Detection, names: readonly string[]): PoseLandmark[] =>
  names.map((name) => landmarkOf(detection, name)).filter(isUsable);

export const confOf = (detection: Detection, name: string): number =>
  clampShare(landmarkOf(detection, name)?.confidence ?? 0);

/** From the side, one of the two hides the other: the better one counts. */
export const pairConfidence = (detection: Detection, view: ScanView, joint: Joint): number => {
  const values = both(joint).map((name) => confOf(detection, name));
  return view === 'side' ? Math.max(...values) : mean(values);
};

export const meanPoint = (points: readonly Point[]): Point => ({
  x: mean(points.map(({ x }) => x)),
  y: mean(points.map(({ y }) => y)),
});

/** How far the two of a pair are apart across the photo; 0 unless both count. */
export const spanPx = (detection: Detection, joint: Joint): number => {
  const [left, right] = usable(detection, both(joint));
  return left && right ? Math.abs(left.x - right.x) * detection.imageWidth : 0;
};

export const keyVisibility = (detection: Detection, view: ScanView): number =>
  mean(KEY_JOINTS.map((joint) => pairConfidence(detection, view, joint)));

export const orientationFailure = (
  view: ScanView,
  detection: Detection,
): 'not_side_on' | 'not_facing' | null => {
  const shoulder = meanPoint(usable(detection, both('Shoulder')));
  const hip = meanPoint(usable(detection, both('Hip')));
  const torsoPx = (hip.y - shoulder.y) * detection.imageHeight;
  if (!(torsoPx > 0)) return null;
  const shouldersPx = spanPx(detection, 'Shoulder');
  if (view === 'side') {
    const widestPx = Math.max(shouldersPx, spanPx(detection, 'Hip'));
    return widestPx / torsoPx > MAX_SIDE_SPREAD ? 'not_side_on' : null;
  }
  const [nose] = usable(detection, ['nose']);
  const offsetPx = nose ? Math.abs(nose.x - shoulder.x) * detection.imageWidth : 0;
  const isTurned =
    shouldersPx / torsoPx < MIN_FACING_SPREAD || offsetPx / shouldersPx > MAX_NOSE_OFFSET;
  return isTurned ? 'not_facing' : null;
};

/** Gives left and right their true names. The places stay. */
export const unmirrored = (detection: ScanDetection): ScanDetection => {
  if (!detection.mirrored) return detection;
  const landmarks = detection.landmarks.map((landmark) => ({
    ...landmark,
    name: landmark.name.replace(/^(left|right)/, (side) => (side === 'left' ? 'right' : 'left')),
  }));
  return { ...detection, landmarks, mirrored: false };
};

const KEY_JOINTS = ['Shoulder', 'Hip', 'Knee', 'Ankle'] as const;
