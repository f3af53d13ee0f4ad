export type SubscribeForeground = (onActive: () => void) => () => void;

/** Calls back each time the application comes to the front again. */
export const subscribeForeground: SubscribeForeground = (onActive) => {
  const listen = () => {
    if (document.visibilityState === 'visible') onActive();
  };
  document.addEventListener('visibilitychange', listen);
  return () => document.removeEventListener('visibilitychange', listen);
};

/** Calls back each time it is put away. It may never run again after that. */
export const subscribeHidden = (onHidden: () => void): (() => void) => {
  const listen = () => {
    if (isHidden()) onHidden();
  };
  document.addEventListener('visibilitychange', listen);
  return () => document.removeEventListener('visibilitychange', listen);
};

export const isHidden = (): boolean => document.visibilityState === 'hidden';

/** Calls back when the phone has a connection again. */
export const subscribeOnline = (onOnline: () => void): (() => void) => {
  globalThis.addEventListener('online', onOnline);
  return () => globalThis.removeEventListener('online', onOnline);
};

/** Where the application stands, for those that are given it and do not ask the page. */
export type AppState = {
  onActive: SubscribeForeground;
  onHidden: typeof subscribeHidden;
  onOnline: typeof subscribeOnline;
  isHidden: () => boolean;
};

/**
 * For those who remind, losing the permission while in front counts as coming there. On Android, a newly
 * installed application keeps that of its tab only for the first seconds.
 */
const subscribeForegroundOrMuted: SubscribeForeground = (onActive) => {
  const stopForeground = subscribeForeground(onActive);
  const listen = () => {
    // The event also comes when it is given, with a finger still on the question, and when somebody
    // blocks it: they know.
    if (!isHidden() && Notification.permission === 'default') onActive();
  };
  // Kept, since a status that nobody holds stops telling of changes.
  const asked = navigator.permissions?.query({ name: 'notifications' }).catch(() => null);
  void asked?.then((status) => status?.addEventListener('change', listen));
  return () => {
    stopForeground();
    void asked?.then((status) => status?.removeEventListener('change', listen));
  };
};

export const appState: AppState = {
  onActive: subscribeForegroundOrMuted,
  onHidden: subscribeHidden,
  onOnline: subscribeOnline,
  isHidden,
};
