import type { Database } from '@/data/database';
import { compareTexts } from '@/data/order';
import {
  type DraftKind,
  deleteLocal,
  keepUntouched,
  listRecords,
  readAllStored,
  readRecord,
  readStored,
  upsertLocal,
  type WriteContext,
} from '@/data/sync';
import { isInstant, isTimeOfDay } from '@/data/values';
import {
  DOSE_LOGS,
  type DoseLogDraft,
  type DoseLogEntry,
  doseLogFields,
  type ErrorKey,
  isSameDose,
  MEDICATIONS,
  type Medication,
  type MedicationDraft,
  type MedicationForm,
  medicationFields,
  parseDoseLog,
  parseMedication,
  parseRegimen,
  REGIMENS,
  type Regimen,
  type RegimenDraft,
  regimenFields,
  validateDoseLog,
  validateMedication,
  validateRegimen,
} from './records';
import { NotFoundError, ValidationError } from './records/errors';

// Rows that cannot be read count as missing everywhere but in the deletes.

export const getMedication = (db: Database, id: string): Medication | null =>
  readRecord(db, MEDICATIONS, id, parseMedication);

export const getRegimen = (db: Database, medicationId: string): Regimen | null =>
  readRecord(db, REGIMENS, medicationId, parseRegimen);

/** Also of the schedule before a pause. */
export const getTimeOfDay = (db: Database, medicationId: string): string | null => {
  const time = readStored(db, REGIMENS, medicationId)?.record.fields.time_of_day;
  return isTimeOfDay(time) ? time : null;
};

/** Whether the medication's own dose was changed after a dose was taken, whenever that was logged. */
export const isDoseChangedSince = (
  db: Database,
  medicationId: string,
  takenAt: string,
): boolean => {
  const since = readStored(db, MEDICATIONS, medicationId)?.record.fields.dose_since;
  return isInstant(since) && Date.parse(takenAt) < Date.parse(since);
};

/**
 * How much the next dose is; null when that is not known. Many raise it only where they log it, so the
 * medication's own may be taken no longer, and the last one taken may be a slip.
 */
export const readComingAmount = (db: Database, medication: Medication): number | null => {
  const { id, doseAmount } = medication;
  const [last] = listRecords(db, DOSE_LOGS, parseDoseLog, IS_LAST_TAKEN, [id, id]);
  const isKnown =
    !last || isSameDose(last, medication) || isDoseChangedSince(db, id, last.takenAt ?? '');
  return isKnown ? doseAmount : null;
};

export const getDoseLog = (db: Database, id: string): DoseLogEntry | null =>
  readRecord(db, DOSE_LOGS, id, parseDoseLog);

/** Active ones first, the older ones before the newer. */
export const listMedications = (db: Database): Medication[] =>
  listRecords(db, MEDICATIONS, parseMedication).sort((a, b) => Number(b.active) - Number(a.active));

/** Also those of archived medications. */
export const listRegimens = (db: Database): Regimen[] => listRecords(db, REGIMENS, parseRegimen);

/** The active medications whose schedule asks for reminders. */
export const listReminded = (db: Database): string[] => {
  const reminding = listRegimens(db).filter(({ remindersEnabled }) => remindersEnabled);
  const ids = new Set(reminding.map(({ medicationId }) => medicationId));
  return listMedications(db).flatMap(({ id, active }) => (active && ids.has(id) ? [id] : []));
};

/** Newest first, by the time taken, else the time due. */
export const listDoseLogs = (db: Database, medicationId?: string): DoseLogEntry[] =>
  (medicationId === undefined
    ? listRecords(db, DOSE_LOGS, parseDoseLog, OF_NO_DELETED_MEDICATION)
    : listRecords(db, DOSE_LOGS, parseDoseLog, 'medication_id = ?', [medicationId])
  ).sort(newestFirst);

/** The same order within each medication, by its id. */
export const listDoseLogsByMedication = (db: Database): Map<string, DoseLogEntry[]> => {
  const groups = new Map<string, DoseLogEntry[]>();
  for (const log of listDoseLogs(db)) {
    const group = groups.get(log.medicationId);
    if (group) group.push(log);
    else groups.set(log.medicationId, [log]);
  }
  return groups;
};

