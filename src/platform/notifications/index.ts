export type PermissionWord = 'granted' | 'denied' | 'undetermined';

/** What the person allows the application to do while it is closed. */
export type NotificationPermission = {
  notifications: () => PermissionWord;
  /** Whether reminders come at the exact minute; only some phones ask the person for this. */
  exactAlarms: () => 'granted' | 'denied' | 'not_applicable';
  /** Resolves once the person has answered, or at once when they have answered before. */
  request: () => Promise<void>;
  /** Null where an application cannot open its page in the phone's settings. */
  openSettings: (() => Promise<void>) | null;
  openExactAlarmSettings: () => Promise<void>;
  /** Calls back whenever the answers may be others; they can be changed outside the application. */
  onChange: (listener: () => void) => () => void;
};

const WORDS = { granted: 'granted', denied: 'denied', default: 'undetermined' } as const;

const listeners = new Set<() => void>();

const tellAll = () => {
  for (const listener of [...listeners]) listener();
};

const tellWhenShown = () => {
  if (document.visibilityState === 'visible') tellAll();
};

export const notificationPermission: NotificationPermission = {
  // Some browsers have no notifications, or only for an installed application.
  notifications: () =>
    typeof Notification === 'undefined' ? 'denied' : WORDS[Notification.permission],
  exactAlarms: () => 'not_applicable',
  request: async () => {
    try {
      if (typeof Notification !== 'undefined') await Notification.requestPermission();
    } finally {
      tellAll();
    }
  },
  openSettings: null,
  openExactAlarmSettings: async () => {},
  onChange: (listener) => {
    if (listeners.size === 0) document.addEventListener('visibilitychange', tellWhenShown);
    listeners.add(listener);
    return () => {
      listeners.delete(listener);
      if (listeners.size === 0) document.removeEventListener('visibilitychange', tellWhenShown);
    };
  },
};
