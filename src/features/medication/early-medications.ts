// The welcome journey adds a medication before anybody has signed in, so it cannot know whether the
// account has it already. Nor can somebody who adds one while the account is still on its way, since
// home shows none until then. Two copies would each remind of the same dose.
import type { Database } from '@/data/database';
import { isObject, parseJson } from '@/data/json';
import { deleteLocal, getLocal, setLocal } from '@/data/local-keys';
import { readStored, upsertLocal, type WriteContext } from '@/data/sync';
import { DAY_MS, dayOf, daysBetween } from '@/platform/time';
import {
  brandInArabicLetters,
  type CatalogRecord,
  findRecord,
  foldForSearch,
  type MedicationCatalog,
} from './catalog';
import {
  DEFAULT_REMINDER_TIME,
  isSameDose,
  MEDICATIONS,
  type Medication,
  medicationFields,
  REGIMENS,
  type Regimen,
  regimenFields,
} from './records';
import { longestGap } from './schedule/calendar';
import {
  getMedication,
  getRegimen,
  isDoseChangedSince,
  listDoseLogs,
  listMedications,
  mergeMedication,
} from './store';

type Held = { journey: readonly string[]; added: readonly string[] };

/**
 * In the commit that binds an account. At the end of the journey, all that there are are its own;
 * without it, whoever has some already knows what they add.
 */
export const awaitAccount = (db: Database, isJourney: boolean): void => {
  const journey = listMedications(db).map(({ id }) => id);
  if (isJourney || journey.length === 0) hold(db, { journey, added: [] });
};

/** One that is added until the first whole pull. Beside the account's own, another is meant so. */
export const noteAdded = (db: Database, id: string, catalog: MedicationCatalog): void => {
  const held = readHeld(db);
  const added = getMedication(db, id);
  if (!held || !added) return;
  const known = [...held.journey, ...held.added, id];
  const own = listMedications(db).filter((each) => !known.includes(each.id));
  if (own.some((each) => isSameMedication(each, added, catalog))) return;
  hold(db, { ...held, added: [...held.added, id] });
};

/**
 * After a whole pull: each gives way to the account's same medication, and one of the journey's else to
 * that of a later walk through it. False when none did.
 */
export const settleEarlyMedications = (
  context: WriteContext,
  catalog: MedicationCatalog,
): boolean => {
  const { db } = context;
  const held = readHeld(db);
  if (!held) return takeLateDoses(context);
  return db.transaction(() => {
    deleteLocal(db, HELD_KEY);
    const active = listMedications(db).filter((each) => each.active);
    const isAdded = ({ id }: Medication) => held.added.includes(id);
    const isHeld = (each: Medication) => held.journey.includes(each.id) || isAdded(each);
    const own = active.filter((each) => !isHeld(each) && canHaveSchedule(db, each.id));
    const copies = active.filter(isHeld).reverse();
    const isSame = (a: Medication) => (b: Medication) => isSameMedication(a, b, catalog);
    // Another new phone may hold the other one just now: were each to give way, none would be left.
    const isEarlier = (a: Medication, b: Medication) => arrivalOf(db, a.id) < arrivalOf(db, b.id);
    const pairs = copies.flatMap((copy) =>
      own
        .filter((kept) => isSame(copy)(kept) && isEarlier(kept, copy))
        .map((kept) => ({
          copy,
          kept,
          apart: apartness(getRegimen(db, copy.id), getRegimen(db, kept.id)),
        })),
    );
    pairs.sort((a, b) => Number(isAdded(a.copy)) - Number(isAdded(b.copy)) || a.apart - b.apart);
    const keptFor = new Map<Medication, Medication>();
    for (const { copy, kept } of pairs) {
      // Two of the same may be meant so where both were seen: one for the morning, one for the evening.
      const isSecond = isAdded(copy) && [...keptFor.values()].includes(kept);
      if (!keptFor.has(copy) && !isSecond) keptFor.set(copy, kept);
    }
    const walked: Medication[] = [];
    for (const copy of copies) {
      if (isAdded(copy) || keptFor.has(copy)) continue;
      const later = walked.find(isSame(copy));
      if (later) keptFor.set(copy, later);
      else walked.push(copy);
    }
    // The earliest first, so that the latest answers hold.
    const ids = [...keptFor].map(([copy, kept]) => [copy.id, kept.id] as const).sort();
    for (const [copy, kept] of ids) {
      takeUpAgain(context, copy, kept);
      mergeMedication(context, copy, kept);
    }
    if (ids.length === 0) return false;
    const kept = { ...readKept(db), ...Object.fromEntries(ids) };
    setLocal(db, KEPT_KEY, JSON.stringify(kept));
    return true;
  });
};

/** A screen can be open for one that has given way: it goes on with the one that was kept. */
export const findMedication = (db: Database, id: string): Medication | null =>
  getMedication(db, id) ?? getMedication(db, readKept(db)[id] ?? '');

/** Another device can have logged doses for one before it heard that it had given way. */
const takeLateDoses = (context: WriteContext): boolean => {
  const { db } = context;
  const late = Object.entries(readKept(db)).filter(([id]) => listDoseLogs(db, id).length > 0);
  for (const [id, kept] of late) mergeMedication(context, id, kept);
  return late.length > 0;
};

