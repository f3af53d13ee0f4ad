/*
 * Holds back errors until a save is tried, and stores the draft only when missingIn finds nothing.
 */
import { useState } from 'react';
import { useSaving } from '@/app/services';
import type { TextKey } from '@/i18n';
import type { MedicationDraft, Unchecked } from '../../records';
import { missingIn } from './draft';

/** After the first try, what is still wrong is said until it is mended. */
export const useDraftSaving = (draft: Unchecked<MedicationDraft>) => {
  const { errors: failure, setErrors, saveOnce } = useSaving();
  const [hasTried, setTried] = useState(false);
  const missing = missingIn(draft);
  const errors: readonly TextKey[] = hasTried ? [...missing, ...failure] : [];
  return {
    errors,
    // A failure from the last store is only hidden here; the next save clears it.
    startAnew: () => setTried(false),
    save: <Stored>(
      store: (complete: MedicationDraft) => Stored,
      leave: (stored: Stored) => void,
    ) => {
      setTried(true);
      setErrors([]);
      // This check is what justifies the cast to a complete draft.
      if (missing.length === 0) saveOnce(() => store(draft as MedicationDraft), leave);
    },
  };
};
