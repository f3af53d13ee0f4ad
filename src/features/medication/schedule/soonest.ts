import type { Database } from '@/data/database';
import { dayOf, dayOffset, isStillToCome, startOfDay } from '@/platform/time';
import type {
  DoseLogEntry,
  DoseStatus,
  DoseUnit,
  Medication,
  MedicationForm,
  Regimen,
} from '../records';
import {
  getMedication,
  getRegimen,
  listDoseLogsFrom,
  listDoseLogsNear,
  listMedications,
  listRegimens,
  readComingAmount,
} from '../store';
import {
  type Countdown,
  type CurrentDoses,
  countdown,
  currentDoses,
  type DoseCycle,
  doseCycle,
  isAnswered,
  isFresh,
  logTarget,
  recentIntake,
  regimenWeek,
  soonestNextDose,
} from '.';
import { logsMatterFrom } from './answers';

export type NextDose = {
  readonly medicationId: string;
  readonly displayName: string;
  /** An open dose stays here for some hours, until it is logged. */
  readonly at: string;
  readonly stillOpen: CurrentDoses['stillOpen'];
  readonly countdown: Countdown;
  /** The dose that a log made now answers; null for an extra one. */
  readonly logScheduledFor: string | null;
  /** Whether that one is still to be logged. */
  readonly isLogWanted: boolean;
  /** Null when it is not known. */
  readonly doseAmount: number | null;
  readonly doseUnit: DoseUnit;
  readonly cycle: DoseCycle | null;
  /** Of the treatment, from 1. */
  readonly week: number | null;
  readonly day: 'today' | 'tomorrow' | 'other';
  /** Doses of the other medications whose time has passed without an entry. */
  readonly openElsewhere: readonly OpenDose[];
};

export type OpenDose = {
  readonly medicationId: string;
  readonly displayName: string;
  readonly scheduledFor: string;
};

export type Intake = {
  readonly medicationId: string;
  readonly displayName: string;
  readonly form: MedicationForm;
  readonly status: DoseStatus;
  /** When it was taken, or was due. */
  readonly at: string;
};

/** The dose to think of, over all active medications that have a schedule. */
export const findNextDose = (
  db: Database,
  now: Date,
  nameOf: (medication: Medication) => string,
): NextDose | null => {
  const active = new Map(
    listMedications(db).flatMap((each) => (each.active ? [[each.id, each] as const] : [])),
  );
  const regimens = listRegimens(db).filter(({ medicationId }) => active.has(medicationId));
  const logs = new Map(
    regimens.map((regimen) => {
      const { medicationId } = regimen;
      return [medicationId, listDoseLogsFrom(db, medicationId, logsMatterFrom(regimen, now))];
    }),
  );
  const logsOf = ({ medicationId }: Regimen) => logs.get(medicationId) ?? [];
  const targetOf = (each: Regimen) => logTarget(each, logsOf(each), now);
  const current = regimens.map((each) => currentDoses(each, logsOf(each), now));
  // Tomorrow's tablet must not hide tonight's injection.
  const [fresh] = current.flatMap(({ at }) => (at && isFresh(at, now) ? at : [])).sort();
  const soonest = soonestNextDose(regimens, now, logs)?.medicationId;
  const index = fresh
    ? current.findIndex(({ at }) => at === fresh)
    : regimens.findIndex(({ medicationId }) => medicationId === soonest);
  const regimen = regimens[index];
  const { at, stillOpen = null } = current[index] ?? {};
  const medication = active.get(regimen?.medicationId ?? '');
  if (!regimen || !medication || !at) return null;
  const logScheduledFor = targetOf(regimen);
  const openElsewhere = regimens.flatMap((each): OpenDose[] => {
    const other = active.get(each.medicationId);
    const scheduledFor = each === regimen ? null : targetOf(each);
    if (!other || scheduledFor === null || new Date(scheduledFor) > now) return [];
    return [{ medicationId: other.id, displayName: nameOf(other), scheduledFor }];
  });
  return {
    medicationId: medication.id,
    displayName: nameOf(medication),
    at,
    stillOpen,
    countdown: countdown(at, now),
    logScheduledFor,
    isLogWanted:
      logScheduledFor !== null && !isAnswered(regimen, logsOf(regimen), logScheduledFor, now),
    doseAmount: readComingAmount(db, medication),
    doseUnit: medication.doseUnit,
    cycle: doseCycle(regimen, at, now),
    week: regimenWeek(regimen, now),
    day: DAY_NAMES[dayOffset(new Date(at), now)] ?? 'other',
    openElsewhere,
  };
};

/**
 * The latest dose of today of each medication that was taken, else the one that was not: whoever meant
 * to take it later must not believe that it was.
 */
export const findTodaysIntakes = (
  db: Database,
  now: Date,
  nameOf: (medication: Medication) => string,
): Intake[] => {
  const [start, end] = [startOfDay(now), startOfDay(now, 1)];
  const near = listDoseLogsNear(db, +start, +end);
  const isToday = (at: string | null) => at !== null && dayOf(new Date(at)) === dayOf(now);
  const isTakenToday = ({ status, takenAt }: DoseLogEntry) =>
    status === 'taken' &&
    takenAt !== null &&
    isToday(takenAt) &&
    // By a clock that was ahead, or stored for tonight when last evening was meant.
    !isStillToCome(takenAt, now);
  const ids = new Set([...near.filter(isTakenToday), ...near].map((log) => log.medicationId));
  return [...ids].flatMap((medicationId): Intake[] => {
    const medication = getMedication(db, medicationId);
    const own = near.filter((log) => log.medicationId === medicationId);
    // Last evening's injection can have been today's.
    const isLeftOut = medication?.active && own.every(({ status }) => status !== 'taken');
    const isShown = isLeftOut
      ? ({ scheduledFor }: DoseLogEntry) => isToday(scheduledFor)
      : isTakenToday;
    const [last, another] = own.filter(isShown);
    if (!medication || !last) return [];
    const { status, scheduledFor, takenAt } = last;
    const isYesterdays = scheduledFor !== null && dayOffset(new Date(scheduledFor), now) === -1;
    // Beside another one of today, it would read as if none had been taken today.
    const isDueAgain = isYesterdays && !another && isTodaysToTake(db, medication, now);
    const at = isDueAgain ? scheduledFor : (takenAt ?? scheduledFor);
    const { form } = medication;
    return at === null ? [] : [{ medicationId, displayName: nameOf(medication), form, status, at }];
  });
};

/**
 * Last evening's dose, taken this morning, must not read as today's while that is to be taken. Unless
 * it would follow too closely: then nobody may overlook when the other one was taken.
 */
const isTodaysToTake = (db: Database, { id, active }: Medication, now: Date): boolean => {
  const regimen = active ? getRegimen(db, id) : null;
  if (!regimen) return false;
  const logs = listDoseLogsFrom(db, id, logsMatterFrom(regimen, now));
  const { at, stillOpen } = currentDoses(regimen, logs, now);
  const due = stillOpen ?? at;
  if (due === null || dayOf(new Date(due)) !== dayOf(now)) return false;
  return !recentIntake(regimen, logs, new Date(Math.max(Date.parse(due), now.getTime())));
};

const DAY_NAMES: { readonly [offset: number]: NextDose['day'] } = { 0: 'today', 1: 'tomorrow' };
