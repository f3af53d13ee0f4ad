import { createObservableStore, type ObservableStore } from '@/platform/observable';
import { type Clock, type DayKey, dayOf } from '@/platform/time';
import type { Food } from '../foods/food';
import {
  type FoodLog,
  type FoodLogItem,
  ITEMS_MAX,
  type Meal,
  type Method,
  mealForHour,
} from '../records';

export type DraftEntry = {
  /** Never used twice while the application runs. */
  key: string;
  item: FoodLogItem;
  /** What the item was made from, so that saving can remember the whole food. */
  food: Food | null;
};

/** The one meal that is being put together or edited. It is not stored. */
export type MealDraft = {
  meal: Meal;
  localDate: DayKey;
  /** Begun for the day that was then today: a meal that is still empty moves on with it. */
  isForToday: boolean;
  method: Method | null;
  entries: DraftEntry[];
  editingLogId: string | null;
  /** The edited log as it was when it was opened. */
  opened: FoodLog | null;
  loggedAt: string | null;
  notes: string;
};

export type Drafting = {
  readonly draftStore: ObservableStore<MealDraft>;
  /** Begins anew. */
  startDraft: (meal: Meal, localDate: DayKey) => void;
  /** Goes on with what was gathered for that meal and never saved; else begins anew. */
  openDraft: (meal: Meal, localDate: DayKey) => void;
  /** The meal is saved: what was gathered for it goes. */
  clearDraft: () => void;
  /** For another person. */
  forgetDrafts: () => void;
  editDraft: (log: FoodLog) => void;
  /** Adds all or, when the meal would be too large, none. The first addition names the method. */
  addToDraft: (items: readonly FoodLogItem[], method: Method, food?: Food | null) => boolean;
  replaceDraftItem: (key: string, item: FoodLogItem) => void;
  removeFromDraft: (key: string) => void;
  setDraft: (fields: Partial<MealDraft>) => void;
};

export const createDrafting = (clock: Clock): Drafting => {
  const emptyDraft = (meal: Meal, localDate: DayKey): MealDraft => ({
    meal,
    localDate,
    isForToday: localDate === dayOf(clock()),
    method: null,
    entries: [],
    editingLogId: null,
    opened: null,
    loggedAt: null,
    notes: '',
  });
  const draftStore = createObservableStore(emptyDraft('breakfast', ''));
  /** New meals that were left unsaved for another one, by meal and day. */
  const left = new Map<string, MealDraft>();
  const replaceBy = (next: MealDraft) => {
    const draft = draftStore.getState();
    if (isUnsaved(draft)) left.set(placeOf(draft), draft);
    draftStore.setState(next);
  };
  let made = 0;
  const entriesOf = (items: readonly FoodLogItem[], food: Food | null): DraftEntry[] =>
    items.map((item) => ({ key: `e${++made}`, item, food }));

  return {
    draftStore,
    startDraft: (meal, localDate) => replaceBy(emptyDraft(meal, localDate)),
    openDraft: (meal, localDate) => {
      const place = placeOf({ meal, localDate });
      const draft = draftStore.getState();
      if (isUnsaved(draft) && placeOf(draft) === place) return;
      replaceBy(left.get(place) ?? emptyDraft(meal, localDate));
      left.delete(place);
    },
    clearDraft: () => {
      const { meal, localDate } = draftStore.getState();
      draftStore.setState(emptyDraft(meal, localDate));
    },
    forgetDrafts: () => {
      left.clear();
      const now = clock();
      draftStore.setState(emptyDraft(mealForHour(now.getHours()), dayOf(now)));
    },
    editDraft: (log) =>
      replaceBy({
        meal: log.meal,
        localDate: log.localDate,
        isForToday: false,
        method: log.method,
        entries: entriesOf(log.items, null),
        editingLogId: log.id,
        opened: log,
        loggedAt: log.loggedAt,
        notes: log.notes ?? '',
      }),
    addToDraft: (items, method, food = null) => {
      const draft = draftStore.getState();
      if (draft.entries.length + items.length > ITEMS_MAX) return false;
      const entries = [...draft.entries, ...entriesOf(items, food)];
      const isFirst = draft.isForToday && draft.entries.length === 0;
      const localDate = isFirst ? dayOf(clock()) : draft.localDate;
      draftStore.setState({ entries, localDate, method: draft.method ?? method });
      return true;
    },
    replaceDraftItem: (key, item) =>
      draftStore.setState(({ entries }) => ({
        entries: entries.map((entry) => (entry.key === key ? { ...entry, item } : entry)),
      })),
    removeFromDraft: (key) =>
      draftStore.setState(({ entries }) => ({
        entries: entries.filter((entry) => entry.key !== key),
      })),
    setDraft: (fields) => draftStore.setState(fields),
  };
};

const isUnsaved = ({ editingLogId, entries }: MealDraft): boolean =>
  editingLogId === null && entries.length > 0;

const placeOf = ({ meal, localDate }: Pick<MealDraft, 'meal' | 'localDate'>): string =>
  `${localDate} ${meal}`;
