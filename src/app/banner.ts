import type { ViewStyle } from 'react-native';
import { spacing } from '@/ui';

/** What stands above every screen. */
export const banner = (backgroundColor: string): ViewStyle => ({
  backgroundColor,
  gap: spacing.xs,
  paddingHorizontal: spacing.md,
  paddingVertical: spacing.sm,
});
