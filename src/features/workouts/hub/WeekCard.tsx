/*
 * Shows the week on the hub: sessions done against the goal, the streak, and a dot for each day.
 * WeekCard gathers sessions, settings, time and calendar, and weekDays turns them into days with a
 * state. DayDot then lets that state alone decide the colours, the mark inside the dot and the
 * spoken label.
 */
import { View } from 'react-native';
import { useNow, usePreferences } from '@/app/services';
import { AppText, Card, Chip, Icon, usePalette } from '@/ui';
import { circle, GROW, WRAPPING_ROW } from '../components/look';
import { useWorkoutTexts } from '../format';
import { useSessions, useStreak, useWeekWorkouts } from '../hooks';
import type { WorkoutSettings } from '../training/settings';
import { dayKeyOf, type WeekDay, weekDays } from '../training/week';

/** The goal counts sessions, the dots count days. */
export const WeekCard = ({ settings }: { settings: WorkoutSettings }) => {
  const { t } = useWorkoutTexts();
  // The goal is the number of chosen training days, and this count is not capped here: four
  // sessions with three chosen days read as 4 of 3.
  const done = useWeekWorkouts();
  const count = useStreak();
  // Takes the same sessions, time and calendar preference as useWeekWorkouts, so the count and the
  // dots describe the same week.
  const days = weekDays(useSessions(), settings, useNow(), usePreferences().calendar);
  return (
    <Card style={{ padding: 16 }} testID="gym-week">
      <View style={[WRAPPING_ROW, { justifyContent: 'space-between' }]}>
        <View style={[WRAPPING_ROW, { alignItems: 'baseline', flexShrink: 1, rowGap: 0 }]}>
          <AppText variant="heading">
            {t('workouts.hub.goalCount', { done, goal: settings.days.length })}
          </AppText>
          <AppText variant="caption" tone="muted">
            {t('workouts.hub.goal')}
          </AppText>
        </View>
        <Chip
          label={
            count > 0 ? t('workouts.home.streakBody', { count }) : t('workouts.home.streakZero')
          }
        />
      </View>
      <View style={{ flexDirection: 'row' }}>
        {days.map((day) => (
          <DayDot key={day.date} {...day} />
        ))}
      </View>
    </Card>
  );
};

const DayDot = ({ day, state }: WeekDay) => {
  const { t, list } = useWorkoutTexts();
  const palette = usePalette();
  // LOOKS gives names of palette colours, which are looked up in the current palette at drawing
  // time.
  const [ground, border] = LOOKS[state];
  // The highlight follows the state, not the date. A day whose state is done gets the check mark
  // and the plain letter.
  const isToday = state === 'today';
  return (
    <View
      role="img"
      aria-label={list(
        t(`calendar.weekdays.${dayKeyOf(day)}`),
        t(`workouts.hub.dayStates.${state}`),
      )}
      style={[GROW, { alignItems: 'center', gap: 4 }]}
    >
      <AppText
        variant="caption"
        weight={isToday ? 'extrabold' : 'medium'}
        tone={isToday ? 'default' : 'muted'}
      >
        {t(`workouts.setup.dayLetters.${dayKeyOf(day)}`)}
      </AppText>
      <View
        style={[
          circle(34),
          { borderWidth: 2, borderColor: palette[border], backgroundColor: palette[ground] },
        ]}
      >
        {state === 'done' && (
          <Icon name="check" size={16} strokeWidth={2.6} color={palette.inkInverse} />
        )}
        {(isToday || state === 'planned') && (
          <View style={[circle(8), { backgroundColor: palette.primary }]} />
        )}
      </View>
    </View>
  );
};

/**
 * Ground first, border second. Every state keeps a border, in the ground's own colour where none
 * should show, so all dots have the same size; today alone gets a visible ring.
 */
const LOOKS = {
  done: ['primary', 'primary'],
  planned: ['primarySoft', 'primarySoft'],
  today: ['surface', 'primary'],
  off: ['surfaceSunken', 'surfaceSunken'],
} as const;
