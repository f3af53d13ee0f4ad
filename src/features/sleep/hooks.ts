/*
 * Connects React components to the sleep service. Nights are read from the database by reader
 * functions handed to `useReading`, while the import switch and availability come from the
 * service's store.
 */
import { useEffect } from 'react';
import { useStore } from 'zustand';
import { useNow, useReading, useServices } from '@/app/services';
import type { Database } from '@/data/database';
import { dayOf } from '@/platform/time';
import { readMinutesSlept, readNightToRepeat, readSleepList, type SleepListItem } from './nights';
import type { SleepEntry } from './records';
import type { SleepService, SleepState } from './service';
import { getSleepEntry } from './store';

export const useSleepService = (): SleepService => useServices().sleep;

export const useSleepState = (): SleepState => useStore(useSleepService().store);

export const useSleepEntry = (id: string | undefined): SleepEntry | null =>
  useReading(useSleepService(), readEntry, id);

export const useSleepList = (limit = 60): SleepListItem[] =>
  useReading(useSleepService(), readSleepList, limit);

/**
 * Undefined as long as there is no sleep at all.
 */
export const useNightToRepeat = (): SleepListItem | undefined =>
  useReading(useSleepService(), readNightToRepeat);

/** Null when no night ended today. */
export const useLastNightMinutes = (): number | null =>
  useReading(useSleepService(), readMinutesSlept, dayOf(useNow()));

export const useHealthImport = () => {
  const service = useSleepService();
  const { availability, importEnabled } = useSleepState();
  useEffect(() => {
    // A phone without a health source is not asked. Elsewhere the answer arrives through the
    // store, so the promise is left alone.
    if (service.sourceKind) void service.checkAvailability();
  }, [service]);
  // Unknown counts as available, so the import is offered until the check says otherwise.
  return {
    available:
      service.sourceKind !== null && (availability === 'available' || availability === 'unknown'),
    enabled: importEnabled,
    // The outcome shows in the state, as a notice or as the switch, so callers have nothing to
    // await.
    connect: () => void service.connect(),
    disconnect: service.disconnect,
  };
};

/**
 * Stands outside the hook so that each render passes the same function. Without an id, as for a
 * new entry, it gives null and does not query.
 */
const readEntry = (db: Database, id: string | undefined): SleepEntry | null =>
  id === undefined ? null : getSleepEntry(db, id);