const HELD_KEY = 'medication.held_answers';
const KEPT_KEY = 'medication.kept_for';
const LONG_PAUSE_MS = 56 * DAY_MS;

const hold = (db: Database, held: Held): void => setLocal(db, HELD_KEY, JSON.stringify(held));

const readHeld = (db: Database): Held | null => {
  const held = parseJson(getLocal(db, HELD_KEY));
  // An earlier version kept the journey's alone.
  if (Array.isArray(held)) return { journey: held, added: [] };
  return isObject(held) ? (held as Held) : null;
};

/** By the id of each that has given way, the one that was kept. */
const readKept = (db: Database): Record<string, string> => {
  const kept = parseJson(getLocal(db, KEPT_KEY));
  return isObject(kept) ? (kept as Record<string, string>) : {};
};

/** Its place in the server's order, which all phones know alike; behind all others until it is there. */
const arrivalOf = (db: Database, id: string): number =>
  Math.min(...Object.values(readStored(db, MEDICATIONS, id)?.record.fieldSeq ?? {}));

/** How unlike two schedules are, in milliseconds: by them the morning's tablet finds the morning's. */
const apartness = (a: Regimen | null, b: Regimen | null): number => {
  if (!a || !b) return 2 * DAY_MS;
  const timeOf = ({ timeOfDay }: Regimen) => Date.parse(`1970-01-01T${timeOfDay}Z`);
  const isAlike = JSON.stringify(a.recurrence) === JSON.stringify(b.recurrence);
  return Math.abs(timeOf(a) - timeOf(b)) + (isAlike ? 0 : DAY_MS);
};

/**
 * Whoever comes back after a long pause begins with another dose, perhaps on another day. What they have
 * just said holds then, and not what the account still has from before.
 */
const takeUpAgain = (context: WriteContext, copy: string, kept: string): void => {
  const { db } = context;
  const [last] = listDoseLogs(db, kept);
  const at = last?.takenAt ?? last?.scheduledFor;
  const medication = getMedication(db, copy);
  const schedule = getRegimen(db, copy);
  const own = getRegimen(db, kept);
  // Some only tried the application then, and logged nothing. Whoever made a schedule that the journey
  // cannot ask for has lived by its reminders alone.
  const isPlain = own?.recurrence.kind === 'weekly' || own?.recurrence.kind === 'daily';
  const lastDay = at ? dayOf(new Date(at)) : isPlain && own.startDate;
  if (!lastDay || !medication || !schedule) return;
  // Some injections are months apart.
  const longPause = Math.max(LONG_PAUSE_MS, 3 * longestGap(own ?? schedule));
  const isPaused = daysBetween(lastDay, schedule.startDate) * DAY_MS > longPause;
  // Many change their dose in the dose's own form alone.
  const isTaken =
    last !== undefined &&
    isSameDose(last, medication) &&
    !isDoseChangedSince(db, kept, last.takenAt ?? '');
  if (!isPaused && !isTaken) return;
  const { dose_amount, dose_unit } = medicationFields(medication);
  const dose_since = context.clock().toISOString();
  upsertLocal(context, MEDICATIONS, kept, { dose_amount, dose_unit, dose_since });
  if (!isPaused) return;
  // Some only stop logging. On the same days their own time stays, in place of the one proposed to all.
  const isProposed = schedule.timeOfDay === DEFAULT_REMINDER_TIME;
  const isOwnTime = own !== null && isProposed && apartness(schedule, own) < DAY_MS;
  const { timeOfDay } = isOwnTime ? own : schedule;
  upsertLocal(context, REGIMENS, kept, regimenFields({ ...schedule, timeOfDay }));
};

/** A schedule that was deleted or cannot be read would leave the person without reminders. */
const canHaveSchedule = (db: Database, id: string): boolean =>
  getRegimen(db, id) !== null || !readStored(db, REGIMENS, id);

/** Whatever the dose: that changes in the course of one treatment. */
const isSameMedication = (a: Medication, b: Medication, catalog: MedicationCatalog): boolean => {
  if (a.catalogId !== null && b.catalogId !== null) return a.catalogId === b.catalogId;
  return a.form === b.form && brandOf(a, catalog) === brandOf(b, catalog);
};

/** In English, of a product that the catalog knows; else the name as it was typed. */
const brandOf = ({ catalogId, customName }: Medication, catalog: MedicationCatalog): string => {
  const typed = foldForSearch(customName ?? '');
  // Many also type what it is, or how strong: "Ozempic pen 0.5 mg".
  const words = [typed, ...typed.split(' ')].flatMap((word) => [word, brandInArabicLetters(word)]);
  const isTyped = (record: CatalogRecord) =>
    Object.values(record.names).some((name) => words.includes(brandIn(name, record)));
  const record = findRecord(catalog, catalogId) ?? catalog.records.find(isTyped);
  return record ? brandIn(record.names.en, record) : typed;
};

/** Without what tells products of one brand apart: "Rybelsus (round tablet)", "Wegovy tablet". */
const brandIn = (name: string, { presentations }: CatalogRecord): string => {
  const kinds = presentations.flatMap(({ names }) => Object.values(names).map(foldForSearch));
  const words = foldForSearch(name.replace(/\(.*\)/, '')).split(' ');
  return words.filter((word) => !kinds.includes(word)).join(' ');
};
