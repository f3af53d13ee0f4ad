import { type SubscribeForeground, subscribeForeground } from '../foreground';

/** One holder's switch. It never fails, and setting it twice is the same as once. */
export type SetKeepAwake = (on: boolean) => void;

export type KeepAwake = {
  /** A switch of its own for each holder: the screen may sleep when all of them are off. */
  createHold: () => SetKeepAwake;
};

export type ScreenLock = { readonly released: boolean; release: () => Promise<void> };

export const noopKeepAwake: KeepAwake = { createHold: () => () => {} };

export const createKeepAwake = (
  requestLock: () => Promise<ScreenLock> = () => navigator.wakeLock.request('screen'),
  onChance: SubscribeForeground = subscribeChance,
): KeepAwake => {
  const holders = new Set<object>();
  let lock: ScreenLock | null = null;
  let stopListening: (() => void) | null = null;
  let turn = Promise.resolve();

  const follow = async () => {
    if (holders.size > 0) {
      if (!lock || lock.released) lock = await requestLock();
      return;
    }
    const held = lock;
    lock = null;
    await held?.release();
  };
  // One after the other: a lock that is granted late is still let go.
  const apply = () => {
    turn = turn.then(follow).catch(() => {});
  };

  return {
    createHold: () => {
      const holder = {};
      return (on) => {
        if (on === holders.has(holder)) return;
        if (on) holders.add(holder);
        else holders.delete(holder);
        stopListening?.();
        stopListening = holders.size > 0 ? onChance(apply) : null;
        apply();
      };
    },
  };
};

/** The browser lets go of the lock whenever the page is hidden, and an iPhone grants none long after a press. */
const subscribeChance: SubscribeForeground = (onChance) => {
  const stopListening = subscribeForeground(onChance);
  addEventListener('click', onChance, true);
  return () => {
    stopListening();
    removeEventListener('click', onChance, true);
  };
};
