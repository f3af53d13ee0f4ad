import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import {
  type Palette,
  radii,
  shadows,
  type TintName,
  tints,
  usePalette,
  useResolvedColorScheme,
} from '../theme';
import { AppText } from './AppText';
import { outline } from './hairline';

export type CardTone = 'default' | 'hero' | 'soft' | 'warm' | 'note';

export type CardProps = {
  children?: ReactNode;
  tone?: CardTone;
  /** A named tint takes the place of the tone. */
  tint?: TintName;
  style?: StyleProp<ViewStyle>;
  testID?: string;
};

export const Card = ({ children, tone = 'default', tint, style, testID }: CardProps) => {
  const palette = usePalette();
  const scheme = useResolvedColorScheme();
  const look = tint
    ? { backgroundColor: tints[scheme][tint].ground, ...border(tints[scheme][tint].line) }
    : TONES[tone](palette);
  return (
    <View testID={testID} style={[BASE, look, style]}>
      {children}
    </View>
  );
};

export const Section = ({ title, children }: { title: string; children?: ReactNode }) => (
  <Card>
    <AppText variant="heading" accessibilityRole="header">
      {title}
    </AppText>
    {children}
  </Card>
);

/** Names a group of rows or fields above them. */
export const SectionLabel = ({ children }: { children: ReactNode }) => (
  <AppText variant="caption" tone="muted" weight="bold" accessibilityRole="header">
    {children}
  </AppText>
);

const BASE: ViewStyle = { borderRadius: radii.lg, padding: 20, gap: 14 };

const border = (color: string): ViewStyle => ({ borderWidth: 1, borderColor: color });

const TONES: Record<CardTone, (palette: Palette) => ViewStyle> = {
  default: ({ surface, line }) => ({ backgroundColor: surface, ...border(line), ...shadows.sm }),
  hero: ({ primary }) => ({
    backgroundColor: primary,
    borderRadius: radii.xl,
    overflow: 'hidden',
  }),
  soft: ({ primarySoft }) => ({ backgroundColor: primarySoft }),
  warm: ({ accentSoft }) => ({ backgroundColor: accentSoft }),
  note: ({ surfaceSunken, line }) => ({
    backgroundColor: surfaceSunken,
    borderRadius: radii.md,
    ...outline(line),
  }),
};
