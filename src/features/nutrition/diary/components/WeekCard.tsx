/*
 * Shows the selected day's week: how many days have energy logged, their average, and a bar for
 * each day that selects it when tapped. The figures are read from the database by readWeek, which
 * turns the week's logs into one energy total per day. Days without energy keep their place among
 * the bars but are left out of the count and the average. The whole card is absent when no day has
 * any.
 */
import { View, type ViewStyle } from 'react-native';
import { usePreferences, useReading } from '@/app/services';
import type { Database } from '@/data/database';
import type { CalendarKind } from '@/i18n';
import { type DayKey, dateOfKey, weekdayOf } from '@/platform/time';
import { AppText, Icon, radii, Touchable, webStyle } from '@/ui';
import { DepthCard, useDepthPalette } from '../../charts/depth';
import { sum, WEEK_TRACK_HEIGHT, weekBarHeight } from '../../charts/geometry';
import { layout } from '../../components/layout';
import { useFoodText } from '../../components/useFoodText';
import { useNutritionService } from '../../hooks';
import { weekKeys } from '../dates';
import { dayDiary } from '../day';
import { listFoodLogs } from '../store';
import { weekdayLetter } from './DayStrip';

export const WeekCard = ({
  selected,
  onSelect,
}: {
  selected: DayKey;
  onSelect: (day: DayKey) => void;
}) => {
  const { t, energy } = useFoodText();
  const { cellTrack, inkOf, tray, trayShadow, week } = useDepthPalette();
  const ink = { color: inkOf.week };
  // The selected day and the calendar are handed on to readWeek after the database, so their order
  // here must match its parameters.
  const days = useReading(useNutritionService(), readWeek, selected, usePreferences().calendar);
  // Averages cover logged days alone. Totals of 1800, 0 and 2200 count as two days with an average
  // of 2000, not three with 1333.
  const logged = days.map(({ kcal }) => kcal).filter((kcal) => kcal > 0);
  // Guards the lines below as well: with an empty list the highest value would be -Infinity and
  // the average a division by zero.
  if (logged.length === 0) return null;
  // Bars are measured against the week's own highest day, so their heights compare days within one
  // week and not one week with another.
  const most = Math.max(...logged);
  // Comes after the plain week[1] background in the style list, which remains as the colour
  // underneath.
  const gradient = webStyle({ backgroundImage: `linear-gradient(${week.join(', ')})` });
  return (
    <DepthCard testID="diary-week" style={[{ gap: 4, backgroundColor: week[1] }, gradient]}>
      <View style={[layout.row, { gap: 6 }]}>
        <Icon name="energy" size={18} color={inkOf.week} />
        <AppText variant="callout" bold accessibilityRole="header" style={[ink, layout.shrink]}>
          {t('nutrition.diary.week')}
        </AppText>
      </View>
      <AppText variant="display" style={ink}>
        {t('nutrition.diary.daysLogged', { count: logged.length })}
      </AppText>
      <AppText variant="callout" weight="semibold" style={ink}>
        {t('nutrition.diary.average', { energy: energy(sum(logged) / logged.length) })}
      </AppText>
      <View style={[TRAY, { backgroundColor: tray, boxShadow: trayShadow }]}>
        {days.map(({ key, kcal }) => {
          // Selection shows in the bar's green and in the letter's weight and tone, and is also
          // passed to the Touchable as its selected state.
          const on = key === selected;
          return (
            <Touchable
              key={key}
              label={t('nutrition.diary.macro', {
                label: t(`calendar.weekdays.${weekdayOf(dateOfKey(key))}`),
                value: energy(kcal),
              })}
              selected={on}
              onPress={() => onSelect(key)}
              slop={3}
              style={[layout.grow, { gap: 4, alignItems: 'center' }]}
            >
              <View style={[TRACK, { backgroundColor: cellTrack }]}>
                <View
                  style={{
                    height: weekBarHeight(kcal, most),
                    borderRadius: radii.xs,
                    backgroundColor: on ? '#3FB02F' : '#7ED957',
                  }}
                />
              </View>
              <AppText
                variant="micro"
                weight={on ? 'bold' : 'medium'}
                tone={on ? 'default' : 'muted'}
              >
                {weekdayLetter(key, t)}
              </AppText>
            </Touchable>
          );
        })}
      </View>
    </DepthCard>
  );
};

/**
 * Fetches the logs of all the days in one query and lets dayDiary build each day from that same
 * list, instead of querying day by day. The result keeps the order of the week, and a day without
 * logs still gets an entry, so the bars have no holes.
 */
const readWeek = (db: Database, day: DayKey, calendar: CalendarKind) => {
  const keys = weekKeys(day, calendar);
  const logs = listFoodLogs(db, keys);
  return keys.map((key) => ({ key, kcal: dayDiary(key, logs).totals.energyKcal }));
};

const TRAY: ViewStyle = {
  flexDirection: 'row',
  gap: 6,
  marginTop: 8,
  padding: 10,
  borderRadius: 18,
};

/**
 * Content is pushed to the bottom so that bars grow upwards, and the clipping keeps them within
 * the rounded corners. The height comes from the same module that works out the bars, which keeps
 * the two on one scale.
 */
const TRACK: ViewStyle = {
  alignSelf: 'stretch',
  height: WEEK_TRACK_HEIGHT,
  justifyContent: 'flex-end',
  borderRadius: radii.xs,
  overflow: 'hidden',
};
