/*
 * Gives a screen the state of the night recorder and the operations on it. Status and nights flow
 * in through one reload, which runs on mount, when the recorder reports a change and when the app
 * returns to the foreground. Operations do not write that state; they only track whether one is
 * under way and how it was refused.
 */
import { useEffect, useState } from 'react';
import { subscribeForeground } from '@/platform/foreground';
import type { NightSoundsDevice, NightSoundsStatus } from '@/platform/night-sounds';
import { useLatestAnswer } from '@/ui';
import { type NightRecording, parseNights } from '../recordings';

type Recorded = NightSoundsStatus & { nights: NightRecording[] };

/** What the recorder does and has recorded. It goes on without the screen. */
export const useNightSounds = (recorder: NightSoundsDevice) => {
  const [recorded, setRecorded] = useState(NOTHING);
  const [busy, setBusy] = useState(false);
  const [refusal, setRefusal] = useState<'denied' | 'failed' | null>(null);

  const ask = useLatestAnswer();
  useEffect(() => {
    const reload = () =>
      ask(Promise.all([recorder.status(), recorder.nights()]), ([status, text]) =>
        setRecorded({ ...status, nights: parseNights(text) }),
      );
    // Subscribed before the first reload, so that a change during that reading is not missed.
    const stops = [recorder.subscribe(reload), subscribeForeground(reload)];
    reload();
    return () => {
      for (const stop of stops) stop();
    };
  }, [ask, recorder]);

  const operate = async (operation: () => Promise<unknown>) => {
    setBusy(true);
    setRefusal(null);
    const answer = await operation();
    setBusy(false);
    // Only these two answers count as a refusal; whatever else an operation resolves to leaves no
    // notice.
    setRefusal(answer === 'denied' || answer === 'failed' ? answer : null);
  };

  // A refusal goes before what the status says. A recorder that heard nothing shows as failed only
  // once no operation is under way.
  return {
    ...recorded,
    busy,
    notice: refusal ?? (recorded.heardNothing && !busy ? ('failed' as const) : null),
    start: () => operate(recorder.start),
    stop: () => operate(recorder.stop),
    forget: (id: string) => operate(() => recorder.forget(id)),
  };
};

const NOTHING: Recorded = { running: false, startedAt: null, heardNothing: false, nights: [] };
