import { useTranslator } from '@/i18n';
import { AppText, Screen } from '@/ui';

/** What a medication's screens show once it has been deleted, here or on another device. */
export const MissingMedication = () => {
  const { t } = useTranslator();
  return (
    <Screen>
      <AppText role="alert">{t('medication.not_found')}</AppText>
    </Screen>
  );
};
