/*
 * Shows the way of the weight: a chart of weigh-ins and trend, a summary, the goal and what may
 * lie ahead. The number of weigh-ins and the presence of a goal decide which parts appear. Chart
 * and closing sentence both branch on the kind of the same projection, so a dotted line comes with
 * a range in words, and no line comes with a reason where there is a text for it.
 */
import { View, type ViewStyle } from 'react-native';
import type { PlainKey } from '@/i18n';
import { DAY_MS } from '@/platform/time';
import {
  AppText,
  Card,
  ChartEmpty,
  ChartLegend,
  chartMetrics,
  type LegendSwatch,
  LinePlot,
  ListRow,
  usePalette,
  withAlpha,
} from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { useChartColors } from '../components/colors';
import { Caption, FigureText } from '../components/texts';
import { WayButton } from '../components/WayButton';
import { useBodyTexts } from '../useBodyTexts';
import { along } from '../weights/chart';
import { WeightSummary } from '../weights/WeightSummary';
import { CardHead } from './CardHead';
import { daysAhead, type NoLineReason, WINDOW_DAYS } from './projection';
import type { TrajectoryData } from './useTrajectory';

export const PathCard = ({ data }: { data: TrajectoryData }) => {
  const { t, weight } = useBodyTexts();
  const { weighIns, trend, projection } = data;
  const goalKg = data.settings.goalWeightKg;
  // None gives the empty state, one gives the summary without a chart, and two or more give both.
  // The goal and the part about what lies ahead do not depend on this count.
  const count = weighIns.length;
  return (
    <Card testID="trajectory-path">
      <CardHead
        title={t(goalKg === null ? 'trajectory.path.titleNoGoal' : 'trajectory.path.title')}
        range={t(
          projection.kind === 'none' ? 'trajectory.path.range' : 'trajectory.path.rangeAhead',
        )}
      />
      {count > 1 && <PathChart data={data} />}
      {count > 0 ? (
        <WeightSummary count={count} trend={trend} range="d30" name="trajectory-path" />
      ) : (
        <>
          <ChartEmpty message={t('body.chart.empty')} testID="trajectory-path-empty" />
          <WayButton to="WeightLog" label="body.latest.log" size="small" icon="plus" />
        </>
      )}
      {goalKg !== null && (
        <AppText variant="callout" weight="bold" testID="trajectory-path-goal">
          {t('trajectory.path.goal', { goal: weight(goalKg) })}
        </AppText>
      )}
      <Ahead projection={projection} now={data.now} />
      <Caption testID="trajectory-fluctuate">{t('trajectory.fluctuate')}</Caption>
      {goalKg === null && <NoGoal />}
    </Card>
  );
};

const PathChart = ({
  data: { now, weighIns, trend, projection, settings },
}: {
  data: TrajectoryData;
}) => {
  const { t, dayMonth, weight } = useBodyTexts();
  const color = useChartColors().weight;
  const dotColor = withAlpha(color, 0.45);
  const { lineStrong } = usePalette();
  // Null when there is no projection; the later lines test this instead of the kind.
  const ahead = projection.kind === 'projection' ? projection : null;
  // Every series is passed through `along` with this same start and end, which keeps dots, trend,
  // line ahead and band on one time axis. Without a projection the axis ends at `now`.
  const start = now - WINDOW_DAYS * DAY_MS;
  const end = ahead?.end.t ?? now;
  /** The line ahead, or the band's edge above (1) or below (-1) it. */
  const edge = (side: number) =>
    ahead
      ? along(
          [
            { t: ahead.from.t, value: ahead.from.value + side * ahead.startHalfKg },
            { t: end, value: ahead.end.value + side * ahead.endHalfKg },
          ],
          start,
          end,
        )
      : [];
  // The part of the width that lies ahead. With 60 days before the projection starts and 60 after,
  // it is 0.5 and the middle date begins at 50%. With 90 and 30 it is 0.25, below the limit of
  // 0.4, so that date is left out.
  const aheadShare = ahead ? (end - ahead.from.t) / (end - start) : 0;
  const date = (instant: number) => (
    <FigureText tone="muted">{dayMonth(new Date(instant))}</FigureText>
  );
  // Keys without a colour of their own take that of the weight line.
  const legend = (key: LegendKey, swatch: LegendSwatch, swatchColor = color) => ({
    key,
    swatch,
    color: swatchColor,
    label: t(`trajectory.path.legend.${key}`),
  });
  return (
    <>
      <View>
        <LinePlot
          line={along(trend, start, end)}
          dots={along(weighIns, start, end)}
          color={color}
          dotColor={dotColor}
          goal={settings.goalWeightKg}
          projection={edge(0)}
          band={ahead && { upper: edge(1), lower: edge(-1) }}
          formatValue={weight}
          testID="trajectory-path-chart"
        />
        <View aria-hidden style={AXIS}>
          {date(start)}
          {/* Only where it has room between the other two. */}
          {ahead && aheadShare >= 0.4 && aheadShare <= 0.75 && (
            <View style={{ position: 'absolute', start: `${(1 - aheadShare) * 100}%` }}>
              {date(ahead.from.t)}
            </View>
          )}
          {date(end)}
        </View>
      </View>
      <ChartLegend
        items={[
          legend('weighIns', 'dot', dotColor),
          legend('trend', 'line'),
          ...(settings.goalWeightKg === null ? [] : [legend('goal', 'dashed', lineStrong)]),
          ...(ahead ? [legend('ahead', 'dotted'), legend('band', 'band')] : []),
        ]}
        testID="trajectory-path-legend"
      />
    </>
  );
};

