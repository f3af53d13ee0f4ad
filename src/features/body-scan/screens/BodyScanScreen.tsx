import { useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { View } from 'react-native';
import { useStore } from 'zustand';
import { useFocusAfter } from '@/ui';
import { createScanSession } from '../capture/session';
import { CameraStage } from '../components/CameraStage';
import { ScanDone } from '../components/ScanDone';
import { ScanIntro } from '../components/ScanIntro';
import { ScanMessage } from '../components/ScanMessage';
import { StartControl } from '../components/StartControl';
import type { BodyScanDeps } from '../deps';
import type { BodyScanDevice } from '../device/types';
import { useCameraPermission, useIsInFront, useModel, useVoice } from '../hooks';

type BodyScanScreenProps = {
  deps: BodyScanDeps;
  device: BodyScanDevice;
  onClose: () => void;
  onOpenReport: (sessionId: string) => void;
  onLogWeight: () => void;
  onEditHeight: () => void;
  onHowItWorks?: () => void;
  /** Changes each time the screen comes back into view. */
  focusKey?: number;
};

export const BodyScanScreen = ({ deps, device, focusKey = 0, ...ways }: BodyScanScreenProps) => {
  const [session] = useState(() => createScanSession(deps, device));
  const state = useStore(session.store);
  const isInFront = useIsInFront();
  const visit = `${focusKey} ${isInFront}`;
  // biome-ignore lint/correctness/useExhaustiveDependencies: each visit is a reason to read again
  const [settings, weight] = useMemo(
    () => [deps.readSettings(), deps.readLatestWeight()] as const,
    [deps, visit],
  );
  const [confirmedCm, setConfirmedCm] = useState<number | null>(null);
  const model = useModel(device);
  const camera = useCameraPermission(device, visit);
  const voice = useVoice(device, session);

  useEffect(() => session.setInFront(isInFront), [session, isInFront]);
  useEffect(() => session.close, [session]);

  const { save, flow } = state;
  const savedId = save.kind === 'saved' ? save.sessionId : null;
  const openReport = useEffectEvent((sessionId: string) => ways.onOpenReport(sessionId));
  useEffect(() => {
    if (savedId) openReport(savedId);
  }, [savedId]);

  const { phase } = flow;
  const place = useRef<View>(null);
  useFocusAfter('step' in phase ? 'stage' : phase.kind, place, 'title');

  const content = () => {
    const { heightCm } = settings;
    if ('step' in phase) {
      return (
        <CameraStage
          phase={phase}
          state={state}
          session={session}
          device={device}
          onClose={ways.onClose}
        />
      );
    }
    if (phase.kind === 'done') {
      return <ScanDone {...ways} save={save} settings={settings} onRetry={session.retry} />;
    }
    if (heightCm === null) {
      return (
        <ScanMessage
          text="bodyScan.intro.noHeight"
          onAddHeight={ways.onEditHeight}
          onClose={ways.onClose}
        />
      );
    }
    return (
      <ScanIntro
        {...ways}
        settings={settings}
        heightCm={heightCm}
        weight={weight}
        isConfirmed={confirmedCm === heightCm}
        onConfirm={(isConfirmed) => setConfirmedCm(isConfirmed ? heightCm : null)}
        voice={voice}
      >
        <StartControl
          model={model}
          camera={camera}
          disabled={!weight || confirmedCm !== heightCm}
          onStart={() => session.start(heightCm)}
        />
      </ScanIntro>
    );
  };
  return (
    <View ref={place} style={{ flex: 1 }}>
      {content()}
    </View>
  );
};
