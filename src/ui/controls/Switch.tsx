import { View } from 'react-native';
import { useLayoutDirection, useReducedMotion } from '../hooks';
import { MIN_TOUCH, radii, shadows, usePalette } from '../theme';
import { webStyle } from '../web';
import { Touchable } from './Touchable';

const TRACK = { width: 52, height: 32 };
const THUMB = 26;
const MARGIN = (TRACK.height - THUMB) / 2;
const TRAVEL = TRACK.width - THUMB - 2 * MARGIN;

export type SwitchProps = {
  label: string;
  value: boolean;
  onValueChange: (value: boolean) => void;
  thumbColor: string;
  describedBy?: string;
  testID?: string;
};

export const Switch = ({
  label,
  value,
  onValueChange,
  thumbColor,
  describedBy,
  testID,
}: SwitchProps) => {
  const { lineStrong, primary } = usePalette();
  const towardsEnd = useLayoutDirection() === 'rtl' ? -TRAVEL : TRAVEL;
  const motion = useReducedMotion() ? undefined : GLIDE;
  return (
    <Touchable
      role="switch"
      label={label}
      checked={value}
      describedBy={describedBy}
      onPress={() => onValueChange(!value)}
      slop={(MIN_TOUCH - TRACK.height) / 2}
      testID={testID}
      style={[
        {
          ...TRACK,
          flexShrink: 0,
          padding: MARGIN,
          borderRadius: radii.pill,
          backgroundColor: value ? primary : lineStrong,
        },
        motion,
      ]}
    >
      <View
        style={[
          {
            width: THUMB,
            height: THUMB,
            borderRadius: radii.pill,
            backgroundColor: thumbColor,
            transform: [{ translateX: value ? towardsEnd : 0 }],
            ...shadows.sm,
          },
          motion,
        ]}
      />
    </Touchable>
  );
};

// Transitions are the web's own, beyond what the React Native types know.
const GLIDE = webStyle({
  transitionProperty: 'transform, background-color',
  transitionDuration: '160ms',
  transitionTimingFunction: 'ease-out',
});
