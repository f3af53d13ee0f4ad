/*
 * Shows one body metric over time, with choices of the metric and, for body sizes, of the source.
 * One hook gathers the records, finds which metrics have data, settles the metric and the source,
 * and derives the points and then the changes from them; the screen only lays out the result.
 * Pulling down runs the health import when that is enabled. The buttons at the end lead to the
 * ways of adding data.
 */
import { useMemo, useState } from 'react';
import { View } from 'react-native';
import { EmptyState } from '@/features/companion';
import { AppText, Card, Choices, InfoNote, RefreshControl, Screen, Segmented } from '@/ui';
import { Later } from '@/ui/navigation';
import { SourceLink, Title } from '../components/texts';
import { WayButton } from '../components/WayButton';
import {
  useBodySeed,
  useBodyService,
  useBodySettings,
  useCompositionReadings,
  useHealthImport,
  useMeasurements,
  useScanSessions,
  useWeightEntries,
} from '../hooks';
import { isScaleMetric, isSizeMetric } from '../records';
import { BmiBands, ChangesCard, LatestValue, RangeCard } from '../trends/cards';
import { Readings } from '../trends/Readings';
import {
  metricsWithData,
  type SizeSource,
  sizePoints,
  sizeSources,
  type TrendMetric,
  trendChanges,
  trendPoints,
} from '../trends/series';
import { useBodyTexts } from '../useBodyTexts';

/** Follows any metric that has data. */
export const BodyTrendsScreen = () => {
  const { t } = useBodyTexts();
  const trends = useTrends();
  const { seed, metrics, metric, sources, source, points, changes } = trends;
  // Looks at the points of the current metric only, so the link to the estimate source comes and
  // goes with the chosen metric. It also needs seed.bia.
  const hasEstimates = points.some((point) => point.source === 'scale_estimate');
  // No metric means that nothing has data, which brings the empty card. The value and range cards
  // need changes too. The source switch appears from two sources on, since one leaves nothing to
  // choose, and the note about height shows when there are weights but no BMI.
  return (
    <Screen testID="body-trends-screen" refreshControl={useHealthRefresh()}>
      <Title title={t('body.trends.title')} />
      {metric ? (
        <View testID="body-trends-metrics">
          <Choices
            look="pill"
            label={t('body.trends.metricsLabel')}
            options={metrics.map((value) => ({ value, label: t(`body.trends.metrics.${value}`) }))}
            selected={[metric]}
            onSelect={trends.chooseMetric}
          />
        </View>
      ) : (
        <Card>
          <EmptyState pose="point" text={t('body.trends.empty')} testID="body-trends-empty" />
        </Card>
      )}
      {sources.length > 1 && (
        <Segmented
          label={t('body.trends.sizeSourceLabel')}
          segments={sources.map((value) => ({
            value,
            label: t(`body.trends.sizeSources.${value}`),
          }))}
          selected={source}
          onSelect={trends.chooseSource}
          stretch
          testID="body-trends-size-source"
        />
      )}
      {metric && changes && (
        <>
          <LatestValue metric={metric} point={changes.latest} />
          {metric === 'bmi' && seed && <BmiBands bmi={changes.latest.value} seed={seed} />}
          <RangeCard metric={metric} points={points} />
        </>
      )}
      <Later>
        {metric && changes && <ChangesCard metric={metric} changes={changes} />}
        {source === 'scan' && (
          <InfoNote testID="body-trends-scan-note">{t('bodyScan.estimateNote')}</InfoNote>
        )}
        {isScaleMetric(metric) && <InfoNote>{t('body.trends.estimateNote')}</InfoNote>}
        {seed?.bia && hasEstimates && (
          <SourceLink
            label={t('body.trends.estimateSource')}
            url={seed.bia.sourceUrl}
            testID="body-trends-estimate-source"
          />
        )}
        {metric && metric !== 'bmi' && <Readings metric={metric} points={points} />}
        {metrics.includes('weight') && !metrics.includes('bmi') && (
          <AppText tone="muted" testID="body-trends-needs-height">
            {t('body.trends.bmiNeedsHeight')}
          </AppText>
        )}
        <View style={{ gap: 12 }}>
          <WayButton
            to="ScaleWeighIn"
            label="body.trends.weighIn"
            icon="weight"
            testID="body-trends-weigh-in"
          />
          <WayButton
            to="ScaleReading"
            label="body.trends.addReading"
            icon="plus"
            testID="body-trends-add"
          />
          <WayButton
            to="BodyScan"
            label="bodyScan.entry.title"
            icon="camera"
            testID="body-trends-scan"
          />
        </View>
      </Later>
    </Screen>
  );
};

