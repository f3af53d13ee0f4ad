import type { ViewStyle } from 'react-native';
import { Icon, type IconName } from '../../icons';
import { MIN_TOUCH, radii, usePalette } from '../../theme';
import { AppText } from '../AppText';
import { HUG } from '../hug';
import { Spinner } from '../Spinner';
import { Touchable } from '../Touchable';

export type SmallButtonProps = {
  label: string;
  onPress?: () => void;
  tone?: 'accent' | 'danger';
  icon?: IconName;
  busy?: boolean;
  disabled?: boolean;
  accessibilityLabel?: string;
  testID?: string;
};

/** A small outlined action inside rows and blocks. */
export const SmallButton = ({
  label,
  onPress,
  tone = 'accent',
  icon,
  busy = false,
  disabled = false,
  accessibilityLabel = label,
  testID,
}: SmallButtonProps) => {
  const { danger, primary, surfaceSunken } = usePalette();
  const color = tone === 'danger' ? danger : primary;
  const isOff = disabled || busy;
  return (
    <Touchable
      label={accessibilityLabel}
      onPress={onPress}
      disabled={isOff}
      busy={busy}
      slop={2}
      testID={testID}
      style={(pressed) => [
        BUTTON,
        {
          borderColor: color,
          backgroundColor: pressed ? surfaceSunken : 'transparent',
          opacity: isOff ? 0.55 : 1,
        },
      ]}
    >
      {busy && <Spinner color={color} />}
      {icon && !busy && <Icon name={icon} size={16} color={color} />}
      <AppText variant="caption" weight="bold" tone={tone} style={{ flexShrink: 1 }}>
        {label}
      </AppText>
    </Touchable>
  );
};

const BUTTON: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  ...HUG,
  justifyContent: 'center',
  gap: 6,
  minWidth: MIN_TOUCH,
  minHeight: 44,
  paddingHorizontal: 14,
  paddingVertical: 6,
  borderWidth: 1,
  borderRadius: radii.sm,
};
