/*
 * Puts the number of weigh-ins, the chosen range and the newest trend value into sentences beside
 * a weight chart. It calculates nothing itself: the caller passes the count and the trend.
 */
import { View } from 'react-native';
import { AppText } from '@/ui';
import { useBodyTexts } from '../useBodyTexts';
import type { ChartRange, TimedValue } from './chart';

type WeightSummaryProps = {
  count: number;
  trend: readonly TimedValue[];
  range: ChartRange;
  /** What the test ids begin with. */
  name: string;
};

/** Says in words what a chart of the weight shows. */
export const WeightSummary = ({ count, trend, range, name }: WeightSummaryProps) => {
  const { t, weight } = useBodyTexts();
  // The trend runs oldest first, so its last point is the newest. An empty trend gives undefined,
  // which switches both the sentence and the test id to the unavailable form.
  const latest = trend.at(-1);
  return (
    <View>
      <AppText variant="callout" testID={`${name}-summary`}>
        {t('body.chart.summary', { count, range: t(`body.chart.rangeLabels.${range}`) })}
      </AppText>
      <AppText variant="callout" testID={`${name}-${latest ? 'trend' : 'trend-unavailable'}`}>
        {latest
          ? t('body.chart.trendSummary', { weight: weight(latest.value) })
          : t('body.chart.trendUnavailable')}
      </AppText>
    </View>
  );
};