/**
 * Each key is also the last part of a text key under `trajectory.path.legend`.
 */
type LegendKey = 'weighIns' | 'trend' | 'goal' | 'ahead' | 'band';

/**
 * The `Record` type demands an entry for every reason, so a new one has to be decided on here.
 * Null means no sentence: without a goal the card already renders `NoGoal`.
 */
const REASONS: Record<NoLineReason, PlainKey | null> = {
  no_goal: null,
  too_little: 'trajectory.path.tooLittle',
  at_goal: 'trajectory.path.atGoal',
  past_goal: 'trajectory.path.pastGoal',
  no_direction: 'trajectory.path.none',
  away: 'trajectory.path.away',
};

const Ahead = ({ projection, now }: Pick<TrajectoryData, 'projection' | 'now'>) => {
  const { t, weight } = useBodyTexts();
  // Returning here narrows the type, so that `end` and `endHalfKg` can be read below. A reason of
  // null renders nothing.
  if (projection.kind === 'none') {
    const reason = REASONS[projection.reason];
    return (
      reason && (
        <AppText variant="callout" testID="trajectory-path-none">
          {t(reason)}
        </AppText>
      )
    );
  }
  // The range is the end value less and plus its half width, the same two values at which the band
  // ends in the chart: 78 and 1.2 give 76.8 to 79.2.
  const { end, endHalfKg } = projection;
  return (
    <>
      <AppText variant="callout" testID="trajectory-path-ahead">
        {t('trajectory.path.ahead', {
          days: daysAhead(projection, now),
          low: weight(end.value - endHalfKg),
          high: weight(end.value + endHalfKg),
        })}
      </AppText>
      <Caption>{t('trajectory.path.estimate')}</Caption>
    </>
  );
};

/**
 * Rendered only while the goal is null, so it does not check that again.
 */
const NoGoal = () => {
  const { t } = useBodyTexts();
  const { navigate } = useNavigation();
  return (
    <>
      <ListRow
        icon="trend"
        tint="warm"
        title={t('trajectory.path.road')}
        subtitle={t('journey.open.subtitle')}
        onPress={() => navigate('Journey')}
        testID="trajectory-open-road"
      />
      <Caption testID="trajectory-no-goal">
        {[t('trajectory.path.noGoal'), t('body.settings.goalHint')].join(' ')}
      </Caption>
      <WayButton
        to="BodySettings"
        label="body.progress.setGoal"
        size="small"
        testID="trajectory-set-goal"
      />
    </>
  );
};

/**
 * Insets the dates by the chart's edge. It is a margin and not padding, so the percentage that
 * places the middle date is taken from the inset width.
 */
const AXIS: ViewStyle = {
  flexDirection: 'row',
  justifyContent: 'space-between',
  marginTop: 4,
  marginHorizontal: chartMetrics.edge,
};
