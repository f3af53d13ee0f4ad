import { useTranslator } from '@/i18n';
import { AppText } from '@/ui';
import { useArrivesWhileClosed } from '../hooks';

/** For whoever is about to rely on a reminder that cannot come while the application is closed. */
export const OnlyWhileOpenNote = () => {
  const { t } = useTranslator();
  if (useArrivesWhileClosed() !== false) return null;
  return (
    <AppText variant="caption" weight="semibold" testID="only-while-open">
      {t('reminders.exactAlarm.onlyWhileOpen')}
    </AppText>
  );
};
