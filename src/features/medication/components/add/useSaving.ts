import { useState } from 'react';
import { useSaveOnce } from '@/ui';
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
  const saveOnce = useSaveOnce((error) => setTried({ failure: saveErrors(error) }));
  const missing = validateMedication(draft);
  return {
    /** What a save found wrong, as far as it has not been mended since. */
    errors: tried ? [...missing, ...tried.failure] : [],
    startAnew: () => setTried(null),
    /** What is stored stays stored, whatever happens on the way out. */
    save: <Stored>(
      store: (complete: MedicationDraft) => Stored,
      leave: (stored: Stored) => void,
    ) => {
      setTried({ failure: [] });
      if (missing.length === 0) saveOnce(() => store(draft as MedicationDraft), leave);
    },
  };
};
