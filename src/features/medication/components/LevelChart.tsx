/*
 * Plots an estimated level over time from the logged doses and puts the current and highest values
 * into words below. The chosen range is state of the outer component, which passes it down to
 * Curve with its own props. There the logs become doses, the doses and range give a time window,
 * and levelSeries computes the points, each stage memoised on the one before. When there are no
 * doses or the series fails, a message takes the place of the plot.
 */
import type { PkParams } from '@native/gelto-core-rn';
import { useMemo, useState } from 'react';
import { View } from 'react-native';
import { usePreferences } from '@/app/services';
import { useTranslator } from '@/i18n';
import {
  AppText,
  Badge,
  Button,
  Card,
  ChartEmpty,
  Choices,
  chartColors,
  LinePlot,
  useResolvedColorScheme,
} from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { formatDose, formatDoseInline, formatNumber } from '../format';
import type { DoseLogEntry, Medication } from '../records';
import { levelSeries } from '../schedule';
import { chartDoses, chartWindow, type LevelRange, RANGES } from '../schedule/level';

type LevelChartProps = {
  medication: Medication;
  params: PkParams;
  logs: readonly DoseLogEntry[];
  now: Date;
};

/** How much of a medication may be in the body, estimated from the doses taken. */
export const LevelChart = (props: LevelChartProps) => {
  const { t } = useTranslator();
  // Lives as long as the component is mounted, so a chart mounted anew starts at d30 again.
  const [range, setRange] = useState<LevelRange>('d30');
  return (
    <Card testID="level-chart">
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 }}>
        <AppText variant="heading" accessibilityRole="header">
          {t('medication.chart.title')}
        </AppText>
        <Badge label={t('medication.chart.badge')} testID="chart-estimate-badge" />
      </View>
      <View testID="chart-range">
        <Choices
          look="segment"
          label={t('medication.chart.title')}
          options={RANGES.map((each) => ({
            value: each,
            label: t(`medication.chart.ranges.${each}`),
            accessibilityLabel: t(`medication.chart.rangeLabels.${each}`),
          }))}
          selected={[range]}
          onSelect={setRange}
        />
      </View>
      <Curve {...props} range={range} />
      <AppText variant="caption" tone="muted">
        {t('medication.chart.note')}
      </AppText>
      <SourcesButton />
    </Card>
  );
};

/**
 * All hooks run before the early returns, because React needs them in the same order on each
 * render. The series is therefore computed even when there are no doses, and its result is then
 * ignored.
 */
const Curve = ({
  medication,
  params,
  logs,
  now,
  range,
}: LevelChartProps & { range: LevelRange }) => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  const color = chartColors[useResolvedColorScheme()].dose;
  const { doseUnit } = medication;
  // Depends on the unit rather than on the medication, so a new medication object with the same
  // unit does not cause the doses and the series to be computed again.
  const doses = useMemo(() => chartDoses({ doseUnit }, logs), [doseUnit, logs]);
  const series = useMemo(() => {
    // The step comes with the window, so the spacing of the points goes with the range chosen.
    const { from, to, stepMinutes } = chartWindow(range, doses, now);
    return levelSeries(doses, params, from.toISOString(), to.toISOString(), stepMinutes);
  }, [doses, params, range, now]);
  // Spreads the points evenly from 0 to 1 by their index, which relies on the series having a
  // constant step: five points get 0, 0.25, 0.5, 0.75 and 1. The lower bound of 1 keeps a single
  // point at 0 instead of dividing zero by zero.
  const line = useMemo(() => {
    const points = series.ok ? series.value : [];
    const last = Math.max(1, points.length - 1);
    return points.map(({ t: key, amount: y }, index) => ({ key, x: index / last, y }));
  }, [series]);

  // Checked before the series, so a medication without doses is told to be empty and not
  // unavailable, whatever the series returned.
  if (doses.length === 0) return <ChartEmpty message={t('medication.chart.empty')} />;
  if (!series.ok) return <ChartEmpty message={t('medication.chart.unavailable')} />;
  // Two significant digits, as fits an estimate: 0.1234 becomes 0.12 and 123 becomes 120. Number
  // turns the exponent form that toPrecision gives for 123 back into a plain number.
  const round = (amount: number) => Number(amount.toPrecision(2));
  // Takes the last point for the present, so the wording depends on the window ending at now.
  const current = round(line.at(-1)?.y ?? 0);
  // The highest point of the window shown, not of all time, so it can change with the range.
  // Starting from 0 gives an empty line a peak of 0.
  const peak = round(line.reduce((highest, { y }) => Math.max(highest, y), 0));
  const summary = t('medication.chart.summary', {
    range: t(`medication.chart.rangeLabels.${range}`),
    current: formatNumber(current, preferences),
    peak: formatNumber(peak, preferences),
    unit: t(`medication.units.${doseUnit}`),
  });
  return (
    <>
      <LinePlot
        line={line}
        dots={NO_DOTS}
        color={color}
        fromZero
        smooth={false}
        testID="level-chart-canvas"
      />
      <AppText testID="chart-summary">
        {[current, peak].reduce((text, amount) => {
          const dose = [amount, doseUnit, preferences, t] as const;
          // Swaps each amount for its inline form by searching for the text of formatDose, so
          // number and unit must stand in the translated summary just as that function writes
          // them. Where they don't, replace leaves the text as it is. A string pattern replaces
          // its first match alone, hence one pass for each amount.
          return text.replace(formatDose(...dose), formatDoseInline(...dose));
        }, summary)}
      </AppText>
    </>
  );
};

const SourcesButton = () => {
  const { t } = useTranslator();
  const navigation = useNavigation();
  return (
    <Button
      kind="secondary"
      size="small"
      label={t('medication.chart.sources')}
      onPress={() => navigation.navigate('MedicationSources')}
      testID="chart-sources"
    />
  );
};

/**
 * Kept outside the component so that the plot gets the same array on each render.
 */
const NO_DOTS: [] = [];
