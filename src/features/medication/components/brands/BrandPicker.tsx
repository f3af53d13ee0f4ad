/*
 * Lists the catalog's products as cards under their ingredients and hands the picked record to the
 * caller. From nine records on, a search field narrows the list before it is grouped; the query
 * lives here, and the groups are worked out anew when it or the records change. Each card shows a
 * mark beside the texts of BrandTexts and reads its name, ingredient and maker as one label. The
 * link for a product that is not listed stays below the groups, so an empty search result still
 * leaves a way on.
 */
import { useId, useMemo, useState } from 'react';
import { View, type ViewStyle } from 'react-native';
import { useTranslator } from '@/i18n';
import {
  AppText,
  Icon,
  LinkButton,
  LiveArea,
  radii,
  SectionLabel,
  spacing,
  TextField,
  Touchable,
  useFontScale,
  usePalette,
} from '@/ui';
import { type CatalogRecord, groupByIngredient, matchesQuery } from '../../catalog';
import { BrandMark } from './BrandMark';
import { BrandTexts, madeOf } from './BrandTexts';

/** Fewer are read faster than searched. */
const SEARCH_MIN_RECORDS = 9;

type BrandPickerProps = {
  records: readonly CatalogRecord[];
  onPick: (record: CatalogRecord) => void;
  onCustom: () => void;
};

export const BrandPicker = ({ records, onPick, onCustom }: BrandPickerProps) => {
  const { t, language } = useTranslator();
  // Kept even if the records fall below the search minimum. The field is then gone and the filter
  // is skipped, so a leftover query cannot hide anything.
  const [query, setQuery] = useState('');
  const hasSearch = records.length >= SEARCH_MIN_RECORDS;
  const groups = useMemo(
    () =>
      groupByIngredient(
        hasSearch ? records.filter((record) => matchesQuery(record, query)) : records,
      ),
    [records, query, hasSearch],
  );
  // One known ingredient is enough to label every group, and a group without one then gets the
  // general label. If no group has an ingredient, headings would tell nothing apart and are left
  // out.
  const hasLabels = groups.some(({ ingredient }) => ingredient);
  return (
    <View style={{ gap: spacing.md }}>
      <AppText tone="muted">{t('medication.picker.intro')}</AppText>
      {hasSearch && (
        <TextField
          label={t('medication.picker.search')}
          placeholder={t('medication.picker.searchHint')}
          value={query}
          onChangeText={setQuery}
          keyboard={{ enterKeyHint: 'search', autoCapitalize: 'none' }}
          testID="brand-search"
        />
      )}
      {groups.map((group) => (
        <View key={group.ingredient?.en ?? ''} style={{ gap: 10 }}>
          {hasLabels && (
            <SectionLabel>
              {group.ingredient?.[language] ?? t('medication.picker.otherIngredient')}
            </SectionLabel>
          )}
          {group.records.map((record) => (
            <BrandCard key={record.id} record={record} onPress={() => onPick(record)} />
          ))}
        </View>
      ))}
      <LiveArea>
        {groups.length === 0 && <AppText tone="muted">{t('medication.picker.noMatch')}</AppText>}
      </LiveArea>
      <LinkButton label={t('medication.picker.notListed')} onPress={onCustom} />
    </View>
  );
};

const BrandCard = ({ record, onPress }: { record: CatalogRecord; onPress: () => void }) => {
  const { t, language } = useTranslator();
  const { inkMuted, line, surface, surfaceSunken } = usePalette();
  // Ties the card to the hidden text below it, and must differ for each card on the screen.
  const hintId = useId();
  const separator = t('medication.listSeparator');
  // Empty for a record without presentations. The hidden text and the reference to it are then
  // both left out, so that describedBy does not point at a missing element.
  const hint = record.presentations.map(({ names }) => names[language]).join(separator);
  return (
    <>
      <Touchable
        label={[record.names[language], ...madeOf(record, language)].join(separator)}
        describedBy={hint ? hintId : undefined}
        onPress={onPress}
        testID={`brand-${record.id}`}
        style={(pressed) => [
          CARD,
          { borderColor: line, backgroundColor: pressed ? surfaceSunken : surface },
        ]}
      >
        <View style={BRAND}>
          <BrandMark record={record} />
          <View style={{ flexGrow: 1, flexShrink: 1, flexBasis: TEXT_WIDTH * useFontScale() }}>
            <BrandTexts record={record} variant="body" />
          </View>
        </View>
        <Icon name="chevronForward" size={20} color={inkMuted} />
      </Touchable>
      {hint !== '' && (
        <View id={hintId} style={{ display: 'none' }}>
          <AppText>{hint}</AppText>
        </View>
      )}
    </>
  );
};

/**
 * The text asks for 130 times the font scale: 130 at normal size, 260 at double. Once the mark,
 * the gap of 12 and that width no longer fit in a row, flexWrap moves the text below the mark.
 */
const BRAND: ViewStyle = {
  flex: 1,
  flexDirection: 'row',
  flexWrap: 'wrap',
  alignItems: 'center',
  gap: 12,
};

// Large letters go below the mark.
const TEXT_WIDTH = 130;

/**
 * A minimum height rather than a fixed one, so that wrapped names and tags can make the card
 * taller.
 */
const CARD: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: 12,
  minHeight: 76,
  padding: 12,
  borderWidth: 1,
  borderRadius: radii.lg,
};
