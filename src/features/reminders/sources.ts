import type { Database } from '@/data/database';
import { createSignal } from '@/data/signal';
import type { Language } from '@/i18n';
import type { ClockText, DayKey } from '@/platform/time';

// Whoever has something to remind of beside doses registers it here; the planner imports none of them.

export type MealTime = { meal: string; time: ClockText; enabled: boolean };

export type MealSource = {
  times: (db: Database) => readonly MealTime[];
  /** The meals that the diary holds of a day, and when they were eaten. */
  eaten: (db: Database, day: DayKey) => readonly { meal: string; at: string }[];
};

export const NUDGE_CHANNELS = ['water', 'meals', 'rest', 'bedtime', 'checkin', 'weight'] as const;

export type NudgeChannel = (typeof NUDGE_CHANNELS)[number];

export type NudgeReminder = {
  /** Shown nudges of one group are answered together. */
  group: string;
  channel: NudgeChannel;
  fireAtMs: number;
  link: string;
  title: string;
  body: string;
};

export type NudgeSource = {
  read: (db: Database, now: Date, language: Language) => readonly NudgeReminder[];
  /** The groups whose shown nudges have become stale. */
  answered: (db: Database, now: Date) => readonly string[];
};

export type PlannableRule = {
  ruleId: string;
  time: ClockText;
  /** From 1 for Monday to 7 for Sunday. */
  weekdays: readonly number[];
  /** For how many days, that of the reminder among them, it must not have been done. */
  days: number;
  lastDone: DayKey | null;
  title: string;
  body: string;
  link: string;
};

type Subscribe = (listener: () => void) => () => void;

const createRegistry = <Source>() => {
  const changed = createSignal();
  let registered: Source | null = null;
  return {
    current: () => registered,
    onChanged: changed.on,
    /** Replaces an earlier source. The answer withdraws this one. */
    register: (source: Source, subscribe?: Subscribe): (() => void) => {
      registered = source;
      const unsubscribe = subscribe?.(() => changed.emit());
      changed.emit();
      return () => {
        unsubscribe?.();
        if (registered !== source) return;
        registered = null;
        changed.emit();
      };
    },
  };
};

const meals = createRegistry<MealSource>();
const nudges = createRegistry<NudgeSource>();
const rules = createRegistry<(db: Database) => readonly PlannableRule[]>();

export const { register: registerMealReminders, onChanged: onMealRemindersRegistryChanged } = meals;
export const { register: registerNudgeReminders, onChanged: onNudgeRemindersRegistryChanged } =
  nudges;
export const { register: registerRuleReminders, onChanged: onRuleRemindersRegistryChanged } = rules;

// A source that fails throws here: taken for an empty one, it would cancel its pending reminders.

export const readRegisteredMealReminders: MealSource['times'] = (db) =>
  meals.current()?.times(db) ?? [];

export const readEatenMeals: MealSource['eaten'] = (...args) =>
  meals.current()?.eaten(...args) ?? [];

export const readRegisteredNudges: NudgeSource['read'] = (...args) =>
  nudges.current()?.read(...args) ?? [];

export const readAnsweredNudgeGroups: NudgeSource['answered'] = (...args) =>
  nudges.current()?.answered(...args) ?? [];

export const readRegisteredRuleReminders = (db: Database) => rules.current()?.(db) ?? [];
