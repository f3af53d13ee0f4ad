/*
 * Lets a caller keep a time of day as text while the shared picker counts in minutes since
 * midnight, converting the value on the way in and each change on the way out.
 */
import { useDigits } from '@/app/services';
import { shapeDigits, useTranslator } from '@/i18n';
import { clockMinutes, clockText, minuteStepOf } from '@/platform/time';
import { TimePicker } from '@/ui';

type TimeOfDayProps = { value: string; onChange: (time: string) => void; testID?: string };

export const TimeOfDay = ({ value, onChange, testID }: TimeOfDayProps) => {
  const { t } = useTranslator();
  const digits = useDigits();
  // Text that is no clock time, such as 7:05 without its leading zero, opens the picker at 00:00.
  const minutes = clockMinutes(value) ?? 0;
  return (
    <TimePicker
      label={t('medication.regimen.time')}
      value={minutes}
      minuteStep={minuteStepOf(minutes)}
      onChange={(next) => onChange(clockText(next))}
      format={(number) => shapeDigits(String(number), digits)}
      testID={testID}
    />
  );
};
