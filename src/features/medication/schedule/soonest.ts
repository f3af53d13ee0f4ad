import type { Database } from '@/data/database';
import { dayOffset } from '@/platform/time';
import type { DoseUnit, Medication, Regimen } from '../records';
import { listDoseLogsFrom, listMedications, listRegimens } from '../store';
import {
  type Countdown,
  countdown,
  type DoseCycle,
  doseCycle,
  logTarget,
  regimenWeek,
  soonestNextDose,
} from '.';
import { logsMatterFrom } from './answers';

export type NextDose = {
  readonly medicationId: string;
  readonly displayName: string;
  readonly at: string;
  readonly countdown: Countdown;
  /** The dose that a log made now answers: often an open one of today, not this next one. */
  readonly logScheduledFor: string | null;
  readonly doseAmount: number;
  readonly doseUnit: DoseUnit;
  readonly cycle: DoseCycle | null;
  /** Of the treatment, from 1. */
  readonly week: number | null;
  readonly day: 'today' | 'tomorrow' | 'later';
  /** Doses of the other medications whose time has passed without an entry. */
  readonly openElsewhere: readonly OpenDose[];
};

export type OpenDose = {
  readonly medicationId: string;
  readonly displayName: string;
  readonly scheduledFor: string;
};

/** The soonest dose over all active medications that have a schedule. */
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
  const next = soonestNextDose(regimens, now, logs);
  const regimen = regimens.find(({ medicationId }) => medicationId === next?.medicationId);
  const medication = active.get(next?.medicationId ?? '');
  if (!next || !regimen || !medication) return null;
  const { medicationId, at } = next;
  const targetOf = (each: Regimen) => logTarget(each, logs.get(each.medicationId) ?? [], now);
  const openElsewhere = regimens.flatMap((each): OpenDose[] => {
    const other = active.get(each.medicationId);
    const scheduledFor = each === regimen ? null : targetOf(each);
    if (!other || scheduledFor === null || new Date(scheduledFor) > now) return [];
    return [{ medicationId: other.id, displayName: nameOf(other), scheduledFor }];
  });
  return {
    medicationId,
    displayName: nameOf(medication),
    at,
    countdown: countdown(at, now),
    logScheduledFor: targetOf(regimen),
    doseAmount: medication.doseAmount,
    doseUnit: medication.doseUnit,
    cycle: doseCycle(regimen, at, now),
    week: regimenWeek(regimen, now),
    day: dayOf(dayOffset(new Date(at), now)),
    openElsewhere,
  };
};

const dayOf = (offset: number): NextDose['day'] => {
  if (offset <= 0) return 'today';
  return offset === 1 ? 'tomorrow' : 'later';
};
