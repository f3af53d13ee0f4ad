import { useMemo } from 'react';
import { useRevision, useServices, useSteadyNow } from '@/app/services';
import { readIsSinceHandover } from '@/data/account';
import { refreshKeyOf } from '@/features/hints';
import { useBodySeed, useBodySettings, useCompositionReadings, useWeightEntries } from '../hooks';
import type { BodySettings, ScaleMetric } from '../records';
import { effectiveStartKg, type TimedValue, weighInsOf, weightTrendOf } from '../weights/chart';
import { type InsightTrends, insightTrends } from './facts';
import { type OverlayDay, readOverlayDays } from './overlay';
import {
  fitTrend,
  type GoalProjection,
  inLastDays,
  projectToGoal,
  stillAhead,
  WINDOW_DAYS,
} from './projection';

/** The series are those of the last `WINDOW_DAYS`, oldest first. */
export type TrajectoryData = {
  now: number;
  settings: BodySettings;
  weighIns: TimedValue[];
  trend: TimedValue[];
  projection: GoalProjection;
  /** Lean mass stands in for somebody whose scale tells no muscle. */
  massMetric: 'muscle_kg' | 'lean_kg';
  mass: TimedValue[];
  fat: TimedValue[];
  overlay: OverlayDay[];
  trends: InsightTrends;
  refreshKey: string;
};

export const useTrajectory = (instant: Date): TrajectoryData => {
  const { db } = useServices().body;
  const settings = useBodySettings();
  const entries = useWeightEntries();
  const readings = useCompositionReadings(useBodySeed());
  const overlay = useOverlayDays();
  const allWeighIns = useMemo(() => weighInsOf(entries), [entries]);
  const wholeTrend = useMemo(() => weightTrendOf(entries) ?? [], [entries]);

  const now = instant.getTime();
  const recent = (points: readonly TimedValue[]) => inLastDays(points, now, WINDOW_DAYS);
  const seriesOf = (wanted: ScaleMetric) =>
    recent(
      readings
        .filter(({ metric }) => metric === wanted)
        .map(({ id, measuredAt, value }) => ({ key: id, t: Date.parse(measuredAt), value })),
    );
  const massMetric = seriesOf('muscle_kg').length > 0 ? 'muscle_kg' : 'lean_kg';
  const mass = seriesOf(massMetric);
  const fat = seriesOf('body_fat_pct');
  const isOwn = readIsSinceHandover(db);
  const own = (points: TimedValue[]) => points.filter(({ t }) => isOwn(t));
  const fit = fitTrend(allWeighIns, wholeTrend, now);
  const startKg = effectiveStartKg(settings, entries);
  return {
    now,
    settings,
    weighIns: recent(allWeighIns),
    trend: recent(wholeTrend),
    projection: stillAhead(projectToGoal(fit, settings.goalWeightKg, startKg), now),
    massMetric,
    mass,
    fat,
    overlay,
    trends: insightTrends({ now, trend: wholeTrend, mass: own(mass), fat: own(fat), overlay }),
    refreshKey: refreshKeyOf(entries[0]?.localDate ?? null),
  };
};

const useOverlayDays = (): OverlayDay[] => {
  const { medication, nutrition, hydration, symptoms } = useServices();
  const now = useSteadyNow(medication);
  const revisions = useRevision(nutrition) + useRevision(hydration) + useRevision(symptoms);
  // biome-ignore lint/correctness/useExhaustiveDependencies: read again when any of them moves
  return useMemo(() => readOverlayDays(medication.db, now), [medication, now, revisions]);
};
