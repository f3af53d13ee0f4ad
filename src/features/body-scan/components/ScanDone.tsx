import { View } from 'react-native';
import {
  type BodySettings,
  confidenceLevel,
  type ScanResult,
  type ScanSite,
} from '@/features/body';
import { AppText, Button, Card, Errors, IconBadge, InfoNote, Screen } from '@/ui';
import type { ScanSaveState } from '../capture/session';
import { useScanTexts } from '../format';
import { MEASURED_MIN_CONFIDENCE } from '../geometry/readings';

type ScanDoneProps = {
  save: ScanSaveState;
  settings: BodySettings;
  onOpenReport: (sessionId: string) => void;
  onRetry: () => void;
  onClose: () => void;
};

/** Only a scan that was stored is called finished. */
export const ScanDone = ({ save, settings, onOpenReport, onRetry, onClose }: ScanDoneProps) => {
  const { t } = useScanTexts();
  const isSaved = save.kind === 'saved';
  return (
    <Screen topInset testID="bodyscan-done">
      <View style={{ alignItems: 'center', gap: 12 }}>
        <IconBadge icon={isSaved ? 'check' : 'info'} tint={isSaved ? 'soft' : 'warm'} size={88} />
        <AppText variant="title" accessibilityRole="header" style={{ textAlign: 'center' }}>
          {t(isSaved ? 'bodyScan.done.title' : 'bodyScan.title')}
        </AppText>
      </View>
      {isSaved ? (
        <>
          <InfoNote>{t('bodyScan.estimateNote')}</InfoNote>
          <Summary result={save.result} settings={settings} />
          <Button
            label={t('bodyScan.done.report')}
            onPress={() => onOpenReport(save.sessionId)}
            testID="bodyscan-open-report"
          />
        </>
      ) : (
        <>
          <Errors keys={['bodyScan.saveFailed']} />
          <Button
            label={t('bodyScan.retrySave')}
            kind="secondary"
            onPress={onRetry}
            testID="bodyscan-retry-save"
          />
        </>
      )}
      <Button
        label={t('bodyScan.done.close')}
        kind={isSaved ? 'secondary' : 'primary'}
        onPress={onClose}
        testID="bodyscan-close"
      />
    </Screen>
  );
};

const SUMMARY_SITES: readonly ScanSite[] = [
  'neck',
  'chest',
  'waist',
  'hip',
  'armRight',
  'armLeft',
  'thighRight',
  'thighLeft',
];

const Summary = ({ result, settings }: { result: ScanResult; settings: BodySettings }) => {
  const { t, length } = useScanTexts();
  return (
    <Card testID="bodyscan-summary">
      <AppText variant="heading" accessibilityRole="header">
        {t('bodyScan.done.measured')}
      </AppText>
      {SUMMARY_SITES.map((site) => {
        const cm = result.circumferencesCm[site];
        const confidence = result.confidence?.sites[site] ?? 0;
        return (
          <View key={site} style={{ flexDirection: 'row', gap: 12 }}>
            <AppText style={{ flex: 1 }}>{t(`bodyScan.site.${site}`)}</AppText>
            <View style={{ alignItems: 'flex-end' }}>
              <AppText bold testID={`bodyscan-value-${site}`}>
                {cm === null ? t('bodyScan.done.notMeasured') : length(cm, settings)}
              </AppText>
              {cm !== null && confidence >= MEASURED_MIN_CONFIDENCE && (
                <AppText variant="caption" tone="muted" testID={`bodyscan-confidence-${site}`}>
                  {t(`bodyScan.confidence.${confidenceLevel(confidence)}`)}
                </AppText>
              )}
            </View>
          </View>
        );
      })}
      <AppText variant="caption" tone="muted">
        {t('bodyScan.done.confidenceNote')}
      </AppText>
      <AppText variant="caption" tone="muted">
        {t('bodyScan.done.privacy')}
      </AppText>
    </Card>
  );
};
