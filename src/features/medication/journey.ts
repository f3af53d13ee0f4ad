// The welcome journey adds a medication before anybody has signed in, so it cannot know whether the
// account has it already. Nor can somebody who adds one while the account is still on its way, since
// home shows none until then. Two copies would each remind of the same dose.
import type { Database } from '@/data/database';
import { isObject, parseJson } from '@/data/json';
import { deleteLocal, getLocal, setLocal } from '@/data/local-keys';
import { readStored, type WriteContext } from '@/data/sync';
import { findRecord, foldForSearch, type MedicationCatalog } from './catalog';
import { MEDICATIONS, type Medication, REGIMENS } from './records';
import { getRegimen, listMedications, mergeMedication } from './store';

type Held = { journey: readonly string[]; added: readonly string[] };

/**
 * In the commit that binds an account. At the end of the journey, all that there are are its own;
 * without it, whoever has some already knows what they add.
 */
export const awaitAccount = (db: Database, isJourney: boolean): void => {
  const journey = listMedications(db).map(({ id }) => id);
  if (isJourney || journey.length === 0) hold(db, { journey, added: [] });
};

/** One that is added until the first whole pull. */
export const noteAdded = (db: Database, id: string): void => {
  const held = readHeld(db);
  if (held) hold(db, { ...held, added: [...held.added, id] });
};

/**
 * After a whole pull: each gives way to the account's same medication, and one of the journey's else to
 * that of a later walk through it. False when none did.
 */
export const settleJourneyAnswers = (
  context: WriteContext,
  catalog: MedicationCatalog,
): boolean => {
  const { db } = context;
  const held = readHeld(db);
  if (!held) return false;
  return db.transaction(() => {
    deleteLocal(db, HELD_KEY);
    const active = listMedications(db).filter((each) => each.active);
    const isHeld = ({ id }: Medication) => held.journey.includes(id) || held.added.includes(id);
    const own = active.filter((each) => !isHeld(each) && canHaveSchedule(db, each.id));
    const walked: Medication[] = [];
    let hasMerged = false;
    for (const copy of active.filter(isHeld).reverse()) {
      const isSame = (each: Medication) => isSameMedication(each, copy, catalog);
      // Another new phone may hold the other one just now: were each to give way, none would be left.
      const isEarlier = ({ id }: Medication) => arrivalOf(db, id) < arrivalOf(db, copy.id);
      // Two of the same may be meant so where both were seen: one for the morning, one for the evening.
      const isAdded = held.added.includes(copy.id);
      const same =
        own.find((each) => isSame(each) && isEarlier(each)) ??
        (isAdded ? null : walked.find(isSame));
      if (same) mergeMedication(context, copy.id, same.id);
      else if (!isAdded) walked.push(copy);
      hasMerged ||= !!same;
    }
    return hasMerged;
  });
};

const HELD_KEY = 'medication.held_answers';

const hold = (db: Database, held: Held): void => setLocal(db, HELD_KEY, JSON.stringify(held));

const readHeld = (db: Database): Held | null => {
  const held = parseJson(getLocal(db, HELD_KEY));
  // An earlier version kept the journey's alone.
  if (Array.isArray(held)) return { journey: held, added: [] };
  return isObject(held) ? (held as Held) : null;
};

/** Its place in the server's order, which all phones know alike; behind all others until it is there. */
const arrivalOf = (db: Database, id: string): number =>
  Math.min(...Object.values(readStored(db, MEDICATIONS, id)?.record.fieldSeq ?? {}));

/** A schedule that was deleted or cannot be read would leave the person without reminders. */
const canHaveSchedule = (db: Database, id: string): boolean =>
  getRegimen(db, id) !== null || !readStored(db, REGIMENS, id);

/** Whatever the dose: that changes in the course of one treatment. */
const isSameMedication = (a: Medication, b: Medication, catalog: MedicationCatalog): boolean => {
  if (a.catalogId !== null && b.catalogId !== null) return a.catalogId === b.catalogId;
  const names = namesOf(a, catalog);
  return a.form === b.form && namesOf(b, catalog).some((name) => names.includes(name));
};

const namesOf = ({ catalogId, customName }: Medication, catalog: MedicationCatalog): string[] =>
  [customName, ...Object.values(findRecord(catalog, catalogId)?.names ?? {})].flatMap((name) =>
    name ? [foldForSearch(name)] : [],
  );
