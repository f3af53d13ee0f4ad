/*
 * Lets the person set the day and time of a check-in, from a strip of recent days or from a full
 * picker that folds out below it. Date and time belong to the parent, and each control sends up
 * only the fields it changes. The strip, its dose dots and the picker's limits all derive from the
 * same `now`, so they move on together when the day changes.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { useNow, usePreferences, useServices } from '@/app/services';
import { formatLongDate, shapeDigits, useTranslator } from '@/i18n';
import { addDays, type DayKey, dayOf, localDay, startOfDay } from '@/platform/time';
import { AppText, Button, Card, IconButton, usePalette, WhenPicker } from '@/ui';
import { doseDay, lastDays, type StripDay } from '../../days';
import { formatMonth } from '../../format';
import { useDoseMarkers } from '../../readings';
import { type FormTime, formTime } from './form';
import { WeekStrip } from './WeekStrip';

/**
 * A change is partial: the strip sends a date alone, while the "now" button sends date, time and
 * `exact` together.
 */
type WhenCardProps = Omit<FormTime, 'exact'> & { onChange: (change: Partial<FormTime>) => void };

/** The last seven days in one tap, and any other day and time behind a button. */
export const WhenCard = ({ date, time, onChange }: WhenCardProps) => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  const { calendar, digits } = preferences;
  const { accent, primary } = usePalette();
  const { clock } = useServices();
  const now = useNow();
  const today = dayOf(now);
  const days = lastDays(now, 7);
  // Undefined when the date lies outside the strip.
  const chosen = days.find(({ key }) => key === date);
  // Starts open for such a date, since no cell of the strip would show it as selected. Later
  // changes of the date do not open or close it.
  const [isOpen, setOpen] = useState(chosen === undefined);
  const month = formatMonth(chosen?.date ?? now, preferences, t);
  // A step away from an old check-in's day must not bar the way back to it.
  const [firstDate] = useState(date);
  // Sorted as text, which relies on day keys whose text order is their date order. For a check-in
  // 400 days old, `firstDate` comes before the 365 days and becomes the minimum, and it stays so
  // after the date has moved to yesterday.
  const limits = [addDays(today, -DAYS_BACK), today, firstDate, date].sort();
  // From the start of the day six days ago up to the start of tomorrow: the same seven days as the
  // strip.
  const doseDays = new Set(useDoseMarkers(startOfDay(now, -6), startOfDay(now, 1)).map(doseDay));

  const longDate = (day: Date) => formatLongDate(day, calendar, digits, t);
  // Says in words what the dot tells by colour alone.
  const dayLabel = (day: StripDay) =>
    doseDays.has(day.key)
      ? t('symptoms.calendar.day', {
          day: longDate(day.date),
          marks: t('symptoms.calendar.marks.dose'),
        })
      : longDate(day.date);
  // A dose wins over the selection, so a selected day with a dose keeps the dose colour.
  const markColor = (day: DayKey) => {
    if (doseDays.has(day)) return accent;
    return day === date ? primary : undefined;
  };

  return (
    <Card style={{ gap: 10, padding: 12 }} testID="checkin-when">
      <View style={{ flexDirection: 'row', alignItems: 'center', gap: 12, paddingStart: 6 }}>
        <AppText variant="heading" accessibilityRole="header" style={{ flex: 1 }}>
          {/* Another day keeps the time of opening, which may not be what was meant. */}
          {chosen && date !== today
            ? [month, shapeDigits(time, digits)].join(t('common.listSeparator'))
            : month}
        </AppText>
        <IconButton
          icon="calendar"
          kind={isOpen ? 'primary' : 'soft'}
          accessibilityLabel={t('symptoms.checkin.chooseWhen')}
          expanded={isOpen}
          onPress={() => setOpen(!isOpen)}
          testID="checkin-choose-when"
        />
      </View>
      <WeekStrip
        days={days}
        selected={date}
        onSelect={(day) => onChange({ date: day })}
        markColor={markColor}
        dayLabel={dayLabel}
        label={t('symptoms.checkin.day')}
      />
      {isOpen && (
        <View style={{ gap: 16, padding: 6 }}>
          <WhenPicker
            date={date}
            time={time}
            onChange={onChange}
            min={limits[0]}
            max={limits.at(-1)}
            today={today}
            dateLabel={t('symptoms.checkin.date')}
            timeLabel={t('symptoms.checkin.time')}
            formatDay={(day) => longDate(localDay(day) ?? now)}
            formatNumber={(value) => shapeDigits(String(value), digits)}
          />
          <View style={{ alignItems: 'center' }}>
            <Button
              kind="secondary"
              size="small"
              label={t('symptoms.checkin.now')}
              onPress={() => onChange(formTime(clock().toISOString()))}
              testID="checkin-now"
            />
          </View>
        </View>
      )}
    </Card>
  );
};

/**
 * In days before today. An older date of the check-in itself extends it.
 */
const DAYS_BACK = 365;
