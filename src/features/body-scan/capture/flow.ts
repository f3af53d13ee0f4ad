// Two photos without a button, as a pure state machine. Every time comes with its event.
import type { ScanView } from '../geometry/landmarks';
import type {
  FailureReason,
  FrontReading,
  SideReading,
  ViewMeasurement,
} from '../geometry/readings';
import type { TiltStatus } from '../geometry/tilt';
import {
  isSoft,
  movement,
  type PoseKeypoints,
  type PositionCheck,
  type PositionIssue,
  TILT_ISSUES,
} from './position';

export const COUNTDOWN_SECONDS = 5;
/** The most movement from one probe to the next that counts as still. */
export const STILL_LIMIT = 0.02;
/** The most movement since the countdown began. */
export const DRIFT_LIMIT = 0.035;
export const ARMS_GRACE_MS = 4000;
export const CHECK_STALE_MS = 4000;

export type Notice = FailureReason | 'capture_failed';
export type Guide = PositionIssue | 'hold_still' | 'moved';

export type ScanPhase =
  | { kind: 'intro' | 'done' }
  | Position
  | Countdown
  | { kind: 'capturing' | 'processing'; step: ScanView }
  | { kind: 'scanned'; step: ScanView; failure: FailureReason | null };

type Position = {
  kind: 'position';
  step: ScanView;
  /** Why the last photo was not used, until the next probe. */
  notice: Notice | null;
  guide: Guide | null;
  last: PoseKeypoints | null;
  /** Since when only the arms have been wrong. */
  readySince: number | null;
};

type Countdown = {
  kind: 'countdown';
  step: ScanView;
  remaining: number;
  reference: PoseKeypoints;
  /** False when it began although the arms were wrong. */
  armsHeld: boolean;
  seenAt: number;
};

export type ScanFlow = { phase: ScanPhase; front: FrontReading | null; side: SideReading | null };

export type ScanFlowEvent =
  | { type: 'start' | 'captured' | 'captureFailed' | 'continue' | 'restart' }
  | { type: 'probe'; at: number; check: PositionCheck }
  | { type: 'tick'; at: number; tilt: TiltStatus }
  | { type: 'measured'; result: ViewMeasurement };

export const initialFlow: ScanFlow = { phase: { kind: 'intro' }, front: null, side: null };

/** An event that does not belong to the phase changes nothing. */
export const flowReducer = (flow: ScanFlow, event: ScanFlowEvent): ScanFlow => {
  const { phase } = flow;
  const to = (next: ScanPhase) => ({ ...flow, phase: next });
  const isTaking = phase.kind === 'capturing' || phase.kind === 'processing';
  switch (event.type) {
    case 'restart':
      return initialFlow;
    case 'start':
      return phase.kind === 'intro' ? { ...initialFlow, phase: positionFor('front') } : flow;
    case 'probe':
      return phase.kind === 'position' || phase.kind === 'countdown'
        ? to(afterProbe(phase, event.at, event.check))
        : flow;
    case 'tick':
      return phase.kind === 'countdown' ? to(afterTick(phase, event.at, event.tilt)) : flow;
    case 'captured':
      return phase.kind === 'capturing' ? to({ kind: 'processing', step: phase.step }) : flow;
    case 'measured':
      return isTaking ? withResult(flow, phase.step, event.result) : flow;
    case 'captureFailed':
      return isTaking ? to(positionFor(phase.step, 'capture_failed')) : flow;
    case 'continue':
      if (phase.kind !== 'scanned') return flow;
      if (phase.failure) return to(positionFor(phase.step, phase.failure));
      return to(phase.step === 'front' ? positionFor('side') : { kind: 'done' });
  }
};

export const positionFor = (
  step: ScanView,
  notice: Notice | null = null,
  guide: Guide | null = null,
): Position => ({ kind: 'position', step, notice, guide, last: null, readySince: null });

export const cameraActive = ({ kind }: ScanPhase): boolean =>
  kind === 'position' || kind === 'countdown' || kind === 'capturing';

export const scanReadings = ({ phase, front, side }: ScanFlow) =>
  phase.kind === 'done' && front && side ? { front, side } : null;

const afterProbe = (phase: Position | Countdown, at: number, check: PositionCheck): ScanPhase => {
  const { issue, keypoints } = check;
  const { step } = phase;
  if (!keypoints || (issue && !isSoft(issue))) return positionFor(step, null, issue ?? 'no_person');
  const guiding = (guide: Guide) => ({ ...positionFor(step, null, guide), last: keypoints });

  if (phase.kind === 'countdown') {
    if (issue && phase.armsHeld) return guiding(issue);
    if (movement(phase.reference, keypoints) > DRIFT_LIMIT) return guiding('moved');
    return { ...phase, seenAt: at };
  }
  const isStill = phase.last !== null && movement(phase.last, keypoints) <= STILL_LIMIT;
  if (!isStill) return guiding(issue ?? 'hold_still');
  const readySince = phase.readySince ?? at;
  if (issue && at - readySince < ARMS_GRACE_MS) return { ...guiding(issue), readySince };
  return {
    kind: 'countdown',
    step,
    remaining: COUNTDOWN_SECONDS,
    reference: keypoints,
    armsHeld: issue === null,
    seenAt: at,
  };
};

const afterTick = (phase: Countdown, at: number, tilt: TiltStatus): ScanPhase => {
  const { step, remaining } = phase;
  if (tilt !== 'ok') return positionFor(step, null, TILT_ISSUES[tilt]);
  if (at - phase.seenAt > CHECK_STALE_MS) return positionFor(step);
  return remaining > 1 ? { ...phase, remaining: remaining - 1 } : { kind: 'capturing', step };
};

const withResult = (flow: ScanFlow, step: ScanView, result: ViewMeasurement): ScanFlow => {
  const phase: ScanPhase = { kind: 'scanned', step, failure: result.ok ? null : result.reason };
  if (!result.ok) return { ...flow, phase };
  const { reading } = result;
  return reading.view === 'front'
    ? { phase, front: reading, side: null }
    : { ...flow, phase, side: reading };
};
