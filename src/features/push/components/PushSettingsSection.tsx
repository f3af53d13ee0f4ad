import { useStore } from 'zustand';
import { useServices } from '@/app/services';
import { bidiIsolate, useTranslator } from '@/i18n';
import { AppText, RowBlock, RowGroup, SettingsGroup, SwitchItem } from '@/ui';

export const PushSettingsSection = () => {
  const { t } = useTranslator();
  const { push } = useServices();
  const { messagesEnabled } = useStore(push.store);
  const id = push.installationId();
  return (
    <SettingsGroup label={t('push.settings.title')}>
      <RowGroup>
        <SwitchItem
          title={t('push.settings.messages')}
          subtitle={t('push.settings.messagesHint')}
          value={messagesEnabled}
          onValueChange={push.setMessagesEnabled}
          testID="push-messages"
        />
        {id && (
          <RowBlock style={{ gap: 2 }}>
            <AppText variant="caption" tone="muted">
              {t('push.settings.deviceId')}
            </AppText>
            <AppText variant="caption" selectable testID="push-device-id">
              {bidiIsolate(id)}
            </AppText>
          </RowBlock>
        )}
      </RowGroup>
    </SettingsGroup>
  );
};
