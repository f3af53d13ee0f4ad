import { type Clock, DAY_MS, MINUTE_MS, type TimerHandle, type Timers } from '@/platform/time';
import type { NotificationScheduler } from './platform';

/** The timers of a hidden page come up to a minute late. */
export const SYNC_LEAD_MS = 2 * MINUTE_MS;

type Options = {
  scheduler: Pick<NotificationScheduler, 'listScheduled'>;
  clock: Clock;
  timers: Timers;
  sync: () => void;
};

/**
 * A page that is left open hears nothing of the person's other devices. So it syncs shortly before
 * each notification, and does not ring for what was logged there.
 */
export const createCatchUp = ({ scheduler, clock, timers, sync }: Options) => {
  let timer: TimerHandle;
  let isStopped = false;

  const arm = async () => {
    const pending = await scheduler.listScheduled().catch(() => []);
    const delay = pending
      .map(({ fireAtMs }) => fireAtMs - SYNC_LEAD_MS - clock().getTime())
      .find((ms) => ms > 0);
    timers.clear(timer);
    // Long delays overflow, and the nightly re-plan arms it again.
    if (isStopped || delay === undefined || delay > 2 * DAY_MS) return;
    timer = timers.set(() => {
      sync();
      void arm();
    }, delay);
  };

  return {
    /** After every change of the list. It never fails. */
    arm,
    stop: () => {
      isStopped = true;
      timers.clear(timer);
    },
  };
};
