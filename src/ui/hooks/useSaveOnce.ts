import { useRef } from 'react';

/**
 * One save a screen, however often its button is pressed while the screen leaves. A `store` that
 * throws goes to `onFailure` and may be tried again. One that returned is final, whatever happens in
 * `leave`.
 */
export const useSaveOnce = (onFailure: (error: unknown) => void) => {
  const isSaved = useRef(false);
  return <Stored>(store: () => Stored, leave: (stored: Stored) => void): void => {
    if (isSaved.current) return;
    let stored: Stored;
    try {
      stored = store();
    } catch (error) {
      onFailure(error);
      return;
    }
    isSaved.current = true;
    leave(stored);
  };
};
