import { useRef, useState } from 'react';
import {
  type ErrorKey,
  type MedicationDraft,
  type Unchecked,
  validateMedication,
} from '../../records';
import { saveErrors } from '../save-errors';

/** Stores once, however often the button is pressed while the screen leaves. */
export const useSaving = () => {
  const [errors, setErrors] = useState<readonly ErrorKey[]>([]);
  const isSaved = useRef(false);
  const save = (draft: Unchecked<MedicationDraft>, store: (complete: MedicationDraft) => void) => {
    if (isSaved.current) return;
    const found = validateMedication(draft);
    setErrors(found);
    if (found.length > 0) return;
    try {
      store(draft as MedicationDraft);
      isSaved.current = true;
    } catch (error) {
      setErrors(saveErrors(error));
    }
  };
  return { errors, setErrors, save };
};
