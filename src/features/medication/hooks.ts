import { useCallback, useEffect, useMemo } from 'react';
import { useStore } from 'zustand';
import { useReading, useServices, useSteadyNow } from '@/app/services';
import type { Database } from '@/data/database';
import { useLanguage } from '@/i18n';
import { type DayKey, dateOfKey, dayOf, startOfDay } from '@/platform/time';
import { type CatalogStatus, displayName, type MedicationCatalog } from './catalog';
import { findMedication } from './early-medications';
import type { DoseLogEntry, Medication, Regimen } from './records';
import { canReplace } from './same-medication';
import { readScheduleWeek, readTakenDoses } from './schedule/read-model';
import { findNextDose, findTodaysIntakes, type Intake, type NextDose } from './schedule/soonest';
import type { MedicationService } from './service';
import {
  getDoseLog,
  getMedication,
  getRegimen,
  isDoseChangedSince,
  listDoseLogs,
  listDoseLogsByMedication,
  listMedications,
  listRegimens,
} from './store';

export const useMedicationService = (): MedicationService => useServices().medication;

export const useCatalog = (): MedicationCatalog =>
  useStore(useMedicationService().store, (state) => state.catalog);

/** Looks for a newer catalog once, when the screen opens. */
export const useCatalogRefresh = (): CatalogStatus => {
  const service = useMedicationService();
  useEffect(() => {
    service.refreshCatalog().catch(() => {});
  }, [service]);
  return useStore(service.store, (state) => state.catalogStatus);
};

/** Gives the name under which the person knows a medication. */
export const useDisplayName = (): ((medication: Medication) => string) => {
  const catalog = useCatalog();
  const language = useLanguage();
  return useCallback(
    (medication) => displayName(medication, catalog, language),
    [catalog, language],
  );
};

/** Null when the medication is gone. */
export const useMedication = (id: string): Medication | null =>
  useReading(useMedicationService(), findMedication, id);

/** It knows whether the medication is archived: no dose is due then. */
export const useRegimen = (medicationId: string): Regimen | null =>
  useReading(useMedicationService(), readRegimen, medicationId);

/** Whether the medication's own dose was changed after one was taken. */
export const useIsDoseChangedSince = (medicationId: string, takenAt: string): boolean =>
  useReading(useMedicationService(), isDoseChangedSince, medicationId, takenAt);

export const useDoseLog = (id: string | undefined): DoseLogEntry | null =>
  useReading(useMedicationService(), readDoseLog, id);

/** Newest first; of all medications when none is named. */
export const useDoseLogs = (medicationId?: string): DoseLogEntry[] =>
  useReading(useMedicationService(), listDoseLogs, medicationId);

export const useDoseLogsByMedication = (): ReadonlyMap<string, DoseLogEntry[]> =>
  useReading(useMedicationService(), listDoseLogsByMedication);

/** Active ones first. */
export const useMedications = (): Medication[] =>
  useReading(useMedicationService(), listMedications);

/** Those in whose place it can come. Once, since typed names are compared with the whole catalog. */
export const useInterchangeable = (medication: Medication): Medication[] => {
  const catalog = useCatalog();
  const medications = useMedications();
  return useMemo(
    () => medications.filter((each) => canReplace(medication, each, catalog)),
    [medication, medications, catalog],
  );
};

export const useRegimens = (): Regimen[] => useReading(useMedicationService(), listRegimens);

/** The active ones that have a schedule. */
export const useScheduledMedications = (): Medication[] => {
  const scheduled = new Set(useRegimens().map(({ medicationId }) => medicationId));
  return useMedications().filter(({ id, active }) => active && scheduled.has(id));
};

/** The dose to think of, of all active medications; null when none has a schedule. */
export const useNextDose = (): NextDose | null => useFound(findNextDose);

/** The week of the treatment, from 1; null before it, and when it differs between medications. */
export const useScheduleWeek = (): number | null => useFound(readScheduleWeek);

/** Of each medication the latest dose taken today, the latest of all first, else the one that was not. */
export const useTodaysIntakes = (): Intake[] => useFound(findTodaysIntakes);

/** The days on which a dose was taken, by the dose logs: what was deleted or corrected is none. */
export const useDoseDays = (first: DayKey, last: DayKey): DayKey[] => {
  const [from, to] = [startOfDay(dateOfKey(first)), startOfDay(dateOfKey(last), 1)];
  return useReading(useMedicationService(), readDoseDays, from.toISOString(), to.toISOString());
};

const readDoseDays = (db: Database, from: string, to: string): DayKey[] =>
  readTakenDoses(db, from, to).map(({ at }) => dayOf(new Date(at)));

const useFound = <Found>(
  find: (db: Database, now: Date, nameOf: (medication: Medication) => string) => Found,
): Found => {
  const { db } = useMedicationService();
  const nameOf = useDisplayName();
  const now = useMedicationNow();
  return useMemo(() => find(db, now, nameOf), [find, db, now, nameOf]);
};

export const useMedicationNow = (): Date => useSteadyNow(useMedicationService());

/** The medication that screens put first. */
export const usePrimaryMedicationId = (): string | null => {
  const next = useNextDose();
  const first = useMedications()[0];
  return next?.medicationId ?? (first?.active ? first.id : null);
};

const readRegimen = (db: Database, medicationId: string): Regimen | null => {
  const regimen = getRegimen(db, medicationId);
  return regimen && { ...regimen, isArchived: !getMedication(db, medicationId)?.active };
};

const readDoseLog = (db: Database, id: string | undefined): DoseLogEntry | null =>
  id === undefined ? null : getDoseLog(db, id);
