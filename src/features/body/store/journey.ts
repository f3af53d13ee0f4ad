// The welcome journey asks before anybody has signed in, so it cannot know whether there is an
// account with a height and a start weight of its own. Its two answers wait until that is known.
import type { Database } from '@/data/database';
import { isObject, parseJson } from '@/data/json';
import { deleteLocal, getLocal, setLocal } from '@/data/local-keys';
import {
  pendingFieldsFor,
  readStored,
  type WriteContext,
  withdrawFields,
  writeStored,
} from '@/data/sync';
import {
  BODY_SETTINGS,
  BODY_SETTINGS_ENTITY,
  BODY_SETTINGS_ENTITY_ID,
  resolveBodySettings,
} from '../records';
import { listWeightEntries, readBodySettings, setBodySettings } from './entries';

/** Takes them out of the log. The row keeps them, and a pull replaces what the account has. */
export const holdJourneyAnswers = (db: Database): void => {
  const fields = withdrawFields(db, BODY_SETTINGS_ENTITY, BODY_SETTINGS_ENTITY_ID, HELD);
  if (Object.keys(fields).length === 0) return;
  setLocal(db, HELD_KEY, JSON.stringify({ ...fields, oldestWeightId: oldestWeightId(db) }));
};

/** After a whole pull: stores those that the account lacks. False when none was held. */
export const settleJourneyAnswers = (context: WriteContext): boolean => {
  const { db } = context;
  const held = parseJson(getLocal(db, HELD_KEY));
  if (!isObject(held)) return false;
  db.transaction(() => {
    deleteLocal(db, HELD_KEY);
    forgetUnsent(db);
    const answers = resolveBodySettings(held);
    const { heightCm, startWeightKg } = readBodySettings(db);
    // An account with older weights and no start weight counts from the first of them.
    const isFirstWeight = oldestWeightId(db) === held.oldestWeightId;
    setBodySettings(context, {
      heightCm: heightCm ?? answers.heightCm,
      startWeightKg: startWeightKg ?? (isFirstWeight ? answers.startWeightKg : null),
    });
  });
  return true;
};

const HELD = ['height_cm', 'start_weight_kg'];
const HELD_KEY = 'body.held_answers';

const oldestWeightId = (db: Database): string | null => listWeightEntries(db).at(-1)?.id ?? null;

/** Removes from the row the held values that the server neither has nor is about to get. */
const forgetUnsent = (db: Database): void => {
  const stored = readStored(db, BODY_SETTINGS, BODY_SETTINGS_ENTITY_ID);
  if (!stored) return;
  const { record } = stored;
  const pending = pendingFieldsFor(db, BODY_SETTINGS_ENTITY, stored.id).fields;
  const known = Object.entries(record.fields).filter(
    ([name]) => !HELD.includes(name) || name in record.fieldSeq || pending.has(name),
  );
  const fields = Object.fromEntries(known);
  writeStored(db, BODY_SETTINGS, { ...stored, record: { ...record, fields } });
};
