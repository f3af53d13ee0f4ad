/*
 * Shows the same scan rows in two ways: as a list that can be pressed, with differences to the
 * first and the previous scan, and as one small line per track. Rows arrive oldest first; the list
 * turns them round to put the newest on top, while the lines keep the order. The selection lives
 * with the parent, which passes shownId in and hears of a press through onShow. Differences are
 * already computed in the rows and are only formatted here.
 */
import { useId } from 'react';
import { View, type ViewStyle } from 'react-native';
import {
  AppText,
  Card,
  LinePlot,
  LongList,
  radii,
  Touchable,
  useFontScale,
  usePalette,
} from '@/ui';
import { useChartColors } from '../components/colors';
import { Caption, CardTitle } from '../components/texts';
import { SCAN_SCATTER } from '../records';
import { useBodyTexts } from '../useBodyTexts';
import { along } from '../weights/chart';
import { type ScanHistoryRow, TRACKS, type Track } from './composition';

type HistoryCardProps = {
  /** Oldest first. */
  rows: readonly ScanHistoryRow[];
  shownId: string;
  onShow: (sessionId: string) => void;
};

/**
 * The list reverses a copy, so rows handed to TrendsCard as well keep their order. The ids of the
 * sessions serve as keys and must be unique.
 */
export const HistoryCard = ({ rows, shownId, onShow }: HistoryCardProps) => {
  const { t, length, weight } = useBodyTexts();
  return (
    <Card testID="composition-history">
      <CardTitle title={t('body.composition.history')} />
      {/* Above the differences: there may be dozens of rows. */}
      <Caption testID="composition-scatter">
        {t('body.composition.scatter', {
          length: length(SCAN_SCATTER.waist_cm),
          mass: weight(SCAN_SCATTER.fat_kg),
        })}
      </Caption>
      <LongList
        items={rows.toReversed()}
        keyOf={({ session }) => session.id}
        renderItem={(row) => (
          <HistoryRow
            row={row}
            isShown={row.session.id === shownId}
            onPress={() => onShow(row.session.id)}
          />
        )}
        rowHeight={176}
        gap={10}
      />
      <Caption>{t('body.composition.historyNote')}</Caption>
    </Card>
  );
};

/**
 * Draws one trend per track. Each leaves out the scans that lack its value, so the three may cover
 * different numbers of scans.
 */
export const TrendsCard = ({ rows }: Pick<HistoryCardProps, 'rows'>) => {
  const { t } = useBodyTexts();
  return (
    <Card testID="composition-trends">
      <CardTitle title={t('body.composition.trends')} badge={t('body.fat.badge')} />
      {TRACKS.map((track) => (
        <MiniTrend key={track} track={track} rows={rows} />
      ))}
    </Card>
  );
};

/**
 * Looked up by track, so a track added to TRACKS does not compile until it has a title here.
 */
const TITLES = {
  total: 'body.composition.total',
  fat: 'body.composition.fatMass',
  lean: 'body.composition.leanMass',
} as const;

const UNKNOWN = '—';

type HistoryRowProps = { row: ScanHistoryRow; isShown: boolean; onPress: () => void };

const HistoryRow = ({ row, isShown, onPress }: HistoryRowProps) => {
  const { t, day, weight, weightDifference } = useBodyTexts();
  const { line, primary, surface, surfaceSunken } = usePalette();
  // The width that a cell asks for grows with the font: 76 at normal size, 114 at a scale of 1.5.
  // Cells that no longer fit side by side wrap, and flexGrow shares out the space left over.
  const flexBasis = 76 * useFontScale();
  // Ties the cells to the touchable through describedBy, as its label holds only the date. Many
  // rows are on the screen at once, so the id must differ from row to row.
  const cellsId = useId();
  const date = day(row.session.localDate);
  // Each number has a line of its own, so that the rows of these narrow cells stand level.
  const difference = (kg: number | null) => ({
    value: `\n${kg === null ? UNKNOWN : weightDifference(kg).replace(' ', '\u00A0')}`,
  });
  return (
    <Touchable
      label={date}
      describedBy={cellsId}
      selected={isShown}
      onPress={onPress}
      testID={`composition-history-${row.session.id}`}
      style={[
        ROW,
        isShown
          ? { borderColor: primary, backgroundColor: surfaceSunken }
          : { borderColor: line, backgroundColor: surface },
      ]}
    >
      <AppText variant="label">{date}</AppText>
      <View id={cellsId} style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 8 }}>
        {TRACKS.map((track) => {
          // Value and differences can be null separately: the first scan may have a weight but has
          // nothing to compare it with.
          const { value, vsBaseline, vsPrevious } = row[track];
          return (
            <View key={track} style={{ flexGrow: 1, flexBasis }}>
              <Caption variant="micro">{t(TITLES[track])}</Caption>
              <AppText variant="label">{value === null ? UNKNOWN : weight(value)}</AppText>
              <Caption variant="tab">
                {t('body.composition.vsBaseline', difference(vsBaseline))}
              </Caption>
              <Caption variant="tab">
                {t('body.composition.vsPrevious', difference(vsPrevious))}
              </Caption>
            </View>
          );
        })}
      </View>
    </Touchable>
  );
};

const MiniTrend = ({ track, rows }: { track: Track } & Pick<HistoryCardProps, 'rows'>) => {
  const { t, weight } = useBodyTexts();
  // The same colour for each track; the title above the line tells them apart.
  const color = useChartColors().weight;
  // The computed key picks the values of this track. Scans without one are skipped, so no zero or
  // gap enters the line, and the count in the summary covers only the scans that are drawn.
  const points = rows.flatMap(({ session, [track]: { value } }) =>
    value === null ? [] : [{ t: Date.parse(session.measuredAt), value }],
  );
  // A lone point is both first and last. Without points both are undefined, and the caption for an
  // empty trend appears without a plot.
  const [first, last] = [points[0], points.at(-1)];
  // Points of one instant stand in the middle.
  const margin = first?.t === last?.t ? 1 : 0;
  return (
    <View style={{ gap: 4 }} testID={`composition-trend-${track}`}>
      <AppText variant="label">{t(TITLES[track])}</AppText>
      {first && last && (
        <LinePlot
          line={along(points, first.t - margin, last.t + margin)}
          color={color}
          axis="ltr"
          compact
        />
      )}
      <Caption>
        {first && last
          ? t('body.composition.trendSummary', {
              count: points.length,
              first: weight(first.value),
              last: weight(last.value),
            })
          : t('body.composition.trendEmpty')}
      </Caption>
    </View>
  );
};

/**
 * The border width is the same for shown and other rows. HistoryRow adds only colours, so
 * selecting a row does not shift its content.
 */
const ROW: ViewStyle = { gap: 6, padding: 12, borderWidth: 1, borderRadius: radii.md };
