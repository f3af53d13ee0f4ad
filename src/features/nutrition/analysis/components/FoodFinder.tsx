/*
 * Finds a food by name and hands it to `onPick`. The typed text becomes a query that goes both to
 * the foods the app already has and to the server; the two answers are merged into one short list
 * of suggestions. A pick empties the field and focuses it again, so that several foods can be
 * added one after the other. The lines below the list tell of searching, of no results or of no
 * connection, in a live region that screen readers announce.
 */
import { useRef, useState } from 'react';
import { View } from 'react-native';
import { useReading } from '@/app/services';
import { useTranslator } from '@/i18n';
import { AppText, edgeLine, MIN_TOUCH, TextField, Touchable, usePalette } from '@/ui';
import { focusField, SEARCH_KEYBOARD } from '../../add/SearchBlock';
import { useOnlineResults } from '../../add/useOnlineResults';
import { QUERY_MAX } from '../../add/voice';
import { layout } from '../../components/layout';
import { FoundCount, OffAttribution } from '../../components/lines';
import { searchCache } from '../../foods/cache';
import { mergeResults, ONLINE_MIN_CHARS } from '../../foods/candidates';
import type { Food } from '../../foods/food';
import { foodName } from '../../foods/portions';
import { useNutritionService } from '../../hooks';

export const FoodFinder = ({ onPick }: { onPick: (food: Food) => void }) => {
  const { t, language } = useTranslator();
  const { line, surfaceSunken } = usePalette();
  // Kept as typed: if the field showed the trimmed text, a space between two words could not be
  // entered.
  const [text, setText] = useState('');
  const place = useRef<View>(null);
  // A text that is too short counts as no text for both searches, and as no category is given, the
  // online state is then "idle".
  const query = text.trim().length < ONLINE_MIN_CHARS ? '' : text.trim();
  const own = useReading(useNutritionService(), searchCache, query);
  const online = useOnlineResults(query);
  // While a new question loads, `online.foods` still holds the answer to the one before, so it is
  // left out until it is current. Rows that are not foods go before the cut, or they would use up
  // places.
  const foods = mergeResults(own, online.isCurrent ? online.foods : [], query)
    .flatMap((row) => (row.kind === 'food' ? [row.food] : []))
    .slice(0, SUGGESTIONS);
  const pick = (food: Food) => {
    onPick(food);
    setText('');
    focusField(place);
  };
  return (
    <View ref={place} style={{ gap: 8 }}>
      <TextField
        label={t('nutrition.analysis.addFood')}
        placeholder={t('nutrition.analysis.searchHint')}
        value={text}
        onChangeText={setText}
        maxLength={QUERY_MAX}
        keyboard={SEARCH_KEYBOARD}
        testID="analysis-search"
      />
      <View>
        {foods.map((food) => (
          <Touchable
            key={food.id}
            label={t('nutrition.analysis.addNamed', { name: foodName(food, language) })}
            onPress={() => pick(food)}
            testID="analysis-suggestion"
            style={(pressed) => [
              layout.wideRow,
              { minHeight: MIN_TOUCH, paddingVertical: 6 },
              edgeLine('bottom', line),
              pressed && { backgroundColor: surfaceSunken },
            ]}
          >
            <AppText numberOfLines={2} style={layout.grow}>
              {foodName(food, language)}
            </AppText>
            <AppText variant="label" tone="accent">
              {t('nutrition.analysis.add')}
            </AppText>
          </Touchable>
        ))}
        <View aria-live="polite">
          {foods.length === 0 && online.state !== 'idle' && (
            <AppText tone="muted">{t(WITHOUT_FOODS[online.state])}</AppText>
          )}
          {online.lacksPackaged && (
            <AppText tone="muted">{t('nutrition.search.noPackaged')}</AppText>
          )}
          {foods.length > 0 && online.state !== 'loading' && <FoundCount count={foods.length} />}
        </View>
      </View>
      <OffAttribution sources={foods.map(({ source }) => source)} />
    </View>
  );
};

/**
 * The cut comes before `FoundCount`, which therefore counts the suggestions on the screen and not
 * all matches.
 */
const SUGGESTIONS = 6;

/**
 * There is no text for "idle", which the condition at the lookup rules out. A further state in
 * `OnlineResults` would fail the type check until it has a text here.
 */
const WITHOUT_FOODS = {
  loading: 'nutrition.search.searching',
  done: 'nutrition.search.noResults',
  offline: 'nutrition.search.offline',
} as const;
