import { useTranslator } from '@/i18n';
import { type DayKey, dateOfKey, weekdayOf } from '@/platform/time';
import { AppText } from '../controls/AppText';

/** Names the column of a day in a chart. */
export const WeekdayLetter = ({ day, isToday = false }: { day: DayKey; isToday?: boolean }) => {
  const { t } = useTranslator();
  return (
    <AppText
      variant="caption"
      tone={isToday ? 'primary' : 'muted'}
      weight={isToday ? 'extrabold' : 'regular'}
      style={{ textAlign: 'center' }}
    >
      {t(`calendar.weekdaysNarrow.${weekdayOf(dateOfKey(day))}`)}
    </AppText>
  );
};
