import { useEffect, useEffectEvent, useReducer, useRef, useState } from 'react';
import { useServices } from '@/app/services';
import { useFeedback } from '@/features/feedback';
import { subscribeHidden } from '@/platform/foreground';
import { goBackOrHome, useNavigation } from '@/ui/navigation';
import { useRepeat } from '../components/useRepeat';
import type { ActiveWorkout } from '../service';
import { anythingDone, initPlayer, playerReducer } from './machine';
import { sessionOf } from './session';

const TICK_MS = 1000;
const CUE_FROM_S = 3;

/** One workout from its first countdown to the stored session. */
export const useRun = (workout: ActiveWorkout) => {
  const { workouts, clock, newId } = useServices();
  const navigation = useNavigation();
  const play = useFeedback();
  const [state, send] = useReducer(playerReducer, null, () =>
    initPlayer(workout.plan, workouts.playerPrefs().restS),
  );
  // One id for every try: however often the run is saved, it is one session.
  const [run] = useState(() => ({ id: newId(), startedAt: clock() }));
  const [isUnsaved, setUnsaved] = useState(false);
  const isEnded = useRef(false);
  const { phase, paused, remaining, index } = state;
  const isDone = phase === 'done';

  const save = () =>
    workouts.saveSession(sessionOf(workout, state, { ...run, now: clock(), completed: isDone }));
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
    if (!anythingDone(state)) return leave();
    try {
      save();
    } catch {
      return setUnsaved(true);
    }
    letGo();
    navigation.replace('WorkoutSummary', { sessionId: run.id });
  };

  useRepeat(!isDone && !paused, TICK_MS, () => send({ type: 'tick' }));

  const finish = useEffectEvent(end);
  useEffect(() => {
    if (isDone) finish();
  }, [isDone]);

  const cue = useEffectEvent(() => workouts.playerPrefs().sound && play('tap'));
  const isCued = phase !== 'rest' && remaining !== null && remaining <= CUE_FROM_S;
  const cuedSecond = isCued && `${index} ${phase} ${remaining}`;
  useEffect(() => {
    if (cuedSecond) cue();
  }, [cuedSecond]);

  // A link or a reminder can take the screen away, and a page that is put away may never run again.
  const saveSoFar = useEffectEvent(() => {
    if (workouts.store.getState().active !== workout || !anythingDone(state)) return;
    try {
      save();
    } catch {
      // Nobody is there to be told; the end of the workout tries again.
    }
  });
  useEffect(() => {
    workouts.keepAwake(true);
    const stopListening = subscribeHidden(() => saveSoFar());
    return () => {
      stopListening();
      workouts.keepAwake(false);
      saveSoFar();
    };
  }, [workouts]);

  const resume = () => {
    setUnsaved(false);
    send({ type: 'pause', paused: false });
  };

  return { state, send, isUnsaved, end, leave, resume };
};
