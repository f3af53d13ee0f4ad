import { isObject, parseJson } from '@/data/json';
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
const MAX_KEPT = 200;
/** The last ones of a minute are for visitors who have not asked in it. */
const RESERVED = 3;
/** Many times fifty products. */
const MAX_ANSWER_BYTES = 512 * 1024;

/** Searches Open Food Facts for the phones, since its search refuses pages of other origins. */
export const createPackagedSearch = ({ fetch, clock, settings }: Context) => {
  const kept = new Map<string, { at: number; answer: Promise<unknown> }>();
  let lastAsked: { at: number; visitor: string }[] = [];

  const ask = async (url: string) => {
    const reply = await fetch(url, {
      headers: {
        Accept: 'application/json',
        'User-Agent': `Zelmo/${version} (+${publicOrigin(settings)})`,
      },
      redirect: 'error',
      signal: AbortSignal.timeout(TIMEOUT_MS),
    });
    const body = reply.status === 200 ? parseJson(await readShort(reply)) : null;
    if (!isObject(body) || !Array.isArray(body.hits)) throw unavailable();
    return { hits: body.hits };
  };

  return (query: Readonly<Record<string, string>>, visitor: string): Promise<unknown> => {
    const url = `${SEARCH_URL}?${new URLSearchParams(query)}`;
    const now = clock().getTime();
    const known = kept.get(url);
    if (known && now - known.at < DAY_MS) return known.answer;

    lastAsked = lastAsked.filter(({ at }) => Math.abs(now - at) < MINUTE_MS);
    const isNew = lastAsked.every((asked) => asked.visitor !== visitor);
    const limit = isNew ? SEARCHES_A_MINUTE : SEARCHES_A_MINUTE - RESERVED;
    if (lastAsked.length >= limit) throw unavailable();
    lastAsked.push({ at: now, visitor });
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

/** Rejects as soon as the answer is longer than any real one. */
const readShort = async (reply: Response): Promise<string> => {
  const parts: Uint8Array[] = [];
  let size = 0;
  for await (const part of reply.body ?? []) {
    size += part.byteLength;
    if (size > MAX_ANSWER_BYTES) throw unavailable();
    parts.push(part);
  }
  return Buffer.concat(parts).toString();
};

const unavailable = () => new Problem(503, 'nutrition.search_unavailable');
