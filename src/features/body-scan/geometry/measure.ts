// From one analysed photo to widths in centimetres. Nothing here throws: a failure is a reason.
import { recordOf } from '@/features/body/records';
import type { Detection } from '@/platform/body-scan';
import { type CheckedPhoto, checkPhoto } from './checks';
import {
  both,
  confOf,
  type Joint,
  LANDMARK_NAMES,
  landmarkOf,
  meanPoint,
  type Point,
  pairConfidence,
  type ScanDetection,
  type ScanView,
  SIDES,
  unmirrored,
  usable,
} from './landmarks';
import {
  areArmsTouching,
  CHEST_LEVEL,
  frontWidths,
  MERGED_RATIO,
  sideDepths,
  type TorsoWidths,
} from './levels';
import { armAcross, type LimbReading, thighAt } from './limbs';
import { isFound, rowOfY, runsIn, silhouetteRuns } from './mask';
import { clampShare, consistency, leastBy, roundShare } from './measures';
import {
  type BodyProfile,
  type FailureReason,
  type FrontReading,
  LIMB_SITES,
  type Line,
  MEASURED_MIN_CONFIDENCE,
  type MeasureOptions,
  type ScanOverlay,
  type SideReading,
  TORSO_SITES,
  type TorsoLevels,
  type TorsoSite,
  type ViewMeasurement,
} from './readings';
import { mapFraction } from './rectifier';
import { readAt, yOfU } from './torso';

/**
 * The checks come first and supply the upright frame that all sizes are read in. The overlay stays
 * in fractions of the photo as taken, so the lines found in the upright frame are mapped back at
 * the end.
 */
export const measureView = (
  view: ScanView,
  detection: ScanDetection,
  options: MeasureOptions,
): ViewMeasurement => {
  const points = usable(unmirrored(detection), LANDMARK_NAMES).map(({ name, x, y }) => ({
    name,
    x,
    y,
  }));
  const overlay: ScanOverlay = { points, lines: [], silhouette: silhouetteRuns(detection) };
  // A failed photo still shows the joints and the outline, provided at least one landmark was
  // usable.
  const fail = (reason: FailureReason): ViewMeasurement => ({
    ok: false,
    reason,
    overlay: points.length > 0 ? overlay : null,
  });

  const photo = checkPhoto(view, detection, options);
  // Checks and measurements hand back a bare reason when they fail, so a string is what tells
  // failure from a result here and below.
  if (typeof photo === 'string') return fail(photo);
  const measured = view === 'front' ? measureFront(photo) : measureSide(photo, options);
  if (typeof measured === 'string') return fail(measured);

  // A point that cannot be mapped back keeps its upright place.
  const onPhoto = (point: Point) => mapFraction(detection, point, photo.way.fromUpright) ?? point;
  const lines = Object.entries(measured.sites).flatMap(([key, { line }]) => {
    // Sites without a value have no line and are left out of the drawing.
    if (!line) return [];
    const [from, to] = [onPhoto({ x: line.x0, y: line.y0 }), onPhoto({ x: line.x1, y: line.y1 })];
    return [{ key, x0: from.x, y0: from.y, x1: to.x, y1: to.y }];
  });
  return { ok: true, reading: measured.reading, overlay: { ...overlay, lines } };
};

/** With a value it has its line, and without one a site of the trunk has the reason. */
type Site = { value: number | null; confidence: number; line?: Line; reason?: FailureReason };

type Measured<Reading> = { reading: Reading; sites: Record<string, Site> } | FailureReason;

