import { isObject } from '@/data/json';
import type { ColumnType } from '@/data/sync/table-spec';
import type { JsonObject } from '../http/fields';
import { ENTITIES, type Entity } from './entities';

/** An operation that may be stored. */
export type Operation = {
  entity: string;
  entityId: string;
  kind: 'upsert' | 'delete';
  fields: JsonObject;
};

/** The reasons why one operation is refused; the application keeps the word with it. */
export type Refusal = 'sync.unknown_entity' | 'sync.invalid_operation' | 'sync.invalid_fields';

const UUID = /^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$/;
const MAX_TEXT_LENGTH = 4000;
const MAX_JSON_LENGTH = 64 * 1024;
/** Far above any record; a value nested without end could not even be written down again. */
const MAX_JSON_DEPTH = 16;

const CHECKS: Record<ColumnType, (value: unknown) => boolean> = {
  text: (value) => typeof value === 'string' && value.length <= MAX_TEXT_LENGTH,
  real: (value) => Number.isFinite(value),
  integer: (value) => Number.isSafeInteger(value),
  boolean: (value) => typeof value === 'boolean',
  json: (value) =>
    typeof value === 'object' &&
    isShallow(value, MAX_JSON_DEPTH) &&
    JSON.stringify(value).length <= MAX_JSON_LENGTH,
};

export const parseOperation = (op: JsonObject): Operation | Refusal => {
  const { entity: name, entity_id: entityId, kind, fields, client_ts: at } = op;
  const entity = typeof name === 'string' ? ENTITIES.get(name) : undefined;
  if (!entity) return 'sync.unknown_entity';
  const sound =
    (kind === 'upsert' || kind === 'delete') &&
    typeof entityId === 'string' &&
    (entity.onlyId === null ? UUID.test(entityId) : entityId === entity.onlyId) &&
    typeof at === 'string' &&
    !Number.isNaN(Date.parse(at)) &&
    isKnownVersion(entity, op.schema_version);
  if (!sound) return 'sync.invalid_operation';
  if (kind === 'delete') return { entity: name as string, entityId, kind, fields: {} };
  if (!isObject(fields) || !fitsEntity(entity, fields)) return 'sync.invalid_fields';
  return { entity: name as string, entityId, kind, fields };
};

/** An operation may wait on a phone while phone and server are updated, and must still be taken. */
const isKnownVersion = ({ schemaVersion }: Entity, version: unknown): boolean =>
  Number.isInteger(version) && Number(version) >= 1 && Number(version) <= schemaVersion;

const fitsEntity = (entity: Entity, fields: JsonObject): boolean =>
  Object.entries(fields).every(([name, value]) => {
    const type = entity.fields.get(name);
    return type !== undefined && (value === null || CHECKS[type](value));
  });

const isShallow = (value: unknown, depth: number): boolean =>
  typeof value !== 'object' ||
  value === null ||
  (depth > 0 && Object.values(value).every((part) => isShallow(part, depth - 1)));
