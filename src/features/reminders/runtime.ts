import type { Database } from '@/data/database';
import { createSignal } from '@/data/signal';
import type { ObservableStore } from '@/platform/observable';
import type { Clock } from '@/platform/time';
import type { ReminderPermissionState } from './platform';
import type { ReplanContext } from './replan';

/** The running planner, as screens reach it without having its code. */
export type ReminderRuntime = {
  ctx: ReplanContext;
  db: Database;
  clock: Clock;
  /** The last answer of the phone, so that a screen knows it at its first drawing. */
  permission: ObservableStore<KnownPermission>;
  refreshPermission: () => Promise<void>;
  /** Asks the person. */
  requestPermission: () => Promise<void>;
  /** Queues a re-plan behind those that were asked for before. It never fails. */
  replanAll: (now?: Date) => Promise<void>;
};

export type KnownPermission = ReminderPermissionState & {
  /** The person was asked, and nothing has come of it for long. */
  isUnanswered?: boolean;
};

export const getReminderRuntime = (): ReminderRuntime | null => running;

export const setReminderRuntime = (runtime: ReminderRuntime | null): void => {
  running = runtime;
  changed.emit();
};

let running: ReminderRuntime | null = null;

const changed = createSignal();

export const subscribeReminderRuntime = changed.on;

/** What is assumed until the phone has answered. */
export const UNKNOWN_PERMISSION: KnownPermission = {
  notifications: 'undetermined',
  exactAlarms: 'not_applicable',
};
