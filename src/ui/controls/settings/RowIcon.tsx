import { View } from 'react-native';
import { Icon, type IconName, VEMU_ICON_FOR, VemuIcon } from '../../icons';
import { type Palette, radii, usePalette } from '../../theme';

const TINTS = {
  soft: ['primarySoft', 'primary'],
  warm: ['accentSoft', 'accentStrong'],
  muted: ['surfaceSunken', 'inkMuted'],
  danger: ['dangerSoft', 'danger'],
} as const satisfies Record<string, readonly [keyof Palette, keyof Palette]>;

export type RowIconTint = keyof typeof TINTS;

export type RowIconProps = {
  icon?: IconName;
  /** A path in the form of the stroke icons, where no named icon fits. */
  d?: string;
  tint?: RowIconTint;
  size?: number;
};

/** The icon plate at the start of a settings row. */
export const RowIcon = ({ icon, d, tint = 'soft', size = 40 }: RowIconProps) => {
  const palette = usePalette();
  const [ground, ink] = TINTS[tint];
  const brandIcon = icon && VEMU_ICON_FOR[icon];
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
        backgroundColor: palette[ground],
      }}
    >
      {brandIcon ? (
        <VemuIcon name={brandIcon} size={Math.round(size * 0.84)} />
      ) : (
        <Icon name={icon} d={d} size={Math.round(size / 2)} color={palette[ink]} />
      )}
    </View>
  );
};
