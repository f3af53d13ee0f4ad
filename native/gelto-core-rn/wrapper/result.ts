import { isU32 } from '../contract/codec';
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

/** Runs a call with its checks and conversions; a figure that fails must never break a screen. */
export function guarded<T>(call: () => T): CoreResult<T> {
  try {
    return { ok: true, value: call() };
  } catch (error) {
    return { ok: false, error: toCoreFailure(error) };
  }
}

/** Refuses an argument before the library is asked. */
export function refuse(field: string): never {
  throw new CoreError({ variant: 'InvalidArgument', field, reason: 'cannot cross the boundary' });
}

export function requireU32(value: unknown, field: string): void {
  if (!isU32(value)) refuse(field);
}

export function readWord<T>(words: ReadonlyMap<string, T>, word: string, field: string): T {
  return words.get(word) ?? refuse(field);
}
