import type { ViewStyle } from 'react-native';
import { Icon, type IconName } from '../icons';
import { MIN_TOUCH, type Palette, radii, shadows, sizes, usePalette } from '../theme';
import { Touchable } from './Touchable';

export type IconButtonKind = 'soft' | 'plain' | 'primary' | 'ghost';

export type IconButtonProps = {
  icon: IconName;
  /** The button has no visible text: this is its only name. */
  accessibilityLabel: string;
  onPress?: () => void;
  kind?: IconButtonKind;
  size?: 'regular' | 'small';
  disabled?: boolean;
  /** For a button that opens and closes something. */
  expanded?: boolean;
  /** Id of the text that says which of several rows it belongs to. */
  describedBy?: string;
  testID?: string;
};

export const IconButton = ({
  icon,
  accessibilityLabel,
  onPress,
  kind = 'soft',
  size = 'regular',
  disabled = false,
  expanded,
  describedBy,
  testID,
}: IconButtonProps) => {
  const palette = usePalette();
  const isSmall = size === 'small';
  const side = isSmall ? 36 : sizes.touch;
  const opacity = (pressed: boolean) => {
    if (disabled) return 0.45;
    return pressed ? 0.8 : 1;
  };
  return (
    <Touchable
      label={accessibilityLabel}
      onPress={onPress}
      disabled={disabled}
      expanded={expanded}
      describedBy={describedBy}
      slop={(MIN_TOUCH - side) / 2}
      testID={testID}
      style={(pressed) => [
        CIRCLE,
        { width: side, height: side, opacity: opacity(pressed) },
        GROUNDS[kind](palette),
      ]}
    >
      <Icon name={icon} size={isSmall ? 18 : 20} strokeWidth={2.2} color={palette[INKS[kind]]} />
    </Touchable>
  );
};

const CIRCLE: ViewStyle = {
  flexShrink: 0,
  alignItems: 'center',
  justifyContent: 'center',
  borderRadius: radii.pill,
};

const GROUNDS: Record<IconButtonKind, (palette: Palette) => ViewStyle> = {
  soft: ({ primarySoft }) => ({ backgroundColor: primarySoft }),
  plain: ({ surface, line }) => ({
    backgroundColor: surface,
    borderWidth: 1,
    borderColor: line,
    ...shadows.sm,
  }),
  primary: ({ primary }) => ({ backgroundColor: primary }),
  ghost: () => ({}),
};

const INKS = {
  soft: 'primary',
  plain: 'ink',
  primary: 'inkInverse',
  ghost: 'ink',
} as const satisfies Record<IconButtonKind, keyof Palette>;
