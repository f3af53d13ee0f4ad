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
  NEUTRAL_START,
  resolveBodySettings,
  roundOne,
  type WeightEntry,
} from '../records';
import {
  addWeightEntry,
  deleteWeightEntry,
  getLatestWeightEntry,
  listWeightEntries,
  readBodySettings,
  setBodySettings,
} from './entries';

/** Takes them out of the log. The row keeps them, and a pull replaces what the account has. */
export const holdJourneyAnswers = (db: Database, names = HELD): void => {
  const fields = withdrawFields(db, BODY_SETTINGS_ENTITY, BODY_SETTINGS_ENTITY_ID, names);
  if (Object.keys(fields).length === 0) return;
  const held = { ...readHeld(db), ...fields, oldestWeightId: oldestWeightId(db) };
  setLocal(db, HELD_KEY, JSON.stringify(held));
};

/** After a whole pull: stores those that the account lacks. False when none was held. */
export const settleJourneyAnswers = (context: WriteContext): boolean => {
  const { db } = context;
  const held = readHeld(db);
  if (!held) return false;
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

/**
 * The journey's weight is also the start weight: that follows when the entry is corrected, and when it
 * is deleted the next one takes its place. Wraps what changes one entry.
 */
export const withStartWeight =
  <Args extends unknown[]>(change: (context: WriteContext, id: string, ...args: Args) => boolean) =>
  (context: WriteContext, id: string, ...args: Args): boolean =>
    context.db.transaction(() => {
      const { db } = context;
      // What a health store brings may be years older.
      const findFirst = () => listWeightEntries(db).findLast(({ source }) => source === 'manual');
      const first = findFirst();
      const isStart = first?.id === id && first.weightKg === readBodySettings(db).startWeightKg;
      const isChanged = change(context, id, ...args);
      if (isStart) {
        setBodySettings(context, { startWeightKg: findFirst()?.weightKg ?? null });
        // Still waiting for the account's own.
        if (readHeld(db)) holdJourneyAnswers(db, [START]);
      }
      return isChanged;
    });

/**
 * Many confirm the journey's weight as its ruler stands. The next one by hand takes its place when it
 * is far higher; a far lower one can be a year of treatment.
 */
export const addNextWeight = (
  context: WriteContext,
  entry: Omit<WeightEntry, 'id'>,
  journeyId: string | null,
): string =>
  context.db.transaction(() => {
    const last = getLatestWeightEntry(context.db);
    const id = addWeightEntry(context, entry);
    const isUnread = last?.id === journeyId && roundOne(last.weightKg) === NEUTRAL_START.weightKg;
    if (isUnread && last.notes === null && entry.weightKg > last.weightKg * 1.1) {
      withStartWeight(deleteWeightEntry)(context, last.id);
    }
    return id;
  });

const START = 'start_weight_kg';
const HELD = ['height_cm', START];
const HELD_KEY = 'body.held_answers';

const readHeld = (db: Database) => {
  const held = parseJson(getLocal(db, HELD_KEY));
  return isObject(held) ? held : null;
};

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
