import { type ReactNode, useId } from 'react';
import { View } from 'react-native';
import { Icon, type IconName, type VemuIconName } from '../icons';
import { createStyles, radii, usePalette } from '../theme';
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
  /** Read in place of title and subtitle. */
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
  accessibilityLabel,
  testID,
}: ListRowProps) => {
  const { inkMuted } = usePalette();
  const styles = useStyles();
  const hintId = useId();
  const content = (
    <>
      {iconNode ?? (icon && <IconBadge icon={icon} art={art} tint={tint} />)}
      <View style={styles.texts}>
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
      <View testID={testID} style={styles.row}>
        {content}
      </View>
    );
  }
  return (
    <Touchable
      label={accessibilityLabel ?? title}
      describedBy={subtitle && !accessibilityLabel ? hintId : undefined}
      onPress={onPress}
      testID={testID}
      style={(pressed) => [styles.row, pressed && styles.pressed]}
    >
      {content}
    </Touchable>
  );
};

const useStyles = createStyles(({ line, surface, surfaceSunken }) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    minHeight: 76,
    paddingHorizontal: 16,
    paddingVertical: 14,
    borderWidth: 1,
    borderColor: line,
    borderRadius: radii.lg,
    backgroundColor: surface,
  },
  pressed: { backgroundColor: surfaceSunken },
  texts: { flex: 1, gap: 2 },
}));
