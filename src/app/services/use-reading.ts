import { useStore } from 'zustand';
import type { Database } from '@/data/database';
import type { Revised } from '@/data/writer';
import type { ObservableStore } from '@/platform/observable';

/** A service whose data screens read. */
export type Readable<State extends Revised = Revised> = {
  readonly db: Database;
  readonly store: ObservableStore<State>;
};

type Argument = string | number | boolean | null | undefined;

/** Readings with the time among their arguments would else pile up while nothing is written. */
const KEPT_FOR_EACH_READER = 24;

export const useRevision = <State extends Revised>(service: Readable<State>): number =>
  useStore(service.store, (state) => state.revision);

/**
 * What `read` finds in the database, read once for each revision of the service and shared by all who
 * show it. `read` stands outside the component: a new function is a new reading.
 */
export const useReading = <State extends Revised, Args extends Argument[], Result>(
  service: Readable<State>,
  read: (db: Database, ...args: Args) => Result,
  ...args: Args
): Result => {
  const results = resultsOf(service.store, useRevision(service), read);
  const key = JSON.stringify(args);
  const result = results.has(key) ? (results.get(key) as Result) : read(service.db, ...args);
  // Set anew, so that the first one is always the one unused for the longest time.
  results.delete(key);
  results.set(key, result);
  if (results.size > KEPT_FOR_EACH_READER) results.delete(results.keys().next().value as string);
  return result;
};

type Results = Map<string, unknown>;

/** Of the latest revision alone. */
const readings = new WeakMap<object, { revision: number; byReader: WeakMap<object, Results> }>();

const resultsOf = (store: object, revision: number, read: object): Results => {
  let latest = readings.get(store);
  if (latest?.revision !== revision) {
    latest = { revision, byReader: new WeakMap() };
    readings.set(store, latest);
  }
  const results = latest.byReader.get(read) ?? new Map();
  latest.byReader.set(read, results);
  return results;
};
