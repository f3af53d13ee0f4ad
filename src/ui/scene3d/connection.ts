import type { TimerHandle, Timers } from '@/platform/time';
import { ALIVE, PING, type QualityLevel, qualityOf, type SceneCall } from './protocol';

/** "load": the page did not start. "gone": it ended, or left for another address. */
export type SceneFailure = 'load' | 'gone';

export type SceneListener = {
  onData: (text: string) => void;
  onQuality?: (level: QualityLevel) => void;
  onFailure: (failure: SceneFailure) => void;
};

export type SceneConnection = { send: (message: object) => void; close: () => void };

/** Time for the first sign of life to arrive after the page has loaded. */
const START_MS = 1000;

// A page busy with its first picture may miss one or two; a dead one misses them all.
const PING_MS = 4000;
const MISSED_PINGS = 3;

/** Talks with the page in one frame and with nobody else. */
export const connectScene = (
  frame: HTMLIFrameElement,
  receiver: string,
  timers: Timers,
  listener: SceneListener,
): SceneConnection => {
  const home = window;
  let timer: TimerHandle | undefined;
  let loads = 0;
  let isAlive = false;
  let missed = 0;

  const wait = (delayMs: number, run: () => void) => {
    if (timer !== undefined) timers.clear(timer);
    timer = timers.set(run, delayMs);
  };
  const close = () => {
    if (timer !== undefined) timers.clear(timer);
    home.removeEventListener('message', onMessage);
    frame.removeEventListener('load', onLoad);
  };
  const fail = (failure: SceneFailure) => {
    close();
    listener.onFailure(failure);
  };
  // Sandboxed, the page has no origin that could be named.
  const post = (value: object) => frame.contentWindow?.postMessage(value, '*');

  const watch = () => {
    missed += 1;
    if (missed > MISSED_PINGS) return fail('gone');
    post(PING);
    wait(PING_MS, watch);
  };
  const onMessage = ({ source, data }: MessageEvent<unknown>) => {
    if (source === null || source !== frame.contentWindow) return;
    if (isSignOfLife(data)) {
      missed = 0;
      if (!isAlive) wait(PING_MS, watch);
      isAlive = true;
    } else if (typeof data === 'string') {
      const level = qualityOf(data);
      if (level === null) listener.onData(data);
      else listener.onQuality?.(level);
    }
  };
  const onLoad = () => {
    loads += 1;
    if (loads > 1) fail('gone');
    else if (!isAlive) wait(START_MS, () => fail('load'));
  };

  home.addEventListener('message', onMessage);
  frame.addEventListener('load', onLoad);
  return {
    send: (message) => {
      const call: SceneCall = { receiver, message: JSON.stringify(message) };
      post(call);
    },
    close,
  };
};

const isSignOfLife = (data: unknown): boolean =>
  typeof data === 'object' && data !== null && 'alive' in data && data.alive === ALIVE.alive;
