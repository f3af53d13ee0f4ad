/*
 * Draws one timeline for the mood and one for each symptom, over a range that the user picks. The
 * range and the current time give a window; check-ins and doses are read for some days around it
 * and then placed in it by `buildLanes` and `dosePositions`. Every lane gets the same dose
 * positions, so the doses line up down the card. The first lanes are drawn at once and the others
 * inside `Later`, by the same function.
 */
import { type ReactNode, useState } from 'react';
import { View, type ViewStyle } from 'react-native';
import { usePreferences, useSteadyNow } from '@/app/services';
import { formatDate, type Translator, useTranslator } from '@/i18n';
import { startOfDay } from '@/platform/time';
import {
  AppText,
  Button,
  Card,
  chartMetrics,
  IconBadge,
  OptionGroup,
  Screen,
  ScreenLead,
  usePalette,
  webStyle,
} from '@/ui';
import { Later, useNavigation } from '@/ui/navigation';
import { ClinicianNote } from '../components/ClinicianNote';
import { LaneCanvas } from '../components/history/LaneCanvas';
import { SymptomIcon } from '../components/SymptomIcon';
import { customName, symptomName } from '../format';
import { useSymptomsService } from '../hooks';
import {
  buildLanes,
  dosePositions,
  LANE_RANGES,
  type LaneRange,
  laneWindow,
  type SymptomLane,
} from '../lanes';
import { useCheckinsBetween, useCustomSymptoms, useDoseMarkers } from '../readings';
import type { CustomSymptom } from '../records';

/** The mood and each symptom on a timeline of its own, with the doses across all of them. */
export const SymptomLanesScreen = () => {
  const { t } = useTranslator();
  const navigation = useNavigation();
  const preferences = usePreferences();
  const { lineStrong } = usePalette();
  const [range, setRange] = useState<LaneRange>('d30');
  const window = laneWindow(range, useSteadyNow(useSymptomsService()));
  const customs = useCustomSymptoms();
  // Stored in another time zone, a check-in's day can be two days off the one here.
  const [from, to] = [startOfDay(window.from, -2), startOfDay(window.to, 3)];
  // For a window from 10 June to 9 July, reading starts with 8 June and goes up to the start of 12
  // July, which is the end of the second day after the last. The window itself goes along, since
  // the list can hold check-ins from outside it.
  const lanes = buildLanes(
    useCheckinsBetween(from, to),
    window,
    customs.map(({ id }) => id),
  );
  // Worked out once for all lanes; its length is also the number of doses named in the legend.
  const doses = dosePositions(useDoseMarkers(from, to), window);
  // Only `d90` takes the bar width of a quarter; every other range takes that of a month.
  const barWidth = range === 'd90' ? chartMetrics.barQuarter : chartMetrics.barMonth;
  const renderLane = (lane: SymptomLane) => (
    <Lane key={lane.id} lane={lane} name={laneName(lane, customs, t)}>
      <LaneCanvas lane={lane} doses={doses} barWidth={barWidth} />
    </Lane>
  );

  // The hint for an empty range needs every lane to be without points, and the empty lanes are
  // still drawn below it. With ten lanes, indexes 0 to 5 are drawn at once and 6 to 9 later; with
  // six or fewer the second slice is empty.
  return (
    <Screen testID="symptom-lanes">
      <ScreenLead title={t('symptoms.lanes.title')} lead={t('symptoms.lanes.note')} />
      <OptionGroup
        label={t('symptoms.lanes.range')}
        options={LANE_RANGES.map((value) => ({
          value,
          label: t(`symptoms.lanes.ranges.${value}`),
          accessibilityLabel: t(`medication.chart.rangeLabels.${value}`),
        }))}
        selected={range}
        onSelect={setRange}
        testID="lanes-range"
      />
      <Card style={{ gap: 18, paddingHorizontal: 16 }}>
        <View style={ENDS}>
          {(['from', 'to'] as const).map((end) => (
            <AppText key={end} variant="caption" tone="muted" style={END[end]}>
              {t(`symptoms.lanes.${end}`, { date: formatDate(window[end], preferences, t) })}
            </AppText>
          ))}
        </View>
        {lanes.every(({ points }) => points.length === 0) && (
          <View style={{ alignItems: 'flex-start', gap: 8 }}>
            <AppText tone="muted">{t('symptoms.lanes.empty')}</AppText>
            <Button
              size="small"
              icon="plus"
              label={t('symptoms.hub.logToday')}
              onPress={() => navigation.navigate('Checkin')}
            />
          </View>
        )}
        {lanes.slice(0, FIRST_LANES).map(renderLane)}
        <Later>{lanes.slice(FIRST_LANES).map(renderLane)}</Later>
        <View style={ROW}>
          <View style={{ width: 2, height: 16, backgroundColor: lineStrong }} />
          <AppText variant="caption" tone="muted" style={{ flex: 1 }}>
            {t('symptoms.lanes.doses', { count: doses.length })}
          </AppText>
        </View>
      </Card>
      <ClinicianNote />
    </Screen>
  );
};

type LaneProps = { lane: SymptomLane; name: string; children: ReactNode };

/**
 * The name is hidden from screen readers because the summary under it is given the name too, and
 * it would be read twice.
 */
const Lane = ({ lane, name, children }: LaneProps) => {
  const { t } = useTranslator();
  return (
    <View style={{ gap: 8 }}>
      <View style={ROW}>
        {lane.kind === 'mood' ? (
          <IconBadge art="feeling" size={36} />
        ) : (
          <SymptomIcon name={lane.kind === 'custom' ? 'custom' : lane.key} size={36} />
        )}
        <View style={{ flex: 1 }}>
          <AppText variant="label" aria-hidden>
            {name}
          </AppText>
          <AppText variant="caption" tone="muted">
            {t('symptoms.lanes.summary', { name, count: lane.points.length })}
          </AppText>
        </View>
      </View>
      {children}
    </View>
  );
};

/**
 * An own symptom is named through `customs` by its id, a built-in one by its key.
 */
const laneName = (lane: SymptomLane, customs: readonly CustomSymptom[], t: Translator): string => {
  if (lane.kind === 'mood') return t('symptoms.mood.laneName');
  return lane.kind === 'custom' ? customName(lane.customId, customs, t) : symptomName(lane.key, t);
};

/** They fill the first picture of a tall phone. */
const FIRST_LANES = 6;

const ENDS: ViewStyle = { flexDirection: 'row', justifyContent: 'space-between', gap: 16 };

/**
 * Keyed like the window's two ends. React Native's own styles have no `end` for `textAlign`, hence
 * `webStyle`; it keeps the last date at the far edge in either reading direction.
 */
const END = {
  from: { flexShrink: 1 },
  to: webStyle({ flexShrink: 1, textAlign: 'end' }),
};

const ROW: ViewStyle = { flexDirection: 'row', alignItems: 'center', gap: 10 };
