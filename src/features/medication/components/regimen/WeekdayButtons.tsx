/*
 * Draws the seven weekdays as one choice and keeps no state of its own: the caller passes what is
 * selected and hears of each tap through onSelect.
 */
import { usePreferences } from '@/app/services';
import { useTranslator, weekOf } from '@/i18n';
import { Choices } from '@/ui';
import { weekdayLabel } from '../../format';
import type { Weekday } from '../../records';

type WeekdayButtonsProps = {
  selected: readonly Weekday[];
  /**
   * Gets one weekday, not the new selection, so a caller that allows several has to work out the
   * new list itself.
   */
  onSelect: (weekday: Weekday) => void;
  multiple?: boolean;
};

/** A week in one row, beginning as the person's calendar does. */
export const WeekdayButtons = ({ selected, onSelect, multiple }: WeekdayButtonsProps) => {
  const { t } = useTranslator();
  const { calendar } = usePreferences();
  return (
    <Choices
      label={t('medication.regimen.weekdays')}
      look="round"
      columns={7}
      multiple={multiple}
      options={weekOf(calendar).map((value) => ({
        value,
        label: t(`medication.weekdaysNarrow.${value}`),
        accessibilityLabel: weekdayLabel(value, t),
      }))}
      selected={selected}
      onSelect={onSelect}
    />
  );
};