/** Those that were due or taken at or after `from`: few, however long the history is. */
export const listDoseLogsFrom = (db: Database, medicationId: string, from: Date): DoseLogEntry[] =>
  listRecords(
    db,
    DOSE_LOGS,
    parseDoseLog,
    'medication_id = ? AND (scheduled_for >= ? OR taken_at >= ?)',
    [medicationId, from.toISOString(), from.toISOString()],
  );

/** Those taken or due within a second of the range: the caller draws the exact line. */
export const listDoseLogsNear = (db: Database, fromMs: number, toMs: number): DoseLogEntry[] => {
  const near = 'unixepoch(taken_at) BETWEEN ? AND ? OR unixepoch(scheduled_for) BETWEEN ? AND ?';
  const range = [fromMs / 1000 - 1, toMs / 1000 + 1];
  const filter = `(${near}) AND ${OF_NO_DELETED_MEDICATION}`;
  return listRecords(db, DOSE_LOGS, parseDoseLog, filter, [...range, ...range]).sort(newestFirst);
};

export const createMedication = (context: WriteContext, draft: MedicationDraft): string => {
  refuse(validateMedication(draft));
  const id = context.newId();
  context.db.transaction(() => upsertLocal(context, MEDICATIONS, id, medicationFields(draft)));
  return id;
};

/** One takes the other's place whole, or neither is touched. */
export const replaceMedication = (
  context: WriteContext,
  replaced: string | null,
  draft: MedicationDraft,
): string =>
  context.db.transaction(() => {
    const id = createMedication(context, draft);
    if (replaced !== null) deleteMedication(context, replaced);
    return id;
  });

/**
 * Whoever adds a brand again after a pause goes on with its history. Null when there is none, or another
 * brand has a schedule in use.
 */
export const resumeMedication = (context: WriteContext, draft: MedicationDraft): string | null => {
  refuse(validateMedication(draft));
  const { db, clock } = context;
  return db.transaction(() => {
    const brands = listMedications(db).filter(({ catalogId }) => catalogId !== null);
    if (brands.some(({ id, active }) => active && getRegimen(db, id))) return null;
    const same = brands.filter(({ catalogId }) => catalogId === draft.catalogId);
    const last = listDoseLogs(db).find((log) => same.some(({ id }) => id === log.medicationId));
    const id = last?.medicationId ?? same[0]?.id;
    if (id === undefined) return null;
    // By its old schedule it would remind at once. The new one is still to be chosen.
    if (getRegimen(db, id)) upsertLocal(context, REGIMENS, id, { recurrence: null });
    const { dose_amount, dose_unit, active } = medicationFields(draft);
    // The last one logged may have been higher, also when this is the dose of before.
    const dose_since = clock().toISOString();
    upsertLocal(context, MEDICATIONS, id, { dose_amount, dose_unit, dose_since, active });
    return id;
  });
};

/** The copy goes. The one that is kept gets its dose logs, and its schedule if it has none. */
export const mergeMedication = (context: WriteContext, copy: string, kept: string): void =>
  context.db.transaction(() => {
    const schedule = getRegimen(context.db, copy);
    if (schedule && !readStored(context.db, REGIMENS, kept)) {
      upsertLocal(context, REGIMENS, kept, regimenFields(schedule));
    }
    for (const log of readAllStored(context.db, DOSE_LOGS, OF_MEDICATION, [copy])) {
      upsertLocal(context, DOSE_LOGS, log.id, { medication_id: kept });
    }
    deleteMedication(context, copy);
  });

export const updateMedication = (
  context: WriteContext,
  id: string,
  draft: MedicationDraft,
  opened?: MedicationDraft,
): boolean => {
  refuse(validateMedication(draft));
  return context.db.transaction(() => {
    const stored = requireMedication(context.db, id);
    const kept = keepUntouched(MEDICATION, { edited: draft, opened: opened ?? stored, stored });
    const since = isSameDose(kept, stored) ? {} : { dose_since: context.clock().toISOString() };
    return upsertLocal(context, MEDICATIONS, id, { ...medicationFields(kept), ...since });
  });
};

export const setMedicationActive = (context: WriteContext, id: string, active: boolean): boolean =>
  context.db.transaction(() => {
    requireMedication(context.db, id);
    return upsertLocal(context, MEDICATIONS, id, { active });
  });

