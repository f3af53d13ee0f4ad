import { type PlainKey, useTranslator } from '@/i18n';
import { AppText, Screen } from '@/ui';

type MissingMedicationProps = { text?: PlainKey };

/** What a medication's screens show once it has been deleted, here or on another device. */
export const MissingMedication = ({ text = 'medication.not_found' }: MissingMedicationProps) => {
  const { t } = useTranslator();
  return (
    <Screen>
      <AppText role="alert">{t(text)}</AppText>
    </Screen>
  );
};
