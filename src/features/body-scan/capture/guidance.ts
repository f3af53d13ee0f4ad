// What the voice says, and when: enough to follow without seeing the screen, and never a chatter.
import type { PlainKey } from '@/i18n';
import type { Timers } from '@/platform/time';
import { COUNTDOWN_SECONDS, type ScanPhase } from './flow';

export const GUIDE_SPEAK_DELAY_MS = 900;
export const SPEECH_SPACING_MS = 3500;
export const REPEAT_GUARD_MS = 8000;

/** A text, or a number of the countdown. */
export type Words = PlainKey | number;

export type Message = { key: PlainKey; isDelayed: boolean };

export const messageOf = (phase: ScanPhase): Message | null => {
  if (phase.kind !== 'position') return null;
  const { guide, notice, step } = phase;
  if (guide === 'hold_still' || guide === 'tilt_unknown') return null;
  if (guide) return { key: `bodyScan.live.${guide}`, isDelayed: true };
  return { key: notice ? `bodyScan.notice.${notice}` : `bodyScan.step.${step}`, isDelayed: false };
};

type Options = {
  now: () => number;
  timers: Timers;
  /** Answers whether it spoke. */
  speak: (words: Words) => boolean;
};

export const createGuidance = ({ now, timers, speak }: Options) => {
  let spokenAt = Number.NEGATIVE_INFINITY;
  let last: { key: PlainKey; at: number } | null = null;

  const say = (words: Words) => {
    if (speak(words)) spokenAt = now();
  };
  const pass = (key: PlainKey) => {
    if (last?.key === key && now() - last.at < REPEAT_GUARD_MS) return;
    last = { key, at: now() };
    say(key);
  };
  return {
    say,
    count: (remaining: number) =>
      say(remaining === COUNTDOWN_SECONDS ? 'bodyScan.holdStill' : remaining),
    /** The answer calls off a message that still waits. */
    guide: ({ key, isDelayed }: Message): (() => void) => {
      if (!isDelayed) {
        pass(key);
        return () => {};
      }
      const waitMs = Math.max(GUIDE_SPEAK_DELAY_MS, spokenAt + SPEECH_SPACING_MS - now());
      const timer = timers.set(() => pass(key), waitMs);
      return () => timers.clear(timer);
    },
  };
};
