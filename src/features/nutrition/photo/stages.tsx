/*
 * Draws the waiting, failed and photo-picking parts of a meal scan. Only the waiting text keeps
 * state of its own, for a timer; the buttons hand their work to the `PhotoEstimate` they are
 * given. A failure that carries a scan id offers to check the same job again, besides starting
 * anew.
 */
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { useTranslator } from '@/i18n';
import { realTimers } from '@/platform/time';
import { AppText, Button, Spinner, usePalette } from '@/ui';
import { layout } from '../components/layout';
import { useFoodText } from '../components/useFoodText';
import { errorLines } from '../format';
import type { PhotoEstimate, ScanFailure } from './hooks';

export const SCAN_SLOW_MS = 20_000;

export const ScanWaitText = () => {
  const { t } = useTranslator();
  const [isSlow, setSlow] = useState(false);
  useEffect(() => {
    // The second line appears after 20 seconds on screen. The count starts at mount, so a remount
    // starts it over, and the cleanup keeps the timer from firing once the text is gone.
    const timer = realTimers.set(() => setSlow(true), SCAN_SLOW_MS);
    return () => realTimers.clear(timer);
  }, []);
  return (
    <View style={layout.wideRow} testID="scan-waiting">
      <Spinner color={usePalette().primary} />
      <View role="status" style={[layout.grow, { gap: 4 }]}>
        <AppText>{t('nutrition.scan.estimating')}</AppText>
        {isSlow && <AppText tone="muted">{t('nutrition.scan.stillWorking')}</AppText>}
      </View>
    </View>
  );
};

export const ScanFailed = ({
  failure,
  estimate,
}: {
  failure: ScanFailure;
  estimate: PhotoEstimate;
}) => {
  const { t, digits } = useFoodText();
  const scanId = timedOutScanId(failure);
  return (
    <>
      <AppText role="alert" testID="scan-error">
        {errorLines(failure.key, failure.params, digits, t).join('\n')}
      </AppText>
      {scanId && (
        <Button label={t('nutrition.scan.checkAgain')} onPress={() => estimate.recheck(scanId)} />
      )}
      <Button
        kind="secondary"
        icon="camera"
        label={t('nutrition.scan.again')}
        onPress={() => estimate.show('idle')}
        testID="scan-again"
      />
    </>
  );
};

export const PickButton = ({ estimate }: { estimate: PhotoEstimate }) => (
  <Button
    kind="secondary"
    label={useTranslator().t('nutrition.scan.pick')}
    onPress={estimate.pick}
    testID="scan-pick"
  />
);

/**
 * The id is read for a time-out alone. Any other failure, or a missing or empty id, gives null,
 * which hides the button that checks again.
 */
const timedOutScanId = ({ key, params }: ScanFailure): string | null =>
  (key === 'nutrition.errors.scanTimeout' && params.scan_id) || null;
