import { useTranslator } from '@/i18n';
import { Button, RowGroup, Screen, ScreenHeader } from '@/ui';
import { ReminderPermissionPanel } from '../components/ReminderPermissionPanel';

/** Asks to allow reminders. `onDone` is called by somebody who would rather not. */
export const ReminderPermissionScreen = ({ onDone }: { onDone?: () => void }) => {
  const { t } = useTranslator();
  return (
    <Screen testID="reminder-permission">
      <ScreenHeader title={t('reminders.permission.title')} />
      <RowGroup>
        <ReminderPermissionPanel />
      </RowGroup>
      {onDone && <Button kind="ghost" label={t('reminders.permission.notNow')} onPress={onDone} />}
    </Screen>
  );
};
