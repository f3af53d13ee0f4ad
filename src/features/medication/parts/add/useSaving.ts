import { useRef, useState } from 'react';
import {
  type ErrorKey,
  type MedicationDraft,
  type Unchecked,
  validateMedication,
} from '../../records';
import { saveErrors } from '../save-errors';

/** Stores once, however often the button is pressed while the screen leaves. */
export const useSaving = (draft: Unchecked<MedicationDraft>) => {
  const [tried, setTried] = useState<{ failure: readonly ErrorKey[] } | null>(null);
  const isSaved = useRef(false);
  const missing = validateMedication(draft);
  return {
    /** What a save found wrong, as far as it has not been mended since. */
    errors: tried ? [...missing, ...tried.failure] : [],
    startAnew: () => setTried(null),
    save: (store: (complete: MedicationDraft) => void) => {
      if (isSaved.current) return;
      let failure: readonly ErrorKey[] = [];
      try {
        if (missing.length === 0) {
          store(draft as MedicationDraft);
          isSaved.current = true;
        }
      } catch (error) {
        failure = saveErrors(error);
      }
      setTried({ failure });
    },
  };
};
