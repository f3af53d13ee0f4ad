import { useState } from 'react';
import { View } from 'react-native';
import { OptionGroup, Segmented, SwitchRow } from '../../controls';
import { useSamples } from '../samples';
import type { GallerySection } from '../section';

export const section: GallerySection = {
  id: 'choices',
  title: 'Choices',
  render: () => {
    const words = useSamples();
    const [theme, setTheme] = useState('light');
    const [isOn, setOn] = useState(true);
    const options = [
      { value: 'system', label: words.system },
      { value: 'light', label: words.light },
      { value: 'dark', label: words.dark },
    ];
    const choice = { label: words.title, selected: theme, onSelect: setTheme };
    return (
      <View style={{ gap: 18 }}>
        <OptionGroup
          {...choice}
          options={[...options, { value: 'other', label: words.other }]}
          testID="pills"
        />
        <Segmented {...choice} segments={options} testID="segments" />
        <Segmented {...choice} segments={options} stretch />
        <SwitchRow label={words.sentence} value={isOn} onValueChange={setOn} testID="switch" />
        <SwitchRow label={words.long} value={!isOn} onValueChange={(off) => setOn(!off)} />
      </View>
    );
  },
};
