import type { TimerHandle, Timers } from '@/platform/time';

type Stop = () => void;

/**
 * Holds one piece of work for as long as it is asked for under the same key. Another key stops it
 * and starts the new one; no work stops it alone.
 */
export const createRunner = () => {
  let running: { key: unknown; stop: Stop } | null = null;
  return (start: (() => Stop) | false | null, key?: unknown): void => {
    if (start && running && running.key === key) return;
    running?.stop();
    running = start ? { key, stop: start() } : null;
  };
};

type Repeat<Answer> = {
  timers: Timers;
  firstMs: number;
  pauseMs: number;
  ask: () => Promise<Answer> | undefined;
  onAnswer: (answer: Answer) => void;
  onFailure?: () => void;
};

/** Asks again and again, with a pause after each answer. What comes after the stop is dropped. */
export const repeat = <Answer>(options: Repeat<Answer>): Stop => {
  const { timers, firstMs, pauseMs, ask, onAnswer, onFailure } = options;
  let isRunning = true;
  let timer: TimerHandle;
  const turn = async () => {
    try {
      const answer = await ask();
      if (isRunning && answer !== undefined) onAnswer(answer);
    } catch {
      if (isRunning) onFailure?.();
    }
    if (isRunning) timer = timers.set(turn, pauseMs);
  };
  timer = timers.set(turn, firstMs);
  return () => {
    isRunning = false;
    timers.clear(timer);
  };
};
