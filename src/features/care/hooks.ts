import type { CareMood } from '@native/gelto-core-rn';
import { useMemo } from 'react';
import { useNow, useRevision, useServices } from '@/app/services';
import { MINUTE_MS } from '@/platform/time';
import type { CareService } from './service';

export const MOOD_REFRESH_MS = 15 * MINUTE_MS;

export const useCareMood = (care: CareService): CareMood => {
  const period = Math.floor(useNow().getTime() / MOOD_REFRESH_MS);
  const revision = useRevision(care);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the mood is read from the time and the table
  return useMemo(() => care.mood(), [care, period, revision]);
};

export const useCompanionMood = (): CareMood => useCareMood(useServices().care);

export const useLocalHour = (): number => useNow().getHours();
