import { View } from 'react-native';
import { useTranslator } from '@/i18n';
import { Card, Row, usePalette } from '@/ui';
import type { GallerySection } from '@/ui/gallery/section';
import { MacroPie, MacroRing } from '../charts/MacroPie';
import { ActionTile, Tiles } from '../components/ActionTile';
import { useMacroColors } from '../components/colors';
import { BARCODE_ICON } from '../components/glyphs';
import { FoodPlate } from '../components/pictures';

const FoodPieces = () => {
  const { t } = useTranslator();
  const chart = {
    totals: { proteinG: 30, carbsG: 45, fatG: 10 },
    size: 120,
    track: usePalette().line,
    colors: useMacroColors(),
  };
  const tiles = (look: 'hero' | 'plain') => (
    <Tiles>
      <ActionTile
        look={look}
        icon={BARCODE_ICON}
        label={t('nutrition.barcode.open')}
        onPress={() => {}}
      />
      <ActionTile
        look={look}
        icon={{ name: 'edit' }}
        label={t('nutrition.manual.open')}
        onPress={() => {}}
      />
    </Tiles>
  );
  return (
    <View style={{ gap: 16 }}>
      <Row>
        {[...'abcdef'].map((name) => (
          <FoodPlate key={name} name={name} size={96} />
        ))}
      </Row>
      <Row>
        <MacroPie {...chart} />
        <MacroRing {...chart} />
      </Row>
      <Card tone="hero" style={{ backgroundColor: usePalette().primaryHover }}>
        {tiles('hero')}
      </Card>
      {tiles('plain')}
    </View>
  );
};

export const section: GallerySection = {
  id: 'food',
  title: 'Plates, macro charts and tiles of the diary',
  render: FoodPieces,
};
