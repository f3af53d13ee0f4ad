import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Screen, type ScreenProps, spacing } from '@/ui';

type StepScreenProps = Pick<ScreenProps, 'children' | 'testID' | 'scrollRef'> & {
  /** The button that leads on and what belongs to it: at the bottom in every step. */
  onward: ReactNode;
};

/** A screen of the first run. */
export const StepScreen = ({ onward, ...screen }: StepScreenProps) => (
  <Screen
    topInset
    footer={<View style={{ flex: 1, gap: spacing.sm }}>{onward}</View>}
    {...screen}
  />
);
