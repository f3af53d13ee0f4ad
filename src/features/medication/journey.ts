// The welcome journey adds a medication before anybody has signed in, so it cannot know whether the
// account has it already. Two copies would each remind of the same dose.
import type { Database } from '@/data/database';
import { parseJson } from '@/data/json';
import { deleteLocal, getLocal, setLocal } from '@/data/local-keys';
import { readStored, type WriteContext } from '@/data/sync';
import { findRecord, foldForSearch, type MedicationCatalog } from './catalog';
import { type Medication, REGIMENS } from './records';
import { getRegimen, listMedications, mergeMedication } from './store';

/** Notes which medications are the journey's: all that there are before the first pull. */
export const holdJourneyAnswers = (db: Database): void => {
  const ids = listMedications(db).map(({ id }) => id);
  if (ids.length > 0) setLocal(db, HELD_KEY, JSON.stringify(ids));
};

/**
 * After a whole pull: each gives way to the account's same medication, else to that of a later walk
 * through the journey. False when none did.
 */
export const settleJourneyAnswers = (
  context: WriteContext,
  catalog: MedicationCatalog,
): boolean => {
  const { db } = context;
  const held = parseJson(getLocal(db, HELD_KEY));
  if (!Array.isArray(held)) return false;
  return db.transaction(() => {
    deleteLocal(db, HELD_KEY);
    const active = listMedications(db).filter((each) => each.active);
    const kept = active.filter(({ id }) => !held.includes(id) && canHaveSchedule(db, id));
    let hasMerged = false;
    for (const copy of active.filter(({ id }) => held.includes(id)).reverse()) {
      const same = kept.find((each) => isSameMedication(each, copy, catalog));
      if (same) mergeMedication(context, copy.id, same.id);
      else kept.push(copy);
      hasMerged ||= same !== undefined;
    }
    return hasMerged;
  });
};

const HELD_KEY = 'medication.held_answers';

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
