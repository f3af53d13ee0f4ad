import { View, type ViewStyle } from 'react-native';
import type { DayKey } from '@/platform/time';
import {
  AppText,
  BarColumn,
  ChartGoalLine,
  chartMetrics,
  FitLine,
  Icon,
  MetricRing,
  thickBorder,
  usePalette,
  WeekdayLetter,
  withAlpha,
} from '@/ui';
import { goalRing, type HeatLevel, heatLevel, reachesGoal } from '../amounts';
import { WATER_COLOR } from './drinks';
import { type ChartDay, rowsOf, TREND_PLOT, trendHeights } from './geometry';

/** To screen readers each chart is one picture with this label. */
type DaysProps = { days: readonly ChartDay[]; goalMl: number | null; today: DayKey; label: string };

export const WeekRings = ({
  days,
  goalMl,
  today,
  label,
  caption,
}: DaysProps & { caption: (day: ChartDay) => string }) => (
  <View role="img" aria-label={label} style={ROW} testID="water-week">
    {days.map((day) => {
      const withoutGoal = day.totalMl > 0 ? null : 0;
      const fraction = goalRing(day.totalMl, goalMl)?.fraction ?? withoutGoal;
      return (
        <View key={day.localDate} style={[COLUMN, { gap: 6, paddingHorizontal: 2 }]}>
          <WeekdayLetter day={day.localDate} isToday={day.localDate === today} />
          <MetricRing color={WATER_COLOR} fraction={fraction} size={34} />
          <FitLine>
            <AppText variant="micro" weight="regular" tone="muted">
              {caption(day)}
            </AppText>
          </FitLine>
        </View>
      );
    })}
  </View>
);

export const TrendBars = ({ days, goalMl, today, label }: DaysProps) => {
  const { bars, goal } = trendHeights(days, goalMl);
  return (
    <View role="img" aria-label={label} style={{ gap: 6 }} testID="water-trend">
      <View style={ROW}>
        {days.map(({ localDate, totalMl }, index) => (
          <View key={localDate} style={COLUMN}>
            <BarColumn
              plot={TREND_PLOT}
              width={22}
              fill={bars[index] ?? null}
              color={
                goalMl === null || reachesGoal(totalMl, goalMl)
                  ? WATER_COLOR
                  : withAlpha(WATER_COLOR, 0.55)
              }
            />
          </View>
        ))}
        {goal !== null && <ChartGoalLine bottom={goal} />}
      </View>
      <Letters days={days} today={today} />
    </View>
  );
};

export const HeatWeeks = ({ days, goalMl, today, label }: DaysProps) => {
  const { inkInverse, primary, surfaceSunken } = usePalette();
  const largestMl = Math.max(0, ...days.map(({ totalMl }) => totalMl));
  const fillOf = (level: HeatLevel) => (level ? WATER_COLOR + HEAT_ALPHAS[level] : surfaceSunken);
  const cell = ({ localDate, totalMl }: ChartDay) => {
    const level = localDate > today ? null : heatLevel(totalMl, goalMl, largestMl);
    return (
      <View key={localDate} style={COLUMN}>
        <View
          style={[
            CELL,
            level !== null && { backgroundColor: fillOf(level) },
            localDate === today && thickBorder(primary, 1.5),
          ]}
        >
          {level === 4 && goalMl !== null && (
            <Icon name="check" size={12} strokeWidth={3.2} color={inkInverse} />
          )}
        </View>
      </View>
    );
  };
  return (
    <View role="img" aria-label={label} style={{ gap: 6 }} testID="water-heat">
      <Letters days={days.slice(0, 7)} />
      {rowsOf(days, 7).map((week) => (
        <View key={week[0]?.localDate} style={ROW}>
          {week.map(cell)}
        </View>
      ))}
    </View>
  );
};

const Letters = ({ days, today }: { days: readonly ChartDay[]; today?: DayKey }) => (
  <View style={ROW}>
    {days.map(({ localDate }) => (
      <View key={localDate} style={COLUMN}>
        <WeekdayLetter day={localDate} isToday={localDate === today} />
      </View>
    ))}
  </View>
);

const HEAT_ALPHAS = { 1: '38', 2: '70', 3: 'A8', 4: 'FF' } as const;

const ROW: ViewStyle = { flexDirection: 'row' };

const COLUMN: ViewStyle = { width: `${100 / 7}%`, alignItems: 'center' };

const CELL: ViewStyle = {
  alignItems: 'center',
  justifyContent: 'center',
  width: '84%',
  height: 30,
  borderRadius: chartMetrics.barRadius,
};
