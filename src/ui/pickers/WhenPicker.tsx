import { View } from 'react-native';
import type { DayKey } from '@/platform/time';
import { type ClockText, clockMinutes, clockText } from '@/platform/time';
import { spacing } from '../theme';
import { DayPicker } from './DayPicker';
import { TimePicker } from './TimePicker';

/** What was changed: the other half stays as it is. */
export type WhenChange = { date: DayKey } | { time: ClockText };

export type WhenPickerProps = {
  date: DayKey;
  /** In Latin digits. */
  time: ClockText;
  onChange: (change: WhenChange) => void;
  min?: DayKey;
  max?: DayKey;
  today?: DayKey;
  dateLabel: string;
  timeLabel: string;
  formatDay: (day: DayKey) => string;
  formatNumber: (value: number) => string;
  minuteStep?: number;
  testID?: string;
};

export const WhenPicker = ({
  date,
  time,
  onChange,
  min,
  max,
  today,
  dateLabel,
  timeLabel,
  formatDay,
  formatNumber,
  minuteStep = 5,
  testID = 'when-picker',
}: WhenPickerProps) => (
  <View testID={testID} style={{ gap: spacing.md }}>
    <DayPicker
      value={date}
      onChange={(day) => onChange({ date: day })}
      min={min}
      max={max}
      today={today}
      label={dateLabel}
      format={formatDay}
      testID={`${testID}-day`}
    />
    <TimePicker
      value={clockMinutes(time) ?? 0}
      onChange={(minutes) => onChange({ time: clockText(minutes) })}
      minuteStep={minuteStep}
      label={timeLabel}
      format={formatNumber}
      testID={`${testID}-time`}
    />
  </View>
);
