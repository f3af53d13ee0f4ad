/*
 * Lists the latest number of each metric with its date and source, above buttons that lead to
 * manual entry, a weigh-in and the trends. Readings come from useCompositionReadings, and
 * latestScaleNumbers reduces them to the rows shown. With no numbers, a muted text takes the place
 * of the rows and the trends button is hidden.
 */
import { useMemo } from 'react';
import { View } from 'react-native';
import { AppText, Card, DottedLine } from '@/ui';
import { Heading, SPREAD } from '../components/texts';
import { WayButton } from '../components/WayButton';
import { useCompositionReadings } from '../hooks';
import type { BodySeed } from '../params';
import { dayOfReading, latestScaleNumbers } from '../trends/series';
import { useBodyTexts } from '../useBodyTexts';

/** The newest number of each kind that the phone holds, and the ways to add more. */
export const ScaleNumbersCard = ({ seed }: { seed: BodySeed | null }) => {
  // The formatter is renamed because each row below has a metric of its own, which would otherwise
  // hide the function.
  const { t, day, metric: format } = useBodyTexts();
  const readings = useCompositionReadings(seed);
  // Worked out again only when the readings change. The rows use the metric as their React key and
  // in their testID, so the result must hold each metric at most once.
  const numbers = useMemo(() => latestScaleNumbers(readings), [readings]);
  return (
    <Card testID="composition-scale-numbers">
      <Heading>{t('body.scaleNumbers.title')}</Heading>
      {numbers.length === 0 && (
        <AppText tone="muted" testID="composition-scale-numbers-empty">
          {t('body.scaleNumbers.empty')}
        </AppText>
      )}
      {numbers.map(({ metric, source, value, ...reading }) => (
        <View key={metric} testID={`composition-scale-number-${metric}`}>
          <View style={SPREAD}>
            <AppText>{t(`body.trends.metrics.${metric}`)}</AppText>
            <AppText bold>{format(metric, value)}</AppText>
          </View>
          <DottedLine tone="muted">
            {t('body.trends.readingMeta', {
              date: day(dayOfReading(reading)),
              source: t(`body.trends.sources.${source}`),
            })}
          </DottedLine>
        </View>
      ))}
      <WayButton
        to="ScaleReading"
        label="body.scaleNumbers.manual"
        kind="primary"
        icon="plus"
        testID="composition-enter-manual"
      />
      <WayButton
        to="ScaleWeighIn"
        label="body.trends.weighIn"
        icon="weight"
        testID="composition-weigh-in"
      />
      {numbers.length > 0 && (
        <WayButton
          to="BodyTrends"
          label="body.scaleNumbers.trends"
          kind="ghost"
          testID="composition-scale-trends"
        />
      )}
    </Card>
  );
};
