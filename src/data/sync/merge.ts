import type { PendingFields, SyncOp, WireFields } from './oplog';

/** The sync state of one row: its values, and how far the server's say on each of them is known. */
export type SyncRecord = {
  readonly fields: Readonly<WireFields>;
  /** The server sequence of the value held; a field without one was never confirmed. */
  readonly fieldSeq: Readonly<Record<string, number>>;
  /** The server sequence of the last delete that applied to the row. */
  readonly deletedSeq: number | null;
};

export const EMPTY_RECORD: SyncRecord = { fields: {}, fieldSeq: {}, deletedSeq: null };

/** One change as the server hands it out. */
export type RemoteChange = {
  entity: string;
  entity_id: string;
  server_seq: number;
  kind: string;
  fields?: WireFields;
};

export const bySeq = (a: RemoteChange, b: RemoteChange): number => a.server_seq - b.server_seq;

/** Per field the highest server sequence wins, and a field that waits to be sent keeps its value. */
export const mergeChange = (
  record: SyncRecord,
  change: RemoteChange,
  pending: PendingFields,
): SyncRecord => {
  if (record.deletedSeq !== null && change.server_seq <= record.deletedSeq) return record;
  return change.kind === 'delete'
    ? mergeDelete(record, change.server_seq, pending)
    : mergeUpsert(record, change, pending);
};

export const mergeChanges = (
  record: SyncRecord,
  changes: readonly RemoteChange[],
  pending: PendingFields,
): SyncRecord =>
  [...changes].sort(bySeq).reduce((merged, change) => mergeChange(merged, change, pending), record);

export const acknowledgeOp = (record: SyncRecord, op: SyncOp, serverSeq: number): SyncRecord => {
  if (op.kind === 'delete') {
    return { ...record, deletedSeq: Math.max(record.deletedSeq ?? 0, serverSeq) };
  }
  const fieldSeq = { ...record.fieldSeq };
  for (const name of Object.keys(op.fields)) {
    fieldSeq[name] = Math.max(fieldSeq[name] ?? 0, serverSeq);
  }
  return { ...record, fieldSeq };
};

/**
 * Whether the row is to be hidden. A field written on the server after the delete brings the row
 * back to life, and an unsent edit beside it must not hide it again; an unsent delete always hides.
 */
export const isTombstoned = (record: SyncRecord, pending: PendingFields): boolean => {
  const { deletedSeq, fieldSeq } = record;
  if (pending.all) return true;
  if (deletedSeq === null) return false;
  return !Object.values(fieldSeq).some((seq) => seq > deletedSeq);
};

const isPending = (pending: PendingFields, field: string) =>
  pending.all || pending.fields.has(field);

const mergeDelete = (record: SyncRecord, serverSeq: number, pending: PendingFields): SyncRecord => {
  const fields: WireFields = {};
  const fieldSeq: Record<string, number> = {};
  for (const [name, value] of Object.entries(record.fields)) {
    const seq = record.fieldSeq[name];
    if (!isPending(pending, name) && (seq === undefined || seq <= serverSeq)) continue;
    fields[name] = value;
    if (seq !== undefined) fieldSeq[name] = seq;
  }
  return { fields, fieldSeq, deletedSeq: serverSeq };
};

const mergeUpsert = (
  record: SyncRecord,
  change: RemoteChange,
  pending: PendingFields,
): SyncRecord => {
  const taken = Object.entries(change.fields ?? {}).filter(
    ([name]) => !isPending(pending, name) && (record.fieldSeq[name] ?? 0) < change.server_seq,
  );
  if (taken.length === 0) return record;
  return {
    ...record,
    fields: { ...record.fields, ...Object.fromEntries(taken) },
    fieldSeq: {
      ...record.fieldSeq,
      ...Object.fromEntries(taken.map(([name]) => [name, change.server_seq])),
    },
  };
};
