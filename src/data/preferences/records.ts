import type { Database, Row, SqlValue } from '@/data/database';
import {
  acknowledgeOp,
  appendLocal,
  mergeChanges,
  type SyncRecord,
  type SyncStore,
  type WireFields,
  type WriteContext,
} from '@/data/sync';
import {
  BOOLEAN_PREFERENCES,
  type ExplicitPreferences,
  isValidPreferenceValue,
  PREFERENCE_FIELDS,
  type PreferenceField,
  type Preferences,
  parsePreferenceFields,
} from './model';

export const PREFERENCES_ENTITY = 'preferences';
/** The name of the one row on the wire; the table's own key stays 1. */
export const PREFERENCES_ENTITY_ID = '00000000-0000-7000-8000-000000000001';
export const PREFERENCES_SCHEMA_VERSION = 1;

const READ = `SELECT ${PREFERENCE_FIELDS.join(', ')}, field_seq, deleted_seq FROM preferences
  WHERE id = 1`;
const WRITE = `UPDATE preferences SET ${PREFERENCE_FIELDS.map((name) => `${name} = ?`).join(', ')},
  field_seq = ?, deleted_seq = ? WHERE id = 1`;

/** The row as it stands; its values are not checked yet. */
export const readPreferencesRecord = (db: Database): SyncRecord => {
  const row = db.all(READ)[0];
  if (!row) return { fields: {}, fieldSeq: {}, deletedSeq: null };
  return {
    fields: readFields(row),
    fieldSeq: JSON.parse(String(row.field_seq)),
    deletedSeq: row.deleted_seq as number | null,
  };
};

export const loadExplicitPreferences = (db: Database): ExplicitPreferences =>
  parsePreferenceFields(readPreferencesRecord(db).fields);

/** False when the field already held the value. */
export const setPreference = <Field extends PreferenceField>(
  context: WriteContext,
  field: Field,
  value: Preferences[Field],
): boolean => {
  if (!isValidPreferenceValue(field, value)) {
    throw new Error(`Invalid value for preference ${field}`);
  }
  return context.db.transaction(() => {
    const record = readPreferencesRecord(context.db);
    if ((parsePreferenceFields(record.fields)[field] ?? null) === value) return false;
    writeRecord(context.db, { ...record, fields: { ...record.fields, [field]: value } });
    const entity = { entity: PREFERENCES_ENTITY, schemaVersion: PREFERENCES_SCHEMA_VERSION };
    appendLocal(context, entity, PREFERENCES_ENTITY_ID, 'upsert', { [field]: value });
    return true;
  });
};

/**
 * The settings stay on the device when the account changes or goes; only what the server is known
 * to hold is forgotten.
 */
export const createPreferencesSyncStore = (onChanged?: () => void): SyncStore => ({
  entity: PREFERENCES_ENTITY,
  onChanged,
  applyRemote: (db, entityId, changes, pending) => {
    if (entityId !== PREFERENCES_ENTITY_ID) return;
    writeRecord(db, mergeChanges(readPreferencesRecord(db), changes, pending));
  },
  acknowledge: (db, op, serverSeq) => {
    if (op.entity_id !== PREFERENCES_ENTITY_ID) return;
    writeRecord(db, acknowledgeOp(readPreferencesRecord(db), op, serverSeq));
  },
  resetSyncMetadata: forgetSync,
  clearAccountData: forgetSync,
  countEntries: () => 0,
  countUnsent: () => 0,
});

function forgetSync(db: Database): void {
  db.run("UPDATE preferences SET field_seq = '{}', deleted_seq = NULL WHERE id = 1");
}

const readFields = (row: Row): WireFields => {
  const set = PREFERENCE_FIELDS.filter((name) => row[name] !== null);
  return Object.fromEntries(
    set.map((name) => [name, BOOLEAN_PREFERENCES.has(name) ? row[name] === 1 : row[name]]),
  );
};

/** Values that are no longer allowed are dropped with every write. */
const writeRecord = (db: Database, { fields, fieldSeq, deletedSeq }: SyncRecord): void => {
  const allowed = parsePreferenceFields(fields);
  db.run(WRITE, [
    ...PREFERENCE_FIELDS.map((name) => toColumn(allowed[name])),
    JSON.stringify(fieldSeq),
    deletedSeq,
  ]);
};

const toColumn = (value: string | boolean | null | undefined): SqlValue =>
  typeof value === 'boolean' ? Number(value) : (value ?? null);
