import { type DatePreferences, shapeDigits, type Translator } from '@/i18n';

export const formatDuration = (
  minutes: number,
  { digits }: Pick<DatePreferences, 'digits'>,
  t: Translator,
): string => {
  const whole = Math.max(0, Math.round(minutes));
  const parts = { hours: String(Math.floor(whole / 60)), minutes: String(whole % 60) };
  return shapeDigits(t('sleep.format.duration', parts), digits);
};
