// One visit of the weigh-in screen: from the start button, through the scale's frames, to the save.
import { createObservableStore } from '@/platform/observable';
import type { ScaleAdvert, ScalePreparation } from '@/platform/scale';
import { realTimers, type TimerHandle, type Timers } from '@/platform/time';
import type { BodyService } from '../service';
import { BODY_MEASUREMENT_WAIT_MS, decodeMiScale, type ScaleFrame, weighInStep } from './decoder';
import { weighInKey } from './save';

export const SCAN_TIMEOUT_MS = 120_000;

export type Listening = {
  step: 'listening';
  /** A scale that was heard, or picked, and is not the remembered one. */
  candidate: string | null;
  /** A weight that is still moving. */
  live: ScaleFrame | null;
  /** A settled weight that waits for its impedance. */
  held: ScaleFrame | null;
};

export type WeighInState =
  | { step: 'intro' | 'preparing' | 'timeout' }
  | { step: 'blocked'; reason: Exclude<ScalePreparation, 'ready' | 'cancelled'> }
  | Listening
  /** `at` is when the scale sent it: the person may confirm it hours later. */
  | { step: 'result'; scaleId: string; frame: ScaleFrame; at: Date; saveFailed: boolean }
  | { step: 'saved'; frame: ScaleFrame; already: boolean };

export type WeighIn = ReturnType<typeof createWeighIn>;

export const createWeighIn = (service: BodyService, timers: Timers = realTimers) => {
  const store = createObservableStore<WeighInState>({ step: 'intro' });
  const show = (state: WeighInState) => store.setState(state, true);
  /** A scale repeats its last weigh-in for a while; each is offered once. */
  const offered = new Set<string>();
  /** Grows with every stop, so that an answer that comes after one can tell. */
  let run = 0;
  let stopScan: (() => void) | undefined;
  let listeningTimer: TimerHandle;
  let impedanceTimer: TimerHandle;

  const stop = () => {
    run += 1;
    stopScan?.();
    stopScan = undefined;
    timers.clear(listeningTimer);
    timers.clear(impedanceTimer);
  };

  const update = (change: Partial<Listening>) => {
    const state = store.getState();
    if (state.step === 'listening') show({ ...state, ...change });
  };

  const finish = (scaleId: string, frame: ScaleFrame) => {
    timers.clear(impedanceTimer);
    const key = weighInKey(scaleId, frame);
    if (offered.has(key)) return update({ held: null });
    offered.add(key);
    stop();
    show({ step: 'result', scaleId, frame, at: service.clock(), saveFailed: false });
  };

  const hear = ({ deviceId: scaleId, serviceUuid, bytes }: ScaleAdvert) => {
    const state = store.getState();
    const heard = decodeMiScale(serviceUuid, bytes);
    if (state.step !== 'listening' || !heard) return;
    const remembered = service.rememberedScale();
    if (scaleId !== remembered) {
      // Somebody who picked another scale wants that one; one that is merely heard is a neighbour's.
      if (remembered === null || service.scaleBle.hearsPicked) update({ candidate: scaleId });
      return;
    }

    const decision = weighInStep(state.held, heard);
    if (decision.kind === 'ignore') return;
    const { kind, frame } = decision;
    if (kind === 'final') return finish(scaleId, frame);
    const isKnown =
      offered.has(weighInKey(scaleId, frame)) || state.held?.weightKg === frame.weightKg;
    if (kind === 'hold' && isKnown) return;
    timers.clear(impedanceTimer);
    if (kind === 'live') return update({ live: frame, held: null });
    update({ held: frame });
    impedanceTimer = timers.set(() => finish(scaleId, frame), BODY_MEASUREMENT_WAIT_MS);
  };

  const listen = () => {
    stop();
    const mine = run;
    show({ step: 'listening', candidate: null, live: null, held: null });
    listeningTimer = timers.set(() => {
      stop();
      show({ step: 'timeout' });
    }, SCAN_TIMEOUT_MS);
    service.scaleBle
      .scan((advert) => mine === run && hear(advert))
      .then((end) => {
        if (mine === run) stopScan = end;
        else end();
      })
      // The timer ends the wait.
      .catch(() => {});
  };

  const begin = async () => {
    if (store.getState().step === 'preparing') return;
    stop();
    const mine = run;
    show({ step: 'preparing' });
    const answer = await service.scaleBle.prepare().catch(() => 'cancelled' as const);
    if (mine !== run) return;
    if (answer === 'ready') listen();
    else show(answer === 'cancelled' ? { step: 'intro' } : { step: 'blocked', reason: answer });
  };

  return {
    store,
    begin,
    acceptCandidate: () => {
      const state = store.getState();
      if (state.step !== 'listening' || state.candidate === null) return;
      service.rememberScale(state.candidate);
      update({ candidate: null });
    },
    chooseAnotherScale: () => {
      service.forgetScale();
      return begin();
    },
    notMe: listen,
    /** Lets the same weigh-in come again, this time with its impedance. */
    weighAgain: () => {
      const state = store.getState();
      if (state.step !== 'result') return;
      offered.delete(weighInKey(state.scaleId, state.frame));
      listen();
    },
    save: () => {
      const state = store.getState();
      if (state.step !== 'result') return;
      try {
        const { kind } = service.saveScaleWeighIn(state.scaleId, state.frame, state.at);
        show({ step: 'saved', frame: state.frame, already: kind === 'already' });
      } catch {
        show({ ...state, saveFailed: true });
      }
    },
    /** The screen was covered or closed: nothing listens, and nothing says that it does. */
    leave: () => {
      stop();
      const { step } = store.getState();
      if (step === 'preparing' || step === 'listening') show({ step: 'intro' });
    },
  };
};
