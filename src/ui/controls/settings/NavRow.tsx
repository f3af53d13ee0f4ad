import { type ReactNode, useId } from 'react';
import { View, type ViewStyle } from 'react-native';
import { Icon, type IconName } from '../../icons';
import { spacing, usePalette } from '../../theme';
import { AppText } from '../AppText';
import { edgeLine } from '../hairline';
import { Spinner } from '../Spinner';
import { Touchable } from '../Touchable';
import { RowIcon, type RowIconTint } from './RowIcon';

export type NavRowProps = {
  title: string;
  subtitle?: string;
  icon?: IconName;
  /** A path for the plate when there is no named icon. */
  iconPath?: string;
  tint?: RowIconTint;
  tone?: 'default' | 'accent' | 'danger';
  onPress?: () => void;
  trailing?: ReactNode;
  chevron?: boolean;
  busy?: boolean;
  disabled?: boolean;
  accessibilityLabel?: string;
  testID?: string;
  subtitleTestID?: string;
  /** More content under the texts. */
  children?: ReactNode;
};

/** A settings row that opens something or shows how a setting stands. */
export const NavRow = ({
  title,
  subtitle,
  icon,
  iconPath,
  tone = 'default',
  tint = tone === 'danger' ? 'danger' : 'soft',
  onPress,
  trailing,
  chevron = true,
  busy = false,
  disabled = false,
  accessibilityLabel = title,
  testID,
  subtitleTestID,
  children,
}: NavRowProps) => {
  const { inkMuted, line, primary, surfaceSunken } = usePalette();
  const hintId = useId();
  const look = (pressed: boolean): ViewStyle[] => [
    ROW,
    {
      ...edgeLine('top', line),
      backgroundColor: pressed ? surfaceSunken : undefined,
      opacity: disabled ? 0.55 : 1,
    },
  ];
  const end = () => {
    if (busy) return <Spinner color={primary} />;
    if (trailing) return <View>{trailing}</View>;
    return onPress && chevron && <Icon name="chevronForward" size={18} color={inkMuted} />;
  };
  const content = (
    <>
      {(icon || iconPath) && <RowIcon icon={icon} d={iconPath} tint={tint} />}
      <View style={{ flex: 1, gap: 2 }}>
        <AppText weight="bold" tone={tone}>
          {title}
        </AppText>
        {subtitle && (
          <AppText id={hintId} variant="caption" tone="muted" testID={subtitleTestID}>
            {subtitle}
          </AppText>
        )}
        {children}
      </View>
      {end()}
    </>
  );
  if (!onPress) {
    return (
      <View testID={testID} style={look(false)}>
        {content}
      </View>
    );
  }
  return (
    <Touchable
      label={accessibilityLabel}
      describedBy={subtitle ? hintId : undefined}
      onPress={onPress}
      disabled={disabled || busy}
      busy={busy}
      focusInside
      testID={testID}
      style={look}
    >
      {content}
    </Touchable>
  );
};

const ROW: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: 12,
  minHeight: 68,
  paddingHorizontal: spacing.md,
  paddingVertical: 12,
};
