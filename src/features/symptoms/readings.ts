// What the feature's own screens read. Apart from `hooks.ts`, which home loads at the start.

import { useDeferredValue, useMemo, useState } from 'react';
import { useReading, useRevision, useServices } from '@/app/services';
import type { Database } from '@/data/database';
import {
  type DoseMarker,
  hasActiveInjectableMedication,
  readDoseMarkers,
} from '@/features/medication';
import { readSleepNights, useSleepService } from '@/features/sleep';
import { dayOf, startOfDay } from '@/platform/time';
import { useScreenFocused } from '@/ui';
import type { Entries } from './days';
import { useSymptomsService } from './hooks';
import type { Checkin, CustomSymptom } from './records';
import { getCheckin, listCheckinIds, listCheckinsByLocalDate, listCustomSymptoms } from './store';

/** Of all check-ins, the newest first. */
export const useCheckinIds = (): string[] => useWholeTable(listCheckinIds);

export const useCheckin = (id: string): Checkin | null =>
  useReading(useSymptomsService(), getCheckin, id);

/** Those stored under the days from one midnight up to another. */
export const useCheckinsBetween = (from: Date, to: Date): Checkin[] =>
  useReading(useSymptomsService(), listCheckinsByLocalDate, dayOf(from), dayOf(startOfDay(to, -1)));

export const useCustomSymptoms = (): CustomSymptom[] =>
  useReading(useSymptomsService(), listCustomSymptoms);

export const useShowsShotAnxiety = (): boolean =>
  useReading(useServices().medication, hasActiveInjectableMedication);

export const useDoseMarkers = (from: Date, to: Date): DoseMarker[] =>
  useReading(useServices().medication, readDoseMarkers, from.toISOString(), to.toISOString());

/** All that the calendar shows from one midnight up to another. */
export const useEntries = (from: Date, to: Date): Entries => ({
  checkins: useCheckinsBetween(from, to),
  doses: useDoseMarkers(from, to),
  // From the day before, for a night that ends at the very first midnight.
  nights: useReading(
    useSleepService(),
    readSleepNights,
    startOfDay(from, -1).toISOString(),
    to.toISOString(),
  ),
});

/** Reads again only once its screen is in front and drawn: no save waits for years of entries. */
const useWholeTable = <Result>(read: (db: Database) => Result): Result => {
  const service = useSymptomsService();
  const latest = useRevision(service);
  const [wanted, setWanted] = useState(latest);
  if (useScreenFocused() && wanted !== latest) setWanted(latest);
  const revision = useDeferredValue(wanted);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the revision stands for the table
  return useMemo(() => read(service.db), [read, service, revision]);
};
