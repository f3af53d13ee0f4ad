import type { StyleProp, ViewStyle } from 'react-native';
import { Picture } from '@/ui';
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
  still = ZIZU_POSES[pose],
  testID = `zizu-pose-${pose}`,
  ...box
}: ZizuArtProps) => (
  <Picture
    {...box}
    source={still}
    motion={animate ? ZIZU_ANIMATIONS[pose] : undefined}
    testID={testID}
  />
);
