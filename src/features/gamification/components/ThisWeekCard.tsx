/*
 * Draws the seven days of this week, with a tick for any activity, dots for the water goal and
 * doses, a legend and the streak chip. Ticks come from the activity flags and dots from the
 * hydration and medication features, so a day can lose a dot and keep its tick. A screen reader
 * meets each day as one image, whose label says whether something was logged and whose description
 * points at the legend's texts.
 */
import { useId } from 'react';
import { View } from 'react-native';
import { useWaterGoalDays } from '@/features/hydration';
import { useDoseDays } from '@/features/medication';
import { useTranslator } from '@/i18n';
import { type DayKey, dateOfKey, weekdayOf } from '@/platform/time';
import {
  AppText,
  chartColors,
  createStyles,
  Icon,
  radii,
  Section,
  topicColors,
  usePalette,
  WeekdayLetter,
  webStyle,
} from '@/ui';
import { useActivityDays, useThisWeek } from '../hooks';
import type { ActivityDay } from '../records';
import { StreakChip } from './StreakChip';

/** Home's seven days, ticked where anything was logged. */
export const ThisWeekCard = ({ onOpenStreak }: { onOpenStreak: () => void }) => {
  const { t } = useTranslator();
  const styles = useStyles();
  const { today, week } = useThisWeek();
  // A day without a record has no entry here, so its cell below gets undefined for its flags.
  const days = useActivityDays().filter(({ localDate }) => week.includes(localDate));
  // The week is built with seven days, which is what the two non-null assertions rely on.
  const [first, last] = [week[0]!, week.at(-1)!];
  // Not by the flags, which stay when a dose is deleted or a glass taken back.
  const reached = { water_goal: useWaterGoalDays(first, last), dose: useDoseDays(first, last) };
  // Start of the legend's ids. The legend and the day cells both append the flag to it, and must
  // go on doing so in the same way for the descriptions to find their texts.
  const legendId = useId();
  return (
    <Section title={t('home.thisWeek.title')}>
      <View testID="this-week" style={styles.week}>
        {week.map((day) => (
          <Day
            key={day}
            day={day}
            isToday={day === today}
            flags={days.find(({ localDate }) => localDate === day)?.flags}
            dots={DOTS.filter(({ flag }) => reached[flag].includes(day))}
            legendId={legendId}
          />
        ))}
      </View>
      {/* Spoken with the days that have such a dot, not by itself as if it had happened. */}
      <View aria-hidden style={styles.legend}>
        {DOTS.map(({ flag, text, backgroundColor }) => (
          <View key={flag} style={styles.meaning}>
            <View style={[styles.dot, { backgroundColor }]} />
            <AppText id={legendId + flag} variant="caption" tone="muted" style={{ flexShrink: 1 }}>
              {t(text)}
            </AppText>
          </View>
        ))}
      </View>
      <StreakChip onPress={onOpenStreak} />
    </Section>
  );
};

type DayProps = {
  day: DayKey;
  isToday: boolean;
  /**
   * Absent when the day has no record, which is treated like an empty set.
   */
  flags?: ActivityDay['flags'];
  /**
   * Just the entries of DOTS that this day reached, in the order of DOTS.
   */
  dots: readonly (typeof DOTS)[number][];
  legendId: string;
};

const Day = ({ day, isToday, flags, dots, legendId }: DayProps) => {
  const { t } = useTranslator();
  const { inkInverse } = usePalette();
  const styles = useStyles();
  const isLogged = Boolean(flags?.size);
  // Only today can wait. Any other day without flags keeps the plain circle, with no word under
  // it.
  const isWaiting = isToday && !isLogged;
  // With the legend id "x", a day with both dots is described by "x" + "water_goal" and "x" +
  // "dose", separated by a space. Without dots the joined text is empty, and undefined leaves the
  // attribute out.
  return (
    <View
      role="img"
      aria-label={t(`home.thisWeek.${isLogged ? 'logged' : 'empty'}`, {
        day: t(`calendar.weekdays.${weekdayOf(dateOfKey(day))}`),
      })}
      aria-describedby={dots.map(({ flag }) => legendId + flag).join(' ') || undefined}
      style={styles.day}
    >
      <WeekdayLetter day={day} />
      <View style={[styles.circle, isLogged && styles.logged, isWaiting && styles.waiting]}>
        {isLogged && <Icon name="check" size={18} strokeWidth={2.6} color={inkInverse} />}
      </View>
      {isWaiting ? (
        // Under the circle, which is too small for the word in most languages.
        <AppText variant="micro" tone="accent" style={ONE_WORD}>
          {t('home.thisWeek.today')}
        </AppText>
      ) : (
        <View style={styles.dots}>
          {dots.map(({ flag, backgroundColor }) => (
            <View key={flag} style={[styles.dot, { backgroundColor }]} testID={`week-${flag}`} />
          ))}
        </View>
      )}
    </View>
  );
};

// With large text it is wider than its column, and must not break.
const ONE_WORD = webStyle({ whiteSpace: 'nowrap' });

/**
 * Each flag indexes reached in ThisWeekCard, so a new dot needs its list of days there as well.
 * The literal types from "as const" let the compiler check this. The colours are the light ones in
 * either colour scheme.
 */
const DOTS = [
  { flag: 'water_goal', text: 'home.thisWeek.waterGoal', backgroundColor: chartColors.light.water },
  { flag: 'dose', text: 'home.thisWeek.dose', backgroundColor: topicColors.light.meds },
] as const;

/**
 * The dots keep a height of 16 even when there are none. The logged and waiting styles never meet
 * on one circle, as waiting requires that nothing is logged.
 */
const useStyles = createStyles(({ primary, surface, surfaceSunken }) => ({
  week: { flexDirection: 'row' },
  day: { flex: 1, alignItems: 'center', gap: 4 },
  circle: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 34,
    height: 34,
    borderRadius: radii.pill,
    backgroundColor: surfaceSunken,
  },
  logged: { backgroundColor: primary },
  waiting: {
    borderWidth: 2,
    borderStyle: 'dashed',
    borderColor: primary,
    backgroundColor: surface,
  },
  dots: { flexDirection: 'row', alignItems: 'center', gap: 3, height: 16 },
  dot: { width: 8, height: 8, borderRadius: radii.pill },
  legend: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 16, rowGap: 4, marginTop: -6 },
  meaning: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: 6 },
}));
