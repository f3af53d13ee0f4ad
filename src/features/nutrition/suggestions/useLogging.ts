/*
 * Turns a suggested food into a diary log in one of two ways. `add` writes a log at once with the
 * usual portion. `open` starts a draft and goes to the food's screen; when this screen has the
 * focus again, the draft is saved if something was chosen. Both end in `save`, which sets the
 * `added` note.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useSaving } from '@/app/services';
import { useTranslator } from '@/i18n';
import { dayOf } from '@/platform/time';
import { useNavigation } from '@/ui/navigation';
import { usualPortion } from '../components/ranges';
import { foodToJson } from '../foods/food';
import { itemFromFood } from '../foods/portions';
import { useNutritionService } from '../hooks';
import type { Meal } from '../records';
import type { SuggestedFood } from './service';

export type Logging = ReturnType<typeof useLogging>;

/** Logs a pick at once, or with the portion that was chosen on the food's own screen. */
export const useLogging = () => {
  const { language } = useTranslator();
  const navigation = useNavigation();
  const service = useNutritionService();
  const saving = useSaving();
  const [added, setAdded] = useState<Meal | null>(null);
  // The meal whose food screen was opened from here. Null makes a focus for any other reason save
  // nothing.
  const opened = useRef<Meal | null>(null);

  // The old note goes first, so adding to the same meal twice makes it appear anew.
  const save = (meal: Meal, store: () => unknown) => {
    setAdded(null);
    saving.save(store, () => setAdded(meal));
  };

  // The draft store is shared, so the draft must still be for the opened meal, be no edit of an
  // existing log and hold an entry. `opened` is cleared in any case, or the next focus could save
  // again.
  const saveChosen = useEffectEvent(() => {
    const { meal, editingLogId, entries } = service.draftStore.getState();
    const isChosen = opened.current === meal && editingLogId === null && entries.length > 0;
    opened.current = null;
    if (isChosen) save(meal, service.saveDraft);
  });
  useEffect(() => navigation.addListener('focus', () => saveChosen()), [navigation]);

  return {
    added,
    errors: saving.errors,
    add: ({ meal, food }: SuggestedFood) => {
      // One reading for both fields, so the time and the local day cannot fall on two sides of
      // midnight.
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
