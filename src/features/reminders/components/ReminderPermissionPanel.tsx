import { View } from 'react-native';
import { useTranslator } from '@/i18n';
import { AppText, Button, NavRow, spacing } from '@/ui';
import { useArrivesWhileClosed, useReminderPermission } from '../hooks';

/** The rows of a card that tell whether reminders can come, and the way to let them. */
export const ReminderPermissionPanel = () => (
  <>
    <NotificationRow />
    <OnTimeRow />
  </>
);

const NotificationRow = () => {
  const { t } = useTranslator();
  const { status, isUnanswered, request } = useReminderPermission();
  return (
    <NavRow
      icon="bell"
      title={t('reminders.permission.label')}
      subtitle={t(`reminders.permission.${status === 'undetermined' ? 'body' : status}`)}
      testID={`notifications-${status}`}
    >
      {status === 'undetermined' && (
        <View style={{ gap: spacing.sm, paddingTop: spacing.xs }}>
          <AppText variant="caption" tone="muted">
            {t('reminders.permission.serverKnows')}
          </AppText>
          <Button
            size="small"
            icon="bell"
            label={t('reminders.permission.allow')}
            onPress={request}
            testID="allow-notifications"
          />
          {isUnanswered && <AppText variant="caption">{t('reminders.permission.denied')}</AppText>}
        </View>
      )}
    </NavRow>
  );
};

const OnTimeRow = () => {
  const { t } = useTranslator();
  const whileClosed = useArrivesWhileClosed();
  if (whileClosed === null) return null;
  const word = whileClosed ? 'whileClosed' : 'onlyWhileOpen';
  return (
    <NavRow
      iconPath={ALARM_CLOCK}
      tint={whileClosed ? 'soft' : 'warm'}
      title={t('reminders.exactAlarm.title')}
      subtitle={t(`reminders.exactAlarm.${word}`)}
      testID={`reminders-${word}`}
    />
  );
};

const ALARM_CLOCK =
  'M5.5 13a6.5 6.5 0 1 0 13 0 6.5 6.5 0 1 0-13 0M12 9.5V13l2.3 1.6M4 7.2l3-2.4M20 7.2l-3-2.4M7.4 17.8 5.8 20M16.6 17.8l1.6 2.2';
