import { useNow, useReading, useServices } from '@/app/services';
import { dayOf } from '@/platform/time';
import type { Mood } from './records';
import type { SymptomsService } from './service';
import { readMoodOn } from './store';

export const useSymptomsService = (): SymptomsService => useServices().symptoms;

export const useTodaysMood = (): Mood | null =>
  useReading(useSymptomsService(), readMoodOn, dayOf(useNow()));

export const useLogMood = (): ((mood: Mood) => void) => useSymptomsService().logMood;
