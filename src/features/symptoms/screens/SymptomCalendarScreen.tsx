/*
 * Shows a month to pick a day from and, below it, what was recorded on that day. The chosen day is
 * the state that the month card and the day card share. The day card reads the entries of the
 * day's whole month, picks those of the day and turns check-ins, doses and nights into rows of one
 * shape; pressing a check-in's row opens that check-in, while the others are plain.
 */
import { useState } from 'react';
import { View, type ViewStyle } from 'react-native';
import { usePreferences, useServices } from '@/app/services';
import { formatDate, formatTime, monthLayout, useTranslator } from '@/i18n';
import { type DayKey, dayOf, localDay } from '@/platform/time';
import {
  AppText,
  Card,
  Icon,
  IconBadge,
  type IconName,
  MIN_TOUCH,
  radii,
  Screen,
  ScreenLead,
  Touchable,
  usePalette,
} from '@/ui';
import { Later, useNavigation } from '@/ui/navigation';
import { ClinicianNote } from '../components/ClinicianNote';
import { MonthCard } from '../components/history/MonthCard';
import { entriesOn } from '../days';
import { useEntries } from '../readings';

/** Check-ins, doses and nights on the days of a month. */
export const SymptomCalendarScreen = () => {
  const { t } = useTranslator();
  const { clock } = useServices();
  // Read once, when the screen mounts: past midnight the old day stays chosen until another is
  // picked.
  const [selected, setSelected] = useState(() => dayOf(clock()));
  return (
    <Screen testID="symptom-calendar">
      <ScreenLead title={t('symptoms.calendar.title')} lead={t('symptoms.calendar.lead')} />
      <MonthCard selected={selected} onSelect={setSelected} />
      <Later>
        <DayCard day={selected} date={localDay(selected) ?? clock()} />
        <ClinicianNote />
      </Later>
    </Screen>
  );
};

/**
 * `day` picks the entries, while `date` is the same day as a `Date`, for the heading and the month
 * to read.
 */
const DayCard = ({ day, date }: { day: DayKey; date: Date }) => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  const navigation = useNavigation();
  // The day's own month, whichever is shown. While they are the same, so is the reading.
  const { first, after } = monthLayout(date, preferences.calendar);
  const { checkins, doses, nights } = entriesOn(day, useEntries(first, after));
  const timeOf = (at: string) => formatTime(new Date(at), preferences);
  // Grouped by kind, not sorted by time across the kinds. Doses and nights get an id from their
  // place in the list, and the prefix keeps `dose-0` apart from `night-0` among the React keys.
  const rows: (EntryProps & { id: string })[] = [
    ...checkins.map(({ id, loggedAt }) => ({
      id,
      icon: 'feeling' as const,
      text: t('symptoms.calendar.checkinEntry', { time: timeOf(loggedAt) }),
      onPress: () => navigation.navigate('Checkin', { checkinId: id }),
    })),
    ...doses.map(({ at, status }, index) => ({
      id: `dose-${index}`,
      icon: 'syringe' as const,
      text: t('symptoms.calendar.doseEntry', {
        status: t(`symptoms.calendar.doseStatus.${status}`),
        time: timeOf(at),
      }),
    })),
    ...nights.map(({ startAt, endAt }, index) => ({
      id: `night-${index}`,
      icon: 'moon' as const,
      text: t('symptoms.calendar.sleepEntry', { start: timeOf(startAt), end: timeOf(endAt) }),
    })),
  ];
  // `aria-live` on the heading has a screen reader announce the new date when another day is
  // picked above.
  return (
    <Card style={{ gap: 4 }} testID="calendar-entries">
      <AppText variant="heading" accessibilityRole="header" aria-live="polite">
        {formatDate(date, preferences, t)}
      </AppText>
      {rows.length === 0 && <AppText tone="muted">{t('symptoms.calendar.nothing')}</AppText>}
      {rows.map(({ id, ...row }) => (
        <Entry key={id} {...row} />
      ))}
    </Card>
  );
};

type EntryProps = { icon: IconName; text: string; onPress?: () => void };

/**
 * Without `onPress` the row is a plain view with no chevron, so it is not offered as a button.
 */
const Entry = ({ icon, text, onPress }: EntryProps) => {
  const { inkMuted } = usePalette();
  const content = (
    <>
      <IconBadge icon={icon} size={36} />
      <AppText style={{ flex: 1 }}>{text}</AppText>
    </>
  );
  if (!onPress) return <View style={ENTRY}>{content}</View>;
  return (
    <Touchable
      label={text}
      onPress={onPress}
      style={(pressed) => [ENTRY, pressed && { opacity: 0.7 }]}
    >
      {content}
      <Icon name="chevronForward" size={20} color={inkMuted} />
    </Touchable>
  );
};

const ENTRY: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: 12,
  minHeight: MIN_TOUCH,
  borderRadius: radii.sm,
};
