import { type ReactNode, useId } from 'react';
import { View, type ViewStyle } from 'react-native';
import { Icon, type IconName, type VemuIconName } from '../icons';
import { radii, usePalette } from '../theme';
import { AppText } from './AppText';
import { type BadgeTint, IconBadge } from './IconBadge';
import { Touchable } from './Touchable';

export type ListRowProps = {
  title: string;
  subtitle?: string;
  icon?: IconName;
  art?: VemuIconName;
  /** Takes the place of the badge. */
  iconNode?: ReactNode;
  tint?: BadgeTint;
  onPress?: () => void;
  /** Takes the place of the chevron. */
  trailing?: ReactNode;
  accessibilityLabel?: string;
  testID?: string;
};

export const ListRow = ({
  title,
  subtitle,
  icon,
  art,
  iconNode,
  tint,
  onPress,
  trailing,
  accessibilityLabel = title,
  testID,
}: ListRowProps) => {
  const { inkMuted, line, surface, surfaceSunken } = usePalette();
  const hintId = useId();
  const look = (pressed: boolean) => [
    ROW,
    { borderColor: line, backgroundColor: pressed ? surfaceSunken : surface },
  ];
  const content = (
    <>
      {iconNode ?? (icon && <IconBadge icon={icon} art={art} tint={tint} />)}
      <View style={{ flex: 1, gap: 2 }}>
        <AppText weight="bold">{title}</AppText>
        {subtitle && (
          <AppText id={hintId} variant="caption" tone="muted">
            {subtitle}
          </AppText>
        )}
      </View>
      {trailing ? (
        <View>{trailing}</View>
      ) : (
        onPress && <Icon name="chevronForward" size={20} color={inkMuted} />
      )}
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
  gap: 14,
  minHeight: 76,
  paddingHorizontal: 16,
  paddingVertical: 14,
  borderWidth: 1,
  borderRadius: radii.lg,
};
