import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useTranslator } from '@/i18n';
import { Icon } from '../icons';
import { type Palette, radii, usePalette } from '../theme';
import { AppText } from './AppText';
import { outline } from './hairline';
import { HUG } from './hug';

export const InfoNote = ({ children, testID }: { children: ReactNode; testID?: string }) => {
  const { line, primary, surfaceSunken } = usePalette();
  return (
    <View
      testID={testID}
      style={{
        flexDirection: 'row',
        alignItems: 'flex-start',
        gap: 10,
        paddingHorizontal: 16,
        paddingVertical: 14,
        borderRadius: radii.md,
        backgroundColor: surfaceSunken,
        ...outline(line),
      }}
    >
      <Icon name="info" size={20} color={primary} />
      <AppText variant="caption" tone="muted" style={{ flex: 1 }}>
        {children}
      </AppText>
    </View>
  );
};

const CHIP_TONES = {
  neutral: ['surfaceSunken', 'inkMuted'],
  primary: ['primarySoft', 'primaryInk'],
  soft: ['primarySoft', 'primaryInk'],
  accent: ['accentSoft', 'accentStrong'],
  warm: ['accentSoft', 'accentStrong'],
  warning: ['warningSoft', 'warning'],
  danger: ['dangerSoft', 'danger'],
  info: ['infoSoft', 'info'],
} as const satisfies Record<string, readonly [keyof Palette, keyof Palette]>;

export type ChipTone = keyof typeof CHIP_TONES;

export type ChipProps = { label: string; tone?: ChipTone; dot?: boolean; testID?: string };

export const Chip = ({ label, tone = 'warm', dot = false, testID }: ChipProps) => {
  const palette = usePalette();
  const [ground, ink] = CHIP_TONES[tone];
  return (
    <View
      testID={testID}
      style={{
        flexDirection: 'row',
        alignItems: 'center',
        ...HUG,
        gap: 6,
        minHeight: 28,
        paddingHorizontal: 10,
        paddingVertical: 4,
        // Round ends on one line, and corners that leave room for the letters on two.
        borderRadius: radii.md,
        backgroundColor: palette[ground],
        ...(tone === 'neutral' && outline(palette.line)),
      }}
    >
      {dot && (
        <View style={{ width: 6, height: 6, borderRadius: 3, backgroundColor: palette[ink] }} />
      )}
      <AppText variant="micro" style={{ flexShrink: 1, color: palette[ink] }}>
        {label}
      </AppText>
    </View>
  );
};

export type StatTileProps = { label: string; value: string; testID?: string };

/** One figure with its label. Tiles side by side share their row equally. */
export const StatTile = ({ label, value, testID }: StatTileProps) => {
  const { t } = useTranslator();
  const { line, surfaceSunken } = usePalette();
  return (
    <View
      // The role that every screen reader reads as one element, by its label alone.
      role="img"
      aria-label={`${label}${t('common.listSeparator')}${value}`}
      testID={testID}
      style={{
        flex: 1,
        minWidth: 0,
        gap: 2,
        paddingHorizontal: 12,
        paddingVertical: 10,
        borderRadius: radii.md,
        backgroundColor: surfaceSunken,
        ...outline(line),
      }}
    >
      <AppText variant="micro" tone="muted">
        {label}
      </AppText>
      <AppText weight="extrabold">{value}</AppText>
    </View>
  );
};
