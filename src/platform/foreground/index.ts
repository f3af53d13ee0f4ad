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

export const appState: AppState = {
  onActive: subscribeForeground,
  onHidden: subscribeHidden,
  onOnline: subscribeOnline,
  isHidden,
};
