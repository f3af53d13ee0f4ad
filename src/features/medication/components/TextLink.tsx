import { View } from 'react-native';
import { LinkButton, type LinkButtonProps } from '@/ui';

/** A link that stands among texts as one of them: its touch area reaches into the gaps around it. */
export const TextLink = (props: LinkButtonProps) => (
  <View style={{ marginVertical: -10 }}>
    <LinkButton {...props} />
  </View>
);
