import { useCallback, useRef, useState } from 'react';
import { GoneError, RefusedError } from '@/data/refusals';
import type { TextKey } from '@/i18n';

/**
 * How a form saves, and tells what kept it from saving: the entry is gone, a field is wrong, or it
 * may be tried again. The form stays as it is, with everything that was entered.
 */
export const useSaving = () => {
  const [errors, setErrors] = useState(NONE);
  const isSaved = useRef(false);

  /** For a form that stays open. A `store` that returned is final, whatever happens in `then`. */
  const save = useCallback(<Stored>(store: () => Stored, then: (stored: Stored) => void): void => {
    let stored: Stored;
    try {
      stored = store();
    } catch (error) {
      setErrors(saveErrors(error));
      return;
    }
    setErrors(NONE);
    then(stored);
  }, []);

  /** For a form that leaves: stored once, however often the button is pressed meanwhile. */
  const saveOnce = <Stored>(store: () => Stored, leave: (stored: Stored) => void): void => {
    if (isSaved.current) return;
    save(store, (stored) => {
      isSaved.current = true;
      leave(stored);
    });
  };

  return { errors, setErrors, save, saveOnce };
};

const NONE: readonly TextKey[] = [];

/** The texts that tell of a failed save. */
export const saveErrors = (error: unknown): readonly TextKey[] => {
  if (error instanceof RefusedError) return error.errors as readonly TextKey[];
  if (error instanceof GoneError) return ['errors.gone'];
  console.error('Saving failed', error);
  return ['errors.notSaved'];
};
