/*
 * Draws the weight chart of the hub for a chosen range, with an optional goal line. Weigh-ins and
 * trend are worked out from all entries and then cut to the same window, which ends now. How many
 * weigh-ins remain in that window decides what appears: the empty message, the summary alone, or
 * the plot with its summary and legend.
 */
import { useMemo, useState } from 'react';
import { useNow } from '@/app/services';
import { Card, ChartEmpty, LinePlot, Segmented, SwitchRow, withAlpha } from '@/ui';
import { useChartColors } from '../components/colors';
import { Caption, Heading } from '../components/texts';
import { useBodySettings, useWeightEntries } from '../hooks';
import { useBodyTexts } from '../useBodyTexts';
import {
  along,
  CHART_RANGES,
  type ChartRange,
  inWindow,
  rangeStart,
  weighInsOf,
  weightTrendOf,
} from '../weights/chart';
import { WeightSummary } from '../weights/WeightSummary';

export const WeightChart = () => {
  const { t, weight } = useBodyTexts();
  const color = useChartColors().weight;
  const entries = useWeightEntries();
  const { goalWeightKg } = useBodySettings();
  const [range, setRange] = useState<ChartRange>('d30');
  // Starts hidden and is not stored. The switch is only drawn when there is a goal; without one
  // the plot gets null whatever this holds.
  const [showsGoal, setShowsGoal] = useState(false);
  // Depends on the entries alone, so a new time or range only cuts the result again and does not
  // compute it anew.
  const allWeighIns = useMemo(() => weighInsOf(entries), [entries]);
  // Worked out over all entries before it is cut, so weights from before the window still count
  // towards the trend at its left edge. Without a trend it is an empty list.
  const wholeTrend = useMemo(() => weightTrendOf(entries) ?? [], [entries]);

  // The very time, so that a weight that was just logged is in the window.
  const now = useNow().getTime();
  const from = rangeStart(range, entries, now);
  // Points and trend are cut and later placed with the same `from` and `now`, so that dots and
  // line share one time axis.
  const weighIns = inWindow(allWeighIns, from, now);
  const trend = inWindow(wholeTrend, from, now);
  // Counts the window, not all entries. One weigh-in gives a summary without a plot, two or more
  // give both. The range control looks at `entries` instead, so that it stays in reach when the
  // chosen range is empty.
  const count = weighIns.length;

  return (
    <Card>
      <Heading>{t('body.chart.title')}</Heading>
      {entries.length > 0 && (
        <Segmented
          label={t('body.chart.rangeLabel')}
          segments={CHART_RANGES.map((value) => ({
            value,
            label: t(`body.chart.ranges.${value}`),
            accessibilityLabel: t(`body.chart.rangeLabels.${value}`),
          }))}
          selected={range}
          onSelect={setRange}
          stretch
          testID="weight-chart-range"
        />
      )}
      {count === 0 && <ChartEmpty message={t('body.chart.empty')} testID="weight-chart-empty" />}
      {count > 1 && (
        <LinePlot
          line={along(trend, from, now)}
          dots={along(weighIns, from, now)}
          color={color}
          dotColor={withAlpha(color, 0.45)}
          goal={showsGoal ? goalWeightKg : null}
          formatValue={weight}
          testID="weight-chart-canvas"
        />
      )}
      {count > 0 && <WeightSummary count={count} trend={trend} range={range} name="weight-chart" />}
      {count > 1 && <Caption>{t('body.chart.legend')}</Caption>}
      {goalWeightKg !== null && (
        <SwitchRow
          label={t('body.chart.goalLine')}
          value={showsGoal}
          onValueChange={setShowsGoal}
          testID="weight-chart-goal-toggle"
        />
      )}
    </Card>
  );
};
