import type { ReactNode } from 'react';
import { View, type ViewStyle } from 'react-native';

/** What appears in it is spoken. It must be there before that, and takes no room while empty. */
export const LiveArea = ({ children }: { children?: ReactNode }) => (
  <View aria-live="polite" style={!children && NO_ROOM}>
    {children}
  </View>
);

const NO_ROOM: ViewStyle = { position: 'absolute' };
