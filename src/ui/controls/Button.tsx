import { View, type ViewStyle } from 'react-native';
import { Icon, type IconName } from '../icons';
import { type Palette, radii, sizes, usePalette } from '../theme';
import { AppText } from './AppText';
import { HUG } from './hug';
import { Spinner } from './Spinner';
import { Touchable } from './Touchable';

type Token = keyof Palette | 'transparent';

const KINDS = {
  primary: ['primary', 'primaryHover', 'primary', 'inkInverse'],
  secondary: ['primarySoft', 'primarySoft', 'primarySoft', 'primaryInk'],
  ghost: ['transparent', 'primarySoft', 'transparent', 'primary'],
  destructive: ['dangerSoft', 'dangerSoft', 'dangerSoft', 'danger'],
  inverse: ['inkInverse', 'inkInverse', 'inkInverse', 'primary'],
  outline: ['surface', 'surfaceSunken', 'lineStrong', 'ink'],
  dark: ['ink', 'ink', 'ink', 'bg'],
} as const satisfies Record<string, readonly [Token, Token, Token, keyof Palette]>;

export type ButtonKind = keyof typeof KINDS;

export type ButtonProps = {
  label: string;
  onPress?: () => void;
  kind?: ButtonKind;
  size?: 'regular' | 'small';
  icon?: IconName;
  disabled?: boolean;
  /** Shows a spinner in place of the icon and ignores presses. */
  busy?: boolean;
  accessibilityLabel?: string;
  testID?: string;
};

export const Button = ({
  label,
  onPress,
  kind = 'primary',
  size = 'regular',
  icon,
  disabled = false,
  busy = false,
  accessibilityLabel = label,
  testID,
}: ButtonProps) => {
  const palette = usePalette();
  const [ground, pressedGround, border, ink] = KINDS[kind];
  const colorOf = (token: Token) => (token === 'transparent' ? token : palette[token]);
  const foreground = palette[ink];
  const isOff = disabled || busy;
  const isSmall = size === 'small';
  const opacity = (pressed: boolean) => {
    if (isOff) return 0.45;
    return pressed && kind !== 'primary' ? 0.85 : 1;
  };
  return (
    <Touchable
      label={accessibilityLabel}
      onPress={onPress}
      disabled={isOff}
      busy={busy}
      slop={isSmall ? 4 : 0}
      testID={testID}
      style={(pressed) => [
        isSmall ? SMALL : REGULAR,
        {
          backgroundColor: colorOf(pressed ? pressedGround : ground),
          borderColor: colorOf(border),
          opacity: opacity(pressed),
        },
      ]}
    >
      {busy && <Spinner color={foreground} />}
      {icon && !busy && (
        <Icon name={icon} size={isSmall ? 18 : 20} strokeWidth={2} color={foreground} />
      )}
      <View style={LABEL}>
        <AppText
          variant={isSmall ? 'label' : 'body'}
          weight={isSmall ? 'bold' : 'extrabold'}
          // Centred, the lines of a long label would stand away from the icon.
          style={{ color: foreground, textAlign: icon ? undefined : 'center' }}
        >
          {label}
        </AppText>
      </View>
    </Touchable>
  );
};

const ROW: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  justifyContent: 'center',
  borderWidth: 1,
};

const REGULAR: ViewStyle = {
  ...ROW,
  minHeight: sizes.cta,
  // A pill on one line; on more, its ends would crowd the letters.
  borderRadius: radii.xl,
  paddingHorizontal: 24,
  paddingVertical: 8,
  gap: 8,
};

const SMALL: ViewStyle = {
  ...ROW,
  ...HUG,
  minHeight: sizes.controlSmall,
  borderRadius: radii.sm,
  paddingHorizontal: 16,
  paddingVertical: 4,
  gap: 6,
};

// A long label wraps inside the button in place of pushing its icon out.
const LABEL: ViewStyle = { flexShrink: 1 };
