// What the measurement of one photo takes and gives. A size that could not be read is null.
import type { BodyShape } from '@/features/body/records';
import type { GravityVector } from '@/platform/body-scan';
import type { SilhouetteRun } from './mask';
import type { CameraModel } from './rectifier';

/** Saved with each scan. */
export const GEOMETRY_VERSION = 'scan-geometry/3';
/** A site of less confidence gets no value. */
export const MEASURED_MIN_CONFIDENCE = 0.6;

export const TORSO_SITES = ['neck', 'waist', 'hip', 'chest'] as const;
export const LIMB_SITES = ['armLeft', 'armRight', 'thighLeft', 'thighRight'] as const;
export type TorsoSite = (typeof TORSO_SITES)[number];
export type LimbSite = (typeof LIMB_SITES)[number];

/** Also the last part of its text's key. */
export type FailureReason =
  | 'tilted'
  | 'phone_moved'
  | 'no_height'
  | 'not_upright'
  | 'not_full_body'
  | 'feet_not_visible'
  | 'head_not_visible'
  | 'too_close'
  | 'too_far'
  | 'no_silhouette'
  | 'missing_landmarks'
  | 'low_visibility'
  | 'not_facing'
  | 'arms_touching'
  | 'not_side_on';

export type CaptureConditions = {
  gravity: GravityVector | null;
  tiltSpreadDeg: number;
  deviceFovDeg: number | null;
};

/** In torso units. */
export type TorsoLevels = Record<TorsoSite, number>;

/** Of the wider leg, halfway along. */
export type LegWidths = Record<'thigh' | 'shin', number | null>;

export type MeasureOptions = {
  capture: CaptureConditions;
  heightCm: number;
  /** Where the side photo is read. */
  frontLevels: TorsoLevels | null;
  /** Tells whether the side photo shows one leg alone. */
  frontLegsCm?: LegWidths | null;
};

export type ConfidenceFactor = { value: number; reason: FailureReason };

export type ViewChecks = {
  head: { detected: true; confidence: number };
  feet: { detected: true; confidence: number };
  tilt: { degrees: number; corrected: boolean; confidence: number };
  visibility: number;
  scale: {
    cmPerPx: number;
    distanceCm: number;
    cameraHeightCm: number;
    focal: CameraModel['source'];
    confidence: number;
  };
};

/** Fractions of the way from the crown to the soles. */
export type BodyProfile = BodyShape['levels'] & { shouldersCm: number | null };

export type FrontReading = {
  view: 'front';
  levels: TorsoLevels;
  profile: BodyProfile;
  widthsCm: Record<TorsoSite, number | null>;
  limbsCm: Record<LimbSite, number | null>;
  legsCm: LegWidths;
  confidence: Record<TorsoSite | LimbSite, number>;
  checks: ViewChecks;
  visibility: number;
};

export type SideReading = {
  view: 'side';
  depthsCm: Record<TorsoSite, number | null>;
  thighDepthCm: number | null;
  confidence: Record<TorsoSite | 'thigh', number>;
  checks: ViewChecks;
  visibility: number;
};

/** In fractions of the image. */
export type Line = { x0: number; y0: number; x1: number; y1: number };

/** What was found, in fractions of the photo as it was taken. */
export type ScanOverlay = {
  points: { name: string; x: number; y: number }[];
  lines: (Line & { key: string })[];
  silhouette: SilhouetteRun[];
};

export type ViewMeasurement =
  | { ok: true; reading: FrontReading | SideReading; overlay: ScanOverlay }
  | { ok: false; reason: FailureReason; overlay: ScanOverlay | null };
