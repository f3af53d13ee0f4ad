/*
 * Sets up the body service for tests, over a database in memory that is migrated first, together
 * with a scan result to feed it. One mutable object holds the time and the count of sync requests,
 * and the default clock reads it at each call. Tests look at the effects through the waiting
 * operations and the store's revision.
 */
import { migrate } from '@/data/database';
import { openMemoryDatabase } from '@/data/database/node';
import { createUuidV7Generator } from '@/data/ids';
import type { ScanResult } from './records';
import { createBodyService } from './service';

export const SCAN: ScanResult = {
  measuredAt: '2026-06-01T08:00:00.000Z',
  heightCm: 165,
  weightKg: 80,
  circumferencesCm: {
    neck: 34,
    chest: 102,
    waist: 88,
    hip: 108,
    armLeft: 32,
    armRight: 33,
    thighLeft: 61,
    thighRight: 61.5,
  },
  qualityScore: 0.86,
  methodVersion: 'scan-geometry/3',
  shape: null,
  confidence: null,
};

/** The service over a database of its own, at a time that the test moves. */
export const openBody = (options: Partial<Parameters<typeof createBodyService>[0]> = {}) => {
  const db = options.db ?? openMemoryDatabase();
  migrate(db);
  const phone = { now: '2026-06-01T08:00:00.000Z', syncRequests: 0 };
  const clock = () => new Date(phone.now);
  // The byte source gives zeros in place of random bytes, so it brings no chance into the ids.
  const newId = createUuidV7Generator(clock, (count) => new Uint8Array(count));
  const service = createBodyService({
    db,
    newId,
    clock,
    fetch: () => Promise.reject(new Error('offline')),
    apiBaseUrl: 'https://api.example',
    // The options are spread last and win over these defaults; a test that passes its own callback
    // leaves `syncRequests` at 0.
    onLocalChange: () => {
      phone.syncRequests += 1;
    },
    ...options,
  });
  /** The fields of each operation that waits for the server. */
  const operations = (): unknown[] =>
    db
      .all<{ fields: string }>('SELECT fields FROM oplog ORDER BY rowid')
      .map(({ fields }) => JSON.parse(fields));
  const revision = () => service.store.getState().revision;
  // `Object.assign` hands back `phone` itself, so setting `now` on the result moves the clock. A
  // spread copy would break that link.
  return Object.assign(phone, { db, newId, clock, service, operations, revision });
};
