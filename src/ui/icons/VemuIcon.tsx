import { VEMU_ICONS, type VemuIconName } from './brand-icons';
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
  const file = VEMU_ICONS[name];
  return (
    <Picture
      source={brandIconPicture(file)}
      motion={animate ? brandIconMotion(file) : undefined}
      width={size}
      testID={testID}
    />
  );
};
