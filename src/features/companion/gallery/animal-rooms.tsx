import {
  ANIMAL_THEMES,
  ANIMALS,
  composeRoom,
  TIMES_OF_DAY,
  UNLOCKABLE_DECOR_IDS,
} from '@design/companion/core';
import { View } from 'react-native';
import { recordPicture } from '@/ui/canvas';
import type { GallerySection } from '@/ui/gallery/section';
import { PictureCanvas } from '../vector/PictureCanvas';

export const section: GallerySection = {
  id: 'animal-rooms',
  title: 'The room through the day',
  render: () => (
    <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 8 }}>
      {(['light', 'dark'] as const).flatMap((scheme, row) =>
        TIMES_OF_DAY.map((timeOfDay, column) => {
          const animal = ANIMALS[row * TIMES_OF_DAY.length + column] ?? 'panda';
          const ops = composeRoom(ANIMAL_THEMES[animal][scheme], {
            timeOfDay,
            size: SIZE,
            props: EVERYTHING,
          });
          return (
            <PictureCanvas
              key={scheme + timeOfDay}
              picture={recordPicture(ops, SIZE)}
              size={SIZE}
            />
          );
        }),
      )}
    </View>
  ),
};

const SIZE = 320;

const EVERYTHING = [
  ...UNLOCKABLE_DECOR_IDS.map((id) => ({ id, unlocked: true })),
  { id: 'pill_tin', glow: true },
];
