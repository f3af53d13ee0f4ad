/*
 * Shows the chosen product as a card, with mark and names in one row and details in another. The
 * rows wrap on their own as letters grow.
 */
import { View } from 'react-native';
import { useTranslator } from '@/i18n';
import { Card, useFontScale } from '@/ui';
import type { CatalogRecord } from '../../catalog';
import { TextLink } from '../TextLink';
import { BrandMark } from './BrandMark';
import { BrandDetails, BrandNames } from './BrandTexts';

/**
 * Without onChange the link is left out, as when there is no list to go back to.
 */
type BrandHeaderProps = { record: CatalogRecord; onChange?: () => void };

/** The product that was chosen. */
export const BrandHeader = ({ record, onChange }: BrandHeaderProps) => {
  const { t } = useTranslator();
  const scale = useFontScale();
  return (
    <Card testID="brand-header" style={{ gap: 12 }}>
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 14 }}>
        <BrandMark record={record} size="lg" />
        <View style={{ flexGrow: 1, flexShrink: 1, flexBasis: NAME_WIDTH * scale }}>
          <BrandNames record={record} variant="heading" />
        </View>
      </View>
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 14 }}>
        <View style={{ flexGrow: 1, flexShrink: 1, flexBasis: DETAILS_WIDTH * scale, gap: 4 }}>
          <BrandDetails record={record} />
        </View>
        {onChange && (
          <TextLink
            label={t('medication.picker.change')}
            accessibilityLabel={t('medication.picker.changeLabel')}
            onPress={onChange}
          />
        )}
      </View>
    </Card>
  );
};

// Where less than this is left beside the mark, the name goes below it, and so does the link.
const NAME_WIDTH = 100;
/**
 * Both widths are multiplied by the font scale: at 1.5 the name asks for 150 and the details for
 * 240, so larger letters wrap sooner instead of being squeezed.
 */
const DETAILS_WIDTH = 160;
