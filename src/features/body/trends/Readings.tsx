import { View } from 'react-native';
import { AppText, DottedLine, LinkButton, RowBlock, RowGroup, SettingsGroup } from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { useRemoval } from '../components/actions';
import { useBodyService } from '../hooks';
import { isScaleMetric, isSizeMetric } from '../records';
import { estimateSourceId } from '../scale/estimates';
import { useBodyTexts } from '../useBodyTexts';
import { oldestFirst } from './order';
import { dayOfReading, type MetricPoint, type TrendMetric } from './series';

const MAX_ROWS = 30;

/** The newest points of a metric, with what can be done to each. */
export const Readings = ({ metric, points }: { metric: TrendMetric; points: MetricPoint[] }) => {
  const { t, day, metric: format } = useBodyTexts();
  const { navigate } = useNavigation();
  const service = useBodyService();
  const { list, removing } = useRemoval();
  // An estimate goes with the impedance behind it, and so do the others made from that.
  const remove = (id: string) =>
    metric === 'weight'
      ? service.deleteWeight(id)
      : service.removeScaleReading(estimateSourceId(id) ?? id);
  const newest = oldestFirst(points).slice(-MAX_ROWS).reverse();
  return (
    <View ref={list}>
      <SettingsGroup label={t('body.trends.readings')}>
        <RowGroup>
          {newest.map((point) => {
            const { id, measuredAt, source, value } = point;
            const date = day(dayOfReading(point));
            return (
              <RowBlock key={id} style={ROW} testID={`body-trends-reading-${id}`}>
                <View style={{ flex: 1 }}>
                  <AppText weight="semibold">{format(metric, value)}</AppText>
                  <DottedLine tone="muted">
                    {t('body.trends.readingMeta', {
                      date,
                      source: t(`body.trends.sources.${source}`),
                    })}
                  </DottedLine>
                </View>
                {isScaleMetric(metric) && source === 'manual' && (
                  <View testID={`body-trends-edit-${id}`}>
                    <LinkButton
                      label={t('body.trends.edit')}
                      accessibilityLabel={t('body.trends.editA11y', { date })}
                      onPress={() => navigate('ScaleReading', { editAt: measuredAt })}
                    />
                  </View>
                )}
                {!isSizeMetric(metric) && (
                  <View testID={`body-trends-remove-${id}`}>
                    <LinkButton
                      label={t('body.trends.remove')}
                      accessibilityLabel={t('body.trends.removeA11y', { date })}
                      onPress={removing(() => remove(id))}
                    />
                  </View>
                )}
              </RowBlock>
            );
          })}
        </RowGroup>
      </SettingsGroup>
    </View>
  );
};

const ROW = { flexDirection: 'row', alignItems: 'center', gap: 16, paddingVertical: 10 } as const;
