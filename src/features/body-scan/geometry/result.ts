// From the two photos' readings to what a scan saves.
import {
  type BodyShape,
  ellipsePerimeter,
  isFiniteNumber,
  isValidLengthCm,
  recordOf,
  roundOne,
  roundTo,
  SCAN_SITES,
  type ScanCircumferences,
  type ScanConfidence,
  type ScanSite,
  type ViewConfidence,
} from '@/features/body/records';
import { mean, roundShare } from './measures';
import { type FrontReading, type SideReading, TORSO_SITES, type ViewChecks } from './readings';

/** No site is corrected by any factor. */
export const circumferencesFrom = (front: FrontReading, side: SideReading): ScanCircumferences => {
  const widths = { ...front.widthsCm, ...front.limbsCm };
  const depths = { ...side.depthsCm, thigh: side.thighDepthCm };
  return recordOf(SCAN_SITES, (site) => {
    const seenAs = FROM_THE_SIDE[site];
    const [width, depth] = [widths[site], seenAs ? depths[seenAs] : widths[site]];
    if (width === null || depth === null || width <= 0 || depth <= 0) return null;
    const cm = roundOne(ellipsePerimeter(width / 2, depth / 2));
    return isValidLengthCm(cm) ? cm : null;
  });
};

export const siteConfidence = (front: FrontReading, side: SideReading): ScanConfidence['sites'] =>
  recordOf(SCAN_SITES, (site) => {
    const seenAs = FROM_THE_SIDE[site];
    return roundShare(Math.min(front.confidence[site], seenAs ? side.confidence[seenAs] : 1));
  });

export const scanConfidence = (front: FrontReading, side: SideReading): ScanConfidence => ({
  sites: siteConfidence(front, side),
  views: { front: viewConfidence(front.checks), side: viewConfidence(side.checks) },
});

export const qualityScore = (front: FrontReading, side: SideReading): number =>
  roundShare(mean([front, side].map(({ checks }) => Math.min(...Object.values(scoresOf(checks))))));

export const bodyShapeFrom = (front: FrontReading, side: SideReading): BodyShape => {
  const { profile } = front;
  const cm = (value: number | null) => (isFiniteNumber(value) ? roundOne(value) : null);
  return {
    levels: {
      ...recordOf([...TORSO_SITES, 'shoulder', 'ankle'], (level) => roundTo(profile[level], 3)),
      knee: profile.knee === null ? null : roundTo(profile.knee, 3),
    },
    widthsCm: {
      ...recordOf(TORSO_SITES, (site) => cm(front.widthsCm[site])),
      shoulders: cm(profile.shouldersCm),
    },
    depthsCm: {
      ...recordOf(TORSO_SITES, (site) => cm(side.depthsCm[site])),
      thigh: cm(side.thighDepthCm),
    },
  };
};

/** Which reading of the side photo belongs to a site. An arm has none and is taken as round. */
const FROM_THE_SIDE: Record<ScanSite, keyof SideReading['confidence'] | null> = {
  neck: 'neck',
  chest: 'chest',
  waist: 'waist',
  hip: 'hip',
  armLeft: null,
  armRight: null,
  thighLeft: 'thigh',
  thighRight: 'thigh',
};

const scoresOf = ({ head, feet, tilt, visibility, scale }: ViewChecks) => ({
  head: head.confidence,
  feet: feet.confidence,
  tilt: tilt.confidence,
  visibility,
  scale: scale.confidence,
});

const viewConfidence = (checks: ViewChecks): ViewConfidence => ({
  ...scoresOf(checks),
  tiltDeg: checks.tilt.degrees,
  distanceCm: checks.scale.distanceCm,
  cameraHeightCm: checks.scale.cameraHeightCm,
});
