export type SubscribeForeground = (onActive: () => void) => () => void;

/** Calls back each time the application comes to the front again. */
export const subscribeForeground: SubscribeForeground = (onActive) => {
  const listen = () => {
    if (document.visibilityState === 'visible') onActive();
  };
  document.addEventListener('visibilitychange', listen);
  return () => document.removeEventListener('visibilitychange', listen);
};

/** Calls back when the phone has a connection again. */
export const subscribeOnline = (onOnline: () => void): (() => void) => {
  globalThis.addEventListener('online', onOnline);
  return () => globalThis.removeEventListener('online', onOnline);
};
