/*
 * Picks the day on which a regimen starts, with shortcuts for today and yesterday. The range runs
 * a year to either side of today and is widened just enough to include a stored date outside it.
 * Days are ISO strings, so comparing them as text also puts them in the order of time.
 */
import { usePreferences } from '@/app/services';
import { useTranslator } from '@/i18n';
import { addDays } from '@/platform/time';
import { DayPicker, Group, Panel, PillButton, Row } from '@/ui';
import { formatIsoDate } from '../../format';

const REACH_DAYS = 365;

type StartDateFieldProps = {
  value: string;
  /** What is stored stays within reach, however long ago it was. */
  saved: string | undefined;
  today: string;
  onChange: (startDate: string) => void;
};

export const StartDateField = ({ value, saved, today, onChange }: StartDateFieldProps) => {
  const { t } = useTranslator();
  const preferences = usePreferences();
  // With today at 2026-06-10 the range is 2025-06-10 to 2027-06-10. A saved 2024-01-01 becomes the
  // minimum and leaves the maximum alone; without a saved date both stay as they are.
  const earliest = addDays(today, -REACH_DAYS);
  const latest = addDays(today, REACH_DAYS);
  return (
    <Group label={t('medication.regimen.startSection')}>
      <Panel>
        <DayPicker
          label={t('medication.regimen.startDate')}
          value={value}
          onChange={onChange}
          today={today}
          min={saved && saved < earliest ? saved : earliest}
          max={saved && saved > latest ? saved : latest}
          format={(day) => formatIsoDate(day, preferences, t) ?? day}
          testID="regimen-start"
        />
        <Row>
          <PillButton label={t('medication.regimen.today')} onPress={() => onChange(today)} />
          <PillButton
            label={t('medication.regimen.yesterday')}
            onPress={() => onChange(addDays(today, -1))}
          />
        </Row>
      </Panel>
    </Group>
  );
};
