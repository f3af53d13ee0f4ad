import { useEffect, useRef, useState } from 'react';
import { useLanguage } from '@/i18n';
import { realTimers } from '@/platform/time';
import { ONLINE_MIN_CHARS, SEARCH_DEBOUNCE_MS, uniqueFoods } from '../foods/candidates';
import type { FoodCategory } from '../foods/detail';
import type { Food } from '../foods/food';
import { useNutritionService } from '../hooks';
import { BROWSE_PAGE } from '../online/api';
import { askLater } from '../online/retry';
import { PRODUCTS_DEBOUNCE_MS } from '../online/search';

export type OnlineResults = {
  /** While "loading", the foods are those of the question before, or the first to come. */
  state: 'idle' | 'loading' | 'done' | 'offline';
  foods: readonly Food[];
  /** The foods answer the latest question. */
  isCurrent: boolean;
  /** The packaged products could not be searched. */
  lacksPackaged: boolean;
  /** There while a category has more pages. */
  more: { show: () => void; isBusy: boolean } | null;
};

/** The server's foods for a text after a pause in typing; without a text, those of the category. */
export const useOnlineResults = (
  text: string,
  category: FoodCategory | null = null,
): OnlineResults => {
  const service = useNutritionService();
  const language = useLanguage();
  const query = text.trim();
  const browsed = query === '' ? category : null;
  const isAsked = browsed !== null || query.length >= ONLINE_MIN_CHARS;
  const question = JSON.stringify([query, category, language]);
  const [answer, setAnswer] = useState(NO_ANSWER);
  const showMore = useRef(() => {});

  useEffect(() => {
    if (!isAsked) return setAnswer(NO_ANSWER);
    let isLatest = true;
    let isFetching = false;
    let foods: readonly Food[] = [];
    let offset = 0;
    let lacksPackaged = false;
    let stopWaiting = () => {};
    let productsTimer: unknown;
    const pause = new Promise<void>((resume) => {
      productsTimer = realTimers.set(resume, PRODUCTS_DEBOUNCE_MS);
    });
    const tell = (news: Partial<Answer>) => {
      if (isLatest)
        setAnswer({ ...NO_ANSWER, question, state: 'done', foods, lacksPackaged, ...news });
    };
    const search = async () => {
      lacksPackaged = false;
      const steps = {
        onCatalog: (first: Food[]) => tell({ state: 'loading', foods: first }),
        pause,
        onNoProducts: () => {
          lacksPackaged = true;
        },
      };
      foods = await service.onlineSearch(query, language, category, steps).catch((error) => {
        // The catalog has answered, and has nothing either.
        if (lacksPackaged) return [];
        throw error;
      });
      return false;
    };
    const nextPage = async (of: FoodCategory) => {
      const { items, total } = await service.browseFoods(of, language, offset);
      // By whole pages: foods that could not be read would else be asked for again and again.
      offset += BROWSE_PAGE;
      foods = uniqueFoods([...foods, ...items]);
      return items.length > 0 && offset < total;
    };
    const ask = async () => {
      if (isFetching) return;
      isFetching = true;
      const isFirst = offset === 0;
      if (!isFirst) tell({ hasMore: true, isBusy: true });
      await (browsed ? nextPage(browsed) : search()).then(
        (hasMore) => tell({ hasMore }),
        () => {
          tell(isFirst ? { state: 'offline' } : { hasMore: true });
          if (isFirst && isLatest) stopWaiting = askLater(ask);
        },
      );
      isFetching = false;
    };
    showMore.current = ask;
    const timer = realTimers.set(ask, browsed ? 0 : SEARCH_DEBOUNCE_MS);
    return () => {
      isLatest = false;
      realTimers.clear(timer);
      realTimers.clear(productsTimer);
      stopWaiting();
    };
  }, [service, question, query, category, language, browsed, isAsked]);

  const none = { lacksPackaged: false, more: null };
  if (!isAsked) return { ...none, state: 'idle', foods: NO_ANSWER.foods, isCurrent: true };
  if (answer.question !== question)
    return { ...none, state: 'loading', foods: answer.foods, isCurrent: false };
  const { state, foods, lacksPackaged, hasMore, isBusy } = answer;
  return {
    state,
    foods,
    lacksPackaged,
    isCurrent: true,
    more: hasMore ? { show: () => showMore.current(), isBusy } : null,
  };
};

/** Those that hold a food; none while the server cannot be reached, and null before it has answered. */
export const useCategories = (): FoodCategory[] | null => {
  const service = useNutritionService();
  const [categories, setCategories] = useState<FoodCategory[] | null>(null);
  useEffect(() => {
    let isShown = true;
    let stopWaiting = () => {};
    const ask = () =>
      service.foodCategories().then(
        (counts) => isShown && setCategories(counts.map(({ id }) => id)),
        () => {
          if (!isShown) return;
          setCategories([]);
          stopWaiting = askLater(ask);
        },
      );
    void ask();
    return () => {
      isShown = false;
      stopWaiting();
    };
  }, [service]);
  return categories;
};

type Answer = Pick<OnlineResults, 'state' | 'foods' | 'lacksPackaged'> & {
  question: string;
  hasMore: boolean;
  isBusy: boolean;
};

const NO_ANSWER: Answer = {
  question: '',
  state: 'idle',
  foods: [],
  lacksPackaged: false,
  hasMore: false,
  isBusy: false,
};
