import { View } from 'react-native';
import { Icon, type IconName, VEMU_ICON_FOR, VemuIcon, type VemuIconName } from '../icons';
import { radii, usePalette } from '../theme';

export type BadgeTint = 'soft' | 'warm';

export type IconBadgeProps = {
  icon?: IconName;
  /** A brand icon by name; without it the one that stands for `icon`, if there is any. */
  art?: VemuIconName;
  tint?: BadgeTint;
  size?: number;
};

/** An icon in a circle, for decoration only. */
export const IconBadge = ({ icon, art, tint = 'soft', size = 48 }: IconBadgeProps) => {
  const { accentSoft, accentStrong, primary, primarySoft } = usePalette();
  const isWarm = tint === 'warm';
  const brandIcon = art ?? (icon && VEMU_ICON_FOR[icon]);
  return (
    <View
      aria-hidden
      style={{
        flexShrink: 0,
        alignItems: 'center',
        justifyContent: 'center',
        width: size,
        height: size,
        borderRadius: radii.pill,
        backgroundColor: isWarm ? accentSoft : primarySoft,
      }}
    >
      {brandIcon ? (
        <VemuIcon name={brandIcon} size={Math.round(size * 0.84)} />
      ) : (
        <Icon name={icon} size={Math.round(size * 0.46)} color={isWarm ? accentStrong : primary} />
      )}
    </View>
  );
};
