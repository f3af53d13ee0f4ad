import { useCallback, useEffect, useMemo } from 'react';
import { useStore } from 'zustand';
import { useNow, useServices } from '@/app/services';
import type { Database } from '@/data/database';
import { useLanguage } from '@/i18n';
import { deviceTimeZone } from '@/platform/time-zone';
import { type CatalogStatus, displayName, type MedicationCatalog } from './catalog';
import type { DoseLogEntry, Medication, Regimen } from './records';
import { findNextDose, type NextDose } from './schedule/soonest';
import type { MedicationService } from './service';
import {
  getDoseLog,
  getMedication,
  getRegimen,
  listDoseLogs,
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
export const useMedication = (id: string): Medication | null => useRecord(getMedication, id);

export const useRegimen = (medicationId: string): Regimen | null =>
  useRecord(getRegimen, medicationId);

export const useDoseLog = (id: string | undefined): DoseLogEntry | null =>
  useRecord(readDoseLog, id);

/** Newest first; of all medications when none is named. */
export const useDoseLogs = (medicationId?: string): DoseLogEntry[] =>
  useRecord(listDoseLogs, medicationId);

/** Active ones first. */
export const useMedications = (): Medication[] => useRecord(listMedications, undefined);

export const useRegimens = (): Regimen[] => useRecord(listRegimens, undefined);

/** The soonest dose of all active medications; null when none has a schedule. */
export const useNextDose = (): NextDose | null => {
  const { db } = useMedicationService();
  const nameOf = useDisplayName();
  const revision = useRevision();
  const minute = minuteOf(useNow());
  const { clock } = useServices();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the revision and the minute ask to read again
  return useMemo(() => findNextDose(db, clock(), nameOf), [db, clock, nameOf, revision, minute]);
};

/**
 * The time now, which stays the same until the next minute or the next change: what is computed from
 * it is not computed again with every draw.
 */
export const useSteadyNow = (): Date => {
  const now = useNow();
  const revision = useRevision();
  const minute = minuteOf(now);
  // biome-ignore lint/correctness/useExhaustiveDependencies: see above
  return useMemo(() => now, [minute, revision]);
};

/** The medication that screens put first. */
export const usePrimaryMedicationId = (): string | null => {
  const next = useNextDose();
  const first = useMedications()[0];
  return next?.medicationId ?? (first?.active ? first.id : null);
};

/**
 * What is shown of a time stands still within a minute, whatever else draws the screen again. Only
 * another time zone of the phone changes it at once: "tomorrow" can be today there.
 */
const minuteOf = (now: Date): string => `${Math.floor(now.getTime() / 60_000)} ${deviceTimeZone()}`;

const useRevision = (): number => useStore(useMedicationService().store, (state) => state.revision);

/** The same revision gives the same result, so that lists do not seem to change with every draw. */
const useRecord = <Argument, Result>(
  read: (db: Database, argument: Argument) => Result,
  argument: Argument,
): Result => {
  const { db } = useMedicationService();
  const revision = useRevision();
  return readOnce(db, revision, read, argument);
};

type Readings = { revision: number; results: Map<unknown, Map<unknown, unknown>> };

/** Of the latest revision alone: one copy of the history serves all screens that show it. */
const latestReadings = new WeakMap<Database, Readings>();

const readOnce = <Argument, Result>(
  db: Database,
  revision: number,
  read: (db: Database, argument: Argument) => Result,
  argument: Argument,
): Result => {
  let readings = latestReadings.get(db);
  if (readings?.revision !== revision) {
    readings = { revision, results: new Map() };
    latestReadings.set(db, readings);
  }
  const results = readings.results.get(read) ?? new Map<unknown, unknown>();
  readings.results.set(read, results);
  if (!results.has(argument)) results.set(argument, read(db, argument));
  return results.get(argument) as Result;
};

const readDoseLog = (db: Database, id: string | undefined): DoseLogEntry | null =>
  id === undefined ? null : getDoseLog(db, id);
