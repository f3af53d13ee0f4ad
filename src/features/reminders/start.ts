import { onLocalDataCleared } from '@/data/account';
import type { Database } from '@/data/database';
import { onFirstNameChanged } from '@/data/first-name';
import { onScheduleChanged } from '@/features/medication';
import type { AppState } from '@/platform/foreground';
import { createObservableStore } from '@/platform/observable';
import {
  type Clock,
  MINUTE_MS,
  realTimers,
  startOfDay,
  type TimerHandle,
  type Timers,
} from '@/platform/time';
import { createCatchUp } from './catch-up';
import { type ReplanContext, replanWith } from './replan';
import { getReminderRuntime, setReminderRuntime, UNKNOWN_PERMISSION } from './runtime';
import {
  onMealRemindersRegistryChanged,
  onNudgeRemindersRegistryChanged,
  onRuleRemindersRegistryChanged,
} from './sources';

export const CHANGE_DEBOUNCE_MS = 250;

/** Chrome asks whoever often refuses by a bar that goes away, and never answers then. */
export const UNANSWERED_MS = 15_000;

export type ReminderStartOptions = ReplanContext & {
  db: Database;
  clock: Clock;
  appState: AppState;
  /** Fetches what the person's other devices have logged. */
  sync: () => void;
  /** Tells also of other digits, in which the reminders are worded. */
  subscribeLanguage?: (listener: () => void) => () => void;
  timers?: Timers;
  /** The local data was cleared before the planner could hear of it. */
  wasCleared?: boolean;
};

/** Keeps the phone's notifications in step with what is stored, until the answer is called. */
export const startReminders = (options: ReminderStartOptions): (() => void) => {
  const {
    db,
    clock,
    appState,
    sync,
    subscribeLanguage,
    timers = realTimers,
    wasCleared,
    ...ctx
  } = options;
  const { scheduler, openUrl } = ctx.platform;
  const catchUp = createCatchUp({ scheduler, clock, timers, sync });
  let isStopped = false;
  let waiting: { timer: TimerHandle } | null = null;
  let nightly: TimerHandle;

  let chain = Promise.resolve();
  const enqueue = (step: () => Promise<unknown>) => {
    // Once stopped, the data and the list may be another window's.
    chain = chain.then(async () => {
      if (!isStopped) await step().catch(() => {});
    });
    return chain;
  };

  const replanAll = (now = clock()) =>
    enqueue(() =>
      // Only now may the page show what is due: the list knew nothing of doses logged elsewhere.
      replanWith(ctx, db, now).finally(() => {
        if (isStopped) return;
        void scheduler.deliver();
        void catchUp.arm();
      }),
    );

  const replanWaiting = () => {
    if (!waiting) return;
    timers.clear(waiting.timer);
    waiting = null;
    void replanAll();
  };

  const replanSoon = () => {
    if (waiting) timers.clear(waiting.timer);
    waiting = { timer: timers.set(replanWaiting, CHANGE_DEBOUNCE_MS) };
  };

  const replanNightly = () => {
    void replanAll();
    nightly = timers.set(replanNightly, msUntilNextLocalMidnight(clock()));
  };

  const permission = createObservableStore(UNKNOWN_PERMISSION);
  const refreshPermission = () => scheduler.permission().then(permission.setState, () => {});

  const requestPermission = async () => {
    const timer = timers.set(() => permission.setState({ isUnanswered: true }), UNANSWERED_MS);
    // An ordinary question can stand open for as long: its answer counts whenever it comes.
    await scheduler.requestPermission().catch(() => {});
    timers.clear(timer);
    permission.setState({ isUnanswered: false });
    await refreshPermission();
    await replanAll();
  };

  const runtime = {
    ctx,
    db,
    clock,
    permission,
    refreshPermission,
    requestPermission,
    replanAll,
  };
  setReminderRuntime(runtime);
  const stops = [
    appState.onActive(() => {
      void refreshPermission();
      void replanAll();
    }),
    // A dose that was logged just before must not ring.
    appState.onHidden(replanWaiting),
    onScheduleChanged(replanSoon),
    onMealRemindersRegistryChanged(replanSoon),
    onRuleRemindersRegistryChanged(replanSoon),
    onNudgeRemindersRegistryChanged(replanSoon),
    subscribeLanguage?.(replanSoon),
    // The texts of a language chosen offline can be fetched now.
    appState.onOnline(replanSoon),
    onFirstNameChanged(replanSoon),
    onLocalDataCleared(() => {
      void enqueue(scheduler.clear);
      void replanAll();
    }),
    scheduler.onOpenLink((link) => openUrl(link).catch(() => {})),
    catchUp.stop,
  ];
  void refreshPermission();
  if (wasCleared) void enqueue(scheduler.clear);
  replanNightly();

  return () => {
    isStopped = true;
    for (const stop of stops) stop?.();
    if (waiting) timers.clear(waiting.timer);
    timers.clear(nightly);
    scheduler.stop();
    if (getReminderRuntime() === runtime) setReminderRuntime(null);
  };
};

/** Until 00:01 of the next day. */
export const msUntilNextLocalMidnight = (now: Date): number =>
  Math.max(startOfDay(now, 1).getTime() + MINUTE_MS - now.getTime(), MINUTE_MS);
