/*
 * Adds a gallery section that draws the ring components with fixed sample values.
 */
import { View } from 'react-native';
import { VemuIcon } from '@/ui';
import type { GallerySection } from '@/ui/gallery/section';
import { DrinkDonut, WaterBadge, WaterRing } from '../charts/rings';

/** The rings that the water screen never shows. */
export const section: GallerySection = {
  id: 'water-rings',
  title: 'Water rings',
  // The donut gets an empty list on purpose here: on the water screen DrinkMix shows a text
  // instead in that case.
  render: () => (
    <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 16 }}>
      <WaterRing fraction={0.6} label="Water">
        <VemuIcon name="water" size={60} />
      </WaterRing>
      <WaterBadge>
        <VemuIcon name="water" size={60} />
      </WaterBadge>
      <DrinkDonut totals={[]} />
    </View>
  ),
};
