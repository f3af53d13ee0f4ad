import { Segmented } from '@/ui';
import { useBodyService, useBodySettings } from '../hooks';
import { LENGTH_UNITS, WEIGHT_UNITS } from '../records';
import { useBodyTexts } from '../useBodyTexts';

const UNITS = { weightUnit: WEIGHT_UNITS, lengthUnit: LENGTH_UNITS };

type UnitChoiceProps = { setting: keyof typeof UNITS; onChosen?: () => void; testID: string };

/** Stores the choice at once, whatever becomes of the form around it. */
export const UnitChoice = ({ setting, onChosen, testID }: UnitChoiceProps) => {
  const { t } = useBodyTexts();
  const service = useBodyService();
  return (
    <Segmented
      label={t(`body.settings.${setting}`)}
      segments={UNITS[setting].map((value) => ({
        value,
        label: t(`body.unitName.${value}`),
        accessibilityLabel: t(`body.settings.${value}`),
      }))}
      selected={useBodySettings()[setting]}
      onSelect={(unit) => {
        service.setSettings({ [setting]: unit });
        onChosen?.();
      }}
      testID={testID}
    />
  );
};
