import {
  ANIMAL_THEMES,
  ANIMALS,
  COMPANION_RIGS,
  composeShareCard,
  DIGIT_SCRIPTS,
  restPose,
  SHARE_FORMATS,
} from '@design/companion/core';
import { View } from 'react-native';
import { Canvas, recordDrawing } from '@/ui/canvas';
import type { GallerySection } from '@/ui/gallery/section';

export const section: GallerySection = {
  id: 'share-art',
  title: 'Share cards',
  render: () => (
    <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 8 }}>
      {CARDS.map(({ format, scheme, direction, digits }, index) => {
        const animal = ANIMALS[index % ANIMALS.length] ?? 'panda';
        const rig = COMPANION_RIGS[animal];
        const { ops, width, height } = composeShareCard(rig, {
          format,
          scheme,
          size: 320,
          theme: ANIMAL_THEMES[animal],
          pose: restPose(rig),
          accessory: null,
          caption: { direction },
          // Between them, the two streaks hold all ten digits.
          options: {
            streak: direction === 'ltr' ? 12_340 : 56_789,
            digits,
            badge: { shape: 'star', icon: 'heart', tone: 'rose' },
          },
        });
        return (
          <Canvas
            key={format + scheme + direction + digits}
            width={width}
            height={height}
            frame={[{ picture: recordDrawing(ops, width, height) }]}
          />
        );
      })}
    </View>
  ),
};

const CARDS = SHARE_FORMATS.flatMap((format) =>
  (['light', 'dark'] as const).flatMap((scheme) =>
    DIGIT_SCRIPTS.flatMap((digits) =>
      (['ltr', 'rtl'] as const).map((direction) => ({ format, scheme, direction, digits })),
    ),
  ),
);
