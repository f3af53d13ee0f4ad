import type { ErrorKey } from '../records';
import { NotFoundError, ValidationError } from '../records/errors';

/** What a form shows when saving failed: it stays open, with everything that was entered. */
export const saveErrors = (error: unknown): readonly ErrorKey[] => {
  if (error instanceof ValidationError) return error.errors;
  if (error instanceof NotFoundError) return ['medication.not_found'];
  console.error('Saving failed', error);
  return ['errors.internal'];
};
