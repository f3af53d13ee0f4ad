import { CoreError } from '../core';

export type CoreFailure =
  | { readonly code: 'invalid_argument'; readonly field: string }
  | { readonly code: 'unknown_time_zone' | 'no_occurrence' | 'internal' };

export type CoreResult<T> =
  { readonly ok: true; readonly value: T } | { readonly ok: false; readonly error: CoreFailure };

export function toCoreFailure(error: unknown): CoreFailure {
  if (!(error instanceof CoreError)) return { code: 'internal' };
  switch (error.detail.variant) {
    case 'InvalidArgument':
      return { code: 'invalid_argument', field: error.detail.field };
    case 'UnknownTimeZone':
      return { code: 'unknown_time_zone' };
    case 'NoOccurrence':
      return { code: 'no_occurrence' };
  }
}

/** Runs a call with all its conversions; a figure that fails must never break a screen. */
export function guarded<T>(call: () => T): CoreResult<T> {
  try {
    return { ok: true, value: call() };
  } catch (error) {
    return { ok: false, error: toCoreFailure(error) };
  }
}

export function invalidArgument(field: string): {
  readonly ok: false;
  readonly error: CoreFailure;
} {
  return { ok: false, error: { code: 'invalid_argument', field } };
}
