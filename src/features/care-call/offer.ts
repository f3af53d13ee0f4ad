import type { Database } from '@/data/database';
import { isObject, parseJson } from '@/data/json';
import { getLocal, setLocal } from '@/data/local-keys';
import {
  RELEASED_MAX_AGE_MS,
  type ReleaseContext,
  requestReleased,
} from '@/data/released-document';
import type { Revised } from '@/data/writer';
import type { Medication } from '@/features/medication';
import { createObservableStore, type ObservableStore } from '@/platform/observable';

/** Knows for the users of which makers somebody has taken on the calls. */
export type CareCallOffer = {
  readonly db: Database;
  readonly store: ObservableStore<Revised>;
  /** Asks the server, at most once an hour. It never fails: the list that there is stays. */
  refresh: () => Promise<void>;
};

export const createCareCallOffer = (context: ReleaseContext): CareCallOffer => {
  const { db, clock } = context;
  const store = createObservableStore<Revised>({ revision: 0 });
  let askedAt = Number.NaN;

  const refresh = async () => {
    const known = readOffer(db);
    const now = clock().getTime();
    // A time still to come is that of a clock that was wrong then.
    if ([askedAt, known.fetchedAt].some((at) => now >= at && now - at < RELEASED_MAX_AGE_MS))
      return;
    askedAt = now;
    const { status, etag, body } = await requestReleased(
      context,
      '/v1/care-calls/offer',
      known.etag,
    );
    const makers = makersOf(parseJson(body));
    const keep = (offer: Omit<Offer, 'fetchedAt'>) =>
      setLocal(db, OFFER_KEY, JSON.stringify({ ...offer, fetchedAt: now }));
    if (status === 304) keep(known);
    if (status !== 200 || !makers) return;
    keep({ makers, etag });
    store.setState(({ revision }) => ({ revision: revision + 1 }));
  };

  return { db, store, refresh: () => refresh().catch(() => {}) };
};

/** Their English names, as last fetched; none until then. */
export const readCalvoraMakers = (db: Database): string[] => readOffer(db).makers;

export const isCalvoraMaker = (maker: string | null, makers: readonly string[]): boolean => {
  const key = makerKey(maker ?? '');
  return key !== '' && makers.some((listed) => makerKey(listed) === key);
};

export const offersCalvora = (
  medications: readonly Pick<Medication, 'active' | 'catalogId'>[],
  makerOf: (catalogId: string) => string | null,
  makers: readonly string[],
): boolean =>
  medications.some(
    ({ active, catalogId }) =>
      active && catalogId !== null && isCalvoraMaker(makerOf(catalogId), makers),
  );

const OFFER_KEY = 'care_call.offer';

type Offer = { makers: string[]; etag: string | null; fetchedAt: number };

const readOffer = (db: Database): Offer => {
  const stored = parseJson(getLocal(db, OFFER_KEY));
  const makers = makersOf(stored);
  if (!isObject(stored) || !makers) return { makers: [], etag: null, fetchedAt: Number.NaN };
  const etag = typeof stored.etag === 'string' ? stored.etag : null;
  return { makers, etag, fetchedAt: Number(stored.fetchedAt) };
};

const makersOf = (json: unknown): string[] | null =>
  isObject(json) && Array.isArray(json.makers)
    ? json.makers.filter((maker) => typeof maker === 'string')
    : null;

const makerKey = (name: string): string => name.toLowerCase().replace(/[^a-z0-9]+/g, '');
