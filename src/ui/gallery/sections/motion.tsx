import { useState } from 'react';
import { View } from 'react-native';
import { SwitchRow } from '../../controls';
import { LoopingPicture } from '../../icons';
import colours from '../colours.webp';
import type { GallerySection } from '../section';

export const section: GallerySection = {
  id: 'motion',
  title: 'Moving pictures',
  render: () => {
    const [isPaused, setPaused] = useState(false);
    return (
      <View style={{ gap: 18 }}>
        <SwitchRow label="Paused" value={isPaused} onValueChange={setPaused} testID="pause" />
        <LoopingPicture source={colours} size={64} paused={isPaused} />
      </View>
    );
  },
};
