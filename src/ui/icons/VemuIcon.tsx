import { useState } from 'react';
import { View } from 'react-native';
import { useReducedMotion, useScreenFocused } from '../hooks';
import { usePalette } from '../theme';
import { VEMU_ICONS, type VemuIconName } from './brand-icons';
import { Icon } from './Icon';
import { LoopingPicture } from './LoopingPicture';
import { Picture } from './Picture';
import { brandIconMotion, brandIconPicture } from './pictures';

export type VemuIconProps = {
  name: VemuIconName;
  size: number;
  /** Plays the picture's loop, where it has one and the device does not ask for less motion. */
  animate?: boolean;
  testID?: string;
};

export const VemuIcon = ({ name, size, animate = false, testID }: VemuIconProps) => {
  const isStill = useReducedMotion() || !animate;
  const icon = VEMU_ICONS[name];
  const motion = 'hasMotion' in icon && !isStill ? brandIconMotion(icon.file) : undefined;
  return motion ? (
    <MovingIcon key={motion} name={name} motion={motion} size={size} testID={testID} />
  ) : (
    <StillIcon name={name} size={size} testID={testID} />
  );
};

const StillIcon = ({ name, size, testID }: Omit<VemuIconProps, 'animate'>) => (
  <Picture
    source={brandIconPicture(VEMU_ICONS[name].file)}
    width={size}
    standIn={
      <Icon name={VEMU_ICONS[name].standIn} size={size * 0.6} color={usePalette().primary} />
    }
    testID={testID}
  />
);

type MovingIconProps = { name: VemuIconName; motion: string; size: number; testID?: string };

// The still picture holds the place until the loop has its first frame, and for good when the loop
// cannot be played.
const MovingIcon = ({ name, motion, size, testID }: MovingIconProps) => {
  const isPaused = !useScreenFocused();
  const [isPlaying, setPlaying] = useState(false);
  return (
    <View aria-hidden testID={testID} style={{ width: size, height: size }}>
      {!isPlaying && <StillIcon name={name} size={size} />}
      <View style={{ position: 'absolute', top: 0, start: 0 }}>
        <LoopingPicture
          source={motion}
          size={size}
          paused={isPaused}
          onFirstFrame={() => setPlaying(true)}
        />
      </View>
    </View>
  );
};
