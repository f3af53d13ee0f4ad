/*
 * Draws one calendar month of a medication's schedule as a grid of days with a mark for each slot.
 * An anchor date held in state picks the month: monthLayout turns it into days, weekday columns
 * and leading blanks, historySlots finds the slots for those days, and slotsByDay groups them so
 * that a cell can look up its own. The arrows move nothing but the anchor, and the title, grid and
 * marks are derived from it again.
 */
import { useMemo, useState } from 'react';
import { View, type ViewStyle } from 'react-native';
import { usePreferences } from '@/app/services';
import { calendarDate, monthKey, monthLayout, shapeDigits, useTranslator } from '@/i18n';
import { dayOf, dayOffset, startOfDay } from '@/platform/time';
import { AppText, Card, IconButton, radii, useFontScale, usePalette } from '@/ui';
import { doseStateLabel } from '../format';
import { slotsByDay } from '../history/view';
import type { DoseLogEntry, Medication, Regimen } from '../records';
import { historySlots } from '../schedule';

/**
 * The result of historySlots with null and undefined taken out, so that the cells can map over a
 * list without checking it.
 */
type Slots = NonNullable<ReturnType<typeof historySlots>>;

type HistoryMonthProps = {
  medication: Medication;
  /**
   * With null the month is still drawn, but no day has marks.
   */
  regimen: Regimen | null;
  logs: readonly DoseLogEntry[];
  now: Date;
};

/** One month of the schedule, with a mark for each dose. */
export const HistoryMonth = ({ medication, regimen, logs, now }: HistoryMonthProps) => {
  const { t } = useTranslator();
  const { calendar } = usePreferences();
  // May be any moment within the month shown, since monthLayout works out the rest. It starts at
  // now and does not follow later values of that prop, because useState reads its argument on the
  // first render alone.
  const [anchor, setAnchor] = useState(now);
  // Memoised for more than speed: days keeps its identity while month and calendar stay the same,
  // and the memo for the slots below depends on that.
  const { days, first, after, columns, leading } = useMemo(
    () => monthLayout(anchor, calendar),
    [anchor, calendar],
  );
  // Dependencies are compared by identity, so a parent that passes a new logs array or a new now
  // on each render makes this run each time.
  const slots = useMemo(
    () => slotsByDay(regimen ? slotsOf(regimen, logs, days, now) : NO_SLOTS),
    [regimen, logs, days, now],
  );
  // Year and month are read from the first day in the user's own calendar, the same one that
  // monthLayout and monthKey are given. Mixing calendars here would put a wrong title over the
  // grid.
  const { year, month } = calendarDate(first, calendar);
  // Going back sets the anchor to the day before the first, so the length of the earlier month
  // need not be known: from 1 March it lands on the last day of February, whether that is the 28th
  // or the 29th. Going forward uses the date that monthLayout hands over.
  return (
    <Card testID="history-calendar" style={{ gap: 8, paddingHorizontal: 10, paddingVertical: 14 }}>
      <View style={HEAD}>
        <IconButton
          kind="ghost"
          icon="chevronBack"
          accessibilityLabel={t('medication.history.prevMonth')}
          onPress={() => setAnchor(startOfDay(first, -1))}
          testID="history-prev-month"
        />
        <AppText
          variant="heading"
          role="heading"
          aria-live="polite"
          style={{ flex: 1, textAlign: 'center' }}
          testID="history-month"
        >
          {t('medication.history.month', { month: t(monthKey(calendar, month)), year })}
        </AppText>
        <IconButton
          kind="ghost"
          icon="chevronForward"
          accessibilityLabel={t('medication.history.nextMonth')}
          onPress={() => setAnchor(after)}
          testID="history-next-month"
        />
      </View>
      <View style={GRID}>
        {columns.map((weekday) => (
          <View key={weekday} aria-hidden style={CELL}>
            <AppText variant="micro" tone="muted">
              {t(`medication.weekdaysNarrow.${weekday}`)}
            </AppText>
          </View>
        ))}
        {leading.map((weekday) => (
          <View key={`before-${weekday}`} style={CELL} />
        ))}
        {days.map((day) => (
          <DayCell
            key={day.getTime()}
            day={day}
            isToday={dayOffset(day, now) === 0}
            slots={slots.get(dayOf(day)) ?? NO_SLOTS}
            form={medication.form}
          />
        ))}
      </View>
    </Card>
  );
};

