/*
 * Shows the cards of the body settings that deal with devices: the camera scan, the import from
 * the phone's health store, and the Bluetooth scale. Each reads its state through hooks and writes
 * through the body service, so a switch shows what is stored and not what was tapped. The cards
 * for health and scale render nothing where the platform offers no source.
 */
import { useRef, useState } from 'react';
import { bidiIsolate } from '@/i18n';
import { AppText, Button, Card, SettingsGroup, SwitchRow } from '@/ui';
import { ScanRow } from '../components/ScanRow';
import { Caption } from '../components/texts';
import { WayButton } from '../components/WayButton';
import { shortScaleId } from '../format';
import type { HealthImportAnswer } from '../health/switch';
import { useBodyService, useBodySettings, useHealthImport, useRememberedScale } from '../hooks';
import { useBodyTexts } from '../useBodyTexts';

export const ScanSwitchCard = () => {
  const { t } = useBodyTexts();
  const service = useBodyService();
  // The switch has no state of its own: it moves once the setting is stored and the hook delivers
  // it.
  const { scanEnabled } = useBodySettings();
  return (
    <SettingsGroup label={t('body.settings.scan')}>
      <Card style={CARD}>
        <SwitchRow
          label={t('body.settings.scanToggle')}
          value={scanEnabled}
          onValueChange={(isOn) => service.setSettings({ scanEnabled: isOn })}
          testID="body-scan-toggle"
        />
        <Caption>{t('body.settings.scanHint')}</Caption>
      </Card>
      <ScanRow to="BodyScanTutorial" title="bodyScan.tutorial.open" testID="body-scan-tutorial" />
    </SettingsGroup>
  );
};

export const HealthImportCard = () => {
  const { t, instantDay } = useBodyTexts();
  const service = useBodyService();
  // `enabled` is the stored state, so a switch whose import was refused stays off, with the reason
  // shown below it.
  const { enabled, last } = useHealthImport();
  const [answer, setAnswer] = useState<HealthImportAnswer | null>(null);
  // A ref and not state, because a second tap can come before the next render and must already see
  // it.
  const isBusy = useRef(false);
  // Stands after the hooks, which have to run in the same order on every render.
  if (service.healthSourceKind === 'none') return null;
  const platform = service.healthSourceKind === 'apple_health' ? 'ios' : 'android';

  const turn = async (isOn: boolean) => {
    // Taps are dropped while an attempt to enable is still open, those that would turn it off
    // included.
    if (isBusy.current) return;
    // Clears the last problem first, so that an old message does not stand beside a new attempt.
    setAnswer(null);
    if (!isOn) return service.disableHealthImport();
    isBusy.current = true;
    // A rejection is turned into the answer "unavailable". The person gets a message, and the line
    // below is reached, without which the switch would ignore every later tap.
    setAnswer(await service.enableHealthImport().catch(() => 'unavailable' as const));
    isBusy.current = false;
  };

  return (
    <SettingsGroup label={t('body.health.section')}>
      <Card style={CARD}>
        <SwitchRow
          label={t(`body.health.toggle_${platform}`)}
          value={enabled}
          onValueChange={turn}
          testID="body-health-toggle"
        />
        <Caption>{t(`body.health.hint_${platform}`)}</Caption>
        {enabled && last && (
          <Caption bold testID="body-health-last">
            {t('body.health.last', { date: instantDay(last) })}
          </Caption>
        )}
        {answer && answer !== 'enabled' && (
          <AppText role="alert" variant="callout" tone="danger" testID="body-health-problem">
            {t(`body.health.${answer}`)}
          </AppText>
        )}
      </Card>
    </SettingsGroup>
  );
};

export const SmartScaleCard = () => {
  const { t } = useBodyTexts();
  const service = useBodyService();
  // Null when no scale is remembered. Otherwise the shortened id is shown, isolated so that its
  // characters keep their order within right-to-left text.
  const scaleId = useRememberedScale();
  // Without Bluetooth support there is nothing to open or forget, so the whole card is left out.
  if (!service.scaleBle.supported) return null;
  return (
    <SettingsGroup label={t('body.miScale.settingsTitle')}>
      <Card style={CARD}>
        <Caption>{t('body.miScale.settingsBody')}</Caption>
        <AppText weight="semibold" testID="body-mi-scale-id">
          {scaleId === null
            ? t('body.miScale.noneRemembered')
            : t('body.miScale.remembered', { id: bidiIsolate(shortScaleId(scaleId)) })}
        </AppText>
        <WayButton
          to="ScaleWeighIn"
          label="body.miScale.open"
          icon="weight"
          testID="body-mi-scale-open"
        />
        {scaleId !== null && (
          <Button
            kind="ghost"
            label={t('body.miScale.forget')}
            onPress={service.forgetScale}
            testID="body-mi-scale-forget"
          />
        )}
      </Card>
    </SettingsGroup>
  );
};

/**
 * Read only while rendering, so it may be declared below the components.
 */
const CARD = { gap: 10, padding: 16 };
