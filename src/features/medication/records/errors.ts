import { GoneError, RefusedError } from '@/data/refusals';
import type { ErrorKey } from '.';

export class ValidationError extends RefusedError<ErrorKey> {
  override readonly name = 'ValidationError';

  constructor(errors: readonly ErrorKey[]) {
    super('medication.validation', errors);
  }
}

/** The medication or dose log. */
export class NotFoundError extends GoneError {
  override readonly name = 'NotFoundError';

  constructor() {
    super('medication.not_found');
  }
}