type DayCellProps = Pick<Medication, 'form'> & { day: Date; isToday: boolean; slots: Slots };

/**
 * The marks tell their state by colour alone, so the whole cell is one image to a screen reader,
 * with a label that spells out the day and the states. Marks are keyed by scheduledFor, which
 * therefore has to differ within a day.
 */
const DayCell = ({ day, isToday, slots, form }: DayCellProps) => {
  const { t } = useTranslator();
  const { calendar, digits } = usePreferences();
  const { primary, primarySoft, inkMuted } = usePalette();
  // Grows with the user's type size, so 34 becomes 51 at a scale of 1.5. NUMBER caps it at the
  // width of the cell and keeps it round.
  const size = 34 * useFontScale();
  const number = shapeDigits(String(calendarDate(day, calendar).day), digits);
  // Kept in the order of the slots, so the label lists the states as the marks are drawn.
  const states = slots.map(({ state }) => doseStateLabel(state, form, t));
  return (
    <View
      role="img"
      aria-label={
        states.length > 0
          ? t('medication.history.day', {
              day: number,
              states: states.join(t('medication.listSeparator')),
            })
          : t('medication.history.dayEmpty', { day: number })
      }
      testID={isToday ? 'history-today' : undefined}
      style={CELL}
    >
      <View style={[NUMBER, { width: size }, isToday && { backgroundColor: primarySoft }]}>
        <AppText variant="callout" bold={isToday} tone={isToday ? 'accent' : 'default'}>
          {number}
        </AppText>
      </View>
      <View style={MARKS}>
        {slots.map(({ scheduledFor, state }) => (
          <View
            key={scheduledFor}
            style={[
              MARK,
              state === 'taken'
                ? { borderColor: primary, backgroundColor: primary }
                : { borderColor: inkMuted },
            ]}
          />
        ))}
      </View>
    </View>
  );
};

/**
 * Asks for the slots from the first day up to the start of the day after the last, so that the
 * hours of the last day are covered: for April the range ends as 1 May begins.
 */
const slotsOf = (
  regimen: Regimen,
  logs: readonly DoseLogEntry[],
  days: readonly Date[],
  now: Date,
): Slots => {
  const [first, last] = [days[0], days.at(-1)];
  // Without any days there is no range to ask for.
  if (!first || !last) return NO_SLOTS;
  return historySlots(regimen, logs, first, startOfDay(last, 1), now) ?? NO_SLOTS;
};

/**
 * One shared list for all days without doses, so they receive the same reference on each render.
 */
const NO_SLOTS: Slots = [];

const HEAD: ViewStyle = { flexDirection: 'row', alignItems: 'center' };

/**
 * Seven cells of a seventh of the width fill a row and the eighth wraps. A column gap would push
 * the seventh down too and break the weekday columns, which is why there is only a row gap.
 */
const GRID: ViewStyle = { flexDirection: 'row', flexWrap: 'wrap', rowGap: 8 };

// A mark stands close under its own day, and clearly apart from that of the next week.
const CELL: ViewStyle = { width: `${100 / 7}%`, alignItems: 'center' };

/**
 * The height follows from the width through the aspect ratio, so the circle stays round even when
 * maxWidth narrows it.
 */
const NUMBER: ViewStyle = {
  alignItems: 'center',
  justifyContent: 'center',
  maxWidth: '100%',
  aspectRatio: 1,
  borderRadius: radii.pill,
};

/**
 * The least height is that of one mark, so a day without doses is as tall as a day with a single
 * row of them.
 */
const MARKS: ViewStyle = {
  flexDirection: 'row',
  flexWrap: 'wrap',
  justifyContent: 'center',
  gap: 2,
  minHeight: 8,
};

const MARK: ViewStyle = { width: 8, height: 8, borderWidth: 1.5, borderRadius: 4 };
