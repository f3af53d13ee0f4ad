import { View } from 'react-native';
import { useTranslator } from '@/i18n';
import { notificationPermission } from '@/platform/notifications';
import { Button, NavRow, spacing } from '@/ui';
import { useExactAlarmPermission, useReminderPermission } from '../permission';

/** The rows of a card that tell whether reminders can come, and the way to let them. */
export const ReminderPermissionPanel = () => (
  <>
    <NotificationRow />
    <ExactAlarmRow />
  </>
);

const NotificationRow = () => {
  const { t } = useTranslator();
  const { status, request } = useReminderPermission();
  const { openSettings } = notificationPermission;
  return (
    <NavRow
      icon="bell"
      title={t('reminders.permission.label')}
      subtitle={t(`reminders.permission.${status === 'undetermined' ? 'body' : status}`)}
      testID={`notifications-${status}`}
    >
      {status === 'undetermined' && (
        <Action>
          <Button
            size="small"
            icon="bell"
            label={t('reminders.permission.allow')}
            onPress={request}
            testID="allow-notifications"
          />
        </Action>
      )}
      {status === 'denied' && openSettings && (
        <Action>
          <Button
            size="small"
            kind="secondary"
            label={t('reminders.permission.openSettings')}
            onPress={() => openSettings().catch(() => {})}
          />
        </Action>
      )}
    </NavRow>
  );
};

const ExactAlarmRow = () => {
  const { t } = useTranslator();
  const status = useExactAlarmPermission();
  if (status === 'not_applicable') return null;
  const isGranted = status === 'granted';
  return (
    <NavRow
      iconPath={ALARM_CLOCK}
      title={t('reminders.exactAlarm.title')}
      subtitle={t(isGranted ? 'reminders.exactAlarm.granted' : 'reminders.exactAlarm.body')}
    >
      {!isGranted && (
        <Action>
          <Button
            size="small"
            kind="secondary"
            label={t('reminders.exactAlarm.open')}
            onPress={() => notificationPermission.openExactAlarmSettings().catch(() => {})}
          />
        </Action>
      )}
    </NavRow>
  );
};

const Action = ({ children }: { children: React.ReactNode }) => (
  <View style={{ paddingTop: spacing.sm }}>{children}</View>
);

const ALARM_CLOCK =
  'M5.5 13a6.5 6.5 0 1 0 13 0 6.5 6.5 0 1 0-13 0M12 9.5V13l2.3 1.6M4 7.2l3-2.4M20 7.2l-3-2.4M7.4 17.8 5.8 20M16.6 17.8l1.6 2.2';
