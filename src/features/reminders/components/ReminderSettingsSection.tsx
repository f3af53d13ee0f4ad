import { useTranslator } from '@/i18n';
import { NavRow, RowGroup, SettingsGroup, SwitchItem } from '@/ui';
import { useReminderSettings } from '../hooks';
import type { ReminderSettings } from '../settings';
import { ReminderPermissionPanel } from './ReminderPermissionPanel';

type Props = { os?: 'android' | 'ios' | 'web'; onOpenSchedule?: () => void };

export const ReminderSettingsSection = ({ os = 'android', onOpenSchedule }: Props) => {
  const { t } = useTranslator();
  const { settings, liveActivitySupported, set } = useReminderSettings();
  const switchOf = (field: keyof ReminderSettings) => (
    <SwitchItem
      title={t(`reminders.settings.${field}`)}
      subtitle={t(`reminders.settings.${field}Hint`)}
      value={settings[field]}
      onValueChange={(isOn) => set(field, isOn)}
      testID={`reminders-${field}`}
    />
  );
  return (
    <SettingsGroup label={t('reminders.settings.title')}>
      <RowGroup>
        <ReminderPermissionPanel />
        {os === 'ios' && switchOf('timeSensitive')}
        {os === 'ios' &&
          (liveActivitySupported || settings.liveActivity) &&
          switchOf('liveActivity')}
        {switchOf('followUp')}
        {onOpenSchedule && (
          <NavRow
            icon="calendar"
            title={t('reminders.settings.doseReminders')}
            subtitle={t('reminders.settings.doseRemindersHint')}
            onPress={onOpenSchedule}
            testID="open-dose-reminders"
          />
        )}
      </RowGroup>
    </SettingsGroup>
  );
};
