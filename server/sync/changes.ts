import type { Database } from '@/data/database';
import { isObject } from '@/data/json';
import { isIsoDate } from '@/data/values';
import type { Clock } from '@/platform/time';
import type { JsonObject } from '../http/fields';
import { invalidRequest } from '../http/problem';
import { refuseAboveTotal } from './account-total';
import { EARLIEST_DAY_FIELDS } from './entities';
import { type Operation, parseOperation } from './operation';

export type PushResult =
  | { op_id: string; status: 'applied' | 'duplicate'; server_seq: number }
  | { op_id: string; status: 'rejected'; error: string };

export type Change = {
  entity: string;
  entity_id: string;
  server_seq: number;
  kind: 'upsert' | 'delete';
  fields: JsonObject;
};

export type Page = { changes: Change[]; next_cursor: string | null; has_more: boolean };

const MAX_OP_ID_LENGTH = 64;
/** Many times an ordinary page; a phone takes it within its time also from a slow network. */
const MAX_PAGE_BYTES = 2 * 1024 * 1024;
/** More than the server can store in a millisecond, so that sequences never run ahead of the clock. */
const SEQUENCES_PER_MS = 100;

/**
 * Stores a person's operations in the order given and answers each by itself. What arrives later wins,
 * whatever a phone's clock says. Sequences follow the server's clock, so that after a restore or a
 * loss of its data none is given out again below the cursors that the phones hold. What the server writes
 * of its own comes without `maxBytes`: it is small, and nobody could make room for it.
 */
export const pushOperations = (
  { db, clock, maxBytes }: { db: Database; clock: Clock; maxBytes?: number },
  userId: string,
  ops: readonly unknown[],
) =>
  db.transaction((): PushResult[] => {
    const [user] = db.all<{ last_seq: number; bytes: number }>(
      'SELECT last_seq, bytes FROM users WHERE id = ?',
      [userId],
    );
    /** The rows that this push writes and does not delete again. */
    const written = new Set<string>();
    let lastSeq = Math.max(user?.last_seq ?? 0, clock().getTime() * SEQUENCES_PER_MS);
    const results: PushResult[] = [];
    for (const op of ops) {
      // Without a name it cannot be answered; the phone keeps it.
      if (!isObject(op) || typeof op.op_id !== 'string' || !op.op_id) continue;
      const { op_id } = op;
      // It would come back in the answer, which is kept.
      if (op_id.length > MAX_OP_ID_LENGTH) throw invalidRequest('op_id');
      const [stored] = db.all<{ seq: number }>(
        'SELECT seq FROM sync_operations WHERE user_id = ? AND op_id = ?',
        [userId, op_id],
      );
      if (stored) {
        results.push({ op_id, status: 'duplicate', server_seq: stored.seq });
        continue;
      }
      const operation = parseOperation(op);
      if (typeof operation === 'string') {
        results.push({ op_id, status: 'rejected', error: operation });
        continue;
      }
      const correction = restoreEarlierDay(db, userId, operation);
      const row = `${operation.entity} ${operation.entityId}`;
      if (operation.kind === 'delete') written.delete(row);
      else written.add(row);
      lastSeq += 1;
      store(db, userId, lastSeq, operation);
      db.run('INSERT INTO sync_operations (user_id, op_id, seq) VALUES (?, ?, ?)', [
        userId,
        op_id,
        lastSeq,
      ]);
      results.push({ op_id, status: 'applied', server_seq: lastSeq });
      if (correction) {
        // A change of its own: the sender holds its value as that of the sequence just answered.
        lastSeq += 1;
        store(db, userId, lastSeq, correction);
      }
    }
    db.run('UPDATE users SET last_seq = ? WHERE id = ?', [lastSeq, userId]);
    if (maxBytes !== undefined) {
      const before = user?.bytes ?? 0;
      refuseAboveTotal(db, userId, { before, maxBytes, leavesRows: written.size > 0 });
    }
    return results;
  });

