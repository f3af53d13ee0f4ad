/*
 * Gathers the last 7 or 30 days into a mood chart and a list of recorded symptoms, and leads on to
 * the other symptom views. The chosen range sets the number of days, and from it come the bounds
 * for both readings, so chart, summary and recorded symptoms cover the same span. The history at
 * the end takes no range and is put off until the screen is idle.
 */
import { type ReactNode, useState } from 'react';
import { View, type ViewStyle } from 'react-native';
import { useNow } from '@/app/services';
import { useTranslator } from '@/i18n';
import { startOfDay } from '@/platform/time';
import {
  AppText,
  Button,
  Card,
  ListRow,
  Screen,
  ScreenHeader,
  SectionLabel,
  Segmented,
} from '@/ui';
import { type RouteProps, WhenIdle } from '@/ui/navigation';
import { ClinicianNote } from '../components/ClinicianNote';
import { MoodChart } from '../components/history/MoodChart';
import { CheckinList, RecordedRow, ROW_GAP } from '../components/history/rows';
import { doseDay, lastDays, moodDays, recordedSymptoms } from '../days';
import { useCheckinsBetween, useDoseMarkers } from '../readings';

/** The last days at a glance, the ways to the other views, and every check-in. */
export const SymptomsScreen = ({ navigation }: RouteProps<'Symptoms'>) => {
  const { t } = useTranslator();
  const now = useNow();
  const [range, setRange] = useState<Range>('week');
  const count = RANGE_DAYS[range];
  // Today counts as one of the days. On 10 June with the week, the bounds are the start of 4 June
  // and the start of 11 June: seven days.
  const [from, to] = [startOfDay(now, 1 - count), startOfDay(now, 1)];
  const checkins = useCheckinsBetween(from, to);
  // The doses are reduced to a set of days, so two doses on one day mark it once.
  const days = moodDays(
    checkins,
    lastDays(now, count),
    new Set(useDoseMarkers(from, to).map(doseDay)),
  );
  const recorded = recordedSymptoms(checkins);
  // The week counts check-ins, the month counts logged days: two check-ins on a single day are 2
  // in the week and 1 in the month.
  const summary =
    range === 'week'
      ? t('symptoms.week.count', { count: checkins.length })
      : t('symptoms.chart.monthCount', { count: days.filter(({ logged }) => logged).length });

  return (
    <Screen testID="symptoms-screen">
      <ScreenHeader
        title={t('symptoms.hub.title')}
        action={
          <Button
            size="small"
            icon="plus"
            label={t('symptoms.hub.logToday')}
            onPress={() => navigation.navigate('Checkin')}
            testID="symptoms-log-today"
          />
        }
      />
      <Segmented
        stretch
        label={t('symptoms.chart.rangeLabel')}
        segments={RANGES.map((value) => ({ value, label: t(`symptoms.chart.${value}`) }))}
        selected={range}
        onSelect={setRange}
        testID="symptoms-range"
      />
      <Card style={{ paddingHorizontal: 16 }}>
        <View style={CHART_HEAD}>
          <AppText variant="heading" accessibilityRole="header">
            {t(`symptoms.chart.${range}Title`)}
          </AppText>
          {checkins.length > 0 && (
            <AppText variant="caption" tone="muted" testID="symptoms-summary">
              {summary}
            </AppText>
          )}
        </View>
        {checkins.length > 0 ? (
          <MoodChart days={days} week={range === 'week'} summary={summary} />
        ) : (
          <AppText tone="muted">{t('symptoms.chart.empty')}</AppText>
        )}
      </Card>
      {recorded.length > 0 && (
        <Rows label={t('symptoms.recorded.title')}>
          {recorded.map((symptom) => (
            <RecordedRow
              key={symptom.kind === 'custom' ? symptom.id : symptom.key}
              symptom={symptom}
            />
          ))}
        </Rows>
      )}
      <Rows>
        {LINKS.map(({ to, text, ...look }) => (
          <ListRow
            key={to}
            {...look}
            title={t(`symptoms.hub.${text}`)}
            subtitle={t(`symptoms.hub.${text}Hint`)}
            onPress={() => navigation.navigate(to)}
            testID={`symptoms-to-${to}`}
          />
        ))}
      </Rows>
      <WhenIdle>
        <Rows label={t('symptoms.hub.history')}>
          <CheckinList />
        </Rows>
        <ClinicianNote />
      </WhenIdle>
    </Screen>
  );
};

const Rows = ({ label, children }: { label?: string; children: ReactNode }) => (
  <View style={{ gap: ROW_GAP }}>
    {label && <SectionLabel>{label}</SectionLabel>}
    {children}
  </View>
);

/**
 * The segments, the `Range` type and the text keys all come from this list. A new range needs its
 * days in `RANGE_DAYS` and texts for both its name and its title; the summary and the chart tell
 * only `week` from the rest.
 */
const RANGES = ['week', 'month'] as const;

type Range = (typeof RANGES)[number];

const RANGE_DAYS: Record<Range, number> = { week: 7, month: 30 };

/**
 * `to` is the route, the key and the end of the test id; `text` picks the title and, with `Hint`
 * added, the subtitle. What is left is spread onto the row as its look.
 */
const LINKS = [
  { to: 'SymptomCalendar', text: 'calendar', icon: 'calendar' },
  { to: 'SymptomLanes', text: 'lanes', icon: 'trend', tint: 'warm' },
  { to: 'CustomSymptoms', text: 'manage', icon: 'sparkle' },
] as const;

const CHART_HEAD: ViewStyle = {
  flexDirection: 'row',
  flexWrap: 'wrap',
  alignItems: 'baseline',
  justifyContent: 'space-between',
  columnGap: 12,
};
