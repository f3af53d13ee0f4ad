import { skipToken, useQuery } from '@tanstack/react-query';
import { useLanguage } from '@/i18n';
import { HOUR_MS } from '@/platform/time';
import { useProgramProgress, useWorkoutService } from '../hooks';
import { isFinished } from './progress';
import { scheduleDay } from './records';

/** For what the server rarely changes. */
export const KEPT_AN_HOUR = { staleTime: HOUR_MS, gcTime: HOUR_MS } as const;

export const usePrograms = () => {
  const workouts = useWorkoutService();
  const language = useLanguage();
  return useQuery({
    queryKey: ['workouts', 'programs', language],
    queryFn: () => workouts.programs(language),
    ...KEPT_AN_HOUR,
  });
};

export const useQuickSessions = () => {
  const workouts = useWorkoutService();
  const language = useLanguage();
  return useQuery({
    queryKey: ['workouts', 'quick', language],
    queryFn: () => workouts.quickSessions(language),
    ...KEPT_AN_HOUR,
  });
};

/** Null outside a program. Until its detail has come, it counts as neither finished nor resting. */
export const useCurrentProgram = () => {
  const workouts = useWorkoutService();
  const language = useLanguage();
  const progress = useProgramProgress();
  const { data: detail = null } = useQuery({
    queryKey: ['workouts', 'program', progress?.id, language],
    queryFn: progress ? () => workouts.program(progress.id, language) : skipToken,
    ...KEPT_AN_HOUR,
  });
  if (!progress) return null;
  const finished = detail !== null && isFinished(progress, detail);
  return {
    progress,
    detail,
    finished,
    day: detail && !finished ? scheduleDay(detail, progress.day) : null,
    source: { kind: 'program', programId: progress.id, day: progress.day } as const,
  };
};

export type CurrentProgram = NonNullable<ReturnType<typeof useCurrentProgram>>;
