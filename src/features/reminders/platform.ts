import type { Language, LayoutDirection } from '@/i18n';
import type { NotificationService, PermissionWord } from '@/platform/notifications';
import type { ClockText } from '@/platform/time';
import type { NudgeChannel } from './sources';

/** All that the planner knows of the phone. */
export type ReminderPlatform = {
  scheduler: NotificationScheduler;
  surface: DoseSurface;
  /** Opens a link inside the application. */
  openUrl: (link: string) => Promise<void>;
};

export type NotificationScheduler = Pick<
  NotificationService,
  'cancel' | 'clear' | 'deliver' | 'delivery' | 'requestPermission' | 'stop'
> & {
  /** Names the button of the dose reminders that are scheduled from now on. */
  prepare: (texts: { logDoseAction: string }) => Promise<void>;
  listScheduled: () => Promise<ScheduledReminder[]>;
  schedule: (notifications: readonly ReminderNotification[]) => Promise<void>;
  dismissDelivered: (isStale: (shown: ShownReminder) => boolean) => Promise<void>;
  dismissDeliveredPrefixed: (prefixes: readonly string[]) => Promise<void>;
  permission: () => Promise<ReminderPermissionState>;
  /** Hands over the link of each reminder that is opened, once. */
  onOpenLink: (listener: (link: string) => void) => () => void;
};

export type ReminderPermissionState = {
  notifications: PermissionWord;
  /** No browser has such a permission. */
  exactAlarms: 'not_applicable';
};

export type ReminderNotification = {
  id: string;
  fireAtMs: number;
  title: string;
  body: string;
  deepLink: string;
  timeSensitive: boolean;
  /** Absent for dose reminders and follow-ups. */
  kind?: 'meal' | 'nudge' | 'rule';
  /** The time of day that it is for. A dose is due at its instant, wherever the person is. */
  clock?: ClockText;
  channel?: NudgeChannel;
  /** What it is about: of one series only the latest stays on the screen. */
  series: string;
  /** What a dose's reminder says once it comes late, on another day. */
  nextDay?: { title: string; body: string };
  /** For a follow-up, the id of its dose's reminder. */
  follows?: string;
  fingerprint: string;
};

export type ShownReminder = Pick<ReminderNotification, 'id' | 'deepLink'>;

export type ScheduledReminder = Pick<ReminderNotification, 'id' | 'fireAtMs' | 'deepLink'> & {
  fingerprint: string | null;
};

export type DoseSurface = {
  write: (snapshot: SurfaceSnapshot) => void;
  liveActivitySupported: () => boolean;
  showLiveActivity: (state: LiveActivityState) => Promise<void>;
  endLiveActivity: () => Promise<void>;
};

export type WidgetStrings = Record<'title' | 'generic' | 'empty' | 'emptyHint' | 'due', string>;

export type SurfaceSnapshot = {
  next_dose_at: string | null;
  label: string;
  updated_at: string;
  language: Language;
  direction: LayoutDirection;
  strings: WidgetStrings;
};

export type LiveActivityState = {
  /** The same dose updates the same activity. */
  key: string;
  next_dose_at: string;
  label: string;
  title: string;
  due: string;
  language: Language;
};
