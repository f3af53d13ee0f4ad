import { Image, type ImageSourcePropType, Text, View, type ViewStyle } from 'react-native';
import { useLanguage } from '@/i18n';
import { typeface, usePalette, withOtherAlphabets } from '@/ui';
import { FitLine } from '@/ui/pickers/FitLine';
import type { CatalogRecord } from '../../catalog';
import type { MedicationColor } from '../../records';
import { ColorDot } from '../MedicationIcon';
import { nameTileColors } from './contrast';

type BrandLogo = {
  source: ImageSourcePropType;
  /** What the logo stands on: paper, or its own brand's colour. */
  plate: 'white' | 'brand';
};

/** By catalog id. Makers' logos are theirs: there is none here without their leave. */
const BRAND_LOGOS: Readonly<Record<string, BrandLogo>> = {};

const SIZES = {
  sm: { width: 60, height: 40, radius: 11, padding: 4, font: 13 },
  md: { width: 92, height: 58, radius: 14, padding: 6, font: 16 },
  lg: { width: 128, height: 76, radius: 18, padding: 8, font: 20 },
} as const;

type BrandMarkProps = { record: CatalogRecord; size?: keyof typeof SIZES };

/** The brand's logo, or its name where there is none. The name is always written beside it too. */
export const BrandMark = ({ record, size = 'md' }: BrandMarkProps) => {
  const language = useLanguage();
  const { line } = usePalette();
  const { width, height, radius, padding, font } = SIZES[size];
  const box: ViewStyle = { ...BOX, width, height, padding, borderRadius: radius };
  const logo = BRAND_LOGOS[record.id];
  const plate = logo && (logo.plate === 'white' ? '#FFFFFF' : record.brandColor);
  if (logo && plate) {
    const borderColor = logo.plate === 'white' ? line : plate;
    return (
      <View aria-hidden style={[box, { backgroundColor: plate, borderColor }]}>
        <Image source={logo.source} resizeMode="contain" style={{ width: '100%', flex: 1 }} />
      </View>
    );
  }
  const { ground, ink } = nameTileColors(record.brandColor);
  return (
    <View aria-hidden style={[box, { backgroundColor: ground, borderColor: ground }]}>
      <FitLine>
        <Text
          numberOfLines={1}
          style={[
            withOtherAlphabets(typeface(language, 'extrabold')),
            { maxWidth: (width - 2 * padding) / MIN_SCALE, color: ink, fontSize: font },
          ]}
        >
          {brandOf(record.names[language])}
        </Text>
      </FitLine>
    </View>
  );
};

/** In a list of one's own medications, with the colour of each. */
export const BrandRowMark = ({
  record,
  color,
}: {
  record: CatalogRecord;
  color: MedicationColor;
}) => (
  <View aria-hidden>
    <BrandMark record={record} size="sm" />
    <ColorDot color={color} reach={3} />
  </View>
);

/** Without what tells the records of one brand apart: beside the mark stands the whole name. */
const brandOf = (name: string): string => name.replace(/\s*\(.*\)$/, '') || name;

/** What is longer still is cut: smaller letters could not be read. */
const MIN_SCALE = 0.6;

const BOX: ViewStyle = {
  flexShrink: 0,
  alignItems: 'center',
  justifyContent: 'center',
  borderWidth: 1,
  overflow: 'hidden',
};
