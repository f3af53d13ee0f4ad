/*
 * Shows one month as a grid of days, marked for what was logged on them, with arrows to the months
 * beside it and a legend below. An anchor date decides the month: the layout follows from it, the
 * entries are read for just that span, and the marks are looked up by day key. The selected day
 * belongs to the parent and is independent of the anchor, so paging selects nothing and selecting
 * turns no page.
 */
import { memo, type ReactNode, useState } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { useNow, usePreferences } from '@/app/services';
import { formatDayMonth, monthLayout, useTranslator } from '@/i18n';
import { type DayKey, dateOfKey, dayOf, startOfDay } from '@/platform/time';
import {
  AppText,
  Card,
  chartColors,
  IconButton,
  MIN_TOUCH,
  radii,
  Touchable,
  useLayoutDirection,
  usePalette,
  useResolvedColorScheme,
} from '@/ui';
import { dayMarks, MARK_KINDS, type MarkKind } from '../../days';
import { formatMonth } from '../../format';
import { useEntries } from '../../readings';
import { DayNumber } from '../DayNumber';

/**
 * Hand in a stable `onSelect`: a new function on each render would make every memoized day draw
 * again.
 */
type MonthCardProps = { selected: DayKey; onSelect: (day: DayKey) => void };

export const MonthCard = ({ selected, onSelect }: MonthCardProps) => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  const now = useNow();
  // Any moment within the month will do. Going back takes the day before `first`, which falls in
  // the previous month however long that is; going forward takes `after`.
  const [anchor, setAnchor] = useState(now);
  const { days, first, after, columns, leading } = monthLayout(anchor, preferences.calendar);
  // Holds marked days only, hence the empty list as fallback further down.
  const marks = dayMarks(useEntries(first, after));
  const today = dayOf(now);
  // The marks are drawn without text, so the label names them. A day without any gets a sentence
  // of its own, not an empty list.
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
          <View key={weekday} aria-hidden style={styles.cell}>
            <AppText variant="micro" tone="muted">
              {t(`calendar.weekdaysNarrow.${weekday}`)}
            </AppText>
          </View>
        ))}
        {leading.map((weekday) => (
          <View key={`before-${weekday}`} style={styles.cell} />
        ))}
        {days.map((date) => {
          // The key serves as identity, as the value reported on a press, and for comparing with
          // the selected day and today.
          const key = dayOf(date);
          const kinds = marks.get(key) ?? [];
          return (
            <Day
              key={key}
              day={key}
              label={labelOf(date, kinds)}
              kinds={kinds.join()}
              isSelected={key === selected}
              isToday={key === today}
              onSelect={onSelect}
            />
          );
        })}
      </View>
      <View aria-hidden style={LEGEND}>
        {MARK_KINDS.map((kind) => (
          <View key={kind} style={{ flexDirection: 'row', alignItems: 'center', gap: 6 }}>
            <DayMarks kinds={[kind]} />
            <AppText variant="caption" tone="muted">
              {t(`symptoms.calendar.marks.${kind}`)}
            </AppText>
          </View>
        ))}
      </View>
    </Card>
  );
};

/**
 * Strings and booleans beside `onSelect`, because `memo` compares props by identity: a fresh array
 * or Date would defeat it.
 */
type DayProps = Pick<MonthCardProps, 'onSelect'> & {
  day: DayKey;
  label: string;
  /** Joined by commas, so that a day whose marks stay is not drawn again. */
  kinds: string;
  isSelected: boolean;
  isToday: boolean;
};

/**
 * The date is rebuilt from its key, and the kinds are found again in the joined text. That search
 * matches substrings, so no kind's name may contain another's. The order of the marks comes from
 * `MARK_KINDS`, not from the text.
 */
const Day = memo(({ day, label, kinds, onSelect, ...state }: DayProps) => (
  <Touchable
    label={label}
    selected={state.isSelected}
    onPress={() => onSelect(day)}
    testID={`calendar-day-${day}`}
    style={(pressed) => [styles.cell, styles.day, pressed && { opacity: 0.7 }]}
  >
    <DayNumber date={dateOfKey(day)} {...state} />
    <DayMarks kinds={MARK_KINDS.filter((kind) => kinds.includes(kind))} />
  </Touchable>
));

/** Told apart by shape as well as by colour. */
const DayMarks = ({ kinds }: { kinds: readonly MarkKind[] }) => {
  const { accent, primary } = usePalette();
  const { sleep } = chartColors[useResolvedColorScheme()];
  // Coordinates in an svg run from left to right in either direction of writing, so the order is
  // turned by hand.
  const shown = useLayoutDirection() === 'rtl' ? [...kinds].reverse() : kinds;
  // Each mark is 7 wide and starts 10 after the one before, leaving a gap of 3. The ring for sleep
  // comes to the same size: a radius of 2.75 plus half its stroke, 0.75, makes 3.5.
  const marks: Record<MarkKind, (x: number) => ReactNode> = {
    checkin: (x) => <circle key={x} cx={x + 3.5} cy={3.5} r={3.5} fill={primary} />,
    dose: (x) => <rect key={x} x={x} width={7} height={7} rx={1} fill={accent} />,
    sleep: (x) => (
      <circle key={x} cx={x + 3.5} cy={3.5} r={2.75} stroke={sleep} strokeWidth={1.5} />
    ),
  };
  // Three marks need 10 * 3 - 3 = 27. For none the sum would be -3, so it is held at 0, and the
  // height remains.
  return (
    <svg aria-hidden="true" width={Math.max(0, 10 * kinds.length - 3)} height={7} fill="none">
      {shown.map((kind, place) => marks[kind](10 * place))}
    </svg>
  );
};

/**
 * Weekday names, blank leading cells and days share one width of a seventh, so the wrapping alone
 * forms the weeks and puts each day under its weekday.
 */
const GRID: ViewStyle = { flexDirection: 'row', flexWrap: 'wrap', rowGap: 4 };

// Registered: as class names they cost a month of cells less than as styles of their own.
const styles = StyleSheet.create({
  cell: { width: `${100 / 7}%`, alignItems: 'center' },
  day: { gap: 1, minHeight: MIN_TOUCH, paddingBottom: 8, borderRadius: radii.sm },
});

const LEGEND: ViewStyle = {
  flexDirection: 'row',
  flexWrap: 'wrap',
  justifyContent: 'center',
  columnGap: 18,
  paddingTop: 6,
};
