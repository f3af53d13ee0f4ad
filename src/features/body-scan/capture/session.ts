// One visit of the scan: runs what each phase of the flow needs, and saves the result.
import type { ScanResult } from '@/features/body';
import type { GravityVector } from '@/platform/body-scan';
import { createObservableStore } from '@/platform/observable';
import type { BodyScanDeps } from '../deps';
import type { BodyScanDevice, CameraSlots, ScanPhoto } from '../device/types';
import type { ScanView } from '../geometry/landmarks';
import { measureView } from '../geometry/measure';
import { GEOMETRY_VERSION, type ScanOverlay } from '../geometry/readings';
import { cameraOf } from '../geometry/rectifier';
import {
  bodyShapeFrom,
  circumferencesFrom,
  qualityScore,
  scanConfidence,
} from '../geometry/result';
import { type TiltState, tiltState, tiltStatusOf } from '../geometry/tilt';
import {
  cameraActive,
  flowReducer,
  initialFlow,
  type ScanFlow,
  type ScanFlowEvent,
  scanReadings,
} from './flow';
import { createGuidance, messageOf, type Words } from './guidance';
import { createRunner, repeat } from './loops';
import { assessPosition } from './position';

export const PROBE_INTERVAL_MS = 400;

export type ScanSaveState =
  /** "failed" can be saved again; of a "rejected" scan too little was plausible. */
  | { kind: 'idle' | 'failed' | 'rejected' }
  | { kind: 'saved'; sessionId: string; result: ScanResult };

export type ScanState = {
  flow: ScanFlow;
  isInFront: boolean;
  tilt: TiltState | null;
  distanceCm: number | null;
  cameraFailed: boolean;
  /** Both are held only while the photo is shown. */
  photo: ScanPhoto | null;
  overlay: ScanOverlay | null;
  save: ScanSaveState;
};

export type ScanSession = ReturnType<typeof createScanSession>;

type Deps = Pick<
  BodyScanDeps,
  'clock' | 'timers' | 'keepAwake' | 'readLatestWeight' | 'saveResult'
>;

