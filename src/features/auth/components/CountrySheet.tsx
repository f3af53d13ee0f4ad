import { memo, useCallback, useMemo, useState } from 'react';
import { ScrollView, View, type ViewStyle } from 'react-native';
import { useDigits } from '@/app/services';
import { contentLanguageOf, shapeDigits, useLanguage, useTranslator } from '@/i18n';
import {
  AppText,
  BottomSheet,
  LongList,
  RadioGroup,
  radii,
  spacing,
  TextField,
  Touchable,
  usePalette,
} from '@/ui';
import { type Country, dialText, searchCountries } from '../countries';
import { Flag, LEFT_TO_RIGHT } from './CountryChip';

type CountrySheetProps = {
  visible: boolean;
  /** The code of the current country. */
  selected: string;
  onSelect: (country: Country) => void;
  onClose: () => void;
};

export const CountrySheet = ({ visible, selected, onSelect, onClose }: CountrySheetProps) => {
  const { t } = useTranslator();
  return (
    <BottomSheet
      visible={visible}
      onClose={onClose}
      label={t('auth.country.title')}
      closeLabel={t('auth.country.close')}
    >
      <CountrySearch selected={selected} onSelect={onSelect} />
    </BottomSheet>
  );
};

/** Lives as long as the sheet is open, so every opening begins with the full list. */
const CountrySearch = ({
  selected,
  onSelect,
}: Pick<CountrySheetProps, 'selected' | 'onSelect'>) => {
  const { t, language } = useTranslator();
  const nameLanguage = contentLanguageOf(language);
  const [query, setQuery] = useState('');
  const found = useMemo(() => searchCountries(query, nameLanguage), [query, nameLanguage]);
  // The tab key stops at the list once; the arrows walk through it.
  const first = found[0]?.iso;
  const renderItem = useCallback(
    (country: Country) => (
      <CountryRow
        country={country}
        isChecked={country.iso === selected}
        isTabStop={country.iso === first}
        onSelect={onSelect}
      />
    ),
    [selected, first, onSelect],
  );
  return (
    <>
      <View style={{ gap: spacing.md, paddingHorizontal: 20 }}>
        <AppText variant="heading" role="heading">
          {t('auth.country.title')}
        </AppText>
        <TextField
          inCard
          label={t('auth.country.search')}
          labelHidden
          placeholder={t('auth.country.search')}
          value={query}
          onChangeText={setQuery}
          keyboard={{ autoCapitalize: 'none', enterKeyHint: 'search' }}
          testID="country-search"
        />
      </View>
      <ScrollView keyboardShouldPersistTaps="handled" testID="country-list">
        <RadioGroup label={t('auth.country.title')} style={{ paddingHorizontal: 12 }}>
          {found.length === 0 ? (
            <AppText tone="muted" style={{ textAlign: 'center', padding: spacing.lg }}>
              {t('auth.country.none')}
            </AppText>
          ) : (
            <LongList
              items={found}
              keyOf={({ iso }) => iso}
              renderItem={renderItem}
              rowHeight={ROW_HEIGHT}
            />
          )}
        </RadioGroup>
      </ScrollView>
    </>
  );
};

type CountryRowProps = {
  country: Country;
  isChecked: boolean;
  isTabStop: boolean;
  onSelect: (country: Country) => void;
};

const CountryRow = memo(({ country, isChecked, isTabStop, onSelect }: CountryRowProps) => {
  const language = useLanguage();
  const { primarySoft } = usePalette();
  const name = country[contentLanguageOf(language)];
  const dial = dialText(country);
  return (
    <Touchable
      role="radio"
      label={`${name} ${dial}`}
      checked={isChecked}
      onPress={() => onSelect(country)}
      focusInside
      tabIndex={isTabStop ? 0 : -1}
      testID={`country-${country.iso}`}
      style={(pressed) => [ROW, (isChecked || pressed) && { backgroundColor: primarySoft }]}
    >
      <Flag code={country.iso} />
      <AppText numberOfLines={2} style={{ flex: 1 }}>
        {name}
      </AppText>
      <AppText variant="heading" weight="medium" tone="muted" {...LEFT_TO_RIGHT}>
        {shapeDigits(dial, useDigits())}
      </AppText>
    </Touchable>
  );
});

const ROW_HEIGHT = 52;

const ROW: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: 12,
  minHeight: ROW_HEIGHT,
  paddingHorizontal: 12,
  borderRadius: radii.sm,
};
