import type { StyleProp, ViewStyle } from 'react-native';
import { Picture, useReducedMotion } from '@/ui';
import { ZIZU_ANIMATIONS, ZIZU_POSES, type ZizuPoseName } from '../art';

export type ZizuArtProps = {
  pose: ZizuPoseName;
  width: number;
  height: number;
  /** False keeps him still. */
  animate?: boolean;
  /** Shown in place of the pose's own still picture. */
  still?: string;
  style?: StyleProp<ViewStyle>;
  testID?: string;
};

/** Zizu in a pose, moving where the pose can move. */
export const ZizuArt = ({
  pose,
  animate = true,
  still,
  testID = `zizu-pose-${pose}`,
  ...box
}: ZizuArtProps) => {
  const isStill = useReducedMotion() || !animate;
  const motion = isStill ? undefined : ZIZU_ANIMATIONS[pose];
  // Until it runs, a loop is stood in for by its own picture: another one would seem to jump.
  const source = motion ? ZIZU_POSES[pose] : (still ?? ZIZU_POSES[pose]);
  return <Picture {...box} source={source} motion={motion} testID={testID} />;
};
