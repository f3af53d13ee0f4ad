import { View } from 'react-native';
import { useTranslator } from '@/i18n';
import { Card, LinkButton, useFontScale } from '@/ui';
import type { CatalogRecord } from '../../catalog';
import { BrandMark } from './BrandMark';
import { BrandDetails, BrandNames } from './BrandTexts';

type BrandHeaderProps = { record: CatalogRecord; onChange?: () => void };

/** The product that was chosen. */
export const BrandHeader = ({ record, onChange }: BrandHeaderProps) => {
  const { t } = useTranslator();
  return (
    <Card testID="brand-header" style={[{ gap: 10 }, onChange && { paddingBottom: 8 }]}>
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 14 }}>
        <BrandMark record={record} size="lg" />
        <View style={{ flexGrow: 1, flexShrink: 1, flexBasis: NAME_WIDTH * useFontScale() }}>
          <BrandNames record={record} variant="heading" />
        </View>
      </View>
      <BrandDetails record={record} />
      {onChange && (
        <LinkButton
          label={t('medication.picker.change')}
          accessibilityLabel={t('medication.picker.changeLabel')}
          onPress={onChange}
        />
      )}
    </Card>
  );
};

// Where less than this is left beside the mark, the name goes below it.
const NAME_WIDTH = 100;
