import type { Database } from '@/data/database';
import type { IdGenerator } from '@/data/ids';
import { GoneError } from '@/data/refusals';
import type { Clock } from '@/platform/time';
import {
  acknowledgeOp,
  EMPTY_RECORD,
  isTombstoned,
  mergeChanges,
  type RemoteChange,
} from './merge';
import {
  appendOp,
  type PendingFields,
  pendingFieldsFor,
  type SyncOp,
  type SyncOpKind,
  type WireFields,
} from './oplog';
import { readStored, sameValue, writeStored } from './rows';
import { groupOf, type TableSpec } from './table-spec';
import { countRows, countUnsentRows } from './unsent';

/** What every synced entity offers the sync engine. */
export type SyncStore = {
  readonly entity: string;
  applyRemote: (
    db: Database,
    entityId: string,
    changes: readonly RemoteChange[],
    pending: PendingFields,
  ) => void;
  acknowledge: (db: Database, op: SyncOp, serverSeq: number) => void;
  resetSyncMetadata: (db: Database) => void;
  clearAccountData: (db: Database) => void;
  /** What a person has logged or added. */
  countEntries: (db: Database) => number;
  /** The entries of which the server lacks something, and which `clearAccountData` would lose. */
  countUnsent: (db: Database, before?: string) => number;
  /** Called after a commit that touched the entity: read again, do not assume a difference. */
  readonly onChanged?: () => void;
};

export type WriteContext = { db: Database; newId: IdGenerator; clock: Clock };

/**
 * Writes the fields that differ and appends their operation; false when none does. The caller opens
 * the transaction, so that both commit together with its own checks.
 */
export const upsertLocal = (
  context: WriteContext,
  spec: TableSpec,
  id: string,
  patch: WireFields,
): boolean => {
  const stored = readStored(context.db, spec, id);
  if (stored?.deleted) throw new GoneError(`${spec.entity}.not_found`);
  const record = stored?.record ?? EMPTY_RECORD;
  const wanted: WireFields = { ...record.fields, ...patch };
  const differs = (name: string) => !stored || !sameValue(wanted[name], record.fields[name]);
  const changed = Object.fromEntries(
    Object.entries(wanted).filter(([name]) => groupOf(spec, name).some(differs)),
  );
  if (Object.keys(changed).length === 0) return false;
  writeStored(context.db, spec, { id, record: { ...record, fields: wanted }, deleted: false });
  appendLocal(context, spec, id, 'upsert', changed);
  return true;
};

/** False when there is no such row to delete. The caller opens the transaction. */
export const deleteLocal = (context: WriteContext, spec: TableSpec, id: string): boolean => {
  const stored = readStored(context.db, spec, id);
  if (!stored || stored.deleted) return false;
  writeStored(context.db, spec, { id, record: { ...stored.record, fields: {} }, deleted: true });
  appendLocal(context, spec, id, 'delete', {});
  return true;
};

export const appendLocal = (
  { db, newId, clock }: WriteContext,
  spec: Pick<TableSpec, 'entity' | 'schemaVersion'>,
  id: string,
  kind: SyncOpKind,
  fields: WireFields,
): void =>
  appendOp(db, {
    op_id: newId(),
    entity: spec.entity,
    entity_id: id,
    kind,
    fields,
    client_ts: clock().toISOString(),
    schema_version: spec.schemaVersion,
  });

export const createTableSyncStore = (spec: TableSpec, onChanged?: () => void): SyncStore => ({
  entity: spec.entity,
  onChanged,

  applyRemote(db, entityId, changes, pending) {
    const stored = readStored(db, spec, entityId);
    const record = mergeChanges(stored?.record ?? EMPTY_RECORD, changes, pending);
    writeStored(db, spec, { id: entityId, record, deleted: isTombstoned(record, pending) });
  },

  acknowledge(db, op, serverSeq) {
    const stored = readStored(db, spec, op.entity_id);
    if (!stored) return;
    const record = acknowledgeOp(stored.record, op, serverSeq);
    // The row may have been deleted here while this operation was on its way: such a delete is
    // still in the log, and the row must not come back until the server has answered it.
    const deleted =
      stored.deleted &&
      (op.kind === 'delete' || isTombstoned(record, pendingFieldsFor(db, spec.entity, stored.id)));
    writeStored(db, spec, { id: stored.id, record, deleted });
  },

  resetSyncMetadata: (db) =>
    db.run(`UPDATE ${spec.table} SET field_seq = '{}', deleted_seq = NULL`),

  clearAccountData: (db) => db.run(`DELETE FROM ${spec.table}`),

  countEntries: (db) => countRows(db, spec),

  countUnsent: (db, before) => countUnsentRows(db, spec, before),
});
