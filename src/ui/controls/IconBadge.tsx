import { View } from 'react-native';
import { Icon, type IconName, VEMU_ICON_FOR, VemuIcon, type VemuIconName } from '../icons';
import { createStyles, radii, usePalette } from '../theme';

export type BadgeTint = 'soft' | 'warm';

export type IconBadgeProps = {
  icon?: IconName;
  /** A brand icon by name; without it the one that stands for `icon`, if there is any. */
  art?: VemuIconName;
  /** Keeps the stroke icon, where a single brand icon would stand out of a list. */
  stroke?: boolean;
  tint?: BadgeTint;
  size?: number;
};

/** An icon in a circle, for decoration only. */
export const IconBadge = ({ icon, art, stroke, tint = 'soft', size = 48 }: IconBadgeProps) => {
  const { accentStrong, primary } = usePalette();
  const styles = useStyles();
  const brandIcon = art ?? (icon && !stroke && VEMU_ICON_FOR[icon]);
  return (
    <View
      aria-hidden
      style={[styles.circle, styles[tint], size !== 48 && { width: size, height: size }]}
    >
      {brandIcon ? (
        <VemuIcon name={brandIcon} size={Math.round(size * 0.84)} />
      ) : (
        <Icon
          name={icon}
          size={Math.round(size * 0.46)}
          color={tint === 'warm' ? accentStrong : primary}
        />
      )}
    </View>
  );
};

const useStyles = createStyles(({ accentSoft, primarySoft }) => ({
  circle: {
    flexShrink: 0,
    alignItems: 'center',
    justifyContent: 'center',
    width: 48,
    height: 48,
    borderRadius: radii.pill,
  },
  soft: { backgroundColor: primarySoft },
  warm: { backgroundColor: accentSoft },
}));
