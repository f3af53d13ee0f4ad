/*
 * Lays dose, protein, water and symptoms over the same days, then adds a legend and a sentence for
 * each of the four. The chart takes the days as they come, while the sentences use the counts and
 * averages of `summarizeOverlay`. One list of keys ties colours, labels and sentences together and
 * sets the order of the legend and of the rows.
 */
import { View } from 'react-native';
import { dateOfKey } from '@/platform/time';
import {
  AppText,
  Card,
  ChartEmpty,
  ChartLegend,
  DayLanes,
  edgeLine,
  LaneMark,
  usePalette,
} from '@/ui';
import { useChartColors } from '../components/colors';
import { Caption } from '../components/texts';
import { roundOne } from '../records';
import { useBodyTexts } from '../useBodyTexts';
import { CardHead } from './CardHead';
import { type OverlayDay, summarizeOverlay } from './overlay';

export const OverlayCard = ({ days }: { days: readonly OverlayDay[] }) => {
  const { t } = useBodyTexts();
  // Null means that nothing was logged, so a logged 0 for water or protein already brings up the
  // chart. An empty list counts as empty too, since `every` is true for it.
  const isEmpty = days.every(
    (day) => !day.dose && !day.symptom && day.proteinG === null && day.waterGlasses === null,
  );
  return (
    <Card testID="trajectory-overlay">
      <CardHead title={t('trajectory.overlay.title')} range={t('trajectory.overlay.range')} />
      {isEmpty ? (
        <ChartEmpty message={t('trajectory.overlay.empty')} testID="trajectory-overlay-empty" />
      ) : (
        <Overlay days={days} />
      )}
    </Card>
  );
};

/**
 * Each key must also exist in `colors`, in `sentences` and in the three groups of texts below. `as
 * const` keeps the keys literal, so that the lookups can be typed.
 */
const SWATCHES = [
  ['dose', 'band'],
  ['protein', 'bar'],
  ['water', 'dot'],
  ['symptom', 'diamond'],
] as const;

const Overlay = ({ days }: { days: readonly OverlayDay[] }) => {
  const { t, dayMonth, decimal } = useBodyTexts();
  const { inkMuted, line } = usePalette();
  const { dose, meal, water } = useChartColors();
  const colors = { dose, protein: meal, water, symptom: inkMuted };
  const summary = summarizeOverlay(days);
  // Rounded once and used both as the count and as the written figure, so the plural form fits the
  // number that is shown. A missing average becomes 0.
  const glasses = roundOne(summary.avgWaterGlasses ?? 0);
  const sentences = {
    dose: { count: summary.doseDays },
    protein: { days: summary.proteinDays, grams: Math.round(summary.avgProteinG ?? 0) },
    water: { days: summary.waterDays, count: glasses, glasses: decimal(glasses) },
    symptom: { count: summary.symptomDays },
  };
  // Days without protein count as 0. For null, 84.6 and 60 the result is 84.6 and the label says
  // 85; if no day has protein it is 0 and the label is left out.
  const tallestG = Math.max(...days.map(({ proteinG }) => proteinG ?? 0));
  // Accepts undefined because `days[0]` and `days.at(-1)` may be undefined by type.
  const dateOf = (day?: OverlayDay) => day && dayMonth(dateOfKey(day.localDate));
  // `marks` is given in the order of `lanes`, water before symptom, and the two must be changed
  // together. Water is marked when it is not null, so a logged 0 gets its dot as well.
  return (
    <>
      <DayLanes
        days={days.map((day) => ({
          key: day.localDate,
          bar: day.proteinG,
          marked: day.dose,
          marks: [day.waterGlasses !== null, day.symptom],
        }))}
        barColor={colors.protein}
        markerColor={colors.dose}
        lanes={[
          { key: 'water', shape: 'dot', color: colors.water },
          { key: 'symptom', shape: 'diamond', color: colors.symptom },
        ]}
        topLabel={
          tallestG > 0 ? t('trajectory.overlay.top', { grams: Math.round(tallestG) }) : undefined
        }
        startLabel={dateOf(days[0])}
        endLabel={dateOf(days.at(-1))}
        testID="trajectory-overlay-chart"
      />
      <ChartLegend
        items={SWATCHES.map(([key, swatch]) => ({
          key,
          swatch,
          color: colors[key],
          label: t(`trajectory.overlay.legend.${key}`),
        }))}
        testID="trajectory-overlay-legend"
      />
      {SWATCHES.map(([key]) => (
        <View key={key} testID={`trajectory-overlay-${key}`}>
          <View style={{ flexDirection: 'row', alignItems: 'center', gap: 8 }}>
            <LaneMark shape="dot" color={colors[key]} />
            <Caption bold>{t(`trajectory.overlay.rows.${key}`)}</Caption>
          </View>
          <AppText variant="callout" style={{ marginStart: 16 }}>
            {t(`trajectory.overlay.summary.${key}`, sentences[key])}
          </AppText>
        </View>
      ))}
      <View style={[edgeLine('top', line), { paddingTop: 14 }]}>
        <Caption testID="trajectory-overlay-note">{t('trajectory.overlay.note')}</Caption>
      </View>
    </>
  );
};
