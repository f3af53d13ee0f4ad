import { useState } from 'react';
import { useStore } from 'zustand';
import type { Revised } from '@/data/writer';
import type { ObservableStore } from '@/platform/observable';
import type { InsightTrends } from './facts';

export type ChartInsight = { source: 'ai'; text: string } | { source: 'none' };

/** What the chart needs of the hint service. */
export type InsightSource = {
  readonly store: Pick<ObservableStore<Revised>, 'getState' | 'getInitialState' | 'subscribe'>;
  aiAllowed: () => boolean;
  /** The stored insight, while it stands for that data. */
  chartInsight: (refreshKey: string) => ChartInsight | null;
  /** Never rejects. It stores any answer but "unavailable", and moves the revision. */
  askChartInsight: (
    facts: InsightTrends,
    refreshKey: string,
  ) => Promise<ChartInsight | { source: 'unavailable' }>;
};

export type ChartInsightState = { ask: () => void } & (
  | { state: 'off' | 'asking' }
  | { state: 'shown'; insight: ChartInsight }
  | { state: 'ready'; failed: boolean }
);

/** Nothing is sent before `ask`. */
export const useChartInsight = (
  hints: InsightSource,
  isSignedIn: boolean,
  facts: InsightTrends,
  refreshKey: string,
): ChartInsightState => {
  const [request, setRequest] = useState<'none' | 'running' | 'failed'>('none');
  useStore(hints.store, (state) => state.revision);
  const ask = async () => {
    setRequest('running');
    const { source } = await hints.askChartInsight(facts, refreshKey);
    setRequest(source === 'unavailable' ? 'failed' : 'none');
  };
  if (!isSignedIn || !hints.aiAllowed()) return { state: 'off', ask };
  const insight = hints.chartInsight(refreshKey);
  if (insight) return { state: 'shown', insight, ask };
  if (request === 'running') return { state: 'asking', ask };
  return { state: 'ready', failed: request === 'failed', ask };
};
