import { useState } from 'react';
import { useNow } from '@/app/services';
import { DAY_MS } from '@/platform/time';
import { AppText, Card, ChartEmpty, type ChartPoint, LinePlot, Segmented } from '@/ui';
import { BandTrack, useBmiBands } from '../components/bmi';
import { useChartColors } from '../components/colors';
import { Caption, Heading, SourceLink, ValueRow } from '../components/texts';
import type { BodySeed } from '../params';
import { clamp, isSizeMetric, SCAN_SCATTER } from '../records';
import { useBodyTexts } from '../useBodyTexts';
import { along } from '../weights/chart';
import {
  dayOfReading,
  type MetricPoint,
  pointsInRange,
  TREND_RANGE_DAYS,
  TREND_RANGES,
  type TrendChanges,
  type TrendMetric,
  type TrendRange,
} from './series';

export const LatestValue = ({ metric, point }: { metric: TrendMetric; point: MetricPoint }) => {
  const { t, day, metric: format } = useBodyTexts();
  return (
    <Card style={{ gap: 4 }}>
      <Caption bold>{t('body.trends.latest', { date: day(dayOfReading(point)) })}</Caption>
      <AppText variant="hero" testID="body-trends-latest">
        {format(metric, point.value)}
      </AppText>
      <Caption testID="body-trends-source">
        {t('body.trends.from', { source: t(`body.trends.sources.${point.source}`) })}
      </Caption>
    </Card>
  );
};

export const RangeCard = ({ metric, points }: { metric: TrendMetric; points: MetricPoint[] }) => {
  const { t, metric: format } = useBodyTexts();
  const color = useChartColors().weight;
  const [range, setRange] = useState<TrendRange>('m3');
  // The very time, so that a weight that was just logged is in the range.
  const now = useNow();
  const shown = pointsInRange(points, range, now).map(({ measuredAt, value }) => ({
    t: Date.parse(measuredAt),
    value,
  }));
  const from = range === 'all' ? (shown[0]?.t ?? 0) : +now - TREND_RANGE_DAYS[range] * DAY_MS;
  return (
    <Card>
      <Segmented
        label={t('body.trends.rangeLabel')}
        segments={TREND_RANGES.map((value) => ({
          value,
          label: t(`body.trends.ranges.${value}`),
          accessibilityLabel: t(`body.trends.rangeLabels.${value}`),
        }))}
        selected={range}
        onSelect={setRange}
        stretch
        testID="body-trends-range"
      />
      {shown.length > 1 && (
        <LinePlot
          line={along(shown, from, +now)}
          dots={NO_DOTS}
          color={color}
          formatValue={(value) => format(metric, value)}
          testID="trend-chart-canvas"
        />
      )}
      {shown.length > 0 ? (
        <Caption testID="body-trends-summary">
          {t('body.trends.chartSummary', {
            count: shown.length,
            range: t(`body.trends.rangeLabels.${range}`),
          })}
        </Caption>
      ) : (
        <ChartEmpty message={t('body.trends.chartEmpty')} testID="body-trends-chart-empty" />
      )}
    </Card>
  );
};

export const ChangesCard = ({
  metric,
  changes,
}: {
  metric: TrendMetric;
  changes: TrendChanges;
}) => {
  const { t, metric: format, length } = useBodyTexts();
  const describe = (change: number | null) => {
    if (change === null) return t('body.trends.noCompare');
    if (change === 0) return t('body.trends.noChange');
    return `${change > 0 ? '↑' : '↓'} ${format(metric, Math.abs(change))}`;
  };
  return (
    <Card style={{ gap: 10 }}>
      <Heading>{t('body.trends.changes')}</Heading>
      {CHANGES.map(([change, name]) => (
        <ValueRow
          key={change}
          label={t(`body.trends.${change}`)}
          value={describe(changes[change])}
          testID={`body-trends-change-${name}`}
        />
      ))}
      {isSizeMetric(metric) && changes.latest.source === 'scan' && (
        <Caption testID="body-trends-scatter">
          {t('body.trends.scatter', { length: length(SCAN_SCATTER[metric]) })}
        </Caption>
      )}
    </Card>
  );
};

/** The categories as equal steps, with the place of a BMI within its own. */
export const BmiBands = ({ bmi, seed }: { bmi: number; seed: BodySeed }) => {
  const { t, category, decimal } = useBodyTexts();
  const share = 1 / seed.bmiCategories.length;
  const bands = useBmiBands(seed.bmiCategories, bmi).map((band) => ({ ...band, share }));
  const index = bands.findIndex(({ isCurrent }) => isCurrent);
  const band = bands[index];
  const width = band?.maxExclusive ? band.maxExclusive - band.min : OPEN_BAND_WIDTH;
  const marker = band ? (index + clamp((bmi - band.min) / width, 0, 1)) * share : null;
  return (
    <Card testID="body-trends-bmi-bands">
      <Heading>{t('body.trends.bmiBandsTitle')}</Heading>
      {band && (
        <AppText variant="callout" testID="body-trends-bmi-marker">
          {t('body.trends.bmiMarker', { value: decimal(bmi), label: category(band) })}
        </AppText>
      )}
      <BandTrack bands={bands} marker={marker} swatches />
      <Caption>{t('body.trends.bmiNote')}</Caption>
      <SourceLink
        label={t('body.trends.bmiSource')}
        url={seed.sourceUrl}
        testID="body-trends-bmi-source"
      />
    </Card>
  );
};

const NO_DOTS: readonly ChartPoint[] = [];

/** How far the highest category is drawn to reach. */
const OPEN_BAND_WIDTH = 5;

const CHANGES = [
  ['sincePrevious', 'previous'],
  ['since30', '30'],
  ['since90', '90'],
] as const;
