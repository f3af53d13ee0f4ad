import type { ErrorKey } from '.';

/** A draft that breaks a rule; nothing was stored. `errors` are the texts to show. */
export class ValidationError extends Error {
  override readonly name = 'ValidationError';
  readonly errors: readonly ErrorKey[];

  constructor(errors: readonly ErrorKey[]) {
    super('medication.validation');
    this.errors = errors;
  }
}

/** The medication or dose log is gone; the message is also the text to show. */
export class NotFoundError extends Error {
  override readonly name = 'NotFoundError';

  constructor() {
    super('medication.not_found');
  }
}
