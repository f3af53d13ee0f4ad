import { BADGE_ICONS, BADGE_SHAPES, BADGE_TONES, composeBadge } from '@design/companion/core';
import { useState } from 'react';
import { View } from 'react-native';
import { OptionGroup, useResolvedColorScheme } from '@/ui';
import { recordPicture } from '@/ui/canvas';
import type { GallerySection } from '@/ui/gallery/section';
import { PictureCanvas } from '../vector/PictureCanvas';

export const section: GallerySection = {
  id: 'badge-art',
  title: 'Badges',
  render: () => {
    const room = useResolvedColorScheme();
    const [chosen, setChosen] = useState('mixed');
    const toneAt = (index: number) =>
      (chosen === 'mixed' ? BADGE_TONES[index % BADGE_TONES.length] : undefined) ?? chosen;
    return (
      <View style={{ gap: 18 }}>
        <OptionGroup
          label="Tone"
          options={['mixed', ...BADGE_TONES].map((value) => ({ value, label: value }))}
          selected={chosen}
          onSelect={setChosen}
        />
        {SHEETS.map(({ size, earned }) => (
          <View
            key={`${size}-${earned}`}
            style={{
              flexDirection: 'row',
              flexWrap: 'wrap',
              gap: GAP,
              maxWidth: BADGE_ICONS.length * (size + GAP),
            }}
          >
            {BADGE_SHAPES.flatMap((shape, row) =>
              BADGE_ICONS.map((icon, column) => {
                const ops = composeBadge({
                  shape,
                  icon,
                  tone: toneAt(row + column),
                  earned,
                  size,
                  room,
                });
                return (
                  <PictureCanvas
                    key={shape + icon}
                    picture={recordPicture(ops, size)}
                    size={size}
                  />
                );
              }),
            )}
          </View>
        ))}
      </View>
    );
  },
};

const GAP = 8;

const SHEETS = [48, 96].flatMap((size) => [true, false].map((earned) => ({ size, earned })));
