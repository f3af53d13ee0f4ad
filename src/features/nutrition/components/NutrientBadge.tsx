import { View } from 'react-native';
import { Icon, radii, usePalette, VemuIcon } from '@/ui';
import type { NutrientKey } from '../records';
import { AVOCADO, BREAD, type Glyph, LEAF } from './glyphs';
import { layout } from './layout';

export const NutrientBadge = ({
  nutrient,
  size = 40,
}: {
  nutrient: NutrientKey;
  size?: number;
}) => {
  const palette = usePalette();
  const { picture, tint } = NUTRIENT_BADGES[nutrient];
  const [ink, ground] = TINTS[tint];
  return (
    <View
      aria-hidden
      style={[
        layout.centre,
        { width: size, height: size, borderRadius: radii.pill, backgroundColor: palette[ground] },
      ]}
    >
      {picture === 'protein' ? (
        <VemuIcon name={picture} size={Math.round(size * 0.8)} />
      ) : (
        <Icon {...picture} size={Math.round(size * 0.5)} color={palette[ink]} />
      )}
    </View>
  );
};

const TINTS = { warm: ['accentStrong', 'accentSoft'], soft: ['primary', 'primarySoft'] } as const;

const NUTRIENT_BADGES: Record<NutrientKey, { picture: Glyph | 'protein'; tint: 'warm' | 'soft' }> =
  {
    energyKcal: { picture: { name: 'energy' }, tint: 'warm' },
    proteinG: { picture: 'protein', tint: 'warm' },
    carbsG: { picture: BREAD, tint: 'warm' },
    fatG: { picture: AVOCADO, tint: 'soft' },
    fiberG: { picture: LEAF, tint: 'soft' },
  };
