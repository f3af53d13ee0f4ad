import { useDigits } from '@/app/services';
import { shapeDigits, useTranslator } from '@/i18n';
import { AppText } from '@/ui';
import type { ErrorKey } from '../records';

/** Unlike the kit's list it writes the limits that these texts name in the person's digits. */
export const FormErrors = ({ keys }: { keys: readonly ErrorKey[] }) => {
  const { t } = useTranslator();
  const digits = useDigits();
  return keys.map((key) => (
    <AppText key={key} tone="danger" role="alert">
      {shapeDigits(t(key), digits)}
    </AppText>
  ));
};
