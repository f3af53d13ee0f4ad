import { useEffect, useReducer, useSyncExternalStore } from 'react';
import { useStore } from 'zustand';
import { useSyncStatus } from '@/app/services';
import type { PermissionWord } from '@/platform/notifications';
import { createObservableStore } from '@/platform/observable';
import { useScreenFocused } from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { noteAsked, takeQuestion } from './permission-question';
import { getReminderRuntime, subscribeReminderRuntime, UNKNOWN_PERMISSION } from './runtime';
import {
  DEFAULT_REMINDER_SETTINGS,
  type ReminderSettings,
  readReminderSettings,
  writeReminderSetting,
} from './settings';

// While no planner runs, these answer the defaults and change nothing.

export type ReminderPermission = {
  status: PermissionWord;
  /** The person was asked, and nothing came of it: only the settings help, as after a refusal. */
  isUnanswered: boolean;
  /** Asks the person. Their answer, or that none could be had, shows in the status. */
  request: () => void;
};

/** Whether reminders may be shown. Follows what the person changes outside the application. */
export const useReminderPermission = (): ReminderPermission => {
  const runtime = useReminderRuntime();
  useEffect(() => void runtime?.refreshPermission(), [runtime]);
  const known = useStore(runtime?.permission ?? WITHOUT_RUNTIME);
  const status = known.notifications;
  return {
    status,
    isUnanswered: status === 'undetermined' && known.isUnanswered === true,
    request: () => void runtime?.requestPermission(),
  };
};

/**
 * Asks for reminders in front of the screen that uses it: once on a phone that is new to its account, and
 * once when they are no longer allowed.
 */
export const useReminderQuestion = (): void => {
  const runtime = useReminderRuntime();
  const navigation = useNavigation();
  const isFocused = useScreenFocused();
  const { lastSyncedAt } = useSyncStatus();
  const { status } = useReminderPermission();
  // biome-ignore lint/correctness/useExhaustiveDependencies: each can bring a question
  useEffect(() => {
    if (!runtime || !isFocused) return;
    let isWanted = true;
    void runtime.refreshPermission().then(() => {
      if (!isWanted) return;
      const { notifications } = runtime.permission.getState();
      if (takeQuestion(runtime.db, notifications)) navigation.navigate('ReminderPermission');
    });
    return () => {
      isWanted = false;
    };
  }, [runtime, isFocused, lastSyncedAt, status]);
};

/** For a screen that asks by itself: the question after a sign-in would be the second within a minute. */
export const useAsksForReminders = (): void => {
  const runtime = useReminderRuntime();
  useEffect(() => {
    if (runtime) noteAsked(runtime.db);
  }, [runtime]);
};

/** Whether reminders arrive while the application is closed; null while they are not allowed at all. */
export const useArrivesWhileClosed = (): boolean | null => useDelivery('whileClosed');

/** Whether no push can wake this phone. Without an answer of the server, that is not known. */
export const useIsOutOfReach = (): boolean => {
  const isOutOfReach = useDelivery('isOutOfReach');
  return useReminderPermission().status === 'homeScreen' || isOutOfReach === true;
};

const useDelivery = (field: 'whileClosed' | 'isOutOfReach'): boolean | null => {
  const { status } = useReminderPermission();
  const delivery = useReminderRuntime()?.ctx.platform.scheduler.delivery;
  const value = useSyncExternalStore(
    delivery?.subscribe ?? subscribeReminderRuntime,
    () => delivery?.getState()[field] ?? null,
  );
  return status === 'granted' ? value : null;
};

export const useReminderSettings = () => {
  const runtime = useReminderRuntime();
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  return {
    settings: runtime ? readReminderSettings(runtime.db) : DEFAULT_REMINDER_SETTINGS,
    liveActivitySupported: runtime?.ctx.platform.surface.liveActivitySupported() ?? false,
    set: (field: keyof ReminderSettings, isOn: boolean) => {
      if (!runtime) return;
      writeReminderSetting(runtime.db, field, isOn);
      redraw();
      void runtime.replanAll();
    },
  };
};

const useReminderRuntime = () => useSyncExternalStore(subscribeReminderRuntime, getReminderRuntime);

const WITHOUT_RUNTIME = createObservableStore(UNKNOWN_PERMISSION);
