import { onLocalDataCleared } from '@/data/account';
import { whenIdle } from '@/platform/idle';
import { oneAtATime } from '@/platform/one-at-a-time';
import type { TimerHandle } from '@/platform/time';
import type { AppDeps } from './deps';
import { type Running, whileRunning } from './lifecycle';
import type { ReminderServices } from './reminders-running';

/** So soon that nobody has logged anything yet, also on a page that never becomes idle. */
const LOAD_WITHIN_MS = 500;
const LOAD_AGAIN_MS = 10_000;

/** Loads the reminder planner after the first screen, and runs it from then on. */
export const createReminders = (deps: AppDeps, services: ReminderServices): Running => {
  const device = deps.reminderDevice;
  const { timers } = services;
  // An erase can be finished before the planner is there to hear of it.
  let wasCleared = false;
  const stopNoting = onLocalDataCleared(() => {
    wasCleared = true;
  });

  return whileRunning(() => {
    if (!device) return [stopNoting];
    let isStopped = false;
    let stopPlanner: (() => void) | undefined;
    let again: TimerHandle;
    const load = oneAtATime(async () => {
      timers.clear(again);
      if (stopPlanner || isStopped) return;
      const [{ runReminders }, notifications] = await Promise.all([
        import('./reminders-running'),
        device.loadNotifications(),
      ]).catch((error) => {
        // Code that did not arrive is asked for again.
        again = timers.set(load, LOAD_AGAIN_MS);
        throw error;
      });
      if (isStopped) return;
      stopPlanner = runReminders(deps, services, { ...device, notifications, wasCleared });
    });
    return [
      stopNoting,
      whenIdle(load, LOAD_WITHIN_MS),
      device.appState.onActive(load),
      device.appState.onOnline(load),
      () => {
        isStopped = true;
        timers.clear(again);
        stopPlanner?.();
      },
    ];
  });
};
