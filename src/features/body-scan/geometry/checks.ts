// Whether a photo can be measured at all, and how far it can be trusted.
import { isWithin, roundOne } from '@/features/body/records';
import {
  both,
  confOf,
  HEAD_NAMES,
  keyVisibility,
  MIN_CONFIDENCE,
  MIN_MEAN_VISIBILITY,
  meanPoint,
  orientationFailure,
  pairConfidence,
  type ScanDetection,
  type ScanView,
  unmirrored,
  usable,
} from './landmarks';
import { clampShare, roundShare } from './measures';
import type { ConfidenceFactor, FailureReason, MeasureOptions, ViewChecks } from './readings';
import { cameraOf, type Rectifier, rectifier, rectifyDetection } from './rectifier';
import { GOOD_SPAN_SHARE, MIN_SPAN_SHARE, scaleFromHeight, type ViewScale } from './scale';
import { MAX_TILT_DEG } from './tilt';
import type { TorsoFrame } from './torso';

export const MAX_TILT_SPREAD_DEG = 3;
export const PLAUSIBLE_DISTANCE_CM = { min: 100, max: 500 };

/** A straightened photo that passed. No site of it is surer than the least of its `factors`. */
export type CheckedPhoto = {
  view: ScanView;
  frame: TorsoFrame;
  way: Rectifier;
  scale: ViewScale;
  factors: ConfidenceFactor[];
  checks: ViewChecks;
  visibility: number;
};

export const checkPhoto = (
  view: ScanView,
  taken: ScanDetection,
  { capture: { gravity, tiltSpreadDeg, deviceFovDeg }, heightCm }: MeasureOptions,
): CheckedPhoto | FailureReason => {
  const camera = cameraOf(taken, deviceFovDeg);
  const way =
    gravity && rectifier(gravity, camera, taken.imageWidth, taken.imageHeight, taken.mirrored);
  if (!way || way.tilt.totalDeg > MAX_TILT_DEG) return 'tilted';
  if (!(tiltSpreadDeg <= MAX_TILT_SPREAD_DEG)) return 'phone_moved';
  const detection = unmirrored(rectifyDetection(taken, way));
  const scaled = scaleFromHeight(detection, heightCm, camera.focalPx);
  if (!scaled.ok) return scaled.reason;
  const { scale } = scaled;

  const shoulders = usable(detection, both('Shoulder'));
  const hips = usable(detection, both('Hip'));
  if (Math.min(shoulders.length, hips.length) < (view === 'front' ? 2 : 1)) {
    return 'missing_landmarks';
  }
  const visibility = keyVisibility(detection, view);
  if (visibility < MIN_MEAN_VISIBILITY) return 'low_visibility';
  const [shoulder, hip] = [meanPoint(shoulders), meanPoint(hips)];
  if (hip.y <= shoulder.y) return 'not_upright';
  const turned = orientationFailure(view, detection);
  if (turned) return turned;
  const head = Math.max(...HEAD_NAMES.map((name) => confOf(detection, name)));
  if (head < MIN_CONFIDENCE) return 'head_not_visible';

  const feet = pairConfidence(detection, view, 'Ankle');
  // Straightening with a guessed focal length is less exact.
  const level = 1 - way.tilt.totalDeg * (camera.source === 'assumed' ? 0.015 : 0.008);
  const still = 1 - Math.max(0, tiltSpreadDeg - 0.5) / 2.5;
  const filled = (scale.soleY - scale.crownY - MIN_SPAN_SHARE) / (GOOD_SPAN_SHARE - MIN_SPAN_SHARE);
  const framing = clampShare(0.75 + 0.25 * filled);
  const { min, max } = PLAUSIBLE_DISTANCE_CM;
  const distance = isWithin(scale.distanceCm, min, max) ? 1 : 0.5;
  return {
    view,
    frame: { detection, cmPerPx: scale.cmPerPx, shoulder, hip },
    way,
    scale,
    visibility,
    factors: [
      { value: visibility, reason: 'low_visibility' },
      { value: head, reason: 'head_not_visible' },
      { value: feet, reason: 'feet_not_visible' },
      { value: level, reason: 'tilted' },
      { value: still, reason: 'phone_moved' },
      { value: framing, reason: 'too_far' },
      { value: distance, reason: 'no_silhouette' },
    ],
    checks: {
      head: { detected: true, confidence: roundShare(head) },
      feet: { detected: true, confidence: roundShare(feet) },
      tilt: {
        degrees: roundOne(way.tilt.totalDeg),
        corrected: !way.identity,
        confidence: roundShare(Math.min(level, still)),
      },
      visibility: roundShare(visibility),
      scale: {
        cmPerPx: scale.cmPerPx,
        distanceCm: Math.round(scale.distanceCm),
        cameraHeightCm: Math.round(scale.cameraHeightCm),
        focal: camera.source,
        confidence: roundShare(Math.min(framing, distance)),
      },
    },
  };
};
