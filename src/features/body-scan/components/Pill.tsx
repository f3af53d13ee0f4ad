import type { ReactNode } from 'react';
import type { TextStyle } from 'react-native';
import { AppText, type AppTextProps, radii } from '@/ui';
import { SCAN_COLORS } from './sweep-drawing';

/** A text that can be read over any picture. */
export const Pill = ({ style, ...text }: AppTextProps & { children: ReactNode }) => (
  <AppText variant="heading" {...text} style={[PILL, style]} />
);

const PILL: TextStyle = {
  flexShrink: 1,
  paddingHorizontal: 16,
  paddingVertical: 8,
  borderRadius: radii.lg,
  backgroundColor: SCAN_COLORS.pill,
  color: SCAN_COLORS.ink,
  textAlign: 'center',
};
