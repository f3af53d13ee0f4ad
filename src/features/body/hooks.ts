import { useEffect, useMemo, useState } from 'react';
import { useReading, useRevision, useServices } from '@/app/services';
import { sameValue } from '@/data/sync';
import { type HealthImportState, readHealthImport } from './health/switch';
import type { BodySeed } from './params';
import type {
  BodyMeasurement,
  BodySettings,
  ScaleReading,
  ScanSession,
  WeightEntry,
} from './records';
import { type CompositionReading, scaleEstimates } from './scale/estimates';
import type { BodyService } from './service';
import {
  getLatestWeightEntry,
  listMeasurements,
  listScaleReadings,
  listScanSessions,
  listWeightEntries,
  readBodySettings,
} from './store';

export const useBodyService = (): BodyService => useServices().body;

export const useBodySettings = (): BodySettings => useReading(useBodyService(), readBodySettings);

export const useLatestWeight = (): WeightEntry | null =>
  useReading(useBodyService(), getLatestWeightEntry);

/** Newest first, like the measurements and the scans. */
export const useWeightEntries = (): WeightEntry[] =>
  useReading(useBodyService(), listWeightEntries);

export const useMeasurements = (): BodyMeasurement[] =>
  useReading(useBodyService(), listMeasurements);

export const useScanSessions = (): ScanSession[] => useReading(useBodyService(), listScanSessions);

/** Oldest first. */
export const useScaleReadings = (): ScaleReading[] =>
  useReading(useBodyService(), listScaleReadings);

/** Read at each drawing: an import that finds nothing moves its time, but not the revision. */
export const useHealthImport = (): HealthImportState => {
  const service = useBodyService();
  useRevision(service);
  return readHealthImport(service.db);
};

export const useRememberedScale = (): string | null => {
  const service = useBodyService();
  useRevision(service);
  return service.rememberedScale();
};

/** The parameters that the phone holds; it looks for newer ones once, when the screen opens. */
export const useBodySeed = (): BodySeed | null => {
  const service = useBodyService();
  const [seed, setSeed] = useState(service.releasedSeed);
  useEffect(() => {
    let isOpen = true;
    void service.refreshSeed(!service.releasedSeed()?.bia).then(() => {
      const read = service.releasedSeed();
      // The same document again must not have every estimate computed again.
      if (isOpen) setSeed((held) => (sameValue(held, read) ? held : read));
    });
    return () => {
      isOpen = false;
    };
  }, [service]);
  return seed;
};

/** The stored readings, and then what the smart scale's impedances give with these parameters. */
export const useCompositionReadings = (seed: BodySeed | null): CompositionReading[] => {
  const readings = useScaleReadings();
  const entries = useWeightEntries();
  const { heightCm, sex } = useBodySettings();
  return useMemo(
    () => [...readings, ...scaleEstimates(readings, entries, heightCm, sex, seed?.bia ?? null)],
    [readings, entries, heightCm, sex, seed],
  );
};
