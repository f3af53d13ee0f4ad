import { describe, expect, it } from 'vitest';
import type { ScanDetection, ScanView } from '../geometry/landmarks';
import { cameraModel } from '../geometry/rectifier';
import { drawnFront, drawnSide, withLandmarks } from '../geometry/test-masks';
import type { TiltState } from '../geometry/tilt';
import { flowReducer, initialFlow, type ScanFlowEvent } from './flow';
import { assessPosition, type PositionIssue } from './position';

const FRONT = drawnFront();
const UPRIGHT: TiltState = { gravity: { x: 0, y: -1, z: 0 }, tiltDeg: 0, spreadDeg: 0 };
const LEANING: TiltState = { gravity: { x: 0, y: -1, z: -0.105 }, tiltDeg: 6, spreadDeg: 0 };

const assess = (probe: ScanDetection, view: ScanView = 'front', tilt: TiltState | null = UPRIGHT) =>
  assessPosition(view, probe, tilt, cameraModel(1440, 1920), 160);

const changed = (names: RegExp, change: Parameters<typeof withLandmarks>[2]) =>
  withLandmarks(FRONT, names, change);

/** The same person, from the crown to the soles. */
const between = (top: number, bottom: number): ScanDetection => ({
  ...FRONT,
  landmarks: FRONT.landmarks.map((landmark) => ({
    ...landmark,
    y: top + ((landmark.y - 60 / 512) / (400 / 512)) * (bottom - top),
  })),
});

describe('the position', () => {
  it.each<[PositionIssue | null, ScanDetection, ScanView?, (TiltState | null)?]>([
    [null, FRONT],
    [null, drawnSide(), 'side'],
    [null, FRONT, 'front', { ...UPRIGHT, tiltDeg: 10, spreadDeg: 1.5 }],
    [null, changed(/Wrist/, { confidence: 0.2, y: 0 })],
    ['tilt_unknown', FRONT, 'front', null],
    ['phone_moving', FRONT, 'front', { ...UPRIGHT, tiltDeg: 12, spreadDeg: 1.51 }],
    ['tilted', FRONT, 'front', { ...UPRIGHT, tiltDeg: 10.01 }],
    ['no_person', { ...FRONT, landmarks: [] }],
    ['no_person', changed(/Hip/, { y: 0.1 })],
    ['head_not_visible', changed(/nose/, { confidence: 0.4 })],
    ['head_not_visible', changed(/nose/, { y: -0.01 })],
    ['too_close', changed(/nose/, { y: 0.13 })],
    ['feet_not_visible', changed(/Ankle/, { y: 1.01 })],
    ['too_close', changed(/Ankle/, { y: 0.95 })],
    ['too_close', withLandmarks(changed(/Ankle/, { y: 0.95 }), /nose/, { y: 0.13 })],
    ['too_close', FRONT, 'front', LEANING],
    ['feet_not_visible', changed(/Ankle/, { y: 1.01 }), 'front', LEANING],
    ['phone_low', between(0, 0.6)],
    ['phone_high', between(0.4, 1)],
    ['too_far', changed(/Ankle|Knee/, { y: 0.68 })],
    ['off_center', changed(/leftWrist/, { x: 0.98 })],
    ['turn_to_face', drawnSide()],
    ['turn_side', FRONT, 'side'],
    ['low_visibility', changed(/./, { confidence: 0.6 })],
    ['arms_out', changed(/leftWrist/, { x: 0.62 })],
    ['arms_lower', changed(/leftWrist/, { y: 0.28 })],
    ['arms_down', withLandmarks(drawnSide(), /leftWrist/, { x: 0.7 }), 'side'],
  ])('is told as %s (%#)', (issue, probe, view, tilt) => {
    expect(assess(probe, view, tilt).issue).toBe(issue);
  });
});

describe('the flow', () => {
  const probe = (at: number, issue: PositionIssue | null = null, stepAside = 0): ScanFlowEvent => {
    const { points, span } = assess(FRONT).keypoints!;
    const keypoints = {
      span,
      points: points.map((value, index) => value + (index % 2 ? 0 : stepAside * span)),
    };
    return { type: 'probe', at, check: { issue, keypoints, distanceCm: 200 } };
  };
  const tick = (at: number): ScanFlowEvent => ({ type: 'tick', at, tilt: 'ok' });
  const phaseAfter = (...events: ScanFlowEvent[]) =>
    events.reduce(flowReducer, flowReducer(initialFlow, { type: 'start' })).phase;
  const counting = [probe(1000), probe(1400)];

  it('counts down from the second still probe', () => {
    expect(phaseAfter(probe(1000))).toMatchObject({ kind: 'position', guide: 'hold_still' });
    expect(phaseAfter(...counting)).toMatchObject({
      kind: 'countdown',
      remaining: 5,
      seenAt: 1400,
    });
    expect(phaseAfter(probe(1000), probe(1400, null, 0.021)).kind).toBe('position');
  });

  it('lets wrong arms pass after four still seconds', () => {
    const probes = Array.from({ length: 13 }, (_, index) =>
      probe(1000 + 400 * index, 'arms_lower'),
    );
    expect(phaseAfter(...probes.slice(0, 11))).toMatchObject({
      kind: 'position',
      guide: 'arms_lower',
    });
    expect(phaseAfter(...probes.slice(0, 12))).toMatchObject({ kind: 'countdown', seenAt: 5400 });
    expect(phaseAfter(...probes).kind).toBe('countdown');
  });

  it.each<[ScanFlowEvent, object]>([
    [probe(1800, null, 0.03), { kind: 'countdown', seenAt: 1800 }],
    [probe(1800, null, 0.04), { guide: 'moved' }],
    [probe(1800, 'arms_out'), { guide: 'arms_out' }],
    [probe(1800, 'too_far'), { guide: 'too_far', last: null }],
    [tick(5400), { remaining: 4 }],
    [tick(5401), { kind: 'position', guide: null }],
    [{ type: 'tick', at: 2400, tilt: 'moving' }, { guide: 'phone_moving' }],
    [{ type: 'captured' }, { kind: 'countdown', remaining: 5 }],
  ])('keeps or breaks the countdown (%#)', (event, phase) => {
    expect(phaseAfter(...counting, event)).toMatchObject(phase);
  });

  it('asks for a refused photo again, with the reason', () => {
    const result = { ok: false, reason: 'tilted', overlay: null } as const;
    const events = [...counting, ...Array(5).fill(tick(2000)), { type: 'measured', result }];
    expect(phaseAfter(...events, { type: 'continue' })).toMatchObject({
      step: 'front',
      notice: 'tilted',
    });
  });
});
