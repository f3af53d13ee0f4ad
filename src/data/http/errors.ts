/** Each key is also the key of the text that tells a person what went wrong. */
export const API_ERROR_KEYS = [
  'auth.otp_invalid',
  'auth.otp_expired',
  'auth.phone_invalid',
  'auth.phone_unsupported',
  'auth.sms_unavailable',
  'auth.session_revoked',
  'auth.web_origin_not_allowed',
  'auth.insecure_address',
  'auth.failed',
  'sync.invalid_fields',
  'sync.failed',
  'sync.account_full',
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
  'errors.internal',
  'errors.validation',
] as const;

export type ApiErrorKey = (typeof API_ERROR_KEYS)[number];

/** Values for the placeholders of the error's text. */
export type ApiErrorParams = Record<string, string>;

export class ApiError extends Error {
  override name = 'ApiError';
  readonly key: ApiErrorKey;
  /** Null when no reply came. */
  readonly status: number | null;
  readonly params: ApiErrorParams;
  constructor(key: ApiErrorKey, status: number | null, params: ApiErrorParams = {}) {
    super(key);
    this.key = key;
    this.status = status;
    this.params = params;
  }
}

/** A title that the texts know wins over the status; others fall back to the key of their family. */
export const errorKeyFor = (title: string | null | undefined, status: number): ApiErrorKey => {
  const known = API_ERROR_KEYS.find((key) => key === title);
  if (known) return known;
  if (title?.startsWith('auth.')) return 'auth.failed';
  if (title?.startsWith('sync.')) return 'sync.failed';
  return KEYS_BY_STATUS[status] ?? 'errors.internal';
};

/** Whether another attempt may do better. Failures of our own are worth one. */
export const isRetryable = (error: unknown): boolean =>
  !(error instanceof ApiError) ||
  error.status === null ||
  error.status >= 500 ||
  error.key === 'rate_limited';

export const toErrorKey = (error: unknown): ApiErrorKey =>
  error instanceof ApiError ? error.key : 'errors.internal';

const KEYS_BY_STATUS: Record<number, ApiErrorKey> = {
  400: 'errors.validation',
  401: 'auth.failed',
  403: 'auth.failed',
  409: 'errors.validation',
  422: 'errors.validation',
  429: 'rate_limited',
};
