import { type RefObject, useEffect, useRef, useState } from 'react';
import { isHidden, subscribeForeground, subscribeHidden } from '@/platform/foreground';
import { realTimers, type TimerHandle } from '@/platform/time';
import { useScreenFocused } from '../index';
import type { QualityLevel } from './protocol';
import {
  type LocalTexts,
  readSceneQuality,
  type SceneName,
  writeSceneQuality,
} from './quality-store';

/** A page is far larger than the screen around it, which therefore does not wait for it. */
export const useScenePage = (load: () => Promise<string>, onFailure: () => void): string | null => {
  const [html, setHtml] = useState<string | null>(null);
  const fail = useRef(onFailure);
  fail.current = onFailure;
  useEffect(() => {
    let isOpen = true;
    load().then(
      (page) => isOpen && setHtml(page),
      () => isOpen && fail.current(),
    );
    return () => {
      isOpen = false;
    };
  }, [load]);
  return html;
};

/** The level at which a page starts, and what keeps the one that it reports. */
export const useSceneQuality = (
  scene: SceneName,
  { localTexts, clock }: { localTexts: LocalTexts; clock: () => Date },
) => {
  const [start] = useState(() => readSceneQuality(localTexts, scene, clock()));
  const keep = (level: QualityLevel) => writeSceneQuality(localTexts, scene, level, clock());
  return [start, keep] as const;
};

type Feed<State> = {
  page: RefObject<{ send: (message: State | { type: 'pause'; paused: boolean }) => void } | null>;
  state: State;
  isReady: boolean;
  /** How long the page may take to be ready, with its screen in sight. */
  patienceMs: number;
  onLate: () => void;
};

/** Waits for a page, then tells it each state, and pauses it while its screen is covered. */
export const useSceneFeed = <State>({ page, state, isReady, patienceMs, onLate }: Feed<State>) => {
  const late = useRef(onLate);
  late.current = onLate;
  const paused = !useScreenFocused();
  useEffect(() => {
    if (isReady || paused) return;
    let timer: TimerHandle;
    const stopWaiting = () => realTimers.clear(timer);
    const wait = () => {
      stopWaiting();
      timer = realTimers.set(() => late.current(), patienceMs);
    };
    // A browser draws nothing that is covered or put away: no page would ever be ready there.
    const stops = [subscribeHidden(stopWaiting), subscribeForeground(wait), stopWaiting];
    if (!isHidden()) wait();
    return () => {
      for (const stop of stops) stop();
    };
  }, [isReady, paused, patienceMs]);

  // In this order: a page that is paused first would draw its first state only later.
  useEffect(() => {
    if (isReady) page.current?.send(state);
  }, [page, isReady, state]);
  useEffect(() => {
    if (isReady) page.current?.send({ type: 'pause', paused });
  }, [page, isReady, paused]);
};
