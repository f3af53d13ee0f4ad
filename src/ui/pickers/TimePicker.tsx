import { View, type ViewStyle } from 'react-native';
import { useTranslator } from '@/i18n';
import { splitMinutes } from '@/platform/time';
import { AppText } from '../controls';
import { TimeColumn } from './TimeColumn';

export type TimePickerProps = {
  /** Minutes since midnight. */
  value: number;
  onChange: (minutes: number) => void;
  minuteStep?: number;
  label: string;
  /** The label is only spoken, where it already stands above the picker. */
  labelHidden?: boolean;
  /** Writes a whole number in the person's digits. */
  format: (value: number) => string;
  testID?: string;
};

export const TimePicker = ({
  value,
  onChange,
  minuteStep = 5,
  label,
  labelHidden = false,
  format,
  testID = 'time-picker',
}: TimePickerProps) => {
  const { t } = useTranslator();
  const { hours, minutes } = splitMinutes(value);
  const twoDigits = (number: number) => format(number).padStart(2, format(0));
  return (
    <View testID={testID} style={PICKER}>
      {!labelHidden && (
        <AppText variant="caption" tone="muted" bold style={{ width: '100%' }}>
          {label}
        </AppText>
      )}
      <View {...{ dir: 'ltr' }} style={ROW}>
        <TimeColumn
          value={hours}
          count={24}
          step={1}
          label={t('common.picker.hours', { label })}
          format={twoDigits}
          onChange={(next) => onChange(next * 60 + minutes)}
          testID={`${testID}-hours`}
        />
        <AppText variant="display" aria-hidden>
          :
        </AppText>
        <TimeColumn
          value={minutes}
          count={60}
          step={minuteStep}
          label={t('common.picker.minutes', { label })}
          format={twoDigits}
          onChange={(next) => onChange(hours * 60 + next)}
          testID={`${testID}-minutes`}
        />
      </View>
    </View>
  );
};

const PICKER: ViewStyle = { alignItems: 'center', gap: 8 };

const ROW: ViewStyle = { flexDirection: 'row', alignItems: 'center', gap: 8 };
