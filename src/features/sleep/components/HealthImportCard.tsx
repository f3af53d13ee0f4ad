import { useTranslator } from '@/i18n';
import type { SleepSourceKind } from '@/platform/health';
import { AppText, Button, Card, IconBadge, LiveArea, SwitchRow } from '@/ui';
import { useHealthImport, useSleepService, useSleepState } from '../hooks';
import { CardHead } from './CardHead';

export const HealthImportCard = ({ kind }: { kind: SleepSourceKind }) => {
  const { t } = useTranslator();
  const { openSourceSettings } = useSleepService();
  const { available, enabled, connect, disconnect } = useHealthImport();
  const { availability, busy, notice } = useSleepState();
  const named = { platform: t(`sleep.health.platforms.${kind}`) };

  const switchedOn = (
    <>
      <SwitchRow label={t('sleep.health.toggle', named)} value onValueChange={disconnect} />
      <AppText variant="caption" tone="muted">
        {t('sleep.health.toggleHint', named)}
      </AppText>
      <LiveArea>
        {busy && <AppText tone="muted">{t('sleep.health.refreshing', named)}</AppText>}
      </LiveArea>
      {kind === 'healthkit' ? (
        <AppText variant="caption" tone="muted">
          {t('sleep.health.iosAccess')}
        </AppText>
      ) : (
        <Button
          kind="secondary"
          label={t('sleep.health.manage', named)}
          onPress={openSourceSettings}
        />
      )}
    </>
  );
  const switchedOff = available ? (
    <>
      <AppText>{t('sleep.health.rationale', named)}</AppText>
      <Button
        kind="secondary"
        label={t('sleep.health.connect', named)}
        busy={busy}
        onPress={connect}
        testID="health-connect"
      />
    </>
  ) : (
    <AppText tone="muted">
      {availability === 'needs_update'
        ? t('sleep.health.needsUpdate')
        : t('sleep.health.unavailable', named)}
    </AppText>
  );

  return (
    <Card testID="health-import">
      <CardHead
        icon={<IconBadge icon="heartPulse" tint="warm" size={40} />}
        title={named.platform}
      />
      {enabled ? switchedOn : switchedOff}
      <LiveArea>
        {notice && <AppText tone="muted">{t(`sleep.health.${notice}`, named)}</AppText>}
      </LiveArea>
    </Card>
  );
};
