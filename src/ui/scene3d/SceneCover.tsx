import type { ReactNode } from 'react';
import { View, type ViewStyle } from 'react-native';
import { AppText, spacing, usePalette } from '../index';

type SceneCoverProps = { text: string; children: ReactNode; testID: string };

/** Lies over a page until that is ready, with a picture and a line of text. */
export const SceneCover = ({ text, children, testID }: SceneCoverProps) => (
  <View style={[COVER, { backgroundColor: usePalette().bg }]} testID={testID}>
    {children}
    <AppText tone="muted">{text}</AppText>
  </View>
);

const COVER: ViewStyle = {
  position: 'absolute',
  top: 0,
  bottom: 0,
  start: 0,
  end: 0,
  alignItems: 'center',
  justifyContent: 'center',
  gap: spacing.sm,
};
