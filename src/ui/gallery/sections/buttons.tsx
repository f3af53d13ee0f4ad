import { useState } from 'react';
import { View } from 'react-native';
import {
  AppText,
  Button,
  type ButtonKind,
  IconBadge,
  IconButton,
  type IconButtonKind,
} from '../../controls';
import { useSamples } from '../samples';
import type { GallerySection } from '../section';

const KINDS: ButtonKind[] = [
  'primary',
  'secondary',
  'ghost',
  'destructive',
  'inverse',
  'outline',
  'dark',
];

const ICON_KINDS: IconButtonKind[] = ['soft', 'plain', 'primary', 'ghost'];

export const section: GallerySection = {
  id: 'buttons',
  title: 'Buttons',
  render: () => {
    const { add, save } = useSamples();
    const [presses, setPresses] = useState(0);
    const press = () => setPresses(presses + 1);
    return (
      <View style={{ gap: 12 }}>
        <AppText variant="caption" tone="muted" testID="presses">
          {presses}
        </AppText>
        {KINDS.map((kind) => (
          <Button
            key={kind}
            kind={kind}
            label={save}
            icon="syringe"
            onPress={press}
            testID={kind}
          />
        ))}
        <Button label={save} disabled onPress={press} testID="disabled" />
        <Button label={save} busy icon="check" onPress={press} testID="busy" />
        <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 12 }}>
          {KINDS.map((kind) => (
            <Button key={kind} size="small" kind={kind} label={add} icon="plus" onPress={press} />
          ))}
          <Button size="small" label={add} busy icon="plus" onPress={press} />
          <Button size="small" label={add} disabled onPress={press} />
        </View>
        {(['regular', 'small'] as const).map((size) => (
          <View key={size} style={{ flexDirection: 'row', alignItems: 'center', gap: 12 }}>
            {ICON_KINDS.map((kind) => (
              <IconButton
                key={kind}
                icon="chevronForward"
                kind={kind}
                size={size}
                accessibilityLabel={`${add} ${kind}`}
                onPress={press}
                testID={`${size}-${kind}`}
              />
            ))}
            <IconButton icon="plus" size={size} accessibilityLabel={add} disabled />
          </View>
        ))}
        <View style={{ flexDirection: 'row', alignItems: 'center', gap: 12 }}>
          <IconBadge icon="syringe" />
          <IconBadge icon="plus" />
          <IconBadge icon="plus" tint="warm" />
          <IconBadge art="streak" tint="warm" size={64} />
          <IconBadge icon="sprout" size={40} />
        </View>
      </View>
    );
  },
};
