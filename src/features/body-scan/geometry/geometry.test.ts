import { describe, expect, it } from 'vitest';
import { parseBodyShape, parseScanConfidence } from '@/features/body/records';
import type { ScanDetection } from './landmarks';
import { OUTSIDE } from './mask';
import { measureView } from './measure';
import type { CaptureConditions, FailureReason, FrontReading, SideReading } from './readings';
import { cameraModel, rectifier, rectifyDetection } from './rectifier';
import { bodyShapeFrom, circumferencesFrom, qualityScore, scanConfidence } from './result';
import {
  DRAWN_HEIGHT_CM,
  drawnFront,
  drawnSide,
  UPRIGHT_CAPTURE,
  withLandmarks,
} from './test-masks';
import { tiltParts, tiltState, tiltStatusOf, toRadians } from './tilt';

const FRONT = drawnFront();
const SIDE = drawnSide();
const CAMERA = cameraModel(1440, 1920);
const OPTIONS = { capture: UPRIGHT_CAPTURE, heightCm: DRAWN_HEIGHT_CM, frontLevels: null };

const leaning = (backDeg: number, rollDeg = 0) => ({
  x: Math.tan(toRadians(rollDeg)),
  y: -1,
  z: -Math.tan(toRadians(backDeg)),
});

const read = (frontPhoto = FRONT, sidePhoto = SIDE) => {
  const first = measureView('front', frontPhoto, OPTIONS);
  if (!first.ok) throw new Error(first.reason);
  const front = first.reading as FrontReading;
  const { levels: frontLevels, legsCm: frontLegsCm } = front;
  const second = measureView('side', sidePhoto, { ...OPTIONS, frontLevels, frontLegsCm });
  if (!second.ok) throw new Error(second.reason);
  const side = second.reading as SideReading;
  return { front, side, sizes: circumferencesFrom(front, side), overlay: first.overlay };
};

describe('a drawn person', () => {
  it('has the sizes that were worked out by hand, and a shape that can be stored', () => {
    const { front, side, sizes, overlay } = read();
    const { armLeft, armRight, ...others } = sizes;
    expect(others).toEqual({
      neck: 33.9,
      chest: 78.4,
      waist: 70.7,
      hip: 91.1,
      thighLeft: 47.8,
      thighRight: 47.8,
    });
    for (const arm of [armLeft, armRight]) expect(Math.abs(arm! - 30.2)).toBeLessThanOrEqual(0.5);
    expect(overlay.lines).toHaveLength(8);
    expect(qualityScore(front, side)).toBe(0.9);
    const [shape, confidence] = [bodyShapeFrom(front, side), scanConfidence(front, side)];
    expect(parseBodyShape(shape)).toEqual(shape);
    expect(parseScanConfidence(confidence)).toEqual(confidence);
    expect(confidence.views.front).toMatchObject({ distanceCm: 154, cameraHeightCm: 82 });
  });

  it('does not get the chin into the neck', () => {
    expect(read(FRONT, drawnSide([114, 121, 180, 219])).sizes.neck).toBe(33.9);
  });

  it('loses only the sites that cannot be read', () => {
    const { sizes, front } = read(drawnFront([130, 197, 100, 283]));
    expect(sizes).toMatchObject({ chest: null, armLeft: null, armRight: null, waist: 70.7 });
    expect(front.levels.chest).toBe(0.3);
    const withoutKnees = withLandmarks(SIDE, /Knee/, { confidence: 0.4 });
    expect(read(FRONT, withoutKnees).sizes).toMatchObject({
      thighLeft: null,
      thighRight: null,
      hip: 91.1,
    });
  });

  it('has thighs that touch parted in the middle, with less confidence', () => {
    const { front } = read(drawnFront([291, 340, 188, 195]));
    expect(front.limbsCm.thighLeft).toBeCloseTo(16);
    expect(front.confidence.thighLeft).toBe(0.8);
  });

  it('has no thigh, and a neck of less confidence, when the legs stand beside each other', () => {
    const { sizes, side } = read(FRONT, drawnSide([340, 459, 164, 211]));
    expect(sizes).toMatchObject({ thighLeft: null, thighRight: null, neck: 33.9 });
    expect(side.confidence.neck).toBe(0.8);
    // A hand on the thigh, and a foot that stands before the other.
    for (const beside of [
      [291, 320, 164, 211],
      [380, 459, 130, 160],
    ] as const) {
      const { sizes, side } = read(FRONT, drawnSide([...beside]));
      expect(sizes).toMatchObject({ thighLeft: null, thighRight: null });
      expect(side.confidence.neck).toBe(0.9);
    }
  });

  it('keeps left and right in a mirrored photo', () => {
    const wider = drawnFront([291, 340, 232, 237]);
    const { thighLeft, thighRight } = read(wider).sizes;
    expect(thighLeft).toBeGreaterThan(thighRight!);
    expect(read({ ...wider, mirrored: true }).sizes).toMatchObject({
      thighLeft: thighRight,
      thighRight: thighLeft,
    });
  });
});