/** With its schedule and its whole dose history, whatever is left of them. */
export const deleteMedication = (context: WriteContext, id: string): boolean =>
  context.db.transaction(() => {
    const wasThere = deleteLocal(context, MEDICATIONS, id);
    deleteLocal(context, REGIMENS, id);
    for (const log of readAllStored(context.db, DOSE_LOGS, OF_MEDICATION, [id])) {
      deleteLocal(context, DOSE_LOGS, log.id);
    }
    return wasThere;
  });

export const saveRegimen = (
  context: WriteContext,
  medicationId: string,
  draft: RegimenDraft,
  opened?: RegimenDraft | null,
): boolean => {
  refuse(validateRegimen(draft));
  return context.db.transaction(() => {
    requireMedication(context.db, medicationId);
    if (readStored(context.db, REGIMENS, medicationId)?.deleted) throw new NotFoundError();
    const stored = getRegimen(context.db, medicationId);
    const kept =
      stored && opened ? keepUntouched(REGIMEN, { edited: draft, opened, stored }) : draft;
    return upsertLocal(context, REGIMENS, medicationId, regimenFields(kept));
  });
};

/** The stored medication's form decides whether there is an injection site to keep. */
export const logDose = (context: WriteContext, draft: DoseLogDraft): string => {
  const id = context.newId();
  context.db.transaction(() => {
    const { form } = requireMedication(context.db, draft.medicationId);
    refuse(validateDoseLog(draft, form));
    upsertLocal(context, DOSE_LOGS, id, doseLogFields(draft, form));
  });
  return id;
};

export const updateDoseLog = (
  context: WriteContext,
  id: string,
  draft: DoseLogDraft,
  opened?: DoseLogDraft,
): boolean =>
  context.db.transaction(() => {
    const stored = getDoseLog(context.db, id);
    if (!stored) throw new NotFoundError();
    const { form } = requireMedication(context.db, draft.medicationId);
    refuse(validateDoseLog(draft, form));
    const kind = doseLogOf(form);
    const kept = keepUntouched(kind, { edited: draft, opened: opened ?? stored, stored });
    return upsertLocal(context, DOSE_LOGS, id, kind.fields(kept));
  });

export const deleteDoseLog = (context: WriteContext, id: string): boolean =>
  context.db.transaction(() => deleteLocal(context, DOSE_LOGS, id));

const MEDICATION: DraftKind<MedicationDraft> = {
  spec: MEDICATIONS,
  parse: parseMedication,
  fields: medicationFields,
  validate: validateMedication,
};

const REGIMEN: DraftKind<RegimenDraft> = {
  spec: REGIMENS,
  parse: parseRegimen,
  fields: regimenFields,
  validate: validateRegimen,
};

const doseLogOf = (form: MedicationForm): DraftKind<DoseLogDraft> => ({
  spec: DOSE_LOGS,
  parse: parseDoseLog,
  // A zone that the draft no longer names must go.
  fields: (draft) => ({ injection_zone: null, ...doseLogFields(draft, form) }),
  validate: (draft) => validateDoseLog(draft, form),
});

const OF_MEDICATION = 'deleted = 0 AND medication_id = ?';

const IS_LAST_TAKEN = `medication_id = ? AND status = 'taken' AND taken_at =
  (SELECT MAX(taken_at) FROM dose_logs WHERE ${OF_MEDICATION} AND status = 'taken')`;

/**
 * Another device can have logged a dose before it heard that the medication was deleted. Its history
 * went with it, and nobody could find that one entry to delete it too. Had that device also edited the
 * medication, what it edited came back alone: never the colour, which no form changes.
 */
const OF_NO_DELETED_MEDICATION =
  'medication_id NOT IN (SELECT id FROM medications WHERE deleted = 1 OR color IS NULL)';

const newestFirst = (a: DoseLogEntry, b: DoseLogEntry): number =>
  compareTexts(sortKey(b), sortKey(a));

const sortKey = ({ takenAt, scheduledFor, id }: DoseLogEntry): string =>
  takenAt ?? scheduledFor ?? id;

const requireMedication = (db: Database, id: string): Medication => {
  const medication = getMedication(db, id);
  if (!medication) throw new NotFoundError();
  return medication;
};

const refuse = (errors: readonly ErrorKey[]): void => {
  if (errors.length > 0) throw new ValidationError(errors);
};
