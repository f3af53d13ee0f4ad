/*
 * Draws one week of sleep as seven columns and lets the person page back through earlier weeks.
 * The one piece of state is how many weeks back the view stands; the first day, the readings, the
 * bar scale and the texts are derived from it on each render. The chart is one image to a screen
 * reader, so its label carries what the bars show by height.
 */
import { useRef, useState } from 'react';
import { type TextStyle, View, type ViewStyle } from 'react-native';
import { useNow, usePreferences, useReading } from '@/app/services';
import { formatDayMonth, useTranslator, weekStart } from '@/i18n';
import { addDays, dateOfKey, dayOf, weekdayOf } from '@/platform/time';
import {
  AppText,
  BarColumn,
  Card,
  chartColors,
  IconButton,
  sizes,
  useFocusAfter,
  useResolvedColorScheme,
  WeekdayLetter,
} from '@/ui';
import { formatDuration, formatWeekRange } from '../format';
import { useSleepService } from '../hooks';
import { readSleepDays } from '../nights';
import type { SleepDaySummary } from '../summary';

const PLOT = 120;
/**
 * Height of the plot in a week without any sleep, so that it does not leave a tall blank.
 */
const EMPTY_STRIP = 8;
/** A nap alone does not fill the plot. */
const MIN_SCALE_MINUTES = 60;

export const WeekView = () => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  const color = chartColors[useResolvedColorScheme()].sleep;
  const [weeksBack, setWeeksBack] = useState(0);
  const head = useRef<View>(null);
  // The forward button leaves the tree when weeksBack returns to 0, and a focus that it held would
  // go with it. The header row is handed over for that moment.
  useFocusAfter(weeksBack === 0, head, 'control');
  // The week begins where the chosen calendar has it begin. With weeksBack at 2, this is the start
  // of the current week less 14 days.
  const first = addDays(weekStart(dayOf(useNow()), preferences.calendar), -7 * weeksBack);
  const days = useReading(useSleepService(), readSleepDays, first, 7);
  // The longest day fills the plot: beside a day of 480 minutes, one of 360 is 90 high out of 120.
  // If the week holds only a nap of 30 minutes, the floor of 60 applies and its bar is 60 high.
  const scale = Math.max(MIN_SCALE_MINUTES, ...days.map(({ minutes }) => minutes));
  const count = days.filter(({ minutes }) => minutes > 0).length;
  const summary = t('sleep.week.summary', { count });

  // One sentence part per day for the label of the chart. A day without sleep is named too, so
  // that the listener can tell a gap from a day left out.
  const spoken = ({ date, minutes }: SleepDaySummary) => {
    const noon = dateOfKey(date);
    const day = `${t(`sleep.weekdays.${weekdayOf(noon)}`)} ${formatDayMonth(noon, preferences, t)}`;
    return minutes > 0
      ? t('sleep.week.day', { day, duration: formatDuration(minutes, preferences, t) })
      : t('sleep.week.dayEmpty', { day });
  };

  return (
    <Card>
      <View ref={head} style={{ flexDirection: 'row', alignItems: 'center', gap: 8 }}>
        <IconButton
          kind="plain"
          icon="chevronBack"
          accessibilityLabel={t('sleep.week.previous')}
          onPress={() => setWeeksBack(weeksBack + 1)}
        />
        <View style={{ flex: 1 }}>
          <AppText variant="heading" accessibilityRole="header" style={CENTRED}>
            {t('sleep.week.title')}
          </AppText>
          <AppText variant="caption" tone="muted" aria-live="polite" style={CENTRED}>
            {formatWeekRange(dateOfKey(first), dateOfKey(addDays(first, 6)), preferences, t)}
          </AppText>
        </View>
        <View style={{ width: sizes.touch }}>
          {weeksBack > 0 && (
            <IconButton
              kind="plain"
              icon="chevronForward"
              accessibilityLabel={t('sleep.week.next')}
              onPress={() => setWeeksBack(weeksBack - 1)}
            />
          )}
        </View>
      </View>
      <View
        role="img"
        aria-label={[summary.replace(/\.$/, ''), ...days.map(spoken)].join('. ')}
        style={{ flexDirection: 'row' }}
        testID="sleep-week"
      >
        {days.map(({ date, minutes }) => (
          <View key={date} style={COLUMN}>
            <BarColumn
              plot={count === 0 ? EMPTY_STRIP : PLOT}
              fill={minutes > 0 ? Math.round((minutes / scale) * PLOT) : null}
              color={color}
            />
            <WeekdayLetter day={date} />
          </View>
        ))}
      </View>
      <AppText variant="caption" tone="muted" style={CENTRED} aria-hidden>
        {summary}
      </AppText>
    </Card>
  );
};

const CENTRED: TextStyle = { textAlign: 'center' };

const COLUMN: ViewStyle = { flex: 1, alignItems: 'center', gap: 6 };
