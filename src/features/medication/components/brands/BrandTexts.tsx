/*
 * Renders a product's texts in two blocks that can be used together or alone: its names in both
 * scripts, and its ingredient, maker and presentations. Both take what they show from the catalog
 * record and the current language, and hold no state. Whatever the record lacks is left out
 * together with its line, so no empty row or stray separator remains.
 */
import { View, type ViewStyle } from 'react-native';
import { bidiIsolate, type Language, useLanguage, useTranslator } from '@/i18n';
import { AppText, DottedLine, radii, usePalette } from '@/ui';
import type { CatalogRecord } from '../../catalog';

/**
 * The heading variant changes more than the size: it also gives the name the role of a header for
 * screen readers.
 */
type BrandTextsProps = { record: CatalogRecord; variant: 'body' | 'heading' };

/** How a product is called, what is in it and how it is packed. */
export const BrandTexts = ({ record, variant }: BrandTextsProps) => (
  <View style={{ flexShrink: 1, gap: 4 }}>
    <BrandNames record={record} variant={variant} />
    <BrandDetails record={record} />
  </View>
);

/** The name as people say it, and as boxes in the other script print it. */
export const BrandNames = ({ record, variant }: BrandTextsProps) => {
  const language = useLanguage();
  // Persian is paired with the English name, and every other language with the Persian one. The
  // name is isolated when shown, as its direction may differ from that of the text around it.
  const other = language === 'fa' ? record.names.en : record.names.fa;
  return (
    <View style={NAMES}>
      <AppText
        variant={variant}
        weight="bold"
        accessibilityRole={variant === 'heading' ? 'header' : undefined}
      >
        {record.names[language]}
      </AppText>
      <AppText variant="caption" tone="muted">
        {bidiIsolate(other)}
      </AppText>
    </View>
  );
};

export const BrandDetails = ({ record }: { record: CatalogRecord }) => {
  const { t, language } = useTranslator();
  const { surfaceSunken } = usePalette();
  // Holds no, one or two texts. With only a maker known, join returns that text without a
  // separator; with neither, the line is not rendered.
  const made = madeOf(record, language);
  return (
    <>
      {made.length > 0 && (
        <DottedLine tone="muted" weight="semibold">
          {made.join(t('medication.metaSeparator'))}
        </DottedLine>
      )}
      {record.presentations.length > 0 && (
        <View style={TAGS}>
          {record.presentations.map(({ id, names }) => (
            <View key={id} style={[TAG, { backgroundColor: surfaceSunken }]}>
              <AppText variant="caption" tone="muted" weight="medium">
                {names[language]}
              </AppText>
            </View>
          ))}
        </View>
      )}
    </>
  );
};

/** Ingredient and maker, as far as the catalog knows them. */
export const madeOf = ({ ingredient, manufacturer }: CatalogRecord, language: Language): string[] =>
  [ingredient, manufacturer].flatMap((text) => (text ? [text[language]] : []));

/**
 * Aligned by baseline because the two names differ in size. A long second name wraps to the next
 * line, where columnGap adds no space.
 */
const NAMES: ViewStyle = {
  flexDirection: 'row',
  flexWrap: 'wrap',
  alignItems: 'baseline',
  columnGap: 8,
};

const TAGS: ViewStyle = { flexDirection: 'row', flexWrap: 'wrap', gap: 6, paddingTop: 2 };

const TAG: ViewStyle = { paddingHorizontal: 8, paddingVertical: 2, borderRadius: radii.xs };
