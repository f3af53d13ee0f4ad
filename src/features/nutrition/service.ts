import { onLocalDataCleared } from '@/data/account';
import { emitCareAction } from '@/data/care-actions';
import type { Database } from '@/data/database';
import type { Fetch, HttpClient } from '@/data/http';
import type { RefreshStatus } from '@/data/released-document';
import { afterCommit } from '@/data/signal';
import { createTableSyncStore, type SyncStore, type WriteContext } from '@/data/sync';
import { createWriter, type Revised, type ServiceOptions } from '@/data/writer';
import { createObservableStore, type ObservableStore } from '@/platform/observable';
import type { Clock, DayKey, Timers } from '@/platform/time';
import { type NutritionDevice, noNutritionDevice } from './device';
import { createDrafting, type Drafting, type MealDraft } from './diary/draft';
import * as diary from './diary/store';
import {
  type NutritionSettings,
  readBodySettings,
  readLatestWeight,
  readNutritionSettings,
  type Sex,
  type WeightUnit,
} from './facade';
import * as cache from './foods/cache';
import { mergeResults, type SearchCandidate } from './foods/candidates';
import { createNutritionApi, type NutritionApi } from './online/api';
import { toNutritionError } from './online/errors';
import type { OpenFoodFactsClient } from './online/open-food-facts';
import type { OnlineFoods } from './online/search';
import { FOOD_LOGS, type FoodLog, type FoodLogDraft, type FoodLogItem, type Meal } from './records';
import { type ReleasedNutritionParams, readReleasedParams, refreshParams } from './targets/params';

export type BodyFacts = {
  weightUnit: WeightUnit;
  heightCm: number | null;
  sex: Sex | null;
  latestWeightKg: number | null;
};

/**
 * The only writer of the food diary. Every write is stored when it returns, and has told everybody
 * who follows. It throws a `FoodLogValidationError` (its `errors` are text keys to show) or a
 * `FoodLogNotFoundError`, and has then stored nothing.
 */
export type NutritionService = Drafting &
  OnlineFoods &
  Pick<NutritionApi, 'browseFoods' | 'foodCategories' | 'matchFood'> & {
    readonly db: Database;
    readonly clock: Clock;
    readonly store: ObservableStore<Revised>;
    readonly device: NutritionDevice;
    readonly api: NutritionApi;
    readonly syncStores: readonly SyncStore[];
    listDay: (localDate: DayKey) => FoodLog[];
    loggedDates: () => DayKey[];
    getLog: (id: string) => FoodLog | null;
    settings: () => NutritionSettings;
    bodyFacts: () => BodyFacts;
    /** The id of the new log. */
    createLog: (log: FoodLogDraft) => string;
    /** Like `deleteLog`, false when it was so already. */
    updateLog: (id: string, log: FoodLogDraft) => boolean;
    deleteLog: (id: string) => boolean;
    recentItems: (limit?: number) => FoodLogItem[];
    logItemAgain: (item: FoodLogItem, meal: Meal, localDate: DayKey, loggedAt: string) => string;
    /** Without their notes. The answer is the number of logs copied. */
    copyMeal: (meal: Meal, from: DayKey, to: DayKey, loggedAt: string) => number;
    /** The id of the log. The draft is empty afterwards, and unchanged when this throws. */
    saveDraft: () => string;
    offlineSearch: (query: string) => SearchCandidate[];
    recentFoods: () => SearchCandidate[];
    merge: typeof mergeResults;
    setFavourite: (key: string, favourite: boolean) => void;
    releasedParams: () => ReleasedNutritionParams | null;
    /** Without `force` the server is asked at most once an hour. */
    refreshParams: (force?: boolean) => Promise<RefreshStatus>;
  };

type Options = ServiceOptions & {
  http: HttpClient;
  fetch: Fetch;
  apiBaseUrl: string;
  appVersion?: string;
  device?: NutritionDevice;
  openFoodFacts?: OpenFoodFactsClient;
  timers?: Timers;
};

