/*
 * Draws two body series, muscle or lean mass and body fat, from data that the caller passes in.
 * When neither has a point, the card offers two ways to add a reading. Otherwise both are
 * rendered, and each decides by its own number of points whether it gets a chart or just a
 * sentence.
 */
import { View } from 'react-native';
import { DAY_MS } from '@/platform/time';
import { AppText, Card, ChartEmpty, ChartLegend, LinePlot, Row } from '@/ui';
import { useChartColors } from '../components/colors';
import { Caption } from '../components/texts';
import { WayButton } from '../components/WayButton';
import { useBodyTexts } from '../useBodyTexts';
import { along, type TimedValue } from '../weights/chart';
import { CardHead } from './CardHead';
import { WINDOW_DAYS } from './projection';
import type { TrajectoryData } from './useTrajectory';

/**
 * One filled series is enough to leave the empty state. With no mass and three fat readings both
 * are still rendered, and the mass one says that it has none.
 */
export const CompositionCard = ({
  data: { now, massMetric, mass, fat },
}: {
  data: TrajectoryData;
}) => {
  const { t } = useBodyTexts();
  const colors = useChartColors();
  return (
    <Card testID="trajectory-composition">
      <CardHead
        title={t(
          `trajectory.composition.${massMetric === 'muscle_kg' ? 'titleMuscle' : 'titleLean'}`,
        )}
        range={t('trajectory.composition.range')}
      />
      {mass.length + fat.length > 0 ? (
        <>
          <Series
            metric={massMetric}
            points={mass}
            color={colors.lean}
            now={now}
            testID="trajectory-mass"
          />
          <Series
            metric="body_fat_pct"
            points={fat}
            color={colors.fat}
            now={now}
            testID="trajectory-fat"
          />
          <Caption>{t('body.trends.estimateNote')}</Caption>
          <Caption>{t('trajectory.fluctuate')}</Caption>
        </>
      ) : (
        <>
          <ChartEmpty
            message={t('trajectory.composition.empty')}
            testID="trajectory-composition-empty"
          />
          <Row>
            <WayButton
              {...SMALL}
              to="ScaleWeighIn"
              label="body.trends.weighIn"
              testID="trajectory-weigh-in"
            />
            <WayButton
              {...SMALL}
              to="ScaleReading"
              label="body.trends.addReading"
              testID="trajectory-add-reading"
            />
          </Row>
        </>
      )}
    </Card>
  );
};

/**
 * `as const` keeps the literal types, which a plain object would widen to `string`. It may stand
 * below the card because it is read only at render, after the module has run.
 */
const SMALL = { kind: 'outline', size: 'small' } as const;

type SeriesProps = {
  metric: TrajectoryData['massMetric'] | 'body_fat_pct';
  /** Oldest first. */
  points: readonly TimedValue[];
  color: string;
  now: number;
  testID: string;
};

const Series = ({ metric, points, color, now, testID }: SeriesProps) => {
  const { t, metric: formatMetric } = useBodyTexts();
  const name = t(`body.trends.metrics.${metric}`);
  // Chart and sentence share this formatter, so a value reads the same in both.
  const format = (value: number) => formatMetric(metric, value);
  // Relies on the order oldest first. Readings of 31.2, 30.9 and 30.4 give the change from 31.2 to
  // 30.4 with a count of 3. A single reading is both first and latest, so only one value is told,
  // and an empty series ends at the guard.
  const summary = () => {
    const [first, latest, count] = [points[0], points.at(-1), points.length];
    if (!first || !latest) return t('trajectory.composition.none', { name });
    const [from, to] = [format(first.value), format(latest.value)];
    return count === 1
      ? t('trajectory.composition.single', { name, value: to })
      : t('trajectory.composition.change', { name, from, to, count });
  };
  // A line needs two points, so below that only the sentence is left. The window is counted back
  // from the same `now` in both series, which keeps their time axes equal.
  return (
    <View style={{ gap: 6 }} testID={testID}>
      {points.length > 1 && (
        <>
          <ChartLegend items={[{ key: metric, label: name, swatch: 'line', color }]} />
          <LinePlot
            line={along(points, now - WINDOW_DAYS * DAY_MS, now)}
            color={color}
            compact
            formatValue={format}
            testID={`${testID}-chart`}
          />
        </>
      )}
      <AppText variant="callout" testID={`${testID}-summary`}>
        {summary()}
      </AppText>
    </View>
  );
};
