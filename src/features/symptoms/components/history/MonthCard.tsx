import { useState } from 'react';
import { View, type ViewStyle } from 'react-native';
import { useNow, usePreferences } from '@/app/services';
import { formatDayMonth, monthLayout, useTranslator } from '@/i18n';
import { type DayKey, dayOf, startOfDay } from '@/platform/time';
import {
  AppText,
  Card,
  chartColors,
  IconButton,
  MIN_TOUCH,
  radii,
  Touchable,
  usePalette,
  useResolvedColorScheme,
} from '@/ui';
import { dayMarks, MARK_KINDS, type MarkKind } from '../../days';
import { formatMonth } from '../../format';
import { useEntries } from '../../readings';
import { DayNumber } from '../DayNumber';

type MonthCardProps = { selected: DayKey; onSelect: (day: DayKey) => void };

export const MonthCard = ({ selected, onSelect }: MonthCardProps) => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  const now = useNow();
  const [anchor, setAnchor] = useState(now);
  const { days, first, after, columns, leading } = monthLayout(anchor, preferences.calendar);
  const marks = dayMarks(useEntries(first, after));
  const today = dayOf(now);
  const labelOf = (date: Date, kinds: readonly MarkKind[]) => {
    const day = formatDayMonth(date, preferences, t);
    const names = kinds.map((kind) => t(`symptoms.calendar.marks.${kind}`));
    return names.length > 0
      ? t('symptoms.calendar.day', { day, marks: names.join(t('medication.listSeparator')) })
      : t('symptoms.calendar.dayEmpty', { day });
  };

  return (
    <Card style={{ gap: 8, paddingHorizontal: 10, paddingVertical: 14 }} testID="calendar-month">
      <View style={{ flexDirection: 'row', alignItems: 'center' }}>
        <IconButton
          kind="ghost"
          icon="chevronBack"
          accessibilityLabel={t('calendar.prevMonth')}
          onPress={() => setAnchor(startOfDay(first, -1))}
          testID="calendar-previous"
        />
        <AppText
          variant="heading"
          role="heading"
          aria-live="polite"
          style={{ flex: 1, textAlign: 'center' }}
        >
          {formatMonth(first, preferences, t)}
        </AppText>
        <IconButton
          kind="ghost"
          icon="chevronForward"
          accessibilityLabel={t('calendar.nextMonth')}
          onPress={() => setAnchor(after)}
          testID="calendar-next"
        />
      </View>
      <View style={GRID}>
        {columns.map((weekday) => (
          <View key={weekday} aria-hidden style={CELL}>
            <AppText variant="micro" tone="muted">
              {t(`calendar.weekdaysNarrow.${weekday}`)}
            </AppText>
          </View>
        ))}
        {leading.map((weekday) => (
          <View key={`before-${weekday}`} style={CELL} />
        ))}
        {days.map((date) => {
          const key = dayOf(date);
          const kinds = marks.get(key) ?? [];
          return (
            <Touchable
              key={key}
              label={labelOf(date, kinds)}
              selected={key === selected}
              onPress={() => onSelect(key)}
              testID={`calendar-day-${key}`}
              style={(pressed) => [CELL, DAY, pressed && { opacity: 0.7 }]}
            >
              <DayNumber date={date} isSelected={key === selected} isToday={key === today} />
              <View style={MARKS}>
                {kinds.map((kind) => (
                  <DayMark key={kind} kind={kind} />
                ))}
              </View>
            </Touchable>
          );
        })}
      </View>
      <View aria-hidden style={LEGEND}>
        {MARK_KINDS.map((kind) => (
          <View key={kind} style={{ flexDirection: 'row', alignItems: 'center', gap: 6 }}>
            <DayMark kind={kind} />
            <AppText variant="caption" tone="muted">
              {t(`symptoms.calendar.marks.${kind}`)}
            </AppText>
          </View>
        ))}
      </View>
    </Card>
  );
};

/** Told apart by shape as well as by colour. */
const DayMark = ({ kind }: { kind: MarkKind }) => {
  const { accent, primary } = usePalette();
  const { sleep } = chartColors[useResolvedColorScheme()];
  const looks: Record<MarkKind, ViewStyle> = {
    checkin: { borderRadius: radii.pill, backgroundColor: primary },
    dose: { borderRadius: 1, backgroundColor: accent },
    sleep: { borderRadius: radii.pill, boxShadow: `inset 0 0 0 1.5px ${sleep}` },
  };
  return <View style={[{ width: 7, height: 7 }, looks[kind]]} />;
};

const GRID: ViewStyle = { flexDirection: 'row', flexWrap: 'wrap', rowGap: 4 };

const CELL: ViewStyle = { width: `${100 / 7}%`, alignItems: 'center' };

const DAY: ViewStyle = { gap: 1, minHeight: MIN_TOUCH, paddingBottom: 8, borderRadius: radii.sm };

const MARKS: ViewStyle = { flexDirection: 'row', gap: 3, height: 7 };

const LEGEND: ViewStyle = {
  flexDirection: 'row',
  flexWrap: 'wrap',
  justifyContent: 'center',
  columnGap: 18,
  paddingTop: 6,
};
