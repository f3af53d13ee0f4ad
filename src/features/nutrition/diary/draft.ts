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
  /** Its values were typed in for this meal, not for an earlier one. */
  isTyped: boolean;
};

/** The one meal that is being put together or edited. It is not stored. */
export type MealDraft = {
  meal: Meal;
  localDate: DayKey;
  /** Begun for the day that was then today: a meal that is still empty moves on with it. */
  isForToday: boolean;
  /** The meal that it was opened as, which the person may have changed since. */
  openedAs: Meal;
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
  /**
   * Goes on with what was gathered for that meal and never saved; else begins anew. Where the meal is
   * only guessed from the hour, one that the person has corrected goes on too.
   */
  openDraft: (meal: Meal, localDate: DayKey, isGuess?: boolean) => void;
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
    openedAs: meal,
    method: null,
    entries: [],
    editingLogId: null,
    opened: null,
    loggedAt: null,
    notes: '',
  });
  const draftStore = createObservableStore(emptyDraft('breakfast', ''));
  /** New meals that were left unsaved for another one. Two of them may be lunches of one day. */
  const left = new Set<MealDraft>();
  const replaceBy = (next: MealDraft) => {
    const draft = draftStore.getState();
    if (isUnsaved(draft)) left.add(draft);
    draftStore.setState(next);
  };
  let made = 0;
  const entryOf = (item: FoodLogItem, method: Method, food: Food | null = null): DraftEntry => {
    const isTyped = method === 'manual' && (item.source ?? 'manual') === 'manual';
    return { key: `e${++made}`, item, food, isTyped };
  };

  return {
    draftStore,
    startDraft: (meal, localDate) => replaceBy(emptyDraft(meal, localDate)),
    openDraft: (meal, localDate, isGuess = false) => {
      const isFor = (draft: MealDraft) => draft.meal === meal && draft.localDate === localDate;
      const draft = draftStore.getState();
      const isCorrected = isGuess && draft.openedAs === meal && draft.localDate === localDate;
      if (isUnsaved(draft) && (isFor(draft) || isCorrected)) return;
      const found = [...left].find(isFor);
      if (found) left.delete(found);
      replaceBy(found ?? emptyDraft(meal, localDate));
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
        openedAs: log.meal,
        method: log.method,
        // A meal keeps the method of its first food. The others were mostly typed for it.
        entries: log.items.map((item, at) => entryOf(item, at === 0 ? log.method : 'manual')),
        editingLogId: log.id,
        opened: log,
        loggedAt: log.loggedAt,
        notes: log.notes ?? '',
      }),
    addToDraft: (items, method, food = null) => {
      const draft = draftStore.getState();
      if (draft.entries.length + items.length > ITEMS_MAX) return false;
      const entries = [...draft.entries, ...items.map((item) => entryOf(item, method, food))];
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
