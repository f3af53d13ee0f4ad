import { View } from 'react-native';
import { AppText, type TextTone } from '../../controls';
import type { TypeRole } from '../../theme';
import { useNumbers, useSamples } from '../samples';
import type { GallerySection } from '../section';

const ROLES: TypeRole[] = [
  'hero',
  'display',
  'title',
  'heading',
  'body',
  'callout',
  'label',
  'caption',
  'micro',
  'tab',
];

const TONES: TextTone[] = ['default', 'muted', 'accent', 'primaryInk', 'danger', 'warm'];

export const section: GallerySection = {
  id: 'texts',
  title: 'Texts',
  render: () => {
    const { sentence, mixed } = useSamples();
    const written = useNumbers();
    return (
      <View style={{ gap: 8 }}>
        {ROLES.map((role) => (
          <AppText key={role} variant={role}>
            {sentence}
          </AppText>
        ))}
        {TONES.map((tone) => (
          <AppText key={tone} tone={tone} weight="semibold">
            {sentence}
          </AppText>
        ))}
        <AppText>{mixed}</AppText>
        <AppText variant="label">{written('12:30')}</AppText>
      </View>
    );
  },
};
