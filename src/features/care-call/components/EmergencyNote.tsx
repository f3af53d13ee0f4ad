import { useDigits } from '@/app/services';
import { shapeDigits, useTranslator } from '@/i18n';
import { InfoNote } from '@/ui';

export const EmergencyNote = () => {
  const { t } = useTranslator();
  return <InfoNote>{shapeDigits(t('careCall.emergency'), useDigits())}</InfoNote>;
};
