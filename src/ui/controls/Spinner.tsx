import { ActivityIndicator, View } from 'react-native';

/** The control around it reports that it is busy, so the spinner itself is only to be seen. */
export const Spinner = ({ color, size = 20 }: { color: string; size?: number }) => (
  <View aria-hidden>
    <ActivityIndicator color={color} size={size} />
  </View>
);