const measureFront = (photo: CheckedPhoto): Measured<FrontReading> => {
  const { frame, checks, visibility } = photo;
  const [nose] = usable(frame.detection, ['nose']);
  // y grows downwards. The neck is searched between the nose and the shoulders, so the nose has to
  // be above them.
  if (!nose || nose.y >= frame.shoulder.y) return 'missing_landmarks';
  const widths = frontWidths(frame, nose);
  const torso = torsoSites(photo, widths);
  if (typeof torso === 'string') return torso;
  // Comes after the trunk sites, so a missing neck, waist or hip gives its own reason before the
  // arms are blamed.
  if (areArmsTouching(frame, widths)) return 'arms_touching';
  const at = (name: string) => landmarkOf(frame.detection, name);
  const sites = {
    ...torso,
    armLeft: limbSite(photo, armAcross(frame, at('leftShoulder'), at('leftElbow'))),
    armRight: limbSite(photo, armAcross(frame, at('rightShoulder'), at('rightElbow'))),
    thighLeft: limbSite(photo, thighAt(frame, at('leftHip'), at('leftKnee'), 'thigh')),
    thighRight: limbSite(photo, thighAt(frame, at('rightHip'), at('rightKnee'), 'thigh')),
  };
  // These widths serve as the yardstick for the side photo. They skip the confidence threshold
  // that the reported thighs must pass, and are null only if neither leg could be read.
  const widerLeg = (upper: Joint, lower: Joint) => {
    const cms = SIDES.flatMap(
      (side) => thighAt(frame, at(side + upper), at(side + lower), 'thigh')?.cm ?? [],
    );
    return cms.length > 0 ? Math.max(...cms) : null;
  };
  // Only the chest can be missing by now.
  const levels = recordOf(TORSO_SITES, (site) => {
    const found = widths[site];
    // A chest that was found but got too little confidence still passes on its own level; the
    // default stands in only when no row was found.
    return isFound(found) ? found.u : CHEST_LEVEL;
  });
  // Values were accepted or dropped before this rounding, so a site at 0.597 has no value although
  // its stored confidence reads 0.6.
  const reading: FrontReading = {
    view: 'front',
    levels,
    profile: profileOf(photo, levels),
    widthsCm: recordOf(TORSO_SITES, (site) => sites[site].value),
    limbsCm: recordOf(LIMB_SITES, (site) => sites[site].value),
    legsCm: { thigh: widerLeg('Hip', 'Knee'), shin: widerLeg('Knee', 'Ankle') },
    confidence: recordOf([...TORSO_SITES, ...LIMB_SITES], (site) =>
      roundShare(sites[site].confidence),
    ),
    checks,
    visibility,
  };
  return { reading, sites };
};

const measureSide = (
  photo: CheckedPhoto,
  { frontLevels: levels, frontLegsCm }: MeasureOptions,
): Measured<SideReading> => {
  // The waist and the chest are read at exactly the front's levels and the neck and hip searches
  // start from them, so nothing can be measured here without them.
  if (!levels) return 'missing_landmarks';
  const { frame, checks, visibility } = photo;
  const torso = torsoSites(photo, sideDepths(frame, levels));
  if (typeof torso === 'string') return torso;
  // The negated confidence makes the smallest the most confident joint; on a tie the first name
  // wins.
  const better = (joint: Joint) =>
    landmarkOf(
      frame.detection,
      leastBy(both(joint), (name) => -confOf(frame.detection, name)),
    );
  const [hip, knee, ankle] = [better('Hip'), better('Knee'), better('Ankle')];
  const leg = {
    thigh: thighAt(frame, hip, knee, 'free'),
    shin: thighAt(frame, knee, ankle, 'free'),
  };
  // With a front shin of 10 cm, a side depth above 13 cm counts as two legs. If either size is
  // missing the answer is no, so without front legs only the stride test can find a second leg.
  const isMerged = (part: keyof typeof leg) => {
    const [depth, width] = [leg[part]?.cm, frontLegsCm?.[part]];
    return depth && width ? depth > MERGED_RATIO * width : false;
  };
  // Of somebody who is turned a little, the second leg shows beside the first. So can a hand.
  const isTurned = isMerged('shin');
  // Any of the three signs costs the thigh its value, but only a wide shin lowers the neck, since
  // a hand can widen the thigh of somebody who stands straight.
  const hasBothLegs = isTurned || isMerged('thigh') || isStriding(frame.detection, leg.shin);
  const thigh = limbSite(photo, hasBothLegs ? null : leg.thigh);
  const sites = { ...torso, thigh };
  if (isTurned) {
    // The cap lies above the 0.6 a site needs, so a turned photo keeps its neck value with less
    // weight.
    const confidence = Math.min(torso.neck.confidence, TURNED_NECK_CONFIDENCE);
    sites.neck = { ...torso.neck, confidence };
  }
  const reading: SideReading = {
    view: 'side',
    depthsCm: recordOf(TORSO_SITES, (site) => sites[site].value),
    thighDepthCm: thigh.value,
    confidence: recordOf([...TORSO_SITES, 'thigh'], (site) => roundShare(sites[site].confidence)),
    checks,
    visibility,
  };
  return { reading, sites };
};