export const pullChanges = (
  db: Database,
  userId: string,
  cursor: string | null,
  limit: number,
): Page => {
  const after = cursor !== null && /^\d{1,15}$/.test(cursor) ? Number(cursor) : 0;
  const { last, hasMore } = findPageEnd(db, userId, after, limit);
  const rows = db.all<{
    seq: number;
    entity: string;
    entity_id: string;
    kind: 'upsert' | 'delete';
    fields: string;
  }>(
    `SELECT seq, entity, entity_id, kind, fields FROM sync_changes
     WHERE user_id = ? AND seq > ? AND seq <= ? ORDER BY seq`,
    [userId, after, last],
  );
  return {
    changes: rows.map(({ seq, fields, ...row }) => ({
      ...row,
      server_seq: seq,
      fields: JSON.parse(fields),
    })),
    next_cursor: last === 0 ? null : `${last}`,
    has_more: hasMore,
  };
};

/** A page ends after so many changes or bytes, but never before its first change. */
const findPageEnd = (db: Database, userId: string, after: number, limit: number) => {
  const sizes = db.all<{ seq: number; bytes: number }>(
    `SELECT seq, octet_length(fields) AS bytes FROM sync_changes
     WHERE user_id = ? AND seq > ? ORDER BY seq LIMIT ?`,
    [userId, after, limit + 1],
  );
  let sum = 0;
  const beyond = sizes.findIndex(({ bytes }, index) => {
    sum += bytes;
    return index > 0 && (index === limit || sum > MAX_PAGE_BYTES);
  });
  const page = beyond === -1 ? sizes : sizes.slice(0, beyond);
  return { last: page.at(-1)?.seq ?? after, hasMore: page.length < sizes.length };
};

/** What puts a stored day back that this operation is about to replace by a later one. */
const restoreEarlierDay = (
  db: Database,
  userId: string,
  operation: Operation,
): Operation | null => {
  const name = EARLIEST_DAY_FIELDS.get(operation.entity);
  if (!name || !Object.hasOwn(operation.fields, name)) return null;
  const held = db
    .all<{ fields: string }>(
      'SELECT fields FROM sync_changes WHERE user_id = ? AND entity = ? AND entity_id = ?',
      [userId, operation.entity, operation.entityId],
    )
    .map(({ fields }): unknown => JSON.parse(fields)[name])
    .find(isIsoDate);
  const sent = operation.fields[name];
  if (!held || (isIsoDate(sent) && sent <= held)) return null;
  return { ...operation, fields: { [name]: held } };
};

/**
 * Kept is only what a device can still need: for every field the change that wrote it last, and the
 * last delete of a row. So a first pull costs what the data weighs, not its history.
 */
const store = (db: Database, userId: string, seq: number, operation: Operation) => {
  const { entity, entityId, kind, fields } = operation;
  const row = [userId, entity, entityId];
  if (kind === 'delete') {
    db.run('DELETE FROM sync_changes WHERE user_id = ? AND entity = ? AND entity_id = ?', row);
  } else {
    const earlier = db.all<{ seq: number; fields: string }>(
      `SELECT seq, fields FROM sync_changes
       WHERE user_id = ? AND entity = ? AND entity_id = ? AND kind = 'upsert'`,
      row,
    );
    for (const change of earlier) {
      const held = Object.entries(JSON.parse(change.fields));
      const left = held.filter(([name]) => !Object.hasOwn(fields, name));
      if (left.length === held.length) continue;
      const where = [userId, change.seq];
      if (left.length === 0) {
        db.run('DELETE FROM sync_changes WHERE user_id = ? AND seq = ?', where);
      } else {
        db.run('UPDATE sync_changes SET fields = ? WHERE user_id = ? AND seq = ?', [
          JSON.stringify(Object.fromEntries(left)),
          ...where,
        ]);
      }
    }
    if (Object.keys(fields).length === 0) return;
  }
  db.run(
    `INSERT INTO sync_changes (user_id, seq, entity, entity_id, kind, fields)
     VALUES (?, ?, ?, ?, ?, ?)`,
    [userId, seq, entity, entityId, kind, JSON.stringify(fields)],
  );
};