/** It runs nothing until it is started and in front. */
export const createScanSession = (
  deps: Deps,
  device: Pick<BodyScanDevice, 'motion' | 'fieldOfView'>,
) => {
  const { clock, timers } = deps;
  const now = () => clock().getTime();
  const store = createObservableStore<ScanState>({
    flow: initialFlow,
    isInFront: false,
    tilt: null,
    distanceCm: null,
    cameraFailed: false,
    photo: null,
    overlay: null,
    save: { kind: 'idle' },
  });
  const slots: CameraSlots = { captureRef: { current: null }, probeRef: { current: null } };
  let heightCm = 0;
  let fieldOfView: number | null = null;
  let speak: ((words: Words) => void) | null = null;
  const guidance = createGuidance({
    now,
    timers,
    speak: (words) => {
      speak?.(words);
      return speak !== null;
    },
  });

  const followGravity = () => {
    let readings: GravityVector[] = [];
    device.motion.start();
    device.fieldOfView().then(
      (degrees) => {
        fieldOfView = degrees;
      },
      () => {},
    );
    const stop = repeat({
      timers,
      firstMs: 0,
      pauseMs: GRAVITY_POLL_MS,
      ask: device.motion.read,
      onAnswer: (reading) => {
        readings = reading ? [...readings, reading].slice(-GRAVITY_WINDOW) : [];
        store.setState({ tilt: tiltState(readings) });
      },
      onFailure: () => store.setState({ tilt: null }),
    });
    return () => {
      stop();
      device.motion.stop();
      store.setState({ tilt: null });
    };
  };

  const probePosition = (step: ScanView) => {
    const stop = repeat({
      timers,
      firstMs: PROBE_INTERVAL_MS,
      pauseMs: PROBE_INTERVAL_MS,
      ask: () => slots.probeRef.current?.(),
      onAnswer: (probe) => {
        const { tilt } = store.getState();
        const check = assessPosition(step, probe, tilt, cameraOf(probe, fieldOfView), heightCm);
        store.setState({ distanceCm: check.distanceCm, cameraFailed: false });
        send({ type: 'probe', at: now(), check });
      },
    });
    return () => {
      stop();
      store.setState({ distanceCm: null });
    };
  };

  const countDown = (remaining: number) => {
    guidance.count(remaining);
    const tick = () => send({ type: 'tick', at: now(), tilt: tiltStatusOf(store.getState().tilt) });
    const timer = timers.set(tick, 1000);
    return () => timers.clear(timer);
  };

  const takePhoto = (step: ScanView) => {
    const { tilt, flow } = store.getState();
    const capture = {
      gravity: tilt?.gravity ?? null,
      tiltSpreadDeg: tilt?.spreadDeg ?? Number.POSITIVE_INFINITY,
      deviceFovDeg: fieldOfView,
    };
    let isWanted = true;
    Promise.resolve()
      .then(async () => {
        const detection = await slots.captureRef.current?.({
          onPhotoTaken: () => isWanted && send({ type: 'captured' }),
          onPhotoReady: (photo) => isWanted && store.setState({ photo }),
        });
        if (!detection) throw new Error('The camera is not ready');
        if (!isWanted) return;
        const result = measureView(step, detection, {
          capture,
          heightCm,
          frontLevels: flow.front?.levels ?? null,
          frontLegsCm: flow.front?.legsCm ?? null,
        });
        store.setState({ overlay: result.overlay });
        send({ type: 'measured', result });
      })
      .catch(() => isWanted && send({ type: 'captureFailed' }));
    return () => {
      isWanted = false;
      store.setState({ photo: null, overlay: null });
    };
  };

  const save = () => {
    const readings = scanReadings(store.getState().flow);
    if (!readings) return;
    const { front, side } = readings;
    try {
      const result: ScanResult = {
        measuredAt: clock().toISOString(),
        heightCm,
        weightKg: deps.readLatestWeight()?.weightKg ?? null,
        circumferencesCm: circumferencesFrom(front, side),
        qualityScore: qualityScore(front, side),
        methodVersion: GEOMETRY_VERSION,
        shape: bodyShapeFrom(front, side),
        confidence: scanConfidence(front, side),
      };
      const { sessionId } = deps.saveResult(result);
      store.setState({
        save: sessionId ? { kind: 'saved', sessionId, result } : { kind: 'rejected' },
      });
    } catch {
      store.setState({ save: { kind: 'failed' } });
    }
    const isSaved = store.getState().save.kind === 'saved';
    guidance.say(isSaved ? 'bodyScan.done.title' : 'bodyScan.saveFailed');
  };

  const setAwake = deps.keepAwake.createHold();
  const run = {
    gravity: createRunner(),
    probes: createRunner(),
    countdown: createRunner(),
    photo: createRunner(),
    message: createRunner(),
  };
  const follow = () => {
    const { flow, isInFront } = store.getState();
    const { phase } = flow;
    const step = 'step' in phase ? phase.step : null;
    const isPlacing = phase.kind === 'position' || phase.kind === 'countdown';
    const remaining = phase.kind === 'countdown' ? phase.remaining : null;
    const message = isInFront ? messageOf(phase) : null;
    setAwake(isInFront && step !== null);
    run.gravity(isInFront && cameraActive(phase) && followGravity);
    run.probes(step && isInFront && isPlacing && (() => probePosition(step)));
    run.countdown(remaining !== null && (() => countDown(remaining)), remaining);
    run.photo(step && !isPlacing && (() => takePhoto(step)));
    run.message(message && (() => guidance.guide(message)), message?.key);
  };

  const send = (event: ScanFlowEvent) => {
    const before = store.getState().flow;
    const flow = flowReducer(before, event);
    if (flow === before) return;
    store.setState({ flow });
    follow();
    if (flow.phase.kind === 'done') save();
  };

  return {
    store,
    slots,
    /** Both photos are scaled by this height, whatever becomes of the settings meanwhile. */
    start: (confirmedHeightCm: number) => {
      heightCm = confirmedHeightCm;
      send({ type: 'start' });
    },
    /** The photo has been shown. */
    continue: () => send({ type: 'continue' }),
    retry: () => {
      const { kind } = store.getState().save;
      if (kind === 'failed') save();
      if (kind !== 'rejected') return;
      send({ type: 'restart' });
      store.setState({ save: { kind: 'idle' } });
      send({ type: 'start' });
    },
    onCameraError: () => store.setState({ cameraFailed: true }),
    setInFront: (isInFront: boolean) => {
      store.setState({ isInFront });
      follow();
    },
    /** Null while the voice is off or missing. */
    setVoice: (voice: typeof speak) => {
      speak = voice;
    },
    /** Stops everything, and forgets the photo and the readings. */
    close: () => {
      // The camera's permission can be granted after this, and would start a scan that nobody sees.
      store.setState({ isInFront: false });
      send({ type: 'restart' });
    },
  };
};

const GRAVITY_POLL_MS = 250;
const GRAVITY_WINDOW = 4;
