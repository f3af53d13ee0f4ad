import { useEffect, useEffectEvent } from 'react';
import {
  ReminderPermissionScreen,
  useAsksForReminders,
  useReminderPermission,
} from '@/features/reminders';
import { goBackOrHome, type RouteProps } from '@/ui/navigation';

/** Asks for reminders on the way somewhere, and steps aside as soon as they are allowed. */
export const ReminderPermissionRoute = ({ navigation }: RouteProps<'ReminderPermission'>) => {
  const { status } = useReminderPermission();
  useAsksForReminders();
  const leave = useEffectEvent(() => {
    if (navigation.canGoBack()) navigation.goBack();
  });
  useEffect(() => {
    if (status === 'granted') leave();
  }, [status]);
  return <ReminderPermissionScreen onDone={() => goBackOrHome(navigation)} />;
};
