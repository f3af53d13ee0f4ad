import { useEffect, useRef, useState } from 'react';
import { realTimers, type TimerHandle } from '@/platform/time';
import { Picture, useReducedMotion } from '@/ui';
import { ZIZU_SCENES, type ZizuSceneName } from '../scenes';

export type ZizuSceneArtProps = {
  scene: ZizuSceneName;
  /** The height; the width follows from the scene. */
  size: number;
  still?: boolean;
  testID?: string;
};

/** Zizu in his place, doing something. A scene that plays once ends on its still picture. */
export const ZizuSceneArt = ({
  scene,
  size,
  still = false,
  testID = `zizu-scene-${scene}`,
}: ZizuSceneArtProps) => {
  const { loop, still: picture, start, ms, aspect } = ZIZU_SCENES[scene];
  const isStill = useReducedMotion() || still || !loop;
  const [phase, setPhase] = useState<'waiting' | 'running' | 'over'>('waiting');
  const timer = useRef<TimerHandle>(undefined);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each change of these is a new start
  useEffect(() => {
    setPhase('waiting');
    return () => realTimers.clear(timer.current);
  }, [scene, ms, isStill]);

  // Its time counts from the first frame on, which may have had to be fetched.
  const follow = (isMoving: boolean) => {
    if (ms === null) return;
    realTimers.clear(timer.current);
    setPhase(isMoving ? 'running' : 'over');
    if (isMoving) timer.current = realTimers.set(() => setPhase('over'), ms - END_EARLY_MS);
  };

  return (
    <Picture
      source={isStill || phase !== 'waiting' ? picture : start}
      motion={isStill || phase === 'over' ? undefined : loop}
      width={size * aspect}
      height={size}
      onMotion={follow}
      testID={testID}
    />
  );
};

/** The still picture comes a little early, before the loop can begin again. */
const END_EARLY_MS = 70;
