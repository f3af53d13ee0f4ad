import { useDeferredValue, useMemo } from 'react';
import { View } from 'react-native';
import { useReading } from '@/app/services';
import type { Database } from '@/data/database';
import { type PlainKey, useTranslator } from '@/i18n';
import { AppText, Button } from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { FoundCount, Heading, OffAttribution } from '../components/lines';
import type { DraftEntry } from '../diary/draft';
import { recentCache, searchCache } from '../foods/cache';
import {
  mergeResults,
  ONLINE_MIN_CHARS,
  onlineCandidate,
  type SearchCandidate,
} from '../foods/candidates';
import type { FoodCategory } from '../foods/detail';
import { useNutritionService } from '../hooks';
import type { FoodLogItem } from '../records';
import { FoodCard, FoodRow, type RowActions } from './FoodRow';
import { useOnlineResults } from './useOnlineResults';

type ResultsProps = RowActions & {
  /** Trimmed. */
  query: string;
  category: FoodCategory | null;
  entries: readonly DraftEntry[];
  /** The other ways of finding a food that the screen shows. */
  ways: readonly ('barcode' | 'voice')[];
};

/** What a search found, the foods of a category, or the person's own. */
export const Results = ({ query, category, entries, ways, ...actions }: ResultsProps) => {
  const { t, language } = useTranslator();
  const navigation = useNavigation();
  const own = useReading(useNutritionService(), readOwnFoods, query);
  const { state, foods, more, lacksPackaged } = useOnlineResults(query, category);
  const browsed = query === '' ? category : null;
  const rows = useMemo(
    () => (browsed ? foods.map(onlineCandidate) : mergeResults(own, foods, query)),
    [browsed, own, foods, query],
  );
  // Of a food that is there twice, the last one.
  const inMeal = new Map(entries.map(({ key, item }) => [identityOf(item), key]));
  const hasStars = rows.some(({ recent }) => recent);
  const isEmpty = rows.length === 0;
  const drawn = useTopFirst(rows);
  const foundNothing = isEmpty && query !== '' && (state === 'done' || state === 'offline');

  const lines: [key: PlainKey, shows: boolean][] = [
    ['nutrition.search.searching', isEmpty && state === 'loading'],
    ['nutrition.search.offline', state === 'offline'],
    ['nutrition.search.noPackaged', lacksPackaged],
    ['nutrition.search.keepTyping', isEmpty && query !== '' && query.length < ONLINE_MIN_CHARS],
    ['nutrition.search.noResults', foundNothing],
  ];
  const said = lines.filter(([, shows]) => shows).map(([key]) => t(key));
  if (isEmpty && query === '' && !category) {
    const names = ways.map((way) => t(`nutrition.search.ways.${way}`));
    const listed = new Intl.ListFormat(language, { type: 'disjunction' }).format(names);
    said.push(
      listed ? t('nutrition.search.hint', { ways: listed }) : t('nutrition.search.hintAlone'),
    );
  }

  return (
    <View testID="food-results" style={{ gap: 12 }}>
      {!isEmpty && query === '' && (
        <Heading>
          {t(browsed ? `nutrition.categories.${browsed}` : 'nutrition.search.recentTitle')}
        </Heading>
      )}
      {!isEmpty &&
        (browsed ? (
          <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 12 }}>
            {foods.map((food) => (
              <FoodCard key={food.id} food={food} onOpen={actions.onOpen} />
            ))}
            {/* The last card of an odd number stays as large as the others. */}
            {foods.length % 2 === 1 && <View style={{ flexBasis: '46%', flexGrow: 1 }} />}
          </View>
        ) : (
          <View>
            {drawn.map((row) => (
              <FoodRow
                key={row.key}
                candidate={row}
                entryKey={inMeal.get(row.kind === 'food' ? row.food.id : identityOf(row.item))}
                keepsStarPlace={hasStars}
                {...actions}
              />
            ))}
          </View>
        ))}
      {/* Below the foods, which would else jump with each letter typed without a network. */}
      <View aria-live="polite" style={{ gap: 12 }}>
        {said.map((line) => (
          <AppText key={line} tone="muted">
            {line}
          </AppText>
        ))}
        {!isEmpty && (state === 'done' || state === 'offline') && (
          <FoundCount count={rows.length} />
        )}
      </View>
      {foundNothing && (
        <Button
          kind="secondary"
          icon="edit"
          label={t('nutrition.search.enterYourself')}
          onPress={() => navigation.navigate('FoodManual')}
        />
      )}
      <OffAttribution
        sources={rows.map((row) => (row.kind === 'food' ? row.food : row.item).source)}
      />
      {more && (
        <Button
          kind="secondary"
          label={t('nutrition.categories.more')}
          onPress={more.show}
          busy={more.isBusy}
          testID="show-more"
        />
      )}
    </View>
  );
};

/** More than stand between the search field and the keyboard. */
const TOP_ROWS = 8;

/** A letter typed waits for the rows in sight alone; below them the older ones stay until then. */
const useTopFirst = (rows: readonly SearchCandidate[]): readonly SearchCandidate[] => {
  const latest = useDeferredValue(rows);
  if (latest === rows) return rows;
  const top = rows.slice(0, TOP_ROWS);
  const keys = new Set(top.map(({ key }) => key));
  return [...top, ...latest.slice(TOP_ROWS).filter(({ key }) => !keys.has(key))];
};

const readOwnFoods = (db: Database, query: string): SearchCandidate[] =>
  query === '' ? recentCache(db) : searchCache(db, query);

const identityOf = ({ foodId, name }: FoodLogItem): string => foodId ?? `name:${name}`;
