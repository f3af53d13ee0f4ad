import { createObservableStore, type ObservableStore } from '@/platform/observable';

/** Matches a window of the installed application. */
export const INSTALLED = '(display-mode: standalone)';

/** True while the browser may delete the files when the phone runs out of room. */
export type StorageSafety = { mayBeDeleted: boolean };

/**
 * Asks the browser to spare the files, and again whenever something has happened that may change its
 * answer: it tends to say yes to an installed application, and to one that may show notifications.
 */
export const askForSafety = (): {
  safety: ObservableStore<StorageSafety>;
  stop: () => void;
} => {
  const safety = createObservableStore<StorageSafety>({ mayBeDeleted: false });
  const stopping = new AbortController();
  const { signal } = stopping;
  const ask = () => {
    // Without an answer nothing is claimed.
    navigator.storage
      .persist?.()
      .then((isSpared) => !signal.aborted && safety.setState({ mayBeDeleted: !isSpared }))
      .catch(() => {});
  };
  ask();
  window.addEventListener('appinstalled', ask, { signal });
  matchMedia(INSTALLED).addEventListener('change', ask, { signal });
  navigator.permissions
    ?.query({ name: 'notifications' })
    .then((permission) => permission.addEventListener('change', ask, { signal }))
    .catch(() => {});
  return { safety, stop: () => stopping.abort() };
};
