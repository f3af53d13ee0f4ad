// The welcome journey adds a medication before anybody has signed in, so it cannot know whether the
// account has the same one already. Nor can a person who adds one before the account's data have
// arrived, since home shows none until then. Two copies would each remind of the same dose, so once the
// data are here, the early copy is merged into the account's own medication.
import type { Database } from '@/data/database';
import { isObject, parseJson } from '@/data/json';
import { deleteLocal, getLocal, setLocal } from '@/data/local-keys';
import { readStored, upsertLocal, type WriteContext } from '@/data/sync';
import { DAY_MS, dayOf, daysBetween } from '@/platform/time';
import type { MedicationCatalog } from './catalog';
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
import { isSameMedication } from './same-medication';
import { longestGap } from './schedule/calendar';
import {
  getMedication,
  getRegimen,
  isDoseChangedSince,
  listDoseLogs,
  listMedications,
  mergeMedication,
} from './store';

/** The ids of the early ones: those of the welcome journey, and those that were added after it. */
type Held = { journey: readonly string[]; added: readonly string[] };

/**
 * Runs in the commit that ties this phone to an account. At the end of the welcome journey, all
 * medications here are the journey's. After a later sign-in nothing is held when there are some already:
 * that person sees what they have, so one more is no copy.
 */
export const awaitAccount = (db: Database, isJourney: boolean): void => {
  const journey = listMedications(db).map(({ id }) => id);
  if (isJourney || journey.length === 0) hold(db, { journey, added: [] });
};

/**
 * Runs for each medication that is added before the account's data have all arrived. When the account's
 * same one is here already, the person has seen it and wants a second one, which is then kept.
 */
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
 * Runs once the account's data have all arrived, and merges each early medication into the account's same
 * one. Whoever went through the journey twice has two of its own: the first is merged into the second.
 * Answers whether anything was merged.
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
    // Two new phones can each have an early copy and see the other's as the account's own. If both gave
    // way, none would be left, so only the one that reached the server later does.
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
      // Only one added copy is merged into each: the second may be meant for the evening.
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
    // Ids grow with time. The oldest copy is merged first, so that what was said last is what stays.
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

/** A screen may still be open for a medication that was merged. It gets the one that was kept. */
export const findMedication = (db: Database, id: string): Medication | null =>
  getMedication(db, id) ?? getMedication(db, readKept(db)[id] ?? '');

/** Another device may have logged doses for a merged medication before it heard of the merging. */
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

/** From the id of each merged medication to that of the one that was kept. */
const readKept = (db: Database): Record<string, string> => {
  const kept = parseJson(getLocal(db, KEPT_KEY));
  return isObject(kept) ? (kept as Record<string, string>) : {};
};

/**
 * The number that the server gave it on arrival, the same on all phones. One that the server does not have
 * yet comes last.
 */
const arrivalOf = (db: Database, id: string): number =>
  Math.min(...Object.values(readStored(db, MEDICATIONS, id)?.record.fieldSeq ?? {}));

/**
 * How far apart two schedules are: the time between their hours, and a day more when their days differ.
 * The copy for the morning is merged into the morning's medication, not into the evening's.
 */
const apartness = (a: Regimen | null, b: Regimen | null): number => {
  if (!a || !b) return 2 * DAY_MS;
  const timeOf = ({ timeOfDay }: Regimen) => Date.parse(`1970-01-01T${timeOfDay}Z`);
  const isAlike = JSON.stringify(a.recurrence) === JSON.stringify(b.recurrence);
  return Math.abs(timeOf(a) - timeOf(b)) + (isAlike ? 0 : DAY_MS);
};

/**
 * Whoever comes back after a long pause often begins again with another dose, on another day. Then the
 * answers that they have just given hold, not the old dose and schedule of the account.
 */
const takeUpAgain = (context: WriteContext, copy: string, kept: string): void => {
  const { db } = context;
  const [last] = listDoseLogs(db, kept);
  const at = last?.takenAt ?? last?.scheduledFor;
  const medication = getMedication(db, copy);
  const schedule = getRegimen(db, copy);
  const own = getRegimen(db, kept);
  // Without any logged dose, the pause is counted from the schedule's first day: that person only tried
  // the application. But who made a schedule that the journey cannot ask for has lived by its reminders.
  const isPlain = own?.recurrence.kind === 'weekly' || own?.recurrence.kind === 'daily';
  const lastDay = at ? dayOf(new Date(at)) : isPlain && own.startDate;
  if (!lastDay || !medication || !schedule) return;
  // Some injections are months apart, and no pause.
  const longPause = Math.max(LONG_PAUSE_MS, 3 * longestGap(own ?? schedule));
  const isPaused = daysBetween(lastDay, schedule.startDate) * DAY_MS > longPause;
  // Many change their amount only where they log it, so the last one logged may be what was just said.
  const isTaken =
    last !== undefined &&
    isSameDose(last, medication) &&
    !isDoseChangedSince(db, kept, last.takenAt ?? '');
  if (!isPaused && !isTaken) return;
  const { dose_amount, dose_unit } = medicationFields(medication);
  const dose_since = context.clock().toISOString();
  upsertLocal(context, MEDICATIONS, kept, { dose_amount, dose_unit, dose_since });
  if (!isPaused) return;
  // Some never stopped, and only logged nothing. If the days are the same and the journey's time is only
  // the proposed one, their own time stays.
  const isProposed = schedule.timeOfDay === DEFAULT_REMINDER_TIME;
  const isOwnTime = own !== null && isProposed && apartness(schedule, own) < DAY_MS;
  const { timeOfDay } = isOwnTime ? own : schedule;
  upsertLocal(context, REGIMENS, kept, regimenFields({ ...schedule, timeOfDay }));
};

/** Without this, a copy could be merged into one whose schedule is deleted or broken: no reminders. */
const canHaveSchedule = (db: Database, id: string): boolean =>
  getRegimen(db, id) !== null || !readStored(db, REGIMENS, id);
