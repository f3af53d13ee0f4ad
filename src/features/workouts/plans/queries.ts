import { queryOptions, useMutation, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { useNow, useServices } from '@/app/services';
import { useLanguage } from '@/i18n';
import { wakeSound } from '@/platform/feedback';
import { dayOf, HOUR_MS, MINUTE_MS } from '@/platform/time';
import { useLatestAnswer } from '@/ui';
import type { SessionSource } from '@/ui/navigation';
import { useCoachState, useWorkoutService, useWorkoutSettings } from '../hooks';
import { appendExercises } from './edits';
import { type CoachKey, planQueryKey } from './keys';
import {
  DEFAULT_PLAN_OPTIONS,
  type PlanOptions,
  type SessionPlanResult,
  takesAdded,
} from './request';

export const PLAN_FRESH_MS = 10 * MINUTE_MS;

export const useCoachKey = (): CoachKey => {
  const { isAllowed, sharing } = useCoachState();
  return { on: isAllowed, ...sharing };
};

/** Gives the query of a plan as things stand now. */
export const usePlanQuery = () => {
  const workouts = useWorkoutService();
  const circumstances = {
    language: useLanguage(),
    settings: useWorkoutSettings(),
    day: dayOf(useNow()),
    coach: useCoachKey(),
  };
  return (source: SessionSource, options: PlanOptions) =>
    queryOptions({
      queryKey: planQueryKey(source, options, circumstances),
      queryFn: async () => {
        const planned = workouts.sessionPlan(source, options, circumstances.language);
        const [result] = await Promise.all([planned, loadPlayer()]);
        return result;
      },
      staleTime: PLAN_FRESH_MS,
      // A plan seen at home is still there in a gym without a signal.
      gcTime: 24 * HOUR_MS,
      retry: false,
    });
};

/** The plan that is there stays, and can be started, until the one that answers a wish has come. */
export const useAnotherPlan = <Wish extends Partial<PlanOptions>>(onCome: (wish: Wish) => void) => {
  const cache = useQueryClient();
  const planQuery = usePlanQuery();
  const { mutate, reset, variables, isPending, isError } = useMutation({
    mutationFn: ({ query }: { query: ReturnType<typeof planQuery>; wish: Wish }) =>
      cache.fetchQuery(query),
  });
  return {
    ask: (source: SessionSource, options: PlanOptions, wish: Wish) => {
      const query = planQuery(source, { ...options, ...wish });
      mutate({ query, wish }, { onSuccess: () => onCome(wish) });
    },
    forget: reset,
    /** Null when nothing is waited for. */
    pending: isPending ? variables.wish : null,
    isError,
  };
};

/** Of all starters together: a card and a chip may both be waiting. */
let newestStart: unknown;

/** A token tells the caller's buttons apart. `onStarted` opens the player. */
export const useSessionStarter = (onStarted: () => void) => {
  const { workouts, clock } = useServices();
  const cache = useQueryClient();
  const planQuery = usePlanQuery();
  const ask = useLatestAnswer({ untilCovered: true });
  const [running, setRunning] = useState<{ token: string } | null>(null);
  const [failed, setFailed] = useState<string | null>(null);

  const start = (
    token: string,
    source: SessionSource,
    title: string | null,
    options = DEFAULT_PLAN_OPTIONS,
  ) => {
    const run = { token };
    const query = planQuery(source, options);
    const begin = ({ plan }: SessionPlanResult) => {
      if (newestStart !== run) return;
      const added = takesAdded(source) ? workouts.addedToday(clock()) : [];
      workouts.start(appendExercises(plan, added), { title, source, music: workouts.musicOn() });
      onStarted();
    };
    newestStart = run;
    setFailed(null);
    // The plan that is shown is the one that starts, however long ago it came.
    const known = cache.getQueryData(query.queryKey);
    if (known) return begin(known);
    // The player may open too late for it.
    if (workouts.playerPrefs().sound) wakeSound();
    setRunning(run);
    const fetched = cache
      .fetchQuery(query)
      .finally(() => setRunning((current) => (current === run ? null : current)));
    ask(fetched, begin, () => setFailed(token));
  };

  return { start, busy: running?.token ?? null, failed };
};

/** A plan that is shown can be run without a signal: at a first visit nothing else keeps these. */
const loadPlayer = () =>
  Promise.allSettled([
    import('../screens/WorkoutPlayerScreen'),
    import('../screens/WorkoutSummaryScreen'),
  ]);
