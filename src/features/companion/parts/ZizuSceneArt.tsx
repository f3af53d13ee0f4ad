import { useEffect, useRef, useState } from 'react';
import { realTimers, type TimerHandle } from '@/platform/time';
import { Picture, useReducedMotion } from '@/ui';
import { ZIZU_SCENES, type ZizuSceneName } from '../art';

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
  const { loop, still: picture, ms, aspect } = ZIZU_SCENES[scene];
  const isStill = useReducedMotion() || still;
  const [hasEnded, setEnded] = useState(false);
  const timer = useRef<TimerHandle>(undefined);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each change of these is a new start
  useEffect(() => {
    setEnded(false);
    return () => realTimers.clear(timer.current);
  }, [scene, ms, isStill]);

  // From the first frame on, which may have had to be fetched.
  const waitForEnd = () => {
    realTimers.clear(timer.current);
    if (ms !== null) timer.current = realTimers.set(() => setEnded(true), ms - END_EARLY_MS);
  };

  return (
    <Picture
      source={picture}
      motion={isStill || hasEnded ? undefined : loop}
      width={size * aspect}
      height={size}
      onMotion={waitForEnd}
      testID={testID}
    />
  );
};

/** The still picture comes a little early, before the loop can begin again. */
const END_EARLY_MS = 70;
