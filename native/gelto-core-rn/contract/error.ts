import { text, union, type ValueOf } from './kinds';

export const CoreErrorDetail = union('CoreError', {
  InvalidArgument: { field: text, reason: text },
  UnknownTimeZone: { zone: text },
  NoOccurrence: {},
});
export type CoreErrorDetail = ValueOf<typeof CoreErrorDetail>;

/** A failure that an operation declares; anything else that it throws is a fault inside it. */
export class CoreError extends Error {
  override readonly name = 'CoreError';
  readonly detail: CoreErrorDetail;

  constructor(detail: CoreErrorDetail) {
    super(detail.variant);
    this.detail = detail;
  }
}