/** One foot stands before the other, so that the thighs are seen beside each other too. */
const isStriding = (detection: Detection, shin: LimbReading | null): boolean =>
  shin !== null && runsIn(detection, rowOfY(detection, shin.line.y0)).length > 1;

/** A photo is of no use without neck, waist and hips; the first that is missing names the reason. */
const torsoSites = (photo: CheckedPhoto, widths: TorsoWidths) => {
  const sites = recordOf(TORSO_SITES, (site): Site => {
    const found = widths[site];
    if (!isFound(found)) {
      // "edge" is the only truthy result left at this point, and means that the body runs out of
      // the picture.
      return { value: null, confidence: 0, reason: found ? 'too_close' : 'no_silhouette' };
    }
    const { px, x0, x1, y, spread } = found.width;
    // The weakest factor sets both the confidence and the reason, and on a tie the photo's own
    // factors come first. Rows that differ by 0.2 of their width give a consistency of 0.5, which
    // is under the threshold.
    const { value: confidence, reason } = leastBy(
      [
        ...photo.factors,
        { value: siteVisibility(photo, site), reason: 'low_visibility' as const },
        { value: consistency(spread), reason: 'no_silhouette' as const },
      ],
      ({ value }) => value,
    );
    if (confidence < MEASURED_MIN_CONFIDENCE) return { value: null, confidence, reason };
    return { value: px * photo.frame.cmPerPx, confidence, line: { x0, y0: y, x1, y1: y } };
  });
  // The chest's reason is not consulted: a photo without a chest goes on with a null there.
  return sites.neck.reason ?? sites.waist.reason ?? sites.hip.reason ?? sites;
};

/**
 * The waist has no landmark of its own and depends on the weaker of shoulders and hips. A pair at
 * 0.35 gives 0.5 after the division, and from 0.7 upwards a site counts as fully seen.
 */
const siteVisibility = ({ frame: { detection }, view }: CheckedPhoto, site: TorsoSite): number => {
  const shoulders = pairConfidence(detection, view, 'Shoulder');
  const hips = pairConfidence(detection, view, 'Hip');
  const neck = view === 'front' ? Math.min(shoulders, confOf(detection, 'nose')) : shoulders;
  const seen = { neck, chest: shoulders, waist: Math.min(shoulders, hips), hip: hips };
  return clampShare(seen[site] / FULLY_SEEN);
};

/**
 * Unlike a trunk site, a limb that fails carries no reason and does not fail the photo.
 */
const limbSite = ({ factors }: CheckedPhoto, limb: LimbReading | null): Site => {
  if (!limb) return { value: null, confidence: 0 };
  const confidence = Math.min(limb.confidence, ...factors.map(({ value }) => value));
  if (confidence < MEASURED_MIN_CONFIDENCE) return { value: null, confidence };
  return { value: limb.cm, confidence, line: limb.line };
};

const profileOf = ({ frame, scale }: CheckedPhoto, levels: TorsoLevels): BodyProfile => {
  // 0 at the crown and 1 at the soles: with these at 0.1 and 0.9, a y of 0.5 gives 0.5.
  const shareOf = (y: number) => (y - scale.crownY) / (scale.soleY - scale.crownY);
  const knees = usable(frame.detection, both('Knee'));
  const shoulders = readAt(frame, SHOULDERS_LEVEL);
  return {
    ...recordOf(TORSO_SITES, (site) => shareOf(yOfU(frame, levels[site]))),
    shoulder: shareOf(frame.shoulder.y),
    knee: knees.length > 0 ? shareOf(meanPoint(knees).y) : null,
    // No photo passes without an ankle.
    ankle: shareOf(meanPoint(usable(frame.detection, both('Ankle'))).y),
    shouldersCm: isFound(shoulders) ? shoulders.width.px * frame.cmPerPx : null,
  };
};

/** No longer high: the jaw and the shoulders stand beside a neck that is seen like this. */
const TURNED_NECK_CONFIDENCE = 0.8;
const FULLY_SEEN = 0.7;
/**
 * In torso units, so just below the line of the shoulders.
 */
const SHOULDERS_LEVEL = 0.02;