/** A choice that has lost its data gives way to the first that has some, until its data is back. */
const useTrends = () => {
  const seed = useBodySeed();
  const entries = useWeightEntries();
  const readings = useCompositionReadings(seed);
  const measurements = useMeasurements();
  const sessions = useScanSessions();
  const { heightCm } = useBodySettings();
  // Both choices start undefined and hold only what the person picked; what is shown is derived
  // from them below.
  const [chosenMetric, chooseMetric] = useState<TrendMetric>();
  const [chosenSource, chooseSource] = useState<SizeSource>();

  const metrics = useMemo(
    () => metricsWithData(entries, readings, heightCm, measurements, sessions),
    [entries, readings, heightCm, measurements, sessions],
  );
  // The choice is looked up and never reset. If 'bmi' was chosen and the list shrinks to 'weight',
  // weight is shown; once 'bmi' is listed again, it returns without a new tap. An empty list gives
  // undefined.
  const metric = metrics.find((one) => one === chosenMetric) ?? metrics[0];
  // Metrics that are not sizes get an empty list, which leaves source undefined and hides both the
  // source switch and the scan note. The list is new on each render, so the memo below depends on
  // the single source and not on this array.
  const sources = isSizeMetric(metric) ? sizeSources(metric, measurements, sessions) : [];
  // Falls back to the last source, unlike the metric, which falls back to the first.
  const source = sources.find((one) => one === chosenSource) ?? sources.at(-1);
  // Size metrics take their points from the measurements or sessions of one source, the others
  // from weights, readings and height. Without a metric or a source the result is an empty list,
  // so the callers need no null check.
  const points = useMemo(() => {
    if (isSizeMetric(metric))
      return source ? sizePoints(metric, source, measurements, sessions) : [];
    // Reversed, so that of two weights of one instant the later one is the latest here too.
    return metric ? trendPoints(metric, entries.toReversed(), readings, heightCm) : [];
  }, [metric, source, entries, readings, heightCm, measurements, sessions]);
  // Relies on points keeping its identity between renders; an array built outside a memo would
  // make this run each time.
  const changes = useMemo(() => trendChanges(points), [points]);
  return { seed, metrics, metric, chooseMetric, sources, source, chooseSource, points, changes };
};

/**
 * Gives the pull-to-refresh control, or undefined when the health import is off, so that Screen
 * gets none. A new hook must go above that early return, because React needs the same hooks in the
 * same order on every render.
 */
const useHealthRefresh = () => {
  const { t } = useBodyTexts();
  const { healthSourceKind, importFromHealth } = useBodyService();
  const [refreshing, setRefreshing] = useState(false);
  if (!useHealthImport().enabled) return undefined;
  // Serves only the spoken label. Any kind other than 'apple_health' is named as Health Connect.
  const store = healthSourceKind === 'apple_health' ? 'apple_health' : 'health_connect';
  // A rejected import is swallowed, so the last line still runs and the spinner stops after a
  // failure as it does after a success.
  const refresh = async () => {
    setRefreshing(true);
    await importFromHealth().catch(() => {});
    setRefreshing(false);
  };
  return (
    <RefreshControl
      refreshing={refreshing}
      onRefresh={refresh}
      accessibilityLabel={t('body.trends.refreshing', {
        source: t(`body.trends.sources.${store}`),
      })}
    />
  );
};
