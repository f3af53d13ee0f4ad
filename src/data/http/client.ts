import { realTimers, type Timers, within } from '@/platform/time';
import { isObject, parseJson } from '../json';
import { ApiError, type ApiErrorParams, errorKeyFor } from './errors';
import { encodeForm, type FormPart } from './form';

export type HttpRequest = {
  method: string;
  /** Begins with "/"; path parameters are encoded by the caller. */
  path: string;
  /** A null or absent value leaves its parameter out. */
  query?: Readonly<Record<string, string | number | boolean | null | undefined>>;
  body?: unknown;
  /** Makes the request multipart; `body` is ignored then. */
  form?: Readonly<Record<string, FormPart>>;
  accessToken?: string;
  idempotencyKey?: string;
  /** Gives the request up before its time, as a failure of the network. */
  signal?: AbortSignal;
};

export type HttpClient = {
  /** Resolves to the parsed reply, or to nothing when it holds no JSON. Rejects with an `ApiError`. */
  request: <Reply = unknown>(request: HttpRequest) => Promise<Reply>;
};

export type Fetch = (url: string, init: RequestInit) => Promise<Response>;

type Options = {
  baseUrl: string;
  fetch: Fetch;
  acceptLanguage: () => string;
  timeoutMs?: number;
  /** Only the web variant keeps its refresh credential in a cookie. */
  sessionCookie?: boolean;
  timers?: Timers;
};

const TIMEOUT_MS = 20_000;

export const createHttpClient = ({
  baseUrl,
  fetch,
  acceptLanguage,
  timeoutMs = TIMEOUT_MS,
  sessionCookie = false,
  timers = realTimers,
}: Options): HttpClient => {
  const origin = baseUrl.replace(/\/+$/, '');
  return {
    request: async <Reply>(request: HttpRequest) => {
      const body = request.form ? encodeForm(request.form) : jsonBody(request.body);
      const init: RequestInit = {
        method: request.method,
        headers: headersOf(request, acceptLanguage()),
        ...(body === undefined ? {} : { body }),
        ...(sessionCookie && request.path.startsWith('/v1/auth/')
          ? { credentials: 'include' }
          : {}),
      };
      const url = origin + request.path + queryOf(request.query);
      const exchange = async (signal: AbortSignal) => {
        const response = await fetch(url, { ...init, signal });
        return { response, text: await response.text() };
      };
      const { response, text } = await within(exchange, timeoutMs, timers, request.signal).catch(
        () => {
          throw new ApiError('errors.network', null);
        },
      );
      const value = parseJson(text);
      if (response.status >= 200 && response.status < 300) return value as Reply;
      throw problemOf(response, value);
    },
  };
};

const jsonBody = (body: unknown): string | undefined =>
  body === undefined ? undefined : JSON.stringify(body);

const headersOf = (request: HttpRequest, language: string): Record<string, string> => ({
  Accept: 'application/json, application/problem+json',
  'Accept-Language': language,
  // The platform names the type of a form itself, since it chooses the boundary.
  ...(request.body !== undefined && !request.form ? { 'Content-Type': 'application/json' } : {}),
  ...(request.accessToken ? { Authorization: `Bearer ${request.accessToken}` } : {}),
  ...(request.idempotencyKey ? { 'Idempotency-Key': request.idempotencyKey } : {}),
});

const queryOf = (query: HttpRequest['query'] = {}): string => {
  const pairs = Object.entries(query)
    .filter(([, value]) => value !== null && value !== undefined)
    .map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(String(value))}`);
  return pairs.length > 0 ? `?${pairs.join('&')}` : '';
};

const problemOf = (response: Response, value: unknown): ApiError => {
  const { title, params: given } = recordOf(value);
  const params: ApiErrorParams = {};
  for (const [name, param] of Object.entries(recordOf(given))) {
    if (typeof param === 'string' || typeof param === 'number') params[name] = String(param);
  }
  const retryAfter = response.headers.get('Retry-After');
  if (retryAfter && params.retry_after === undefined) params.retry_after = retryAfter;
  const key = errorKeyFor(typeof title === 'string' ? title : null, response.status);
  return new ApiError(key, response.status, params);
};

const recordOf = (value: unknown): Record<string, unknown> => (isObject(value) ? value : {});