export const createNutritionService = (options: Options): NutritionService => {
  const { db, clock, http, fetch, apiBaseUrl, timers } = options;
  const store = createObservableStore<Revised>({ revision: 0 });
  const { write, changed } = createWriter(options, store);
  const drafting = createDrafting(clock);
  const api = createNutritionApi({ http });
  // What one person was putting together is neither shown to the next nor saved for them.
  onLocalDataCleared(drafting.forgetDrafts);

  const loadOnline = () =>
    import('./online/search').then(
      ({ createOnlineFoods }) => createOnlineFoods(api, options),
      (error) => Promise.reject(toNutritionError(error)),
    );

  const createLog = (log: FoodLogDraft): string => {
    const id = write(diary.createFoodLog)(log);
    emitEaten(log);
    return id;
  };
  const listDay = (localDate: DayKey) => diary.listFoodLogs(db, [localDate]);

  return {
    db,
    clock,
    store,
    device: options.device ?? noNutritionDevice,
    api,
    syncStores: [createTableSyncStore(FOOD_LOGS, changed)],
    listDay,
    loggedDates: () => diary.listLoggedDates(db),
    getLog: (id) => diary.getFoodLog(db, id),
    settings: () => readNutritionSettings(db),
    bodyFacts: () => {
      const { weightUnit, heightCm, sex } = readBodySettings(db);
      return { weightUnit, heightCm, sex, latestWeightKg: readLatestWeight(db)?.weightKg ?? null };
    },
    createLog,
    updateLog: write(diary.updateFoodLog),
    deleteLog: write(diary.deleteFoodLog),
    recentItems: (limit) => diary.listRecentItems(db, limit),
    logItemAgain: (item, meal, localDate, loggedAt) =>
      createLog({ loggedAt, localDate, meal, items: [item], method: 'manual', notes: null }),
    copyMeal: (meal, from, localDate, loggedAt) =>
      listDay(from)
        .filter((log) => log.meal === meal)
        .map(({ items, method }) =>
          createLog({ loggedAt, localDate, meal, items, method, notes: null }),
        ).length,
    ...drafting,
    saveDraft: () => {
      const draft = drafting.draftStore.getState();
      const log = logOf(draft, clock());
      const id = write(storeDraft)(draft, log);
      if (draft.editingLogId === null) emitEaten(log);
      afterCommit(drafting.clearDraft);
      return id;
    },
    offlineSearch: (query) => cache.searchCache(db, query),
    recentFoods: () => cache.recentCache(db),
    onlineSearch: async (...asked) => (await loadOnline()).onlineSearch(...asked),
    foodByBarcode: async (...asked) => (await loadOnline()).foodByBarcode(...asked),
    merge: mergeResults,
    browseFoods: api.browseFoods,
    foodCategories: api.foodCategories,
    matchFood: api.matchFood,
    setFavourite: (key, favourite) => {
      cache.setFavourite(db, key, favourite);
      changed();
    },
    releasedParams: () => readReleasedParams(db),
    refreshParams: async (force) => {
      const status = await refreshParams({ db, fetch, baseUrl: apiBaseUrl, clock, timers }, force);
      if (status === 'updated' || status === 'absent') changed();
      return status;
    },
  };
};

const emitEaten = ({ loggedAt, localDate }: FoodLogDraft): void =>
  emitCareAction('food', { at: loggedAt, localDate });

const logOf = (draft: MealDraft, now: Date): FoodLogDraft => ({
  loggedAt: draft.loggedAt ?? now.toISOString(),
  localDate: draft.localDate,
  meal: draft.meal,
  items: draft.entries.map(({ item }) => item),
  // Of the first food that is left.
  method: draft.entries[0]?.isTyped ? 'manual' : (draft.method ?? 'manual'),
  notes: draft.notes,
});

const storeDraft = (context: WriteContext, draft: MealDraft, log: FoodLogDraft): string => {
  const { db, clock } = context;
  if (draft.editingLogId !== null) {
    diary.updateFoodLog(context, draft.editingLogId, log, draft.opened);
  }
  const id = draft.editingLogId ?? diary.createFoodLog(context, log);
  for (const { food, item } of draft.entries) {
    afterCommit(() => {
      // An estimate has values of its own, such as a restaurant's oil.
      const known = food ?? (item.estimate ? null : cache.findRememberedFood(db, item));
      if (known) cache.rememberFood(db, clock, known);
      else cache.rememberItem(db, clock, item);
    });
  }
  return id;
};
