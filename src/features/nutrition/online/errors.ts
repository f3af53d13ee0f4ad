/*
 * Maps whatever was thrown to one error type with a closed set of keys. A server key from the list
 * passes through with its parameters, a missing sign-in gets a key of its own, and the rest ends
 * as `errors.internal`.
 */
import { ApiError, type ApiErrorParams } from '@/data/http';
import { isOneOf } from '@/data/values';

/** What the server says in its own words, with its parameters. */
export const NUTRITION_ERROR_KEYS = [
  'nutrition.food_not_found',
  'nutrition.search_unavailable',
  'nutrition.scan_consent_required',
  'nutrition.scan_quota_exceeded',
  'nutrition.scan_unavailable',
  'nutrition.scan_image_invalid',
  'nutrition.scan_not_found',
  'nutrition.scan_failed',
  'rate_limited',
  'errors.network',
] as const;

/** Each is also the key of the text that the person reads. */
export type NutritionErrorKey =
  | (typeof NUTRITION_ERROR_KEYS)[number]
  | 'nutrition.errors.signInRequired'
  | 'nutrition.errors.scanTimeout'
  | 'errors.internal';

export class NutritionApiError extends Error {
  override name = 'NutritionApiError';
  readonly key: NutritionErrorKey;
  readonly params: ApiErrorParams;
  constructor(key: NutritionErrorKey, params: ApiErrorParams = {}) {
    super(key);
    this.key = key;
    this.params = params;
  }
}

export const toNutritionError = (error: unknown): NutritionApiError => {
  // An error that is already converted comes back as the same object, so converting twice keeps
  // keys outside the list, such as `nutrition.errors.scanTimeout`.
  if (error instanceof NutritionApiError) return error;
  if (!(error instanceof ApiError)) return new NutritionApiError('errors.internal');
  if (isOneOf(NUTRITION_ERROR_KEYS, error.key))
    return new NutritionApiError(error.key, error.params);
  // Looked at after the list, so a 401 that carries a listed key keeps that key.
  const signedOut = error.status === 401 || error.key.startsWith('auth.');
  return new NutritionApiError(signedOut ? 'nutrition.errors.signInRequired' : 'errors.internal');
};
