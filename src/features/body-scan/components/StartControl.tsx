import type { CameraPermission } from '@/platform/camera';
import { AppText, Button, Errors, FootNote } from '@/ui';
import { useScanTexts } from '../format';
import type { ModelState } from '../hooks';

type StartControlProps = {
  model: { state: ModelState; retry: () => void };
  camera: { permission: CameraPermission; request: () => Promise<boolean> };
  disabled: boolean;
  onStart: () => void;
};

/** The button that starts the scan, or what stands in its way. */
export const StartControl = ({ model, camera, disabled, onStart }: StartControlProps) => {
  const { t } = useScanTexts();
  const isRefused = camera.permission === 'denied';
  if (model.state === 'failed' && !isRefused) {
    return (
      <>
        <Errors keys={['bodyScan.model.failed']} />
        <Button
          label={t('bodyScan.retrySave')}
          kind="secondary"
          onPress={model.retry}
          testID="bodyscan-retry-model"
        />
      </>
    );
  }
  const isGranted = camera.permission === 'granted';
  const busy = model.state === 'loading';
  const allow = async () => {
    if ((await camera.request()) && model.state === 'ready') onStart();
  };
  return (
    <>
      {!isGranted && <AppText tone="muted">{t('bodyScan.camera.rationale')}</AppText>}
      {/* The question may only have been closed: then it can be asked again. */}
      {isRefused && <Errors keys={['bodyScan.camera.denied']} />}
      <Button
        label={t(isGranted ? 'bodyScan.intro.start' : 'bodyScan.camera.allow')}
        disabled={disabled}
        busy={busy}
        onPress={isGranted ? onStart : allow}
        testID={isGranted ? 'bodyscan-start' : 'bodyscan-allow-camera'}
      />
      {busy && <FootNote>{t('bodyScan.model.loading')}</FootNote>}
    </>
  );
};
