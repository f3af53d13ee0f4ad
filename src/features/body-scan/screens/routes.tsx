import { useEffect, useState } from 'react';
import { ANDROID_APK_URL, BODY_SCAN_AVAILABLE, BODY_SCAN_PLATFORM } from '@/platform/deployment';
import { openWebPage } from '@/platform/links';
import { Screen } from '@/ui';
import { goBackOrHome, type RouteProps } from '@/ui/navigation';
import { ScanMessage } from '../components/ScanMessage';
import { type BodyScanDeps, isBodyScanAllowed, useBodyScanDeps } from '../deps';
import { useIsSupported } from '../hooks';
import { BodyScanNeedsPhone } from './BodyScanNeedsPhone';
import { BodyScanScreen } from './BodyScanScreen';
import { BodyScanTutorial } from './BodyScanTutorial';

/** The tutorial until the scan is on and it has been seen; from then on the scan. */
export const BodyScanRoute = ({ navigation }: RouteProps<'BodyScan'>) => {
  const deps = useScanRouteDeps();
  const isSupported = useIsSupported(deps?.device);
  const [focusKey, setFocusKey] = useState(0);
  const [needsTutorial, setNeedsTutorial] = useState(
    () => !deps || !isBodyScanAllowed(deps.readSettings()) || !deps.tutorialSeen(),
  );
  useEffect(
    () => navigation.addListener('focus', () => setFocusKey((key) => key + 1)),
    [navigation],
  );
  const isLost = BODY_SCAN_AVAILABLE && !deps;
  useEffect(() => {
    if (isLost && navigation.canGoBack()) navigation.goBack();
  }, [isLost, navigation]);

  const onClose = () => goBackOrHome(navigation);
  const onHowItWorks = () => navigation.navigate('BodyScanTutorial');
  if (!BODY_SCAN_AVAILABLE) {
    return (
      <BodyScanNeedsPhone
        platform={BODY_SCAN_PLATFORM === 'mac' ? 'mac' : 'web'}
        onDownloadAndroid={() => openWebPage(ANDROID_APK_URL)}
        onHowItWorks={onHowItWorks}
        onClose={onClose}
      />
    );
  }
  if (!deps) return null;
  if (isSupported === null) return <Screen topInset />;
  // Nobody reads six pages before they hear that this device cannot do it.
  if (!deps.device || !isSupported) {
    return <ScanMessage text="bodyScan.camera.unavailable" onClose={onClose} />;
  }
  if (needsTutorial) {
    const onFinish = () => {
      finishTutorial(deps);
      setNeedsTutorial(false);
    };
    const { scanEnabled } = deps.readSettings();
    return <BodyScanTutorial scanEnabled={scanEnabled} onFinish={onFinish} onClose={onClose} />;
  }
  return (
    <BodyScanScreen
      deps={deps}
      device={deps.device}
      focusKey={focusKey}
      onClose={onClose}
      // In the scan's place, so that going back from the report skips it.
      onOpenReport={(sessionId) => navigation.replace('BodyComposition', { sessionId })}
      onLogWeight={() => navigation.navigate('WeightLog')}
      onEditHeight={() => navigation.navigate('BodySettings')}
      onHowItWorks={onHowItWorks}
    />
  );
};

export const BodyScanTutorialRoute = ({ navigation }: RouteProps<'BodyScanTutorial'>) => {
  const deps = useScanRouteDeps();
  const onFinish = () => {
    if (deps && BODY_SCAN_AVAILABLE) finishTutorial(deps);
    const isScanOpen = navigation.getState().routes.some(({ name }) => name === 'BodyScan');
    if (isScanOpen) navigation.popTo('BodyScan');
    else navigation.replace('BodyScan');
  };
  return (
    <BodyScanTutorial
      scanEnabled={deps?.readSettings().scanEnabled ?? false}
      onFinish={onFinish}
      onClose={() => goBackOrHome(navigation)}
    />
  );
};

/** The model comes while the person still reads. */
const useScanRouteDeps = () => {
  const deps = useBodyScanDeps();
  useEffect(() => void deps?.keepModel(), [deps]);
  return deps;
};

const finishTutorial = (deps: BodyScanDeps) => {
  if (!deps.readSettings().scanEnabled) deps.enableScan();
  deps.markTutorialSeen();
};
