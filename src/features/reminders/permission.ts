import { useSyncExternalStore } from 'react';
import { notificationPermission, type PermissionWord } from '@/platform/notifications';

export type ReminderPermission = {
  status: PermissionWord;
  /** Asks the person. Their answer, or that none could be had, shows in the status. */
  request: () => void;
};

/** Whether reminders may be shown. Follows what the person changes outside the application. */
export const useReminderPermission = (): ReminderPermission => ({
  status: useSyncExternalStore(
    notificationPermission.onChange,
    notificationPermission.notifications,
  ),
  request,
});

const request = () => {
  notificationPermission.request().catch(() => {});
};

/** Whether they come at the exact minute. */
export const useExactAlarmPermission = () =>
  useSyncExternalStore(notificationPermission.onChange, notificationPermission.exactAlarms);
