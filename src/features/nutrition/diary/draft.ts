import { createObservableStore, type ObservableStore } from '@/platform/observable';
import type { DayKey } from '@/platform/time';
import type { Food } from '../foods/food';
import { type FoodLog, type FoodLogItem, ITEMS_MAX, type Meal, type Method } from '../records';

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
  startDraft: (meal: Meal, localDate: DayKey) => void;
  editDraft: (log: FoodLog) => void;
  /** Adds all or, when the meal would be too large, none. The first addition names the method. */
  addToDraft: (items: readonly FoodLogItem[], method: Method, food?: Food | null) => boolean;
  replaceDraftItem: (key: string, item: FoodLogItem) => void;
  removeFromDraft: (key: string) => void;
  setDraft: (fields: Partial<MealDraft>) => void;
};

export const createDrafting = (): Drafting => {
  const draftStore = createObservableStore(emptyDraft('breakfast', ''));
  let made = 0;
  const entriesOf = (items: readonly FoodLogItem[], food: Food | null): DraftEntry[] =>
    items.map((item) => ({ key: `e${++made}`, item, food }));

  return {
    draftStore,
    startDraft: (meal, localDate) => draftStore.setState(emptyDraft(meal, localDate)),
    editDraft: (log) =>
      draftStore.setState({
        meal: log.meal,
        localDate: log.localDate,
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
      draftStore.setState({ entries, method: draft.method ?? method });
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

const emptyDraft = (meal: Meal, localDate: DayKey): MealDraft => ({
  meal,
  localDate,
  method: null,
  entries: [],
  editingLogId: null,
  opened: null,
  loggedAt: null,
  notes: '',
});
