/*
 * Fetches packaged products from Open Food Facts: by words through the app's own server, by
 * barcode straight from the public API. Both ways share `get`, which sorts out the failures, and
 * leave the reading of the body to the parsers of `./products`. A null from `get` means something
 * else to each caller: no such product for a barcode, but a broken service for a search.
 */
import { ApiError, createHttpClient, type Fetch } from '@/data/http';
import { isBarcode } from '@/platform/barcode/codes';
import { deployment } from '@/platform/deployment';
import type { Timers } from '@/platform/time';
import type { Food } from '../foods/food';
import { NutritionApiError } from './errors';
import { parseOffProductResponse, parseOffSearch } from './products';

/** On our own server: their search host refuses pages of other origins. */
export const OFF_SEARCH_URL = '/v1/foods/off-search';
export const OFF_PRODUCT_URL = 'https://world.openfoodfacts.org/api/v2/product/';
export const OFF_PAGE_SIZE = 24;
export const OFF_TIMEOUT_MS = 8000;
/**
 * The fields that `parseOffProduct` reads. One that is read there but not listed here would not be
 * requested, and would count as missing.
 */
export const OFF_FIELDS = [
  'code',
  'product_name',
  'product_name_en',
  'brands',
  'image_front_small_url',
  'nutriments',
  'serving_size',
  'serving_quantity',
  'serving_quantity_unit',
] as const;

/** Every failure is a `NutritionApiError`. */
export type OpenFoodFactsClient = {
  search: (query: string, language: string) => Promise<Food[]>;
  /**
   * Null for a malformed barcode, an unknown product and one that cannot be read alike.
   */
  byBarcode: (code: string) => Promise<Food | null>;
};

export type OpenFoodFactsOptions = {
  fetch: Fetch;
  apiBaseUrl: string;
  appVersion?: string;
  timeoutMs?: number;
  /**
   * When false, `search` fails without a request; barcodes still work.
   */
  canSearch?: boolean;
  timers?: Timers;
};

export const createOpenFoodFactsClient = ({
  fetch,
  apiBaseUrl,
  appVersion = '0',
  timeoutMs = OFF_TIMEOUT_MS,
  canSearch = true,
  timers,
}: OpenFoodFactsOptions): OpenFoodFactsClient => {
  /** Null for a 404. Nothing about the person goes along, not even their language. */
  const get = async (baseUrl: string, path: string, more: Record<string, string> = {}) => {
    const headers = { Accept: 'application/json', ...more };
    const http = createHttpClient({
      baseUrl,
      // These headers replace the ones that the HTTP client has set instead of joining them.
      fetch: (url, init) => fetch(url, { ...init, headers }),
      acceptLanguage: () => '',
      timeoutMs,
      timers,
    });
    try {
      const body = await http.request({ method: 'GET', path });
      if (body !== undefined) return body;
    } catch (error) {
      const status = error instanceof ApiError ? error.status : null;
      // Without a status no answer came, as after a timeout.
      if (status === null) throw new NutritionApiError('errors.network');
      if (status === 404) return null;
    }
    // Reached by any other status and by an answer without a body. It stands outside the `try`,
    // whose `catch` would turn it into `errors.network`.
    throw unavailable();
  };

  return {
    search: async (query, language) => {
      if (!canSearch) throw unavailable();
      // A query of nothing but operators, such as `(*)`, finds nothing and costs no request.
      if (plainQuery(query) === '') return [];
      const body = await get(apiBaseUrl, offSearchUrl(query, language));
      if (body === null) throw unavailable();
      return parseOffSearch(body);
    },
    byBarcode: async (code) => {
      if (!isBarcode(code)) return null;
      // A page cannot set User-Agent; they read this header in its place.
      const agent = { 'X-User-Agent': `Zelmo/${appVersion} (+https://${deployment.webDomain})` };
      return parseOffProductResponse(await get('', offProductUrl(code), agent));
    },
  };
};

/** Without the signs that their search reads as operators. */
export const plainQuery = (query: string): string =>
  query.replace(/[-+&|!(){}[\]^"~*?:\\/\s\p{Surrogate}]+/gu, ' ').trim();

/**
 * English is searched along with any other language: `oat-bar` in `fa` gives
 * `q=oat%20bar&langs=fa%2Cen&page_size=24`, then the fields.
 */
export const offSearchUrl = (query: string, language: string, pageSize = OFF_PAGE_SIZE): string => {
  const pairs = Object.entries({
    q: plainQuery(query),
    langs: language === 'en' ? 'en' : `${language},en`,
    page_size: pageSize,
    fields: OFF_FIELDS.join(','),
  }).map(([name, value]) => `${name}=${encodeURIComponent(value)}`);
  return `${OFF_SEARCH_URL}?${pairs.join('&')}`;
};

export const offProductUrl = (code: string): string =>
  `${OFF_PRODUCT_URL}${encodeURIComponent(code.trim())}?fields=${OFF_FIELDS.join(',')}`;

const unavailable = () => new NutritionApiError('nutrition.search_unavailable');
