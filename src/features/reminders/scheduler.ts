/*
 * Stands between the planner and the notification service: reminders become entries, pending
 * entries become reminders again, and taps become links. The button title is kept from `prepare`
 * until `schedule`, and is empty before the first `prepare`. Ids that `isManagedReminderId`
 * refuses are neither listed nor opened.
 */
import type { AppLinks } from '@/platform/links';
import { insideLink } from '@/platform/links/inside';
import type { Entry, NotificationService, Tap } from '@/platform/notifications';
import { onTap } from '@/platform/notifications/taps';
import { isDoseReminderId, isManagedReminderId } from './plan/ids';
import type {
  DoseSurface,
  NotificationScheduler,
  ReminderNotification,
  ReminderPlatform,
} from './platform';

/**
 * Written into each dose entry and compared again on a tap. With another value, taps on the button
 * of entries scheduled earlier would open nothing.
 */
export const NOTIFICATION_ACTION_LOG_DOSE = 'log_dose';

export const createNativeReminderPlatform = (
  service: NotificationService,
  links: Pick<AppLinks, 'openUrl'> | undefined,
): ReminderPlatform => ({
  scheduler: createNotificationScheduler(service),
  surface: NO_SURFACE,
  // Without `links` this resolves and does nothing.
  openUrl: async (link) => links?.openUrl(insideLink(link)),
});

export const createNotificationScheduler = (
  service: NotificationService,
): NotificationScheduler => {
  // Handed on detached from `service`, so these six must work without `this`.
  const { cancel, clear, deliver, delivery, requestPermission, stop } = service;
  let actionTitle = '';
  return {
    cancel,
    clear,
    deliver,
    delivery,
    requestPermission,
    stop,
    prepare: async ({ logDoseAction }) => {
      actionTitle = logDoseAction;
    },
    listScheduled: async () =>
      (await service.listPending())
        .filter(({ id }) => isManagedReminderId(id))
        .map(({ id, at, link, fp }) => ({ id, fireAtMs: at, deepLink: link, fingerprint: fp })),
    schedule: (all) => service.schedule(all.map((each) => toNotification(each, actionTitle))),
    dismissDelivered: (isStale) => service.dismiss((id, deepLink) => isStale({ id, deepLink })),
    dismissDeliveredPrefixed: (prefixes) =>
      service.dismiss((id) => prefixes.some((prefix) => id.startsWith(prefix))),
    permission: async () => ({
      notifications: await service.permission(),
      exactAlarms: 'not_applicable',
    }),
    // Each subscription has its own set. A tap that gives no link is not remembered, so a later
    // one with the same id can still open.
    onOpenLink: (listener) => {
      const opened = new Set<string | null>();
      return onTap('reminder', (tap) => {
        const link = linkOf(tap);
        if (link === null || opened.has(tap.id)) return;
        opened.add(tap.id);
        listener(link);
      });
    },
  };
};

const toNotification = (reminder: ReminderNotification, actionTitle: string): Entry => {
  const { id, fireAtMs, title, body, deepLink, fingerprint, series } = reminder;
  const { kind, clock, channel, follows, nextDay } = reminder;
  const entry = { id, at: fireAtMs, title, body, link: deepLink, fp: fingerprint, series };
  // A kind marks everything but doses. Such entries get no button, no late text and no `follows`,
  // and are silent only on the 'rest' channel.
  if (kind) return { ...entry, clock, silent: channel === 'rest' };
  const action = { action: NOTIFICATION_ACTION_LOG_DOSE, title: actionTitle };
  return { ...entry, isDose: true, follows, nextDay, action };
};

/**
 * A tap without an action opens any managed reminder; 'log_dose' counts on a dose's id alone, and
 * on a meal's gives null.
 */
const linkOf = ({ id, action, link }: Tap): string | null => {
  if (id === null || !isManagedReminderId(id)) return null;
  const opens =
    action === null || (action === NOTIFICATION_ACTION_LOG_DOSE && isDoseReminderId(id));
  return opens ? link : null;
};

/** A browser has no place on the home screen or the lock screen. */
const NO_SURFACE: DoseSurface = {
  write: () => {},
  liveActivitySupported: () => false,
  showLiveActivity: async () => {},
  endLiveActivity: async () => {},
};
