import { EMPTY_RECORD } from './merge';
import type { WireFields } from './oplog';
import { readStored, sameValue, writeStored } from './rows';
import type { TableSpec } from './table-spec';
import {
  appendLocal,
  createTableSyncStore,
  type SyncStore,
  type WriteContext,
} from './table-store';

/** The store of a table that holds one row under a fixed id; other ids of the entity are ignored. */
export const createSingletonSyncStore = (
  spec: TableSpec,
  fixedId: string,
  onChanged?: () => void,
): SyncStore => {
  const store = createTableSyncStore(spec, onChanged);
  return {
    ...store,
    applyRemote: (db, entityId, changes, pending) => {
      if (entityId === fixedId) store.applyRemote(db, entityId, changes, pending);
    },
    acknowledge: (db, op, serverSeq) => {
      if (op.entity_id === fixedId) store.acknowledge(db, op, serverSeq);
    },
    // Settings, of which the server writes some. Only a change that it lacks can be lost.
    countEntries: () => 0,
  };
};

/**
 * Writes the differing fields of a one-row record; false when none differs. Settings come back by
 * being set again, so a row that another device deleted is no obstacle here.
 */
export const setSingletonFields = (
  context: WriteContext,
  spec: TableSpec,
  fixedId: string,
  fields: WireFields,
): boolean => {
  const record = readStored(context.db, spec, fixedId)?.record ?? EMPTY_RECORD;
  const changed = Object.fromEntries(
    Object.entries(fields).filter(([name, value]) => !sameValue(value, record.fields[name])),
  );
  if (Object.keys(changed).length === 0) return false;
  writeStored(context.db, spec, {
    id: fixedId,
    record: { ...record, fields: { ...record.fields, ...changed } },
    deleted: false,
  });
  appendLocal(context, spec, fixedId, 'upsert', changed);
  return true;
};
