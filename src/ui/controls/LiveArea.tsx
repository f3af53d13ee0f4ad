import type { ReactNode, Ref } from 'react';
import { View, type ViewStyle } from 'react-native';
import { AppText } from './AppText';

/** What appears in it is spoken. It must be there before that, and takes no room while empty. */
export const LiveArea = ({ children }: { children?: ReactNode }) => (
  <View aria-live="polite" style={!children && NO_ROOM}>
    {children}
  </View>
);

type SpokenProps = { text: string | null; ref?: Ref<View>; testID?: string };

/** For the ear alone: each new text is spoken. It too must be there before the first. */
export const Spoken = ({ text, ...rest }: SpokenProps) => (
  <View {...rest} aria-live="polite" style={UNSEEN}>
    {text ? <AppText>{text}</AppText> : null}
  </View>
);

const NO_ROOM: ViewStyle = { position: 'absolute' };

const UNSEEN: ViewStyle = { ...NO_ROOM, overflow: 'hidden', width: 1, height: 1 };
