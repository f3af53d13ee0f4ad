import { useTranslator } from '@/i18n';
import { AppText } from '@/ui';
import { useArrivesWhileClosed, useReminderPermission } from '../hooks';

/** For whoever is about to rely on a reminder that cannot come, or only while the application is open. */
export const OnlyWhileOpenNote = () => {
  const { t } = useTranslator();
  const isInTab = useReminderPermission().status === 'homeScreen';
  if (useArrivesWhileClosed() !== false && !isInTab) return null;
  return (
    <AppText variant="caption" weight="semibold" testID="only-while-open">
      {t(isInTab ? 'reminders.permission.homeScreen' : 'reminders.exactAlarm.onlyWhileOpen')}
    </AppText>
  );
};
