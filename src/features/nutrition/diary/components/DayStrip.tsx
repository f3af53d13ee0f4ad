/*
 * Shows the week around the selected day as a row of pills and reports a tap through onSelect. It
 * holds no state: the selected day, today and the logged days come in as props, and the new choice
 * has to come back the same way. The long date and the weekday letter are exported because the
 * other diary cards write their days with them.
 */
import { View, type ViewStyle } from 'react-native';
import { usePreferences } from '@/app/services';
import { calendarDate, formatLongDate, shapeDigits, type Translator, useTranslator } from '@/i18n';
import { type DayKey, dateOfKey, weekdayOf } from '@/platform/time';
import { AppText, Touchable, usePalette } from '@/ui';
import { Dot } from '../../components/Figure';
import { weekKeys } from '../dates';

/**
 * Days are compared as plain values, with > and <= as well as ===, so keys must sort in date
 * order.
 */
export type DayChoice = {
  selected: DayKey;
  today: DayKey;
  logged: readonly DayKey[];
  onSelect: (day: DayKey) => void;
};

export const DayStrip = ({ selected, today, logged, onSelect }: DayChoice) => (
  <View testID="day-strip" style={{ flexDirection: 'row', gap: 4 }}>
    {weekKeys(selected, usePreferences().calendar).map((day) => (
      <DayPill
        key={day}
        day={day}
        on={day === selected}
        future={day > today}
        hasMeals={logged.includes(day)}
        onSelect={onSelect}
      />
    ))}
  </View>
);

/**
 * Returns a function instead of a text, so that a component can call the hook once and then format
 * many days inside a loop, where a hook may not be called.
 */
export const useLongDate = (): ((day: DayKey) => string) => {
  const { t } = useTranslator();
  const { calendar, digits } = usePreferences();
  return (day) => formatLongDate(dateOfKey(day), calendar, digits, t);
};

export const weekdayLetter = (day: DayKey, t: Translator): string =>
  t(`nutrition.diary.weekdays.${weekdayOf(dateOfKey(day))}`);

type DayPillProps = Pick<DayChoice, 'onSelect'> & {
  day: DayKey;
  on: boolean;
  future: boolean;
  hasMeals: boolean;
};

/**
 * The dot is drawn transparent on a day without meals, which keeps its space and leaves the
 * letters and numbers of all pills level. Since a dot says nothing aloud, the label mentions the
 * meals as well.
 */
const DayPill = ({ day, on, future, hasMeals, onSelect }: DayPillProps) => {
  const { t } = useTranslator();
  const { calendar, digits } = usePreferences();
  const { inkInverse, line, primary, surface, surfaceSunken } = usePalette();
  const date = useLongDate()(day);
  const tone = (on && 'onAccent') || (future ? 'muted' : 'default');
  // The order matters: a selected day is filled even when it lies in the future, and a future day
  // keeps its dashed edge because it cannot be pressed.
  const look = (pressed: boolean): ViewStyle => {
    if (on) return { backgroundColor: primary, borderColor: primary };
    if (future) return { borderStyle: 'dashed', borderColor: line };
    return { backgroundColor: pressed ? surfaceSunken : surface, borderColor: line };
  };
  return (
    <Touchable
      label={hasMeals ? t('nutrition.diary.dayWithMeals', { date }) : date}
      selected={on}
      disabled={future}
      onPress={() => onSelect(day)}
      slop={2}
      testID={`day-${day}`}
      style={(pressed) => [PILL, look(pressed)]}
    >
      <AppText variant="micro" tone={tone}>
        {weekdayLetter(day, t)}
      </AppText>
      <AppText weight="extrabold" tone={tone}>
        {shapeDigits(String(calendarDate(dateOfKey(day), calendar).day), digits)}
      </AppText>
      <Dot size={5} color={hasMeals ? (on && inkInverse) || primary : 'transparent'} />
    </Touchable>
  );
};

/**
 * Equal flex with no minimum width lets the pills share the row evenly, however wide their text
 * is.
 */
const PILL: ViewStyle = {
  flex: 1,
  minWidth: 0,
  minHeight: 60,
  alignItems: 'center',
  justifyContent: 'center',
  paddingVertical: 8,
  borderWidth: 1,
  borderRadius: 30,
};
