/*
 * Draws the top of the food search: the text field with its clear button, the state of voice
 * input, and the categories while no text is there. The parent holds text, category and voice
 * state; changes only go up through `onType` and `onCategory`, and come back as props. The ref
 * `place` sits on the outer view, so that `focusField` can find the field inside it. `FoodFinder`
 * uses the same helper and keyboard settings for its own field.
 */
import type { RefObject } from 'react';
import { View } from 'react-native';
import { useTranslator } from '@/i18n';
import { AppText, elementOf, IconButton, TextField } from '@/ui';
import { layout } from '../components/layout';
import type { FoodCategory } from '../foods/detail';
import { mealLabel } from '../format';
import type { Meal } from '../records';
import { ChipRow } from './controls';
import { useCategories } from './useOnlineResults';
import { QUERY_MAX, type VoiceSearchState } from './voice';

type SearchBlockProps = {
  place: RefObject<View | null>;
  meal: Meal;
  text: string;
  onType: (text: string) => void;
  voice: VoiceSearchState;
  /**
   * Null stands for the "all" chip, and picking that chip hands null back.
   */
  category: FoodCategory | null;
  onCategory: (category: FoodCategory | null) => void;
};

export const SearchBlock = ({
  place,
  meal,
  text,
  onType,
  voice,
  category,
  onCategory,
}: SearchBlockProps) => {
  const { t, language } = useTranslator();
  // Null until the server answers, which still draws the row with "all" alone. Only an empty list
  // hides it, as after a failed request.
  const categories = useCategories();
  // Spaces alone count as blank, in step with the trimmed query in `useOnlineResults`.
  const isBlank = text.trim() === '';
  // The pressed button vanishes together with the text, so focus has to move to the field or it
  // would be lost.
  const clear = () => {
    onType('');
    focusField(place);
  };
  return (
    <View ref={place} style={{ gap: 12 }}>
      <View style={[layout.row, { alignItems: 'flex-end' }]}>
        <View style={layout.grow}>
          <TextField
            label={t('nutrition.search.label')}
            placeholder={t('nutrition.search.placeholder', {
              meal: mealLabel(meal, t).toLocaleLowerCase(language),
            })}
            value={text}
            onChangeText={onType}
            maxLength={QUERY_MAX}
            keyboard={SEARCH_KEYBOARD}
            testID="food-search"
          />
        </View>
        {!isBlank && (
          <View style={{ paddingBottom: 4 }}>
            <IconButton
              icon="close"
              accessibilityLabel={t('nutrition.search.clear')}
              onPress={clear}
              testID="food-search-clear"
            />
          </View>
        )}
      </View>
      {voice.phase === 'listening' && (
        <AppText tone="accent" weight="semibold" role="status">
          {t('nutrition.voice.listening')}
        </AppText>
      )}
      {voice.phase === 'error' && (
        <AppText tone="muted" role="alert">
          {t(voice.message)}
        </AppText>
      )}
      {/* Its row is there from the start, or the foods below would move under the finger. */}
      {isBlank && categories?.length !== 0 && (
        <ChipRow
          label={t('nutrition.categories.label')}
          options={(['all', ...(categories ?? [])] as const).map((value) => ({
            value,
            label: t(`nutrition.categories.${value}`),
          }))}
          selected={category ?? 'all'}
          onSelect={(value) => onCategory(value === 'all' ? null : value)}
          testID="category"
        />
      )}
    </View>
  );
};

export const SEARCH_KEYBOARD = {
  autoCapitalize: 'none',
  autoComplete: 'off',
  enterKeyHint: 'search',
} as const;

/**
 * Searches the DOM below the view for an `input`. Without an element or an input it does nothing.
 */
export const focusField = (place: RefObject<View | null>): void =>
  elementOf(place)?.querySelector('input')?.focus();
