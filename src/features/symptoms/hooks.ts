import { useReading, useServices, useSteadyNow } from '@/app/services';
import type { Mood } from './records';
import type { SymptomsService } from './service';
import { readMoodAt } from './store';

export const useSymptomsService = (): SymptomsService => useServices().symptoms;

export const useTodaysMood = (): Mood | null => {
  const service = useSymptomsService();
  return useReading(service, readMoodAt, useSteadyNow(service).toISOString());
};

export const useLogMood = (): ((mood: Mood) => void) => useSymptomsService().logMood;
