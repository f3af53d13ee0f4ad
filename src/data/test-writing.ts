import { onTestFinished, vi } from 'vitest';
import { onCareAction } from './care-actions';
import { createUuidV7Generator } from './ids';
import { openPhoneDatabase } from './sync/test-phone';

/** What a service is built from, at a time that the test moves, and all that leaves it. */
export const openWriting = (now: string) => {
  const db = openPhoneDatabase();
  const clock = (): Date => new Date(phone.now);
  const careActions = vi.fn();
  onTestFinished(onCareAction(careActions));
  const phone = {
    now,
    db,
    clock,
    newId: createUuidV7Generator(clock, (count) => new Uint8Array(count)),
    onLocalChange: vi.fn(),
    careActions,
    /** The fields of each operation that waits for the server. */
    sent: (): unknown[] =>
      db
        .all<{ fields: string }>('SELECT fields FROM oplog ORDER BY local_seq')
        .map(({ fields }) => JSON.parse(fields)),
  };
  return phone;
};
