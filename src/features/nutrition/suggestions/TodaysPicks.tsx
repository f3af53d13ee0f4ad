import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { View } from 'react-native';
import { useServices } from '@/app/services';
import { ZizuHeading } from '@/features/hints/components';
import { useTranslator } from '@/i18n';
import { dayOf } from '@/platform/time';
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
import { useNavigation } from '@/ui/navigation';
import { usualPortion } from '../components/ranges';
import { useFoodText } from '../components/useFoodText';
import { itemsOf } from '../diary/day';
import { foodToJson } from '../foods/food';
import { itemFromFood } from '../foods/portions';
import { mealLabel } from '../format';
import { useDiary, useNutritionService } from '../hooks';
import type { Meal } from '../records';
import { MealCard } from './MealCard';
import type { ReadyView, SuggestedFood } from './service';

/** One set of picks: give another set another `key`. */
export const TodaysPicks = ({ view }: { view: ReadyView }) => {
  const { t, shape } = useFoodText();
  const { foods, load } = useFoods(view);
  const { outcome, add, open } = useLogging();
  const diary = useDiary(view.localDate);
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
        {outcome && outcome !== 'failed' && (
          <AppText tone="accent" testID="suggestions-added">
            {t('mealSuggestions.addedNote', { meal: mealLabel(outcome, t) })}
          </AppText>
        )}
      </LiveArea>
      <Errors keys={outcome === 'failed' ? ['nutrition.errors.saveFailed'] : []} />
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
  const loadFirst = useEffectEvent(load);
  useEffect(() => loadFirst(), []);
  return { foods, load };
};

/** Logs a pick at once, or with the portion that was chosen on the food's own screen. */
const useLogging = () => {
  const { language } = useTranslator();
  const navigation = useNavigation();
  const service = useNutritionService();
  const [outcome, setOutcome] = useState<Meal | 'failed' | null>(null);
  const opened = useRef<Meal | null>(null);

  const save = (meal: Meal, store: () => unknown) => {
    try {
      store();
      setOutcome(meal);
    } catch {
      setOutcome('failed');
    }
  };

  const saveChosen = useEffectEvent(() => {
    const { meal, editingLogId, entries } = service.draftStore.getState();
    const isChosen = opened.current === meal && editingLogId === null && entries.length > 0;
    opened.current = null;
    if (isChosen) save(meal, service.saveDraft);
  });
  useEffect(() => navigation.addListener('focus', () => saveChosen()), [navigation]);

  return {
    outcome,
    add: ({ meal, food }: SuggestedFood) => {
      const now = service.clock();
      save(meal, () =>
        service.createLog({
          loggedAt: now.toISOString(),
          localDate: dayOf(now),
          meal,
          items: [itemFromFood(food, language, usualPortion(food))],
          method: 'search',
          notes: null,
        }),
      );
    },
    open: ({ meal, food }: SuggestedFood) => {
      service.startDraft(meal, dayOf(service.clock()));
      opened.current = meal;
      navigation.navigate('FoodDetail', { food: foodToJson(food), method: 'search' });
    },
  };
};
