import { useEffect, useEffectEvent, useReducer, useRef, useState } from 'react';
import { useServices } from '@/app/services';
import { useFeedback } from '@/features/feedback';
import { readDeviceKind } from '@/platform/device-kind';
import { wakeSound } from '@/platform/feedback';
import { isHidden, subscribeHidden } from '@/platform/foreground';
import { goBackOrHome, useNavigation } from '@/ui/navigation';
import { useRepeat } from '../components/useRepeat';
import { usePlayerPrefs } from '../hooks';
import type { ActiveWorkout } from '../service';
import type { PlayerAction } from './machine';
import { anythingDone, LONGEST_SET_MS, runReducer, sessionOf, startRun } from './run';

const TICK_MS = 1000;
const CUE_FROM_S = 3;

/** One workout from its first countdown, or from where it was left, to the stored session. */
export const useRun = (workout: ActiveWorkout) => {
  const { workouts, clock, newId } = useServices();
  const navigation = useNavigation();
  const play = useFeedback();
  const [run, dispatch] = useReducer(runReducer, null, () => {
    const now = clock();
    return startRun(workout.plan, {
      id: newId(),
      now,
      restS: workouts.playerPrefs().restS,
      left: workouts.leftSession(workout.source, now),
    });
  });
  const send = (action: PlayerAction) => dispatch({ ...action, nowMs: clock().getTime() });
  const [isUnsaved, setUnsaved] = useState(false);
  const isEnded = useRef(false);
  const { player: state, aloneFromMs } = run;
  const { phase, paused, remaining, index, setsDone } = state;
  const isDone = phase === 'done';

  const session = (isEnding: boolean) =>
    sessionOf(workout, run, { now: clock(), isEnded: isEnding });
  const letGo = () => {
    isEnded.current = true;
    workouts.stop();
  };
  const leave = () => {
    if (isEnded.current) return;
    letGo();
    goBackOrHome(navigation);
  };
  const end = () => {
    if (isEnded.current) return;
    if (!anythingDone(run)) return leave();
    try {
      workouts.saveSession(session(true));
    } catch {
      return setUnsaved(true);
    }
    letGo();
    navigation.replace('WorkoutSummary', { sessionId: run.id });
  };

  // A phone that is put away may go on ticking for a while, and would begin the next set alone. On a computer
  // people train by ear beside another page.
  useRepeat(!isDone && !paused, TICK_MS, () => {
    const isAway = isHidden() && readDeviceKind() !== 'web';
    if (phase !== 'rest' || !isAway) send({ type: 'tick' });
  });

  const finish = useEffectEvent(end);
  useEffect(() => {
    if (isDone) finish();
  }, [isDone]);

  // Its switch stands in the player. The application's sounds, off at first, are another matter.
  const { sound } = usePlayerPrefs();
  // Now, while the press that started the workout or turned the switch still counts.
  useEffect(() => {
    if (sound) wakeSound();
  }, [sound]);
  const cue = useEffectEvent(() => sound && play('tap', { sound }));
  const isCued = phase !== 'rest' && remaining !== null && remaining <= CUE_FROM_S;
  const cuedSecond = isCued && `${index} ${phase} ${remaining}`;
  useEffect(() => {
    if (cuedSecond) cue();
  }, [cuedSecond]);

  // A link or a reminder can take the screen away, and a page that is put away may never run again.
  const saveSoFar = useEffectEvent((save = workouts.saveSession) => {
    if (workouts.store.getState().active !== workout || !anythingDone(run)) return;
    try {
      // Whoever could not save the end has ended the workout all the same.
      save(session(isDone || isUnsaved));
    } catch {
      // Nobody is there to be told; the end of the workout tries again.
    }
  });
  useEffect(() => {
    const stopListening = subscribeHidden(() => saveSoFar());
    return () => {
      stopListening();
      saveSoFar();
    };
  }, []);
  // A browser that is killed in front of the person tells nobody.
  const setCounts = setsDone.some(Boolean) && setsDone.join(' ');
  useEffect(() => {
    if (setCounts) saveSoFar(workouts.keepRunning);
  }, [workouts, setCounts]);

  // Also whoever paused may have forgotten it.
  useRepeat(paused, LONGEST_SET_MS, () => workouts.keepAwake(false));
  const isAlone = aloneFromMs !== null;
  useEffect(() => {
    if (!paused) workouts.keepAwake(true);
    else if (isAlone) workouts.keepAwake(false);
  }, [workouts, paused, isAlone]);
  useEffect(() => () => workouts.keepAwake(false), [workouts]);

  const resume = () => {
    setUnsaved(false);
    send({ type: 'pause', paused: false });
  };

  return { state, send, isUnsaved, end, leave, resume };
};
