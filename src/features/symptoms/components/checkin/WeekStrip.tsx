/*
 * Draws a row of days as one radio group, each with its weekday, its number and a coloured dot. It
 * keeps no state: a press reports the day's key, and the choice shows once the parent passes it
 * back as `selected`.
 */
import { View, type ViewStyle } from 'react-native';
import { useTranslator } from '@/i18n';
import { type DayKey, weekdayOf } from '@/platform/time';
import { AppText, RadioGroup, radii, Touchable } from '@/ui';
import type { StripDay } from '../../days';
import { DayNumber } from '../DayNumber';

type WeekStripProps = {
  days: readonly StripDay[];
  selected: DayKey;
  onSelect: (day: DayKey) => void;
  /**
   * Undefined leaves the dot uncoloured, but it still takes its room, so the cells stay equally
   * high.
   */
  markColor: (day: DayKey) => string | undefined;
  dayLabel: (day: StripDay) => string;
  label: string;
};

export const WeekStrip = ({
  days,
  selected,
  onSelect,
  markColor,
  dayLabel,
  label,
}: WeekStripProps) => {
  const { t } = useTranslator();
  // Exactly one day takes the tab stop. If the selected day is older than the strip, no key
  // matches and the last day takes it, or the keyboard could not reach the group.
  const reachable = days.find(({ key }) => key === selected) ?? days.at(-1);
  return (
    <RadioGroup label={label} style={{ flexDirection: 'row' }} testID="week-strip">
      {days.map((day) => (
        <Touchable
          key={day.key}
          role="radio"
          label={dayLabel(day)}
          checked={day.key === selected}
          tabIndex={day === reachable ? 0 : -1}
          onPress={() => onSelect(day.key)}
          style={(pressed) => [CELL, pressed && { opacity: 0.7 }]}
        >
          <AppText variant="micro" tone="muted">
            {t(`calendar.weekdaysNarrow.${weekdayOf(day.date)}`)}
          </AppText>
          <DayNumber date={day.date} isSelected={day.key === selected} />
          <View style={[DOT, { backgroundColor: markColor(day.key) }]} />
        </Touchable>
      ))}
    </RadioGroup>
  );
};

const CELL: ViewStyle = {
  flex: 1,
  minWidth: 0,
  alignItems: 'center',
  gap: 4,
  borderRadius: radii.sm,
};

const DOT: ViewStyle = { width: 6, height: 6, borderRadius: 3 };
