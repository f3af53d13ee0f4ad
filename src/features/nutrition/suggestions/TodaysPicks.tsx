/*
 * Shows one set of meal picks: a heading card with the reason, then one card for each pick whose
 * food could be loaded. The picks hold food ids alone, so the foods are fetched through the
 * service first, with a spinner until they come and a retry when not one of them did. Logging
 * belongs to the caller: its `add` and `open` are called from the cards, and its `added` and
 * `errors` are shown below them.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { View } from 'react-native';
import { useServices } from '@/app/services';
import { ZizuHeading } from '@/features/hints/components';
import { useTranslator } from '@/i18n';
import {
  AppText,
  Button,
  Card,
  Errors,
  LiveArea,
  Spinner,
  useLatestAnswer,
  usePalette,
} from '@/ui';
import { useFoodText } from '../components/useFoodText';
import { itemsOf } from '../diary/day';
import { mealLabel } from '../format';
import { useDiary } from '../hooks';
import { MealCard } from './MealCard';
import type { ReadyView, SuggestedFood } from './service';
import type { Logging } from './useLogging';

/** One set of picks: give another set another `key`. */
export const TodaysPicks = ({ view, logging }: { view: ReadyView; logging: Logging }) => {
  const { t, shape } = useFoodText();
  // Foods that could not be loaded are left out by the service, so a partial failure shows the
  // remaining cards, and the retry appears for an empty list alone.
  const { foods, load } = useFoods(view);
  const { added, errors, add, open } = logging;
  const diary = useDiary(view.localDate);
  // Meal and food must both match: oats logged at breakfast do not mark the oats picked for a
  // snack.
  const isAdded = ({ meal, food }: SuggestedFood) =>
    diary.meals.some(
      (entry) =>
        entry.meal === meal && itemsOf(entry.logs).some(({ foodId }) => foodId === food.id),
    );
  return (
    <>
      <Card>
        <ZizuHeading
          title={t('mealSuggestions.result.title')}
          isAi={view.source === 'ai'}
          chipID="suggestions-ai"
        />
        <AppText testID="suggestions-reason">
          {shape(view.reason ?? t(`mealSuggestions.rules.${view.line}`))}
        </AppText>
      </Card>
      {!foods && <Looking />}
      {foods?.length === 0 && (
        <Card tone="note">
          <AppText role="alert">{t('mealSuggestions.foodsFailed')}</AppText>
          <Button
            kind="secondary"
            size="small"
            label={t('mealSuggestions.tryAgain')}
            onPress={load}
          />
        </Card>
      )}
      {foods?.map((pick) => (
        <MealCard
          key={pick.meal}
          {...pick}
          isAdded={isAdded(pick)}
          onOpen={() => open(pick)}
          onAdd={() => add(pick)}
        />
      ))}
      <LiveArea>
        {added && (
          <AppText tone="accent" testID="suggestions-added">
            {t('mealSuggestions.addedNote', { meal: mealLabel(added, t) })}
          </AppText>
        )}
      </LiveArea>
      <Errors keys={errors} />
    </>
  );
};

export const Looking = () => (
  <View role="progressbar" aria-label={useTranslator().t('mealSuggestions.loading')}>
    <Spinner color={usePalette().primary} size={28} />
  </View>
);

/** `foods` is null until they are loaded. */
const useFoods = ({ meals, lang }: ReadyView) => {
  const { mealSuggestions } = useServices();
  const [foods, setFoods] = useState<SuggestedFood[] | null>(null);
  const ask = useLatestAnswer();
  const load = () => {
    setFoods(null);
    ask(mealSuggestions.foods(meals, lang), setFoods);
  };
  // The foods are asked for once, on mount. Other `meals` or another `lang` in the same instance
  // would not load anew, which is why another set needs another key.
  const loadFirst = useEffectEvent(load);
  useEffect(() => loadFirst(), []);
  return { foods, load };
};
