/** The entry was deleted meanwhile, here or on another device. Nothing was stored. */
export class GoneError extends Error {}

/** What was entered breaks a rule. Nothing was stored; `errors` are the texts that say what is wrong. */
export class RefusedError<Key extends string = string> extends Error {
  readonly errors: readonly Key[];

  constructor(message: string, errors: readonly Key[]) {
    super(message);
    this.errors = errors;
  }
}
