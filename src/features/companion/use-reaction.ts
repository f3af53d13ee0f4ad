import type { ClipId } from '@design/companion/core';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { realTimers, type TimerHandle } from '@/platform/time';
import type { CompanionAnimal, CompanionMood } from './moods';
import { reactionMs } from './reactions';
import { rigFor } from './rigs';

export type AskedReaction = { key: number; clip: ClipId };

export type Reaction = AskedReaction & { active: boolean };

/** What the companion is doing in answer to a tap or to its host, for as long as that takes. */
export const useReaction = (
  animal: CompanionAnimal,
  mood: CompanionMood,
  asked: AskedReaction | undefined,
) => {
  const [reaction, setReaction] = useState<Reaction>({ key: 0, clip: 'happy', active: false });
  const timer = useRef<TimerHandle>(undefined);
  // One that was asked for before the companion came is over.
  const lastAsked = useRef(asked?.key ?? 0);

  const react = (clip: ClipId) => {
    setReaction(({ key }) => ({ key: key + 1, clip, active: true }));
    realTimers.clear(timer.current);
    timer.current = realTimers.set(
      () => setReaction((current) => ({ ...current, active: false })),
      reactionMs(rigFor(animal), mood, clip),
    );
  };

  const answer = useEffectEvent((key: number, clip: ClipId) => {
    if (key <= 0 || key === lastAsked.current) return;
    lastAsked.current = key;
    react(clip);
  });
  useEffect(() => {
    if (asked?.clip) answer(asked.key, asked.clip);
  }, [asked?.key, asked?.clip]);
  useEffect(() => () => realTimers.clear(timer.current), []);

  return { reaction, react };
};
