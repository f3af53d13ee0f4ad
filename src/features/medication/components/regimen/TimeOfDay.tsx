import { useDigits } from '@/app/services';
import { shapeDigits, useTranslator } from '@/i18n';
import { TimePicker } from '@/ui';
import { minuteStepOf, minutesOfTime, timeOfMinutes } from '../../calendar';

type TimeOfDayProps = { value: string; onChange: (time: string) => void; testID?: string };

export const TimeOfDay = ({ value, onChange, testID }: TimeOfDayProps) => {
  const { t } = useTranslator();
  const digits = useDigits();
  const minutes = minutesOfTime(value) ?? 0;
  return (
    <TimePicker
      label={t('medication.regimen.time')}
      value={minutes}
      minuteStep={minuteStepOf(minutes)}
      onChange={(next) => onChange(timeOfMinutes(next))}
      format={(number) => shapeDigits(String(number), digits)}
      testID={testID}
    />
  );
};