describe('a photo is refused', () => {
  type Case = [FailureReason, ScanDetection, Partial<CaptureConditions>?, heightCm?: number];
  const unsure = (names: RegExp, confidence: number) => withLandmarks(FRONT, names, { confidence });
  /** The left arm hangs straight down in a column of the mask. */
  const hanging = (photo: ScanDetection, column: number, wristRow: number) =>
    withLandmarks(withLandmarks(photo, /left(Elbow|Wrist)/, { x: column / 384 }), /leftWrist/, {
      y: wristRow / 512,
    });
  it.each<Case>([
    // Along the whole trunk, and with the hand alone on the hip.
    ['arms_touching', hanging(drawnFront([140, 280, 220, 245]), 234, 270)],
    ['arms_touching', hanging(drawnFront([245, 280, 230, 250]), 242, 235)],
    ['tilted', FRONT, { gravity: null }],
    ['tilted', FRONT, { gravity: leaning(10.1) }],
    ['phone_moved', FRONT, { tiltSpreadDeg: Number.POSITIVE_INFINITY }],
    ['phone_moved', FRONT, { tiltSpreadDeg: 1.6 }],
    ['no_height', FRONT, {}, 49.9],
    ['not_upright', { ...FRONT, imageWidth: 1920, imageHeight: 1440 }],
    ['not_full_body', unsure(/Shoulder/, 0.4)],
    ['no_silhouette', { ...FRONT, mask: '1' }],
    ['no_silhouette', FRONT, {}, 100],
    ['head_not_visible', drawnFront([20, 60, 190, 194])],
    ['feet_not_visible', drawnFront([459, 501, 200, 204])],
    ['too_close', drawnFront([20, 60, 190, 194], [459, 501, 200, 204])],
    ['too_close', drawnFront([220, 224, 0, 190])],
    ['missing_landmarks', unsure(/leftShoulder/, 0.4)],
    ['low_visibility', unsure(/./, 0.65)],
    ['not_facing', SIDE],
    ['not_facing', withLandmarks(FRONT, /nose/, { x: 0.56 })],
  ])('as %s (%#)', (reason, photo, conditions, heightCm = DRAWN_HEIGHT_CM) => {
    const capture = { ...UPRIGHT_CAPTURE, ...conditions };
    expect(measureView('front', photo, { ...OPTIONS, capture, heightCm })).toMatchObject({
      ok: false,
      reason,
      overlay: { lines: [] },
    });
  });

  it('from the side when it shows the front, or comes first', () => {
    expect(measureView('side', FRONT, OPTIONS)).toMatchObject({ reason: 'not_side_on' });
    expect(measureView('side', SIDE, OPTIONS)).toMatchObject({ reason: 'missing_landmarks' });
  });
});

describe('the tilt', () => {
  it('is smoothed over the readings that are any', () => {
    const moving = tiltState([
      leaning(0),
      leaning(0),
      leaning(0),
      leaning(4),
      { x: 0, y: 0.3, z: 0 },
    ]);
    expect(moving?.tiltDeg).toBeCloseTo(1, 1);
    expect(moving?.spreadDeg).toBeCloseTo(3, 1);
    expect(tiltStatusOf(moving)).toBe('moving');
    expect(tiltState([leaning(0), { x: 0, y: 1, z: 0 }])).toBeNull();
    expect(tiltState([{ x: Number.NaN, y: -1, z: 0 }])).toBeNull();
  });

  it('is taken out of a photo: the horizon comes to its middle', () => {
    expect(tiltParts(leaning(6), false)?.pitchDeg).toBeCloseTo(6);
    const way = rectifier(leaning(6), CAMERA, 1440, 1920, false)!;
    const horizon = { x: 720, y: 960 + CAMERA.focalPx * Math.tan(toRadians(6)) };
    expect(way.toUpright(horizon)?.y).toBeCloseTo(960);
    expect(way.fromUpright({ x: 720, y: 960 })?.y).toBeCloseTo(horizon.y);
    expect(rectifyDetection(FRONT, way).mask.at(-1)).toBe(OUTSIDE);
    expect(rectifier({ x: 0, y: 0, z: 9.8 }, CAMERA, 1440, 1920, false)).toBeNull();
  });

  it('takes the focal length from the photo, then from the device, and else assumes it', () => {
    expect(CAMERA.focalPx).toBeCloseTo(1442.2, 1);
    const sourceOf = (focal35mm: number, longSideFovDeg: number) =>
      cameraModel(1440, 1920, { focal35mm, longSideFovDeg }).source;
    expect([sourceOf(8, 70), sourceOf(7, 70), sourceOf(201, 19.9)]).toEqual([
      'photo',
      'device',
      'assumed',
    ]);
  });
});
