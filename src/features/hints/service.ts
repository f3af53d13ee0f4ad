import type { Revised } from '@/data/writer';
import { createObservableStore, type ObservableStore } from '@/platform/observable';
import { realTimers, type Timers, within } from '@/platform/time';
import { HINT_TIMEOUT_MS } from './api';
import type { Asking } from './asking';
import { createDailyHints, type DailyHints } from './daily';
import { type ChartInsights, createChartInsights } from './insight';

export type HintService = DailyHints &
  ChartInsights & {
    readonly store: ObservableStore<Revised>;
    /** The server has a model, and the person is signed in and has agreed. */
    aiAllowed: () => boolean;
  };

type Options = Pick<Asking, 'db' | 'clock' | 'api' | 'consent' | 'language' | 'readFacts'> & {
  timers?: Timers;
  timeoutMs?: number;
};

export const createHintService = (options: Options): HintService => {
  const { consent, timers = realTimers, timeoutMs = HINT_TIMEOUT_MS } = options;
  const store = createObservableStore<Revised>({ revision: 0 });
  const asking: Asking = {
    ...options,
    aiAllowed: () => consent.isOffered() && consent.isAllowed(),
    changed: () => store.setState(({ revision }) => ({ revision: revision + 1 })),
    send: async (stands, request) => {
      if (!stands()) return { kind: 'dropped' };
      // This timer is set before the HTTP client's, which is as long: a slow server is not "offline".
      const answer = await within(request, timeoutMs, timers).catch(() => null);
      if (!stands()) return { kind: 'dropped' };
      if (answer?.kind === 'consent_required') consent.refused();
      return answer ?? { kind: 'timeout' };
    },
  };
  const operations = { ...createDailyHints(asking), ...createChartInsights(asking) };
  // After their own listeners, which drop what was kept.
  consent.onChange(asking.changed);
  return { ...operations, store, aiAllowed: asking.aiAllowed };
};
