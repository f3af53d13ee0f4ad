import type { Database } from '@/data/database';

/** Field values by wire name. */
export type WireFields = Record<string, unknown>;

export type SyncOpKind = 'upsert' | 'delete';

/** One local change on its way to the server; the keys stand in the order in which they are sent. */
export type SyncOp = {
  op_id: string;
  entity: string;
  entity_id: string;
  kind: SyncOpKind;
  /** Only the fields that the change sets; empty for a delete. */
  fields: WireFields;
  client_ts: string;
  schema_version: number;
};

/** What the log still holds for one row: pulled values must not overwrite these fields. */
export type PendingFields = { readonly all: boolean; readonly fields: ReadonlySet<string> };

export const NO_PENDING: PendingFields = { all: false, fields: new Set() };

type StoredOp = Omit<SyncOp, 'fields'> & { fields: string };

const toOp = (row: StoredOp): SyncOp => ({ ...row, fields: JSON.parse(row.fields) as WireFields });

const SELECT_OP = `SELECT op_id, entity, entity_id, kind, fields, client_ts, schema_version
  FROM oplog`;

/** Belongs in the transaction that writes the row which the operation describes. */
export const appendOp = (db: Database, op: SyncOp): void =>
  db.run(
    `INSERT INTO oplog (op_id, entity, entity_id, kind, fields, client_ts, schema_version)
     VALUES (?, ?, ?, ?, ?, ?, ?)`,
    [
      op.op_id,
      op.entity,
      op.entity_id,
      op.kind,
      JSON.stringify(op.fields),
      op.client_ts,
      op.schema_version,
    ],
  );

// NOT INDEXED walks the table in push order and stops at the limit. By the index on the status
// SQLite would fetch and sort the whole log for every batch.
export const pendingOps = (db: Database, limit: number): SyncOp[] =>
  db
    .all<StoredOp>(
      `${SELECT_OP} NOT INDEXED WHERE status = 'pending' AND error IS NULL ORDER BY local_seq LIMIT ?`,
      [limit],
    )
    .map(toOp);

/**
 * Sets an operation aside that the server refuses by itself. It stays pending, but newer ones now
 * overtake it. From then on it must wait for them at every attempt: they may be stored already while
 * only their answer got lost, and sent before them it would overwrite what they wrote.
 */
export const setOpAside = (db: Database, opId: string, reason: string): void =>
  db.run('UPDATE oplog SET error = ? WHERE op_id = ?', [reason, opId]);

/**
 * The first deletions that wait, each behind the earlier changes of its row: one of those may still be on
 * its way, and arriving after the deletion it would bring the row back.
 */
export const pendingDeletions = (db: Database, limit: number): SyncOp[] =>
  db
    .all<StoredOp>(
      `WITH deletion AS (
         SELECT entity, entity_id, local_seq FROM oplog NOT INDEXED
         WHERE status = 'pending' AND error IS NULL AND kind = 'delete' ORDER BY local_seq LIMIT ?
       )
       ${SELECT_OP} WHERE local_seq IN (
         SELECT op.local_seq FROM deletion JOIN oplog AS op
         ON op.status = 'pending' AND op.entity = deletion.entity
           AND op.entity_id = deletion.entity_id AND op.local_seq <= deletion.local_seq
         WHERE op.error IS NULL
       ) ORDER BY local_seq`,
      [limit],
    )
    .map(toOp);

/** The newest first, for the same reason. */
export const opsSetAside = (db: Database): SyncOp[] =>
  db
    .all<StoredOp>(
      `${SELECT_OP} WHERE status = 'pending' AND error IS NOT NULL ORDER BY local_seq DESC`,
    )
    .map(toOp);

export const countPendingOps = (db: Database): number =>
  db.all<{ n: number }>("SELECT COUNT(*) AS n FROM oplog WHERE status = 'pending'")[0]?.n ?? 0;

export const markOpRejected = (db: Database, opId: string, error: string): void =>
  db.run("UPDATE oplog SET status = 'rejected', error = ? WHERE op_id = ?", [error, opId]);

export const removeOp = (db: Database, opId: string): void =>
  db.run('DELETE FROM oplog WHERE op_id = ?', [opId]);

/**
 * Withdraws what a newer operation of the same row, which the server has taken, makes void in older
 * ones that it has not. Sent later, they would overwrite the newer values or revive a deleted row.
 */
export const supersedeOlderOps = (db: Database, op: SyncOp): void => {
  const older = db.all<StoredOp>(
    `SELECT op_id, kind, fields FROM oplog
     WHERE status = 'pending' AND entity = ? AND entity_id = ?
     AND local_seq < (SELECT local_seq FROM oplog WHERE op_id = ?)`,
    [op.entity, op.entity_id, op.op_id],
  );
  for (const { op_id, kind, fields } of older) {
    if (kind === 'delete') continue;
    keepFields(
      db,
      op_id,
      fields,
      (name) => op.kind === 'upsert' && !Object.hasOwn(op.fields, name),
    );
  }
};

/** Takes these fields out of what waits to be sent for a row, and answers their last values. */
export const withdrawFields = (
  db: Database,
  entity: string,
  entityId: string,
  names: readonly string[],
): WireFields => {
  const waiting = db.all<StoredOp>(
    `SELECT op_id, fields FROM oplog
     WHERE status = 'pending' AND kind = 'upsert' AND entity = ? AND entity_id = ?
     ORDER BY local_seq`,
    [entity, entityId],
  );
  for (const op of waiting) keepFields(db, op.op_id, op.fields, (name) => !names.includes(name));
  const all = waiting.flatMap((op) => Object.entries(toOp(op).fields));
  return Object.fromEntries(all.filter(([name]) => names.includes(name)));
};

/** An operation that keeps no field is removed. */
const keepFields = (db: Database, opId: string, json: string, keeps: (name: string) => boolean) => {
  const left = Object.entries(JSON.parse(json) as WireFields).filter(([name]) => keeps(name));
  if (left.length === 0) removeOp(db, opId);
  else {
    const text = JSON.stringify(Object.fromEntries(left));
    db.run('UPDATE oplog SET fields = ? WHERE op_id = ?', [text, opId]);
  }
};

export const pendingFieldsFor = (db: Database, entity: string, entityId: string): PendingFields => {
  const rows = db.all<{ kind: SyncOpKind; fields: string }>(
    `SELECT kind, fields FROM oplog WHERE status = 'pending' AND entity = ? AND entity_id = ?`,
    [entity, entityId],
  );
  if (rows.length === 0) return NO_PENDING;
  return {
    all: rows.some((row) => row.kind === 'delete'),
    fields: new Set(rows.flatMap((row) => Object.keys(JSON.parse(row.fields) as WireFields))),
  };
};
