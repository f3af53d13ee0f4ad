import { BREATHE_GUIDE_STILL } from '@design/companion/core';
import { useState } from 'react';
import { View } from 'react-native';
import { CARE_ACTION_KINDS, emitCareAction } from '@/data/care-actions';
import { createObservableStore } from '@/platform/observable';
import { Button, Segmented, ValuePicker, webStyle } from '@/ui';
import type { GallerySection } from '@/ui/gallery/section';
import { CareMoment } from '../components/CareMoment';
import { Companion } from '../components/Companion';
import { EmptyState } from '../components/EmptyState';
import { ZizuShapeArt } from '../components/ZizuShapeArt';
import { COMPANION_MOODS, type CompanionMood } from '../moods';

export const section: GallerySection = {
  id: 'companion',
  title: 'The companion',
  render: () => {
    const [mood, setMood] = useState<CompanionMood>('idle');
    const [shape, setShape] = useState(30);
    const [reaction, setReaction] = useState({ key: 0, clip: 'celebrate' as const });
    return (
      <View style={{ gap: 18 }}>
        <Segmented
          label="Mood"
          segments={COMPANION_MOODS.map((value) => ({ value, label: value }))}
          selected={mood}
          onSelect={setMood}
        />
        <View style={{ flexDirection: 'row' }}>
          <Companion animal="panda" state={mood} reaction={reaction} />
          <Companion animal="panda" state={mood} breath={BREATH} testID="breathing" />
        </View>
        <Button
          label="Celebrate"
          onPress={() => setReaction(({ key, clip }) => ({ key: key + 1, clip }))}
        />
        <ZizuShapeArt frame={shape} size={200} />
        <ValuePicker
          label="Shape"
          value={shape}
          onChange={setShape}
          min={0}
          max={60}
          step={5}
          format={String}
        />
        <EmptyState text="Nothing here yet" action={{ label: 'Begin', onPress: () => {} }} />
        <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 8 }}>
          {CARE_ACTION_KINDS.map((kind) => (
            <Button
              key={kind}
              size="small"
              label={kind}
              onPress={() => emitCareAction(kind)}
              testID={`care-${kind}`}
            />
          ))}
        </View>
        <View style={WINDOW}>
          <CareMoment />
        </View>
      </View>
    );
  },
};

const WINDOW = webStyle({ position: 'fixed', inset: 0, pointerEvents: 'none' });

const BREATH = createObservableStore(BREATHE_GUIDE_STILL);
