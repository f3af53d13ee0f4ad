import { useTranslator } from '@/i18n';
import { InfoNote } from '@/ui';

export const EmergencyNote = () => {
  const { t } = useTranslator();
  return <InfoNote>{t('careCall.emergency')}</InfoNote>;
};
