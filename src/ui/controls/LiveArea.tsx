import type { ReactNode } from 'react';
import { View, type ViewStyle } from 'react-native';
import { AppText } from './AppText';

/** What appears in it is spoken. It must be there before that, and takes no room while empty. */
export const LiveArea = ({ children }: { children?: ReactNode }) => (
  <View aria-live="polite" style={!children && NO_ROOM}>
    {children}
  </View>
);

/** For the ear alone: each new text is spoken. It too must be there before the first. */
export const Spoken = ({ text, testID }: { text: string | null; testID?: string }) => (
  <View aria-live="polite" style={UNSEEN} testID={testID}>
    {text ? <AppText>{text}</AppText> : null}
  </View>
);

const NO_ROOM: ViewStyle = { position: 'absolute' };

const UNSEEN: ViewStyle = { ...NO_ROOM, overflow: 'hidden', width: 1, height: 1 };
