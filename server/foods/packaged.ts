import { isObject } from '@/data/json';
import { DAY_MS } from '@/platform/time';
import { version } from '../../package.json';
import type { Context } from '../context';
import { Problem } from '../http/problem';
import { publicOrigin } from '../settings';

const SEARCH_URL = 'https://search.openfoodfacts.org/search';
/** The limit that Open Food Facts sets for one address. */
const SEARCHES_A_MINUTE = 10;
const MINUTE_MS = 60_000;
const TIMEOUT_MS = 3000;
const MAX_KEPT = 500;

/** Searches Open Food Facts for the phones, since its search refuses pages of other origins. */
export const createPackagedSearch = ({ fetch, clock, settings }: Context) => {
  const kept = new Map<string, { at: number; answer: Promise<unknown> }>();
  let lastAsked: number[] = [];

  const ask = async (url: string) => {
    const reply = await fetch(url, {
      headers: {
        Accept: 'application/json',
        'User-Agent': `Zelmo/${version} (+${publicOrigin(settings)})`,
      },
      redirect: 'error',
      signal: AbortSignal.timeout(TIMEOUT_MS),
    });
    const body: unknown = reply.status === 200 ? await reply.json() : null;
    if (!isObject(body) || !Array.isArray(body.hits)) throw unavailable();
    return { hits: body.hits };
  };

  return (query: Readonly<Record<string, string>>): Promise<unknown> => {
    const url = `${SEARCH_URL}?${new URLSearchParams(query)}`;
    const now = clock().getTime();
    const known = kept.get(url);
    if (known && now - known.at < DAY_MS) return known.answer;

    lastAsked = lastAsked.filter((at) => Math.abs(now - at) < MINUTE_MS);
    if (lastAsked.length >= SEARCHES_A_MINUTE) throw unavailable();
    lastAsked.push(now);
    const answer = ask(url).catch(() => {
      kept.delete(url);
      throw unavailable();
    });
    kept.delete(url);
    kept.set(url, { at: now, answer });
    if (kept.size > MAX_KEPT) kept.delete(kept.keys().next().value as string);
    return answer;
  };
};

const unavailable = () => new Problem(503, 'nutrition.search_unavailable');
